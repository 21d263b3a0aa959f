using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>All looks that a person can take on, by layer and name. Hair is pale, because its colour is laid over it.</summary>
public static class Wardrobe
{
    const int IconWindow = 24;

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

        Picture Pick(string layer) => All().First(look => look.Layer == layer && look.Name == offer[layer]!.Entries.First().Key).Picture;
    }

    /// <summary>A lock of hair in each colour that the game offers.</summary>
    public static IEnumerable<(string Name, Picture Picture)> HairColors()
    {
        var curls = Hairdresser.Styles().First(style => style.Name == "long").Picture;
        foreach (var (name, values) in DataNode.Load(Assets.FindFile("DataBase/Looks", ".yaml")!)["HairColor"]!.Entries)
            yield return (name, Head(Tailor.View(BoxSide.Back, curls.Map(ink => Tint(ink, Ink.Hex(values["color"]!.Text))))));
    }

    /// <summary>The part of the body that a layer changes, on a plain doll, enlarged.</summary>
    public static Picture Icon(string layer, Picture look)
    {
        var doll = Faces.Skin(Ramp.Around("#c9c6c4", 0.5f));
        var view = layer switch
        {
            "Skin" => Tailor.View(BoxSide.Front, look, Faces.Eyes().First().Picture),
            "Eyes" => Tailor.View(BoxSide.Front, Faces.Skins().First().Picture, look),
            "Hair" => Tailor.View(BoxSide.Front, doll, look.Map(ink => Tint(ink, Ink.Hex("#9a6038")))),
            "Hat" => Tailor.View(BoxSide.Front, Faces.Skins().First().Picture, Faces.Eyes().First().Picture, Hairdresser.Styles().First().Picture.Map(ink => Tint(ink, Ink.Hex("#9a6038"))), look),
            "Cloak" => Tailor.View(BoxSide.Back, doll, look),
            _ => Tailor.View(BoxSide.Front, doll, look),
        };
        return layer is "Skin" or "Eyes" or "Hair" or "Hat" ? Head(view) : Window(view, layer switch { "Shirt" => 13, "Gloves" => 21, "Cloak" => 14, _ => 32 });
    }

    static Picture Head(Picture view) => Window(view, -4);

    static Picture Window(Picture view, int top) =>
        Picture.From((x, y) => top + y is >= 0 and < 56 ? view[x + 4, top + y] : Ink.Clear, IconWindow, IconWindow).Enlarged(2);

    static Ink Tint(Ink ink, Ink color) => new((byte)(ink.R * color.R / 255), (byte)(ink.G * color.G / 255), (byte)(ink.B * color.B / 255), ink.A);
}
