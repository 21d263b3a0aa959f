/*
 * Builds the complete item catalogue by passing one new SpriteCatalog through each group of icons
 * in turn and returning it filled.
 */
using Tamberlyn.Tools.IconPainter.Items.Creatures;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>The images of all items, under the names by which the game knows them.</summary>
static class ItemIcons
{
    public static SpriteCatalog All()
    {
        var catalog = new SpriteCatalog();
        ToolIcons.AddTo(catalog);
        WeaponIcons.AddTo(catalog);
        BowIcons.AddTo(catalog);
        ArmourIcons.AddTo(catalog);
        MineralIcons.AddTo(catalog);
        FoodIcons.AddTo(catalog);
        // VesselIcons, FableIcons and BlasterIcons add their icons in several steps with other
        // groups in between, so merging the calls of one class would change the order in which
        // names enter the catalogue.
        VesselIcons.AddFlasksTo(catalog);
        MushroomIcons.AddTo(catalog);
        VesselIcons.AddPotionsTo(catalog);
        VesselIcons.AddDyesTo(catalog);
        GoodsIcons.AddTo(catalog);
        TraderIcons.AddTo(catalog);
        BeastIcons.AddTo(catalog);
        BirdIcons.AddTo(catalog);
        SeaIcons.AddTo(catalog);
        SeedIcons.AddTo(catalog);
        BlasterIcons.AddTo(catalog);
        FableIcons.AddDinosaursTo(catalog);
        FableIcons.AddDragonsTo(catalog);
        BlasterIcons.AddOrbsTo(catalog);
        FableIcons.AddUnicornsTo(catalog);
        return catalog;
    }
}
