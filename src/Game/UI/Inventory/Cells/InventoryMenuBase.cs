namespace Tamberlyn.Game;

/// <summary>A grid with the cells of one container. It follows the container's changes while it is visible, and reuses its cells.</summary>
public class InventoryMenuBase : Component, IRedrawable
{
    public const float CellSize = 80;
    public const float CellSpacing = 6;

    /// <summary>The parent of the cells, which are named after it: "InventorySlot1" in "Inventory".</summary>
    public Transform inventoryListTransform = null!;
    public StorageType storageType;

    /// <summary>The grid shows at least this many cells.</summary>
    public int capacity = Inventory.DefaultSlotCount;

    /// <summary>If positive, empty cells complete the last row of this length.</summary>
    public int rowItems;

    /// <summary>The visible cells, in screen order.</summary>
    public readonly List<SlotEntry> InventoryEntryArray = [];

    readonly List<SlotEntry> cellPool = [];

    public Inventory? inventory
    {
        get;
        set
        {
            field?.Changed -= TryRedraw;
            field = value;
            field?.Changed += TryRedraw;
            TryRedraw();
        }
    }

    /// <summary>The extent of this many cells in a row or column.</summary>
    public static float GetGridLength(int cellCount) => cellCount * (CellSize + CellSpacing) - CellSpacing;

    public static T BuildGrid<T>(Transform parent, string name, int columns, Inventory? container, StorageType type = StorageType.Inventory) where T : InventoryMenuBase, new()
    {
        var layout = Ui.Grid(parent, new(CellSize), columns, CellSpacing, name);
        var capacity = container?.SlotCount ?? Inventory.DefaultSlotCount;
        layout.Rect.SetLayoutSize(GetGridLength(columns), GetGridLength((capacity + columns - 1) / columns));
        var grid = layout.SceneObject.Add<T>();
        (grid.inventoryListTransform, grid.storageType, grid.capacity) = (layout.Transform, type, capacity);
        grid.CreateCells(capacity);
        grid.inventory = container;
        return grid;
    }

    /// <summary>The first cell that holds one of these blocks or items.</summary>
    public SlotEntry? GetSlotEntryById(int[] ids) => InventoryEntryArray.Find(entry => entry.slot.baseData is { } data && ids.Contains(data.GetID()));

    public void TryRedraw()
    {
        if (inventory is not null && SceneObject.ActiveInHierarchy)
            FillOnEnable();
    }

    public virtual void SelectEntry(SlotEntry clicked) => SlotInteractions.SelectEntry(clicked);

    /// <summary>A click with the right button.</summary>
    public virtual void UseEntry(SlotEntry clicked) { }

    protected virtual void FillOnEnable() => ShowContainer(filter: null);

    protected override void OnEnable() => TryRedraw();

    protected override void OnDisable()
    {
        if (SlotEntry.Selected is { } selected && cellPool.Contains(selected))
            SlotEntry.Selected = null;
    }

    protected override void OnDestroy() => inventory = null;

    /// <summary>With a filter, the matching slots come first and the free slots follow, so that no move touches a hidden slot.</summary>
    protected void ShowContainer(Predicate<BaseData>? filter)
    {
        var slots = inventory!.SlotArray;
        var all = Enumerable.Range(0, slots.Length);
        var indices = all.Where(i => filter is null || slots[i].baseData is { } data && filter(data)).ToList();
        if (filter is not null)
            indices.AddRange(all.Where(i => slots[i].baseData is null).Take(Math.Max(capacity - indices.Count, 1)));
        ShowSlots(indices);
    }

    /// <summary>Shows these slots of the container, in this order.</summary>
    protected void ShowSlots(List<int> indices) => ShowCells(indices.Count, (cell, position) => cell.Bind(inventory!, indices[position]));

    /// <summary>Shows slots that belong to no container. They can be copied, but not changed.</summary>
    protected void SetInventoryListView(Slot[] slots) => ShowCells(slots.Length, (cell, position) => cell.Detach(slots[position]));

    /// <summary>Builds cells ahead of their use, so that opening the window does not have to.</summary>
    protected void CreateCells(int count)
    {
        while (cellPool.Count < count)
        {
            var cell = SlotEntry.Build(inventoryListTransform, CellSize).Named($"{inventoryListTransform.SceneObject.Name}Slot{cellPool.Count + 1}");
            cell.storageType = storageType;
            cell.button.OnClick.AddListener(() =>
            {
                if (!Input.GetKey(Key.LeftShift) || !SlotInteractions.TryMoveOver(cell))
                    SelectEntry(cell);
            });
            cell.onRightClick = () => UseEntry(cell);
            SlotDrag.Add(cell);
            cell.SceneObject.SetActive(false);
            cellPool.Add(cell);
        }
    }

    void ShowCells(int usedCount, Action<SlotEntry, int> fillCell)
    {
        var selectedSlot = SlotEntry.Selected is { } selected && cellPool.Contains(selected) ? selected.slot : null;
        var count = Math.Max(usedCount, capacity);
        if (rowItems > 0)
            count = (count + rowItems - 1) / rowItems * rowItems;
        CreateCells(count);
        for (var i = count; i < InventoryEntryArray.Count; i++)
            cellPool[i].SceneObject.SetActive(false);
        InventoryEntryArray.Clear();
        for (var i = 0; i < count; i++)
        {
            var cell = cellPool[i];
            if (i < usedCount)
                fillCell(cell, i);
            else
                cell.Detach(new Slot());
            cell.SceneObject.SetActive(true);
            InventoryEntryArray.Add(cell);
        }
        if (selectedSlot is not null)
            SlotEntry.Selected = selectedSlot.baseData is null ? null : InventoryEntryArray.Find(cell => cell.slot == selectedSlot);
    }
}
