namespace Tamberlyn.Game;

/// <summary>Forges metal gear. A piece that is reforged in a better metal keeps its enchantment.</summary>
public sealed class AnvilCraftMenu : TabbedCraftMenu
{
    protected override TextSource Title => static texts => texts.anvil;

    protected override TextSource[] TabTitles => GearTabTitles;

    protected override bool allowSearchEnchanted => true;

    public static CraftData[] GetTabRecipes(int tab) => tab switch
    {
        0 => CraftDataBase.AnvilToolsCraftDB,
        1 => CraftDataBase.AnvilWeaponsCraftDB,
        2 => CraftDataBase.AnvilArmorsCraftDB,
        _ => [],
    };

    public override InventoryCategory GetInventoryCategory() => InventoryCategory.WeaponsAndArmors;

    protected override CraftData[] GetRecipes(int tab) => GetTabRecipes(tab);
}
