/*
 * Draws mining progress as a radial image that fills in 18 steps. Build creates it disabled; Show
 * stores the block's damage script and enables the image. From then on OnFrame moves the ring and
 * recomputes its fill, until Hide is called or the script no longer exists.
 */
namespace Tamberlyn.Game;

/// <summary>A ring at the crosshair, or under the finger, that shows how far the block being mined is damaged.</summary>
public sealed class DestructionView : Component
{
    const int LastStage = 18;
    const float Size = 72;

    Image mainImage = null!;
    BlockDamageScript? _currentBds;

    public bool isShowing => mainImage.Enabled;

    /// <summary>The stage shown, from 0 to 18; -1 if none is.</summary>
    public int currentImageId { get; private set; } = -1;

    public static DestructionView Build(Transform parent)
    {
        var image = Ui.Image(parent, Assets.Load<Sprite>("Textures/Interface/progressRing"), name: nameof(DestructionView));
        image.Rect.Pin(new(0.5f), default, new(Size));
        (image.Type, image.FillMethod, image.Enabled) = (ImageType.Filled, FillMethod.Radial, false);
        image.Color = new Color(1, 0.8f, 0.35f, 0.9f);
        var view = image.SceneObject.Add<DestructionView>();
        view.mainImage = image;
        return view;
    }

    public void Show(BlockDamageScript damage)
    {
        (_currentBds, mainImage.Enabled) = (damage, true);
        // The first update runs at once, so that the ring does not appear with the place and fill
        // of its last use.
        OnFrame();
    }

    public void Hide() => (_currentBds, currentImageId, mainImage.Enabled) = (null, -1, false);

    protected override void OnFrame()
    {
        if (!isShowing)
            return;
        if (!_currentBds.Exists())
        {
            Hide();
            return;
        }
        if (SettingsManager.CrosshairToggleCache || Input.CursorLock)
            mainImage.Rect.AnchoredPosition = default;
        else if (Input.Touches is [.., var touch] && Transform.Parent is RectTransform parent && parent.ToLocal(touch.Position) is { } position)
            mainImage.Rect.AnchoredPosition = position - parent.Area.Center;
        // The cast drops the fraction: with 0.7 of the durability left, 0.3 * 18 = 5.4 gives stage
        // 5 and a fill of 5/18. The clamp keeps the stage in range if durability is negative or
        // above its maximum.
        currentImageId = Math.Clamp((int)((1 - _currentBds.durability / _currentBds.maxDurability) * LastStage), 0, LastStage);
        mainImage.FillAmount = currentImageId / (float)LastStage;
    }
}
