/*
 * Builds the catalog of shop images: heaps of money, then crates, then the signs from PackIcons,
 * which is also their order on contact sheets. Heaps and crates are composed from sprites of the
 * interface and item catalogs, each opened once and kept by the closures. The borrowed sprites are
 * drawn when a product is drawn, so an unknown name throws at that moment.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using Tamberlyn.Tools.IconPainter.Items;
using Tamberlyn.Tools.IconPainter.Items.Creatures;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Products;

/// <summary>What the shops sell: heaps of money, crates of goods, and pets.</summary>
static class ProductIcons
{
    const int Size = 48;

    public static SpriteCatalog All()
    {
        var catalog = new SpriteCatalog();
        AddMoneyTo(catalog);
        AddCratesTo(catalog);
        PackIcons.AddTo(catalog);
        return catalog;
    }

    static void AddMoneyTo(SpriteCatalog catalog)
    {
        var signs = Interface.InterfaceSprites.All();
        // Each word is both the sprite's name in the interface catalog and the start of the
        // product's name: "gold" gives "goldFew" to "goldMany".
        foreach (string money in new[] { "gold", "diamonds", "keys" })
        {
            // The heaps grow from one sprite to six. Places are upper left corners, and later
            // sprites lie over earlier ones. Offsets run from 0 to 16, which lets a 32 pixel
            // sprite just fit: 16 + 32 = 48.
            Heap(money + "Few", (8, 8));
            Heap(money + "Pair", (2, 6), (14, 12));
            Heap(money + "Some", (0, 14), (16, 14), (8, 4));
            Heap(money + "Stack", (8, 0), (0, 8), (16, 8), (8, 16));
            Heap(money + "Pile", (3, 3), (13, 3), (0, 14), (16, 14), (8, 15));
            Heap(money + "Many", (8, 0), (2, 6), (14, 6), (0, 14), (16, 14), (8, 15));

            void Heap(string name, params (int X, int Y)[] places) => catalog.Add(name, Size, Size, s =>
            {
                foreach (var (x, y) in places) s.Lay(signs.Sketch(money), x, y);
            });
        }
    }

    static void AddCratesTo(SpriteCatalog catalog)
    {
        var items = ItemIcons.All();
        Crate("settlerCrate", Materials.Wood, "oreCoal", "stick", "oreIron");
        Crate("smithCrate", Materials.Iron, "ingotCopper", "ingotSilver", "ingotIron");
        Crate("jewellerCrate", Materials.Purple, "gemAmethyst", "gemRuby", "gemDiamond");
        Crate("tailorCrate", Materials.Pink, "leather", "dyeBlue", "wool");
        Crate("minerCrate", Materials.Orange, "pickIron", "shovelIron", "hammerIron");
        Crate("hunterCrate", Materials.Green, "bowIron", "daggerIron", "arrowIron");
        Crate("guardCrate", Materials.Iron, "swordIron", "shieldIron", "helmetIron");
        Crate("heroCrate", Materials.Titanium, "swordTitanium", "shieldTitanium", "helmetTitanium");
        Crate("farmerCrate", Materials.Leaf, "wheatSeed", "bucketWater", "carrotSeed");
        Crate("foresterCrate", Materials.DarkWood, "oakSeed", "pineSeed", "birchSeed");
        Crate("cookCrate", Materials.Red, "bread", "pieWhole", "soup");
        Crate("alchemistCrate", Materials.Turquoise, "largeHealthPotion", "middleSpeedPotion", "middlePowerPotion");
        Crate("shepherdCrate", Materials.Yellow, "cow", "chicken", "sheep");

        // The middle item is the last argument because it is laid last, in front of the other two.
        void Crate(string name, Ramp paint, string left, string right, string middle) => catalog.Add(name, Size, Size, s =>
        {
            s.Lay(items.Sketch(left), -2, 2).Lay(items.Sketch(right), 18, 2).Lay(items.Sketch(middle), 8, 0);
            // Clears the lower half after the goods and before the crate. The crate spans only x 3
            // to 45, so goods reaching further out would otherwise show beside it.
            s.Cut(Box(0, 24, Size, 24));
            s.Part(Box(3, 24, 42, 22, 1), Materials.Wood, Form.Edge).Glaze(Stroke(1, "M4 31 L44 31 M4 38 L44 38"), -2);
            s.Part(Box(3, 24, 5, 22, 1), paint, Form.Edge).Part(Box(40, 24, 5, 22, 1), paint, Form.Edge);
            // Covers y 23 to 27.6 and so hides the line at 24 where the goods were cut off.
            s.Part(Box(2, 23, 44, 4.6f, 1), paint, Form.Edge);
        });
    }
}
