namespace Tamberlyn.Game;

/// <summary>Scales an image to cover its parent while keeping its aspect ratio.</summary>
public sealed class CoverParent : Component
{
    protected override void OnEnable() => Fit();

    protected override void OnLateFrame() => Fit();

    void Fit()
    {
        if (Get<Image>() is not { Sprite: { } sprite } image || image.Rect.Parent is not RectTransform parent)
            return;
        var spriteSize = sprite.Rectangle.Size;
        var scale = Math.Max(parent.Width / spriteSize.X, parent.Height / spriteSize.Y);
        image.Rect.Anchor(new(0.5f), new(0.5f));
        image.Rect.SizeDelta = spriteSize * scale;
    }
}
