namespace Tamberlyn.Game;

/// <summary>The UI of one inventory slot.</summary>
public sealed partial class SlotEntry : Component
{
    public Slot? slot;
    public Image background = null!;
    public Image icon = null!;

    public static SlotEntry Build(Transform parent, float size)
    {
        var background = Ui.Slot(parent);
        background.Rect.SetLayoutSize(size, size);
        var entry = background.SceneObject.Add<SlotEntry>();
        entry.background = background;
        entry.icon = Ui.Icon(background.Transform, null, size * 0.72f);
        entry.Set(null);
        return entry;
    }

    public void Set(Slot? content)
    {
        slot = content;
        icon.Sprite = content?.baseData?.GetIcon();
        icon.Enabled = icon.Sprite is not null;
    }

    public void SetSelected(bool value) => background.Sprite = Theme.Current.Sprite(value ? "slotSelected" : "slot");
}
