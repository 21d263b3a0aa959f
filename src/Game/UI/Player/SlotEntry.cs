/*
 * Shows the content of one inventory slot. The entry holds no content itself: it keeps the
 * inventory and an index, and Redraw reads the icon through them. Build draws once, so a later
 * change is visible only after another Redraw.
 */
namespace Tamberlyn.Game;

/// <summary>The UI of one inventory slot.</summary>
public sealed partial class SlotEntry : Component
{
    public Image background = null!;
    public Image icon = null!;

    Inventory container = null!;
    int index;

    /// <summary>Null if the slot is empty.</summary>
    public Slot? slot => container.SlotArray[index] is { baseData: not null } content ? content : null;

    public static SlotEntry Build(Transform parent, float size, Inventory container, int index)
    {
        var background = Ui.Slot(parent);
        background.Rect.SetLayoutSize(size, size);
        var entry = background.SceneObject.Add<SlotEntry>();
        entry.background = background;
        entry.icon = Ui.Icon(background.Transform, null, size * 0.72f);
        (entry.container, entry.index) = (container, index);
        entry.Redraw();
        return entry;
    }

    /// <summary>
    /// Null empties the slot: the inventory receives a new Slot in its place.
    /// </summary>
    public void Set(Slot? content) => container.Update(content ?? new Slot(), index);

    public void Redraw()
    {
        icon.Sprite = slot?.baseData?.GetIcon();
        // An image without a sprite would still draw as a plain rectangle.
        icon.Enabled = icon.Sprite is not null;
    }

    public void SetSelected(bool value) => background.Sprite = Theme.Current.Sprite(value ? "slotSelected" : "slot");
}
