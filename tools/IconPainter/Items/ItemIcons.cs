using Tamberlyn.Tools.IconPainter.Items.Creatures;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>The images of all items, under the names by which the game knows them.</summary>
static class ItemIcons
{
    public static SpriteCatalog All()
    {
        var book = new SpriteCatalog();
        ToolIcons.AddTo(book);
        WeaponIcons.AddTo(book);
        BowIcons.AddTo(book);
        ArmourIcons.AddTo(book);
        MineralIcons.AddTo(book);
        FoodIcons.AddTo(book);
        VesselIcons.AddFlasksTo(book);
        MushroomIcons.AddTo(book);
        VesselIcons.AddPotionsTo(book);
        VesselIcons.AddDyesTo(book);
        GoodsIcons.AddTo(book);
        TraderIcons.AddTo(book);
        BeastIcons.AddTo(book);
        BirdIcons.AddTo(book);
        SeaIcons.AddTo(book);
        SeedIcons.AddTo(book);
        BlasterIcons.AddTo(book);
        FableIcons.AddDinosaursTo(book);
        FableIcons.AddDragonsTo(book);
        BlasterIcons.AddOrbsTo(book);
        FableIcons.AddUnicornsTo(book);
        return book;
    }
}
