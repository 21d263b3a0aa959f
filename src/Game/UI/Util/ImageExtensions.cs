namespace Tamberlyn.Game;

/// <summary>Sizes images relative to their parents.</summary>
public static class ImageExtensions
{
    /// <summary>Fills the parent.</summary>
    public static void ResizeToFull(this Image image) => image.ResizeToFullWithOffset(0);

    public static void ResizeToFullWithOffset(this Image image, float offset)
    {
        image.Rect.Pivot = new(0.5f);
        image.Rect.Fill(offset);
    }
}
