/*
 * Offers a panel with a toggle for each block and two buttons that hide and show it. Build makes
 * the component, the panel and the toggles, then turns on the first that isn't air. A toggle that
 * goes on writes blockId and raises BlockChosen. The rotation methods change rotationId alone, so
 * a newly chosen block keeps the rotation set before.
 */
namespace Tamberlyn.Game;

/// <summary>The list of blocks at the right edge of both editors. Holds the block and the rotation of the next fill.</summary>
public sealed class BlocksPalette : Component
{
    const float CellSize = 76;
    const int Columns = 4;
    const float Width = 384;

    /// <summary>See <see cref="BuilderBlock"/>.</summary>
    public int blockId, rotationId;

    SceneObject panel = null!;

    /// <summary>
    /// A caller can subscribe only once Build has returned, so a choice made inside Build reaches
    /// no listener; read blockId for it.
    /// </summary>
    public event Action<BlockData>? BlockChosen;

    public Button HideButton { get; private set; } = null!;

    public Button ShowButton { get; private set; } = null!;

    /// <summary>All full blocks in the order of their ids, then all half blocks. A block that has several ids is listed once.</summary>
    public static IEnumerable<BlockData> AllBlocks => BlockDataBase.blockDb.OfType<BlockData>().Distinct().Concat(BlockDataBase.halfBlockDb);

    /// <summary>The first block that is not air is chosen.</summary>
    public static BlocksPalette Build(Transform parent, IEnumerable<BlockData> blocks)
    {
        var palette = Ui.Rect(parent, nameof(BlocksPalette)).SceneObject.Add<BlocksPalette>();
        var panel = Ui.Panel(palette.Transform).Rect.Anchor(Vector2.UnitX, Vector2.One);
        (panel.OffsetMin, panel.OffsetMax) = (new(-Width - 16, 16), new(-16));
        // Only this child is switched off when hiding, so the component and its buttons aren't
        // switched off with it.
        palette.panel = panel.SceneObject;
        var list = Ui.ScrollGrid(panel, new(CellSize), Columns, spacing: 6, name: "Blocks");
        list.Rect.Fill(18, 18, 14, 18);
        var group = panel.SceneObject.Add<ToggleGroup>();
        // ToArray makes all the toggles now; First on the bare query would build them only up to
        // the first block that isn't air. First throws if there is no such block.
        var toggles = blocks.Select(block => (block.id, Toggle: palette.AddToggle(list.Content, group, block))).ToArray();
        toggles.First(static entry => entry.id != BlockDataBase.AirID).Toggle.IsOn = true;

        palette.HideButton = palette.AddVisibilityButton("HidePalette", "arrowRight", -Width - 26);
        palette.ShowButton = palette.AddVisibilityButton("ShowPalette", "cube", -24);
        palette.ShowButton.Hide();
        return palette;
    }

    public void RotatePlus() => rotationId = CellState.WithQuarterTurns(rotationId, rotationId + 1);

    /// <summary>
    /// From 0 this passes -1, so keeping the turns in range is left to CellState.WithQuarterTurns.
    /// </summary>
    public void RotateMinus() => rotationId = CellState.WithQuarterTurns(rotationId, rotationId - 1);

    public void ResetRotation() => rotationId = 0;

    public void ToggleVisibility()
    {
        panel.SetActive(!panel.ActiveSelf);
        HideButton.SceneObject.SetActive(panel.ActiveSelf);
        ShowButton.SceneObject.SetActive(!panel.ActiveSelf);
    }

    Button AddVisibilityButton(string name, string icon, float x)
    {
        var button = Ui.IconButton(Transform, icon, ToggleVisibility).Named(name);
        button.Rect.Pin(Vector2.One, new(x, -24), new(80));
        // Both buttons take the B key; ToggleVisibility leaves just one of them active, so the
        // same key serves to hide and to show.
        button.Shortcut = Key.B;
        return button;
    }

    Toggle AddToggle(Transform list, ToggleGroup group, BlockData block)
    {
        var slot = Ui.Slot(list, $"Block_{block.GetID()}");
        slot.RaycastTarget = true;
        var toggle = slot.SceneObject.Add<Toggle>();
        toggle.Checkmark = Ui.SlicedImage(slot.Transform, "slotSelected");
        if (block.GetIcon() is { } icon)
            Ui.Icon(slot.Transform, icon, CellSize - 18);
        (toggle.TargetGraphic, toggle.Group, toggle.IsNavigable) = (slot, group, false);
        toggle.Style = new ControlStyle { HoveredSprite = Theme.Current.Sprite("slotHover") };
        toggle.OnValueChanged.AddListener(isOn =>
        {
            // When the choice moves to another block, the old toggle goes off, and that must not
            // overwrite the new choice.
            if (!isOn)
                return;
            blockId = block.GetID();
            BlockChosen?.Invoke(block);
        });
        HoverTip.Add(slot.SceneObject, () => TipsView.Describe(block));
        return toggle;
    }
}
