/*
 * Builds the scene objects of a slot's cell and handles the pointer on it. The background carries
 * the button and takes the pointer; the hover overlay, icon, texts and durability bar are its
 * children. Build ends with a Redraw of the empty cell, and the overload with a container then
 * binds it to a slot, which draws it again.
 */
namespace Tamberlyn.Game;

public sealed partial class SlotEntry : IPointerEnter, IPointerExit, IPointerClick
{
    static readonly ControlStyle style = new() { Pressed = new Color(0.85f, 0.85f, 0.85f) };

    Image hoverOverlay = null!;

    /// <summary>Builds a cell that shows a slot of a container.</summary>
    public static SlotEntry Build(Transform parent, float size, Inventory container, int index)
    {
        var entry = Build(parent, size);
        entry.Bind(container, index);
        return entry;
    }

    /// <summary>Builds an empty cell without a container; fill it with <see cref="SetSlot(Slot)"/>.</summary>
    public static SlotEntry Build(Transform parent, float size)
    {
        var background = Ui.Slot(parent);
        background.RaycastTarget = true;
        background.Rect.SetLayoutSize(size, size);
        var entry = background.SceneObject.Add<SlotEntry>();
        entry.backgroundImage = background;
        entry.button = background.SceneObject.Add<Button>();
        (entry.button.TargetGraphic, entry.button.Style) = (background, style);
        // The lambda reads the slot when it is called, so the tip follows a cell that is bound to
        // another slot later.
        HoverTip.Add(background.SceneObject, () => TipsView.Describe(entry.slot));

        entry.hoverOverlay = Ui.Image(background.Transform, null, Color.White.WithAlpha(0.14f), "Hover");
        entry.hoverOverlay.Rect.Fill(4);
        entry.hoverOverlay.Enabled = false;
        entry.iconImage = Ui.Icon(background.Transform, null, size * 0.72f);
        entry.countText = BuildCornerText(background.Transform, size, TextAnchor.LowerRight, Theme.Current.text);
        entry.enchantmentText = BuildEnchantmentText(background.Transform, size, hasDurabilityBar: true);

        var track = Ui.Image(background.Transform, null, Color.Black.WithAlpha(0.7f), "Durability");
        // The insets leave a bar 1 - 0.09 - 0.83 = 0.08 of the cell high, near the lower edge: 6.4
        // for a cell of 80.
        track.Rect.Fill(size * 0.12f, size * 0.09f, size * 0.12f, size * 0.83f);
        entry.durabilityGO = track.SceneObject;
        entry.durabilityFill = Ui.Image(track.Transform, null, name: "Fill");
        entry.durabilityFill.Rect.Fill(1);
        entry.durabilityFill.Type = ImageType.Filled;
        // Has to come after the parts above, since it writes to the icon, the texts and the bar.
        entry.Redraw();
        return entry;
    }

    /// <summary>
    /// A touch does not hover, and a locked cursor points at nothing.
    /// </summary>
    public void OnPointerEnter(PointerEvent pointer) => hoverOverlay.Enabled = !pointer.IsTouch && !Input.CursorLock;

    public void OnPointerExit(PointerEvent pointer) => EndHover();

    /// <summary>The left button clicks <see cref="button"/>.</summary>
    public void OnPointerClick(PointerEvent pointer)
    {
        if (pointer.Button == 1)
            onRightClick?.Invoke();
    }

    /// <summary>
    /// A cell that is hidden under the pointer must not still be lit when it is shown again.
    /// </summary>
    protected override void OnDisable() => EndHover();

    /// <summary>
    /// The overlay can be unset or already destroyed when OnDisable runs.
    /// </summary>
    void EndHover() => hoverOverlay.OrNull()?.Enabled = false;

    /// <summary>Builds the "+3" of an enchanted thing. Tools and weapons point to the upper right, so it is in the lower right corner, which has no count then.</summary>
    public static Text BuildEnchantmentText(Transform parent, float cellSize, bool hasDurabilityBar)
    {
        var text = BuildCornerText(parent, cellSize, TextAnchor.LowerRight, Theme.Current.gold);
        // Lifts the text above the durability bar, whose upper edge is at 0.09 + 0.08 = 0.17 of
        // the cell.
        if (hasDurabilityBar)
            text.Rect.Fill(4, cellSize * 0.17f, 7, 2);
        return text;
    }

    public static Text BuildCornerText(Transform parent, float cellSize, TextAnchor corner, Color color)
    {
        var text = Ui.Label(parent, size: cellSize * 0.28f, color: color, alignment: corner);
        (text.Bold, text.Wrap, text.OutlineWidth, text.OutlineColor) = (true, false, 2, Theme.Current.textDark);
        text.Rect.Fill(4, 2, 7, 2);
        return text;
    }
}
