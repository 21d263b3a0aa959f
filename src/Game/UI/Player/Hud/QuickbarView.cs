namespace Tamberlyn.Game;

/// <summary>The quickbar. A click, the number keys and the mouse wheel select the cell whose content the player holds.</summary>
public sealed partial class QuickbarView : Component
{
    public const float Width = QuickBar.SlotCount * (SlotSize + Spacing) - Spacing + 2 * Padding;
    public const float Height = SlotSize + 2 * Padding;

    const float SlotSize = 90;
    const float Spacing = 6;
    const float Padding = 9;
    const float TitleSeconds = 2;
    const float TitleFadeSeconds = 0.4f;

    public readonly SlotEntry[] quckbarEntryArray = new SlotEntry[QuickBar.SlotCount];
    public int slotEntryIndex;

    QuickBar quickbar = null!;
    Text titleText = null!;
    BaseData? titledData;
    float titleEndTime;

    /// <summary>Raised with the active cell's content after a selection or a change of the quickbar.</summary>
    public event Action<BaseData?>? HandChanged;

    public static QuickbarView Build(Transform parent, QuickBar quickbar, bool showsKeys)
    {
        var plate = HudStyle.Plate(parent, "Quickbar");
        plate.RaycastTarget = true;
        // In the order of the number keys.
        plate.Rect.Mirrors = false;
        plate.Rect.Pin(new(0.5f, 0), new(0, HudStyle.Margin), new(Width, Height));
        var bar = plate.SceneObject.Add<QuickbarView>();
        bar.quickbar = quickbar;
        for (var i = 0; i < QuickBar.SlotCount; i++)
            bar.AddCell(i, showsKeys);
        bar.titleText = HudStyle.Label(parent, size: 28).Named("HeldTitle");
        bar.titleText.Rect.Pin(new(0.5f, 0), new(0, HudStyle.Margin + Height + 124), new(900, 44));
        quickbar.Changed += bar.UpdateQuickbar;
        bar.UpdateQuickbar();
        return bar;
    }

    public SlotEntry GetActiveEntry() => quckbarEntryArray[slotEntryIndex];

    public int GetActiveEntryIndex() => slotEntryIndex;

    /// <summary>The first cell that holds one of these blocks or items.</summary>
    public SlotEntry? GetSlotEntryById(int[] ids) => Array.Find(quckbarEntryArray, entry => entry.slot.baseData is { } data && ids.Contains(data.GetID()));

    public void SetActiveEntry(int index)
    {
        slotEntryIndex = index;
        for (var i = 0; i < quckbarEntryArray.Length; i++)
            quckbarEntryArray[i].SetSpriteActive(i == index);
        var data = GetActiveEntry().slot.baseData;
        if (data != titledData)
        {
            (titledData, titleEndTime) = (data, Time.UnscaledNow + TitleSeconds);
            titleText.Localize(_ => data?.GetTranslatedTitle() ?? "").Show();
        }
        SafeEvent.Raise(HandChanged, data);
    }

    /// <summary>Redraws the cells. Only needed after changing a slot object directly.</summary>
    public void UpdateQuickbar()
    {
        foreach (var entry in quckbarEntryArray)
            entry.Redraw();
        SetActiveEntry(slotEntryIndex);
    }

    /// <summary>
    /// Selects the cell that holds the block; if there is none, replaces the content of the active cell. In survival, where god mode also picks
    /// blocks, the replaced stack moves to the inventory.
    /// </summary>
    public void PickBlock(BlockData block)
    {
        if (GetSlotEntryById([block.id]) is { } existing)
        {
            SetActiveEntry(existing.index);
            return;
        }
        var replaced = GetActiveEntry().slot;
        GetActiveEntry().SetSlot(new Slot { baseData = block, count = 1 });
        if (WorldEntity.Instance is { modeData.noCreative: true } && replaced.baseData is not null)
            LocalPlayer.Instance?.Inventory.Add(replaced);
    }

    /// <summary>Called by the hub, so that the keys also work while the HUD is switched off.</summary>
    internal void PollKeys()
    {
        if (!Transform.Parent!.SceneObject.ActiveSelf)
            return;
        for (var i = 0; i < QuickBar.SlotCount; i++)
            if (Input.KeyDown(Key.Digit1 + i))
                SetActiveEntry(i);
        if (Input.MouseWheel.Y != 0)
            SetActiveEntry((slotEntryIndex - Math.Sign(Input.MouseWheel.Y) + QuickBar.SlotCount) % QuickBar.SlotCount);
    }

    protected override void OnFrame()
    {
        if (!titleText.SceneObject.ActiveSelf)
            return;
        var alpha = Math.Clamp((titleEndTime - Time.UnscaledNow) / TitleFadeSeconds, 0, 1);
        (titleText.Color, titleText.OutlineColor) = (titleText.Color.WithAlpha(alpha), titleText.OutlineColor.WithAlpha(alpha));
        titleText.SceneObject.SetActive(alpha > 0);
    }

    protected override void OnDestroy() => quickbar.Changed -= UpdateQuickbar;

    void AddCell(int index, bool showsKey)
    {
        var entry = quckbarEntryArray[index] = SlotEntry.Build(Transform, SlotSize, quickbar, index).Named($"QuickbarSlot{index + 1}");
        entry.backgroundImage.Rect.Pin(Vector2.Zero, new(Padding + index * (SlotSize + Spacing), Padding), new(SlotSize));
        entry.storageType = StorageType.Quickbar;
        entry.button.IsNavigable = false;
        entry.button.OnClick.AddListener(() => SetActiveEntry(index));
        if (!showsKey)
            return;
        var number = HudStyle.Label(entry.Transform, TextAnchor.UpperLeft, 18);
        (number.Value, number.Color, number.Bold) = ($"{index + 1}", Theme.Current.textMuted, true);
        number.Rect.Fill(9, 0, 0, 5);
    }
}
