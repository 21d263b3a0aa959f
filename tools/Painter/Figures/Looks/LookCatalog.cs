/*
 * Gathers the looks of all layers into one list, and dresses a new player from it. All joins the
 * painters' lists and adds the layer's name to each look, which together with the look's name is
 * the key for lookups. FirstLook reads the names to wear from the Looks data file and stacks those
 * bitmaps.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>All looks that a person can take on, by layer and name. Hair is pale, because its colour is laid over it.</summary>
public static class LookCatalog
{
    /// <summary>
    /// Eyes, hair styles and hats are painted as soon as this is called, even before the result is
    /// enumerated.
    /// </summary>
    public static IEnumerable<(string Layer, string Name, Bitmap Bitmap)> All() =>
        Faces.Skins().Select(look => ("Skin", look.Name, look.Bitmap))
            .Concat(Faces.Eyes().Select(look => ("Eyes", look.Name, look.Bitmap)))
            .Concat(HairTextures.Styles().Select(look => ("Hair", look.Name, look.Bitmap)))
            .Concat(HatTextures.Hats().Select(look => ("Hat", look.Name, look.Bitmap)))
            .Concat(Clothes.Shirts().Select(look => ("Shirt", look.Name, look.Bitmap)))
            .Concat(Clothes.Pants().Select(look => ("Pants", look.Name, look.Bitmap)))
            .Concat(Clothes.Gloves().Select(look => ("Gloves", look.Name, look.Bitmap)))
            .Concat(Clothes.Shoes().Select(look => ("Shoes", look.Name, look.Bitmap)))
            .Concat(Clothes.Cloaks().Select(look => ("Cloak", look.Name, look.Bitmap)));

    /// <summary>What new players wear: the first look of each layer.</summary>
    public static Bitmap FirstLook()
    {
        var offer = DataNode.Load(Assets.FindFile("DataBase/Looks", ".yaml")!);
        var hairColor = Rgba.Hex(offer["HairColor"]!.Entries.First().Value["color"]!.Text);
        // Later layers cover earlier ones, so the shirt falls over the trousers and the hair over
        // the face. Only the hair is tinted.
        return Pick("Skin").Copy().Draw(Pick("Eyes")).Draw(Pick("Pants")).Draw(Pick("Shirt")).Draw(Pick("Hair").Map(pixel => Tint(pixel, hairColor)));

        // The order in the data file decides what comes first. Its name must match a painted look,
        // or First throws.
        Bitmap Pick(string layer) => All().First(look => look.Layer == layer && look.Name == offer[layer]!.Entries.First().Key).Bitmap;
    }

    /// <summary>
    /// The products are computed as int, so they can't overflow, and 255 * 255 / 255 still fits a
    /// byte. Division rounds down: 198 * 154 / 255 = 119.
    /// </summary>
    public static Rgba Tint(Rgba pixel, Rgba color) => new((byte)(pixel.R * color.R / 255), (byte)(pixel.G * color.G / 255), (byte)(pixel.B * color.B / 255), pixel.A);
}
