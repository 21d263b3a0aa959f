namespace Tamberlyn.Game;

/// <summary>The UI of one inventory slot.</summary>
public sealed partial class SlotEntry : Component
{
    public Slot? slot;
    public Image back = null!;
    public Image icon = null!;

    public static SlotEntry Build(Transform parent, float size)
    {
        var back = Ui.Slot(parent);
        back.Rect.Want(size, size);
        var entry = back.SceneObject.Add<SlotEntry>();
        entry.back = back;
        entry.icon = Ui.Icon(back.Transform, null, size * 0.72f);
        entry.Set(null);
        return entry;
    }

    public void Set(Slot? content)
    {
        slot = content;
        icon.Sprite = content?.baseData?.GetIcon();
        icon.Enabled = icon.Sprite is not null;
    }

    public void SetSelected(bool value) => back.Sprite = Theme.Current.Sprite(value ? "slotSelected" : "slot");
}
