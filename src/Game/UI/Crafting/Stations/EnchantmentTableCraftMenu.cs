namespace Tamberlyn.Game;

/// <summary>Enchants what the anvil makes: one recipe for each piece and each gem.</summary>
public sealed class EnchantmentTableCraftMenu : TabbedCraftMenu
{
    public sealed record Enchantment(ItemData enchantItem, int enchantment);

    static readonly ItemType[] tabItemTypes = [ItemType.Tool, ItemType.Weapon, ItemType.Armor];

    readonly CraftData[]?[] _AllRecipes = new CraftData[]?[tabItemTypes.Length];

    protected override TextSource Title => static texts => texts.enchantmentTable;

    protected override TextSource[] TabTitles => GearTabTitles;

    public override InventoryCategory GetInventoryCategory() => InventoryCategory.WeaponsAndArmors;

    protected override CraftData[] GetRecipes(int tab) => (uint)tab < _AllRecipes.Length ? _AllRecipes[tab] ??= CreateRecipes(tab) : [];

    protected override bool IsListedWhenUnavailable(CraftData recipe) =>
        recipe is { enchantment: 1, outputItem: ItemData item } && item.GetItemType() == tabItemTypes[_selectCategory];

    /// <summary>A piece can be enchanted only once.</summary>
    protected override TextSource? FindObstacle(CraftData recipe)
    {
        var pieces = LocalPlayer.Instance?.CarriedStacks.Where(slot => slot.Holds(recipe.outputItem!)).ToArray() ?? [];
        return pieces.Length > 0 && pieces.All(static slot => slot.EnchantmentLevel > 0) ? static texts => texts.alreadyEnchanted : null;
    }

    /// <summary>Ammunition is left out: it has no durability, so it can't carry an enchantment, and the gem would be lost.</summary>
    static CraftData[] CreateRecipes(int tab) =>
    [
        .. from item in AnvilCraftMenu.GetTabRecipes(tab).Select(static recipe => recipe.outputItem).OfType<ItemData>().Distinct()
           where item.GetMaxDurability() > 0
           from gem in CraftDataBase.Instance.enchantments.DistinctBy(static entry => entry.enchantItem)
           select new CraftData
           {
               Name = $"{item.Name}+{gem.enchantItem.Name}",
               outputItem = item,
               enchantment = gem.enchantment,
               inputs = [new((item, 1), (gem.enchantItem, 1))],
           },
    ];
}
