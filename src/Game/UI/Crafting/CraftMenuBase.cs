namespace Tamberlyn.Game;

/// <summary>A crafting window: a list of recipes, the selected one's ingredients, and the craft itself, which is local to the player.</summary>
public abstract partial class CraftMenuBase : Component, IRedrawable, IShowAllRecipesToggle
{
    const int MinCellCount = 28;

    public readonly CraftUIData data = new();

    /// <summary>The cells with recipes, in display order.</summary>
    public readonly List<CraftEntry> AvailableCraftEntries = [];
    public int SelectedEntryIndex;
    protected CraftData[] currentCraftDB = [];

    readonly List<CraftEntry> pool = [];
    Inventory inventory = null!;
    QuickBar quickbar = null!;

    /// <summary>Worn armor is improved without taking it off.</summary>
    Equipment equipment = null!;

    /// <summary>Null in a preview.</summary>
    PlayerInterface? hub;

    /// <summary>The selection follows this recipe when the list is rebuilt.</summary>
    CraftData? selectedRecipe;
    bool isListStale;
    List<CraftData> displayOrder = [];

    /// <summary>The block that the window belongs to. Null if the player crafts by hand.</summary>
    internal (BlockData Block, Vector3Int Cell)? Station { get; set; }

    protected abstract TextSource Title { get; }

    public abstract InventoryCategory GetInventoryCategory();

    public virtual void InitDB() => currentCraftDB = CraftDataBase.PlayerCraftDB;

    public virtual void OnEnableAction()
    {
        displayOrder.RemoveAll(recipe => !IsAvailable(recipe, out _));
        InitDB();
        UpdateMenu();
        // What the player can make is at the top.
        data.craftList.Content.AnchoredPosition = Vector2.Zero;
        SelectEntry(null);
    }

    public virtual void TryRedraw()
    {
        if (SceneObject.ActiveInHierarchy)
            UpdateMenu();
    }

    public virtual void ShowAllRecipesToggle(bool value)
    {
        data.showAllRecipes = value;
        TryRedraw();
    }

    public void UpdateMenu()
    {
        isListStale = false;
        AvailableCraftEntries.Clear();
        InstantiateAvailableToCraftData(GetAllCraftDatas());
        for (var i = AvailableCraftEntries.Count; i < Math.Max(MinCellCount, pool.Count); i++)
            FillCell(i, null, 0, isAvailable: true).SceneObject.SetActive(i < MinCellCount);
        UpdateSelection();
    }

    /// <summary>The recipes of the current list that can be shown.</summary>
    public virtual List<CraftData> GetAllCraftDatas()
    {
        var recipes = new List<CraftData>();
        foreach (var (i, recipe) in currentCraftDB.Index())
        {
            if (recipe.GetOutput() is not { } product)
                Log.Error($"craftData \"{recipe.Name}\" GetOutput() is null in currentCraftDB[{i}]");
            else if (product.IsHideInInventory())
                continue;
            else if (product.GetIcon() is null)
                Log.Warning($"craftData \"{recipe.Name}\", no icon for output item {product.Name} in currentCraftDB[{i}]");
            else
                recipes.Add(recipe);
        }
        return recipes;
    }

    public CraftEntry? GetSelectedEntry() => selectedRecipe is null ? null : AvailableCraftEntries.ElementAtOrDefault(SelectedEntryIndex);

    /// <summary>Frames every cell with the same output; the last of them becomes the selected index.</summary>
    public void SelectEntry(CraftEntry? entry)
    {
        foreach (var (i, cell) in AvailableCraftEntries.Index())
        {
            var isSame = CraftEntry.IsSameOutput(cell, entry);
            cell.SetActive(isSame);
            if (isSame)
                SelectedEntryIndex = i;
        }
        selectedRecipe = entry?.data;
        FillInputOutputUI(GetSelectedEntry());
        if (entry?.data is { outputItem: { } product } recipe)
            hub?.ShowThingInfo(product, recipe);
        else
            hub?.UnskipThingInfo();
    }

    /// <summary>What a quest should point at to have one of these products crafted.</summary>
    /// <param name="canUseHand">Whether the result is the button that makes it.</param>
    public virtual RectTransform? GetHighlightTransform(int[] ids, bool highlightUnavailable, out bool canUseHand)
    {
        var cell = AvailableCraftEntries.Find(entry => (entry.isAvailable || highlightUnavailable) && ids.Contains(entry.GetOutput()!.GetID()));
        canUseHand = cell is { isAvailable: true } && CraftEntry.IsSameOutput(cell, GetSelectedEntry());
        return canUseHand ? data.createButton.Rect : cell?.button.Rect;
    }

    /// <summary>
    /// A list that fits without scrolling always has the same order, so that players find a recipe where it was before.
    /// In a longer one, what the player can make comes first when it opens. Later changes leave the recipes where they are, so that none moves away
    /// under the mouse, and what the player can still make at the next visit is again in the same order, before anything new.
    /// With "show all", the products that the player can't make are listed too, once each.
    /// </summary>
    protected virtual void InstantiateAvailableToCraftData(List<CraftData> recipes)
    {
        var shown = new List<(CraftData Recipe, int SetIndex, bool IsAvailable)>();
        foreach (var recipe in recipes)
            if (IsAvailable(recipe, out var setIndex))
                shown.Add((recipe, setIndex, true));
        if (data.showAllRecipes)
            foreach (var recipe in recipes)
                if (IsListedWhenUnavailable(recipe) && !shown.Exists(other => IsSameOutput(other.Recipe, recipe)))
                    shown.Add((recipe, 0, false));
        var order = recipes.Count <= MinCellCount ? recipes : displayOrder;
        shown = [.. shown.OrderBy(entry => GetPlace(order, entry.Recipe))];
        displayOrder = [.. displayOrder.Except(currentCraftDB), .. shown.Select(static entry => entry.Recipe)];
        foreach (var (recipe, setIndex, isAvailable) in shown)
            AvailableCraftEntries.Add(FillCell(AvailableCraftEntries.Count, recipe, setIndex, isAvailable));
    }

    protected virtual bool IsListedWhenUnavailable(CraftData recipe) => true;

    protected override void OnEnable()
    {
        inventory.Changed += MarkListStale;
        quickbar.Changed += MarkListStale;
        equipment.Changed += MarkListStale;
        OnEnableAction();
    }

    protected override void OnDisable()
    {
        inventory.Changed -= MarkListStale;
        quickbar.Changed -= MarkListStale;
        equipment.Changed -= MarkListStale;
        offerDialog.OrNull()?.Destroy();
        hub.OrNull()?.OnHideCraftView();
    }

    protected override void OnLateFrame()
    {
        if (Station is var (block, cell) && BlockProvider.Get(cell) != block.id)
            this.Hide();
        else if (isListStale)
            UpdateMenu();
    }

    void MarkListStale() => isListStale = true;

    static bool IsSameOutput(CraftData a, CraftData b) => a.outputItem!.GetID() == b.outputItem!.GetID() && a.enchantment == b.enchantment;

    /// <summary>The index of the recipe, or else of another one for the same product.</summary>
    static int GetPlace(List<CraftData> order, CraftData recipe)
    {
        var place = order.IndexOf(recipe);
        if (place < 0)
            place = order.FindIndex(other => IsSameOutput(other, recipe));
        return place < 0 ? int.MaxValue : place;
    }

    CraftEntry FillCell(int index, CraftData? recipe, int setIndex, bool isAvailable)
    {
        if (index == pool.Count)
            pool.Add(CraftEntry.Build(data.craftList.Content, clicked => SelectEntry(clicked.data is null ? null : clicked)));
        var cell = pool[index];
        cell.SetData(recipe, setIndex);
        cell.SetActive(false);
        cell.SetAvailable(isAvailable);
        cell.SceneObject.SetActive(true);
        return cell;
    }

    /// <summary>Keeps the recipe selected, or else another one with the same output.</summary>
    void UpdateSelection()
    {
        hub?.SkipThingInfo();
        var cell = AvailableCraftEntries.Find(entry => entry.data == selectedRecipe)
            ?? AvailableCraftEntries.Find(entry => entry.GetOutput() == selectedRecipe?.outputItem && entry.data!.enchantment == selectedRecipe?.enchantment);
        if (cell is null)
            SelectedEntryIndex = 0;
        SelectEntry(cell);
    }
}
