/*
 * Shows one shared tooltip for the slot that the mouse is over. Show builds it when needed and
 * stores the hovered cell, and Hide forgets that cell. The rest happens in OnLateFrame, which
 * reads the slot anew each time, switches the panel on or off, rewrites the texts if the content
 * has changed and places the panel beside the cell. A stack that changes under a resting mouse is
 * therefore noticed too.
 */
namespace Tamberlyn.Game;

/// <summary>The name, description and durability of the slot under the mouse, beside its cell.</summary>
sealed class SlotTooltip : Component
{
    const float Width = 360;
    const float Gap = 6;

    static SlotTooltip? instance;

    RectTransform panel = null!;
    Text title = null!;
    Text details = null!;
    SlotEntry? entry;
    (BaseData? Data, int Enchantment, int Durability) shown;

    public static void Show(SlotEntry hovered) => (instance = instance.OrNull() ?? Build()).entry = hovered;

    /// <summary>
    /// Clears only its own cell. If Show for the next cell runs before Hide for the last one, the
    /// newer cell stays.
    /// </summary>
    public static void Hide(SlotEntry hovered)
    {
        if (instance?.entry == hovered)
            instance.entry = null;
    }

    static SlotTooltip Build()
    {
        var canvas = Ui.Canvas("SlotTooltip", CanvasOrder.WorldDialogs);
        // Otherwise the panel could take the pointer from the cell it describes.
        canvas.AcceptsPointerInput = false;
        var tooltip = canvas.SceneObject.Add<SlotTooltip>();
        var background = Ui.SlicedImage(canvas.Transform, "tooltip");
        var column = background.SceneObject.Add<VerticalLayout>();
        (column.Padding, column.Spacing, column.ExpandWidth) = (new Padding(14), 4, true);
        tooltip.panel = background.Rect.Pin(Vector2.Zero, Vector2.Zero, new(Width, 0));
        tooltip.panel.FitContents();
        tooltip.title = Ui.Label(background.Transform);
        tooltip.title.Bold = true;
        tooltip.details = Ui.Hint(background.Transform);
        // Only the panel is switched off. The component sits on the canvas above it, so
        // OnLateFrame goes on running and can switch the panel on again.
        background.SceneObject.SetActive(false);
        return tooltip;
    }

    protected override void OnLateFrame()
    {
        // While the cursor is locked, no slot counts as hovered, and the panel is hidden.
        var slot = Input.CursorLock ? null : entry.OrNull()?.slot;
        var current = (slot?.baseData, slot?.EnchantmentLevel ?? 0, (slot as SlotItem)?.durability ?? 0);
        panel.SceneObject.SetActive(current.baseData is not null);
        if (current != shown)
            SetTexts(shown = current);
        if (current.baseData is not null)
            MoveBeside(entry!.backgroundImage.Rect);
    }

    void SetTexts((BaseData? Data, int Enchantment, int Durability) content)
    {
        if (content.Data is not { } data)
            return;
        title.Value = content.Enchantment > 0 ? $"{data.GetTranslatedTitle()} +{content.Enchantment}" : data.GetTranslatedTitle();
        title.Color = content.Enchantment > 0 ? Theme.Current.gold : Theme.Current.text;
        // Texts may spell a line break as a backslash and an n, which becomes a real one here.
        var description = data.GetTranslatedDescription(content.Enchantment).Replace("\\n", "\n");
        // The cell's own durability display decides whether there is a wear line. A durability of
        // -3 is shown as 0.
        var wear = entry!.durabilityGO.ActiveSelf ? $"\n{Math.Max(content.Durability, 0)} / {data.GetMaxDurability()}" : "";
        // Trimming drops the line break before the wear line if the description is empty.
        details.Value = (description + wear).Trim();
        details.SceneObject.SetActive(details.Value.Length > 0);
    }

    /// <summary>Above the cell, or below it in the upper part of the screen.</summary>
    void MoveBeside(RectTransform cell)
    {
        var screen = (RectTransform)Transform;
        var center = (screen.ToLocal(cell.ScreenCenter) ?? default) - screen.Area.Min;
        // On a screen 1000 high, a cell 80 high with its center at 800 is above 750, so the panel
        // hangs below it, with its top at 800 - (40 + 6) = 754.
        var isBelow = center.Y > screen.Height * 0.75f;
        panel.Pivot = new(0.5f, isBelow ? 1 : 0);
        // Keeps the panel within the sides: on a screen 1920 wide, x stays between 180 and 1740.
        // On one narrower than 360 the upper limit is raised to 180, because Math.Clamp throws if
        // it is below the lower one.
        var x = Math.Clamp(center.X, Width / 2, Math.Max(screen.Width - Width / 2, Width / 2));
        panel.AnchoredPosition = new(x, center.Y + (cell.Height / 2 + Gap) * (isBelow ? -1 : 1));
    }
}
