namespace Tamberlyn.Game;

/// <summary>A pulsing frame that draws attention to the control it is attached to.</summary>
public sealed class Highlightable : Component
{
    Image image = null!;

    public static Highlightable Build(Transform parent)
    {
        var image = Ui.SlicedImage(parent, "highlight", "Highlight");
        image.SceneObject.Add<LayoutElement>().IgnoreLayout = true;
        var highlight = image.SceneObject.Add<Highlightable>();
        highlight.image = image;
        return highlight;
    }

    /// <summary>Covers the parent. Negative insets reach beyond it.</summary>
    public void ApplyTransforms(float offsetX, float offsetY) => image.Rect.Fill(offsetX, offsetY, offsetX, offsetY).LocalScale = Vector3.One;

    protected override void OnFrame() => image.Color = Color.White.WithAlpha(0.75f + 0.25f * MathF.Sin(Time.UnscaledNow * 6));
}
