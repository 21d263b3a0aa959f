/*
 * Shows a sprite in one of two overlaid images, chosen by its proportions. Build creates both on a
 * tinted background, and SetSprite then activates the one that suits the sprite, so a new instance
 * needs that call before it shows a product.
 */
namespace Tamberlyn.Game;

/// <summary>Shows a product's icon in a rect of any shape: screenshots cover it, square icons are centered on a tinted background.</summary>
public sealed class ProductImage : Component
{
    const float ScreenshotMinAspect = 1.3f;
    const float IconMargin = 12;

    static readonly Color backgroundColor = new(0.36f, 0.47f, 0.66f, 0.55f);

    /// <summary>
    /// Set by Build, so the component must be created through it.
    /// </summary>
    Image icon = null!, screenshot = null!;

    public RectTransform Rect => (RectTransform)Transform;

    /// <summary>
    /// Colors both images, so the tint holds whichever one shows; the background keeps its color.
    /// </summary>
    public Color Tint { set => icon.Color = screenshot.Color = value; }

    public static ProductImage Build(Transform parent)
    {
        var background = Ui.Image(parent, null, backgroundColor, "Image");
        var image = background.SceneObject.Add<ProductImage>();
        var viewport = Ui.Rect(background.Transform);
        // Cuts off the parts of a covering screenshot that reach beyond the rect. The icon lies
        // outside this viewport.
        viewport.SceneObject.Add<Mask>();
        image.screenshot = Ui.Image(viewport, null);
        image.screenshot.SceneObject.Add<CoverParent>();
        image.icon = Ui.Image(background.Transform, null);
        image.icon.PreserveAspect = true;
        image.icon.ResizeToFullWithOffset(IconMargin);
        return image;
    }

    public void SetSprite(Sprite? sprite)
    {
        // A 640 by 480 sprite (1.33) counts as a screenshot, a 512 by 512 one doesn't. Null fails
        // the pattern, which leaves both images hidden.
        var isScreenshot = sprite?.Rectangle.Size is { } size && size.X >= ScreenshotMinAspect * size.Y;
        icon.Sprite = screenshot.Sprite = sprite;
        screenshot.SceneObject.SetActive(isScreenshot);
        icon.SceneObject.SetActive(sprite is not null && !isScreenshot);
    }
}
