/*
 * Gathers the painted looks into one sequence tagged by layer and composes the starting figure
 * from it. FirstLook takes the first entry of a layer in the looks data, finds the picture of that
 * name in All, and draws the layers over a copy of the skin.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>All looks that a person can take on, by layer and name. Hair is pale, because its colour is laid over it.</summary>
public static class Wardrobe
{
    public static IEnumerable<(string Layer, string Name, Picture Picture)> All() =>
        Faces.Skins().Select(look => ("Skin", look.Name, look.Picture))
            .Concat(Faces.Eyes().Select(look => ("Eyes", look.Name, look.Picture)))
            .Concat(Hairdresser.Styles().Select(look => ("Hair", look.Name, look.Picture)))
            .Concat(Hatter.Hats().Select(look => ("Hat", look.Name, look.Picture)))
            .Concat(Clothes.Shirts().Select(look => ("Shirt", look.Name, look.Picture)))
            .Concat(Clothes.Pants().Select(look => ("Pants", look.Name, look.Picture)))
            .Concat(Clothes.Gloves().Select(look => ("Gloves", look.Name, look.Picture)))
            .Concat(Clothes.Shoes().Select(look => ("Shoes", look.Name, look.Picture)))
            .Concat(Clothes.Cloaks().Select(look => ("Cloak", look.Name, look.Picture)));

    /// <summary>What new players wear: the first look of each layer.</summary>
    public static Picture FirstLook()
    {
        var offer = DataNode.Load(Assets.FindFile("DataBase/Looks", ".yaml")!);
        var hairColor = Ink.Hex(offer["HairColor"]!.Entries.First().Value["color"]!.Text);
        return Pick("Skin").Copy().Draw(Pick("Eyes")).Draw(Pick("Pants")).Draw(Pick("Shirt")).Draw(Pick("Hair").Map(ink => Tint(ink, hairColor)));

        // First throws if no look matches, so the first entry of each layer picked here must be
        // named exactly like a painted look.
        Picture Pick(string layer) => All().First(look => look.Layer == layer && look.Name == offer[layer]!.Entries.First().Key).Picture;
    }

    /// <summary>
    /// Multiplies each channel, so white takes on the full colour and black stays black: 128 under
    /// 200 gives 128 * 200 / 255 = 100. The alpha stays that of the ink.
    /// </summary>
    public static Ink Tint(Ink ink, Ink color) => new((byte)(ink.R * color.R / 255), (byte)(ink.G * color.G / 255), (byte)(ink.B * color.B / 255), ink.A);
}
