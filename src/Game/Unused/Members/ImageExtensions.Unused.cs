/*
 * Resizes an image by passing its rect, or a zero offset, to other resize extensions.
 */
namespace Tamberlyn.Game;

public static partial class ImageExtensions
{
    public static void ResizeToRect(this Image image) => image.Rect.ResizeToRect();

    /// <summary>Fills the parent.</summary>
    public static void ResizeToFull(this Image image) => image.ResizeToFullWithOffset(0);
}
