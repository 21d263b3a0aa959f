/*
 * Shows one page of slots at a time and tracks which of them is selected. The other pages wait in
 * a queue: turning the page puts the shown slots at its end and takes the next ones from its
 * front, so the pages go round in a circle. Every change of selection or content ends in Select,
 * which moves the highlight and refreshes the title.
 */
namespace Tamberlyn.Game;

/// <summary>The quickbar. The mouse wheel and the number keys select a slot, and another key turns the page.</summary>
public sealed partial class QuickbarView : Component
{
    const float SlotSize = 72;

    /// <summary>
    /// Its length is also the page size, and the number keys cover as many slots.
    /// </summary>
    public SlotEntry?[] quckbarEntryArray = new SlotEntry?[6];
    public int slotEntryIndex;
    public Text? titleText;

    /// <summary>The slots of the pages that are not shown, next page first.</summary>
    readonly Queue<Slot?> hiddenSlots = [];

    public static QuickbarView Build(Transform parent, BaseData[] contents)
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
            bar.quckbarEntryArray[i] = SlotEntry.Build(row.Transform, SlotSize).Named($"QuickbarSlot{i + 1}");
        // Runs on past the contents until the last page is full, so that pages stay aligned. Eight
        // items give eight slots and four nulls, two pages of six; six items give no padding, and
        // none leave the queue empty.
        for (var i = 0; i < contents.Length || i % bar.quckbarEntryArray.Length != 0; i++)
            bar.hiddenSlots.Enqueue(i < contents.Length ? new Slot { baseData = contents[i], count = 1 } : null);
        bar.LoadNextPage();
        return bar;
    }

    /// <summary>The selected slot, whose content the player holds.</summary>
    public SlotEntry? GetActiveEntry() => quckbarEntryArray[slotEntryIndex];

    public void Select(int index)
    {
        GetActiveEntry()?.SetSelected(false);
        // Wraps at both ends: -1 becomes 5 and 6 becomes 0.
        slotEntryIndex = (index + quckbarEntryArray.Length) % quckbarEntryArray.Length;
        GetActiveEntry()?.SetSelected(true);
        titleText?.Localize(_ => GetActiveEntry()?.slot?.baseData?.GetTranslatedTitle() ?? "");
    }

    /// <summary>Selects the slot that holds the block; if there is none, replaces the content of the selected slot.</summary>
    public void PickBlock(BlockData block)
    {
        // Searches the shown page only. A block on a hidden page counts as missing.
        var existingIndex = Array.FindIndex(quckbarEntryArray, entry => entry?.slot?.baseData == block);
        if (existingIndex < 0)
            GetActiveEntry()?.Set(new Slot { baseData = block, count = 1 });
        // Needed even when the index stays the same, because the title must follow the new
        // content.
        Select(existingIndex < 0 ? slotEntryIndex : existingIndex);
    }

    public void TurnPage()
    {
        // Enqueued before the next page is loaded, so a lone page returns unchanged. Blocks that
        // were picked into the slots travel along with their page.
        foreach (var entry in quckbarEntryArray)
            hiddenSlots.Enqueue(entry?.slot);
        LoadNextPage();
    }

    void LoadNextPage()
    {
        // The queue runs dry only when the bar was built without contents; the slots are then
        // emptied.
        foreach (var entry in quckbarEntryArray)
            entry?.Set(hiddenSlots.TryDequeue(out var slot) ? slot : null);
        // The selected position stays, but its content has changed.
        Select(slotEntryIndex);
    }

    protected override void OnFrame()
    {
        // Keys and wheel count only while the cursor is locked and keyboard input is enabled.
        if (!Input.CursorLock || !KeyboardInput.IsInputEnable())
            return;
        for (var i = 0; i < quckbarEntryArray.Length; i++)
            if (Input.KeyDown(Key.Digit1 + i))
                Select(i);
        if (Keys.Instance.quickbarPage.IsDown)
            TurnPage();
        // Only the direction counts, so a fast spin still moves one slot per frame. A positive
        // value goes to the left: from slot 0 it wraps to slot 5.
        if (Input.MouseWheel.Y != 0)
            Select(slotEntryIndex - Math.Sign(Input.MouseWheel.Y));
    }
}
