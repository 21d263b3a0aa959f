namespace Tamberlyn.Game;

/// <summary>The quickbar. The mouse wheel and the number keys select a slot, and another key exchanges it for the inventory's next row.</summary>
public sealed partial class QuickbarView : Component
{
    const float SlotSize = 72;

    public SlotEntry?[] quckbarEntryArray = new SlotEntry?[QuickBar.SlotCount];
    public int slotEntryIndex;
    public Text? titleText;

    QuickBar quickbar = null!;
    Inventory inventory = null!;

    public static QuickbarView Build(Transform parent, QuickBar quickbar, Inventory inventory)
    {
        var column = Ui.Column(parent, spacing: 6, name: "Quickbar");
        column.Rect.Anchor(new(0.5f, 0), new(0.5f, 0)).Pivot = new(0.5f, 0);
        column.Rect.AnchoredPosition = new(0, 14);
        column.Rect.FitContents(width: true);
        var bar = column.SceneObject.Add<QuickbarView>();
        bar.titleText = Ui.Label(column.Transform, alignment: TextAnchor.MiddleCenter);
        bar.titleText.OutlineWidth = 2;
        bar.titleText.OutlineColor = Theme.Current.textDark;
        var row = Ui.Row(column.Transform, spacing: 4);
        for (var i = 0; i < bar.quckbarEntryArray.Length; i++)
            bar.quckbarEntryArray[i] = SlotEntry.Build(row.Transform, SlotSize, quickbar, i).Named($"QuickbarSlot{i + 1}");
        (bar.quickbar, bar.inventory) = (quickbar, inventory);
        quickbar.Changed += bar.UpdateQuickbar;
        bar.UpdateQuickbar();
        return bar;
    }

    /// <summary>The selected slot, whose content the player holds.</summary>
    public SlotEntry? GetActiveEntry() => quckbarEntryArray[slotEntryIndex];

    public void Select(int index)
    {
        GetActiveEntry()?.SetSpriteActive(false);
        slotEntryIndex = (index + quckbarEntryArray.Length) % quckbarEntryArray.Length;
        GetActiveEntry()?.SetSpriteActive(true);
        titleText?.Localize(_ => GetActiveEntry()?.slot?.baseData?.GetTranslatedTitle() ?? "");
    }

    public int GetActiveEntryIndex() => slotEntryIndex;

    public void SetActiveEntry(int index) => Select(index);

    /// <summary>The first cell that holds one of these blocks or items.</summary>
    public SlotEntry? GetSlotEntryById(int[] ids) => Array.Find(quckbarEntryArray, entry => entry?.slot?.baseData is { } data && ids.Contains(data.GetID()));

    /// <summary>Selects the slot that holds the block; if there is none, replaces the content of the selected slot.</summary>
    public void PickBlock(BlockData block)
    {
        var existingIndex = Array.FindIndex(quckbarEntryArray, entry => entry?.slot?.baseData == block);
        if (existingIndex < 0)
            GetActiveEntry()?.SetSlot(new Slot { baseData = block, count = 1 });
        Select(existingIndex < 0 ? slotEntryIndex : existingIndex);
    }

    /// <summary>Redraws the cells. Only needed after changing a slot object directly.</summary>
    public void UpdateQuickbar()
    {
        foreach (var entry in quckbarEntryArray)
            entry?.Redraw();
        Select(slotEntryIndex);
    }

    protected override void OnDestroy() => quickbar.Changed -= UpdateQuickbar;

    protected override void OnFrame()
    {
        if (!Input.CursorLock || !KeyboardInput.IsInputEnable())
            return;
        for (var i = 0; i < quckbarEntryArray.Length; i++)
            if (Input.KeyDown(Key.Digit1 + i))
                Select(i);
        if (Keys.Instance.quickbarPage.IsDown)
            quickbar.RotateThrough(inventory);
        if (Input.MouseWheel.Y != 0)
            Select(slotEntryIndex - Math.Sign(Input.MouseWheel.Y));
    }
}
