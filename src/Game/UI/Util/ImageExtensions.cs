namespace Tamberlyn.Game;

/// <summary>Sizes images relative to their parents.</summary>
public static partial class ImageExtensions
{
    public static void ResizeToFullWithOffset(this Image image, float offset)
    {
        image.Rect.Pivot = new(0.5f);
        image.Rect.Fill(offset);
    }
}
