namespace Tamberlyn.Game;

/// <summary>The inventory window. In creative play it is also the catalogue, which offers a full stack of every block and item.</summary>
public sealed partial class InventoryMenu : InventoryMenuBase
{
    /// <summary>The kind of catalogue page; <see cref="None"/> is the player's own inventory.</summary>
    public enum InventoryType { Block, Item, None }

    public QuickbarMenuBase bottomQuickBar = null!;

    InventoryMenuOptions options = null!;

    /// <summary>The last catalogue page. It is remembered while the inventory is shown and while the window is closed.</summary>
    InventoryCategory category = InventoryCategory.Natural;
    bool isOwnInventoryChosen;

    bool IsCatalogueShown => !isOwnInventoryChosen && options.IsCreative();

    /// <summary>A search lists the matches of all catalogue pages.</summary>
    bool IsSearching => _searchInputField.Text.Length > 0;

    public InventoryType GetCategory() => !IsCatalogueShown ? InventoryType.None : category <= InventoryCategory.Interactive ? InventoryType.Block : InventoryType.Item;

    /// <summary>Also ends a search, which would show the same for every page.</summary>
    public void SelectCategory(InventoryCategory page)
    {
        _searchInputField.SetSilently("");
        (category, isOwnInventoryChosen) = (page, false);
        OnPageChanged();
    }

    public void ShowInventory()
    {
        isOwnInventoryChosen = true;
        OnPageChanged();
    }

    /// <summary>Returns from the player's own inventory to the catalogue. A search goes on there.</summary>
    public void ReoopenCreativeInventory()
    {
        isOwnInventoryChosen = false;
        OnPageChanged();
    }

    /// <summary>Throws every stack that the grid shows; those that the search hides stay.</summary>
    public void ThrowAwayAll()
    {
        SlotEntry.Selected = null;
        // Listed first, because each throw renumbers a filtered grid.
        foreach (var index in InventoryEntryArray.Where(static cell => cell is { inventory: not null, slot.baseData: not null }).Select(static cell => cell.index).ToArray())
            SlotInteractions.Throw(inventory!, index);
    }

    protected override void FillOnEnable()
    {
        bottomQuickBar.IsBesideCatalogue = GetCategory() is not InventoryType.None;
        capacity = Columns * (IsCatalogueShown ? CatalogueRows : InventoryRows);
        if (IsCatalogueShown)
            SetInventoryListView([.. FindInCatalogue().Select(static data => SlotProvider.Create(data, data.GetStack()))]);
        else
            ShowContainer(IsSearching ? MatchesSearch : null);
        var matchCount = InventoryEntryArray.Count(static cell => cell.slot.baseData is not null);
        // It is in the middle of the grid, whose upper rows may hold matches.
        var addons = IsSearching && IsCatalogueShown && matchCount <= Columns * 2 ? FindAddons() : [];
        nothingFound.SceneObject.SetActive(IsSearching && matchCount == 0 || addons.Length > 0);
        nothingFound.Localize(texts => addons.Length == 0 ? texts.nothingFound : $"{texts.market}, {texts.addons}: {string.Join(", ", addons.Select(static addon => addon.title.Get()))}");
        UpdateControls();
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        throwAllDialog.OrNull()?.Destroy();
        _searchInputField.OrNull()?.SetSilently("");
    }

    static BaseData[] GetCatalogue(InventoryCategory page) => page switch
    {
        InventoryCategory.Natural => InventoryDataBase.Natural,
        InventoryCategory.Building => InventoryDataBase.Building,
        InventoryCategory.Furniture => InventoryDataBase.Furniture,
        InventoryCategory.Interactive => InventoryDataBase.Interactive,
        InventoryCategory.WeaponsAndArmors => InventoryDataBase.WeaponsAndArmors,
        InventoryCategory.ResourcesAndMaterials => InventoryDataBase.ResourcesAndMaterials,
        InventoryCategory.FoodAndPotions => InventoryDataBase.FoodAndPotions,
        InventoryCategory.Other => InventoryDataBase.Other,
        _ => [],
    };

    /// <summary>The current page, or what matches the search. If no title does, descriptions may: "switch" finds the lever.</summary>
    BaseData[] FindInCatalogue()
    {
        var listed = (IsSearching ? pages.SelectMany(static page => GetCatalogue(page.Category)).Distinct() : GetCatalogue(category)).Where(static data => !data.IsHideInInventory()).ToArray();
        return Array.FindAll(listed, MatchesSearch) is { Length: > 0 } matches ? matches : Array.FindAll(listed, data => ContainsSearch(data.GetTranslatedDescription()));
    }

    /// <summary>The add-ons that have what is searched for, but are switched off.</summary>
    AddonProductData[] FindAddons() => Array.FindAll(AddonDataBase.Instance.addons, addon => !AddonSystem.IsAvailable(addon.id) && (ContainsSearch(addon.title.Get())
        || addon.Definitions.Any(MatchesSearch) || VehicleDatabase.Instance.vehicles.Exists(vehicle => vehicle.addonId == addon.id && ContainsSearch(vehicle.title.Get()))));

    bool MatchesSearch(BaseData data) => ContainsSearch(data.GetTranslatedTitle());

    bool ContainsSearch(string text) => text.Contains(_searchInputField.Text, StringComparison.OrdinalIgnoreCase);

    void OnPageChanged()
    {
        SlotEntry.Selected = null;
        ApplyFilter();
    }

    void ApplyFilter()
    {
        TryRedraw();
        scrollView.Content.AnchoredPosition = Vector2.Zero;
    }

    void OnLeftButtonClick()
    {
        SlotEntry.Selected = null;
        if (options.IsCreative())
            ReoopenCreativeInventory();
        else
            options.OnCraft();
    }
}
