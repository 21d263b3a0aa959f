/*
 * Shows a sprite either as a covering screenshot or as a centered icon, with the same logic and
 * constants as ProductImage; a change to one class doesn't reach the other. Build creates both
 * images, and SetSprite activates the fitting one.
 */
namespace Tamberlyn.Game;

/// <summary>Shows a product's icon in a rect of any shape: screenshots cover it, square icons are centered on a tinted background.</summary>
public sealed class ProductPicture : Component
{
    const float ScreenshotMinAspect = 1.3f;
    const float IconMargin = 12;

    static readonly Color backgroundColor = new(0.36f, 0.47f, 0.66f, 0.55f);

    /// <summary>
    /// Both exist only after Build; SetSprite and Tint rely on them.
    /// </summary>
    Image icon = null!, screenshot = null!;

    public RectTransform Rect => (RectTransform)Transform;

    public Color Tint { set => icon.Color = screenshot.Color = value; }

    public static ProductPicture Build(Transform parent)
    {
        var background = Ui.Image(parent, null, backgroundColor, "Picture");
        var picture = background.SceneObject.Add<ProductPicture>();
        var viewport = Ui.Rect(background.Transform);
        // Only the screenshot is masked, as it may be larger than the rect; the icon is kept
        // inside by its margin.
        viewport.SceneObject.Add<Mask>();
        picture.screenshot = Ui.Image(viewport, null);
        picture.screenshot.SceneObject.Add<CoverParent>();
        picture.icon = Ui.Image(background.Transform, null);
        picture.icon.PreserveAspect = true;
        picture.icon.ResizeToFullWithOffset(IconMargin);
        return picture;
    }

    public void SetSprite(Sprite? sprite)
    {
        // The limit is inclusive: 130 by 100 is a screenshot, 129 by 100 an icon. Without a sprite
        // only the background remains.
        var isScreenshot = sprite?.Rectangle.Size is { } size && size.X >= ScreenshotMinAspect * size.Y;
        icon.Sprite = screenshot.Sprite = sprite;
        screenshot.SceneObject.SetActive(isScreenshot);
        icon.SceneObject.SetActive(sprite is not null && !isScreenshot);
    }
}
