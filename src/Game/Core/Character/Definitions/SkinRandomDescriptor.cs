/*
 * Holds the candidates for a random look and draws from them. Read resolves the names in a data
 * file to look parts once, and each getter then makes an independent draw, with null meaning that
 * the part is left out. ReadIndex also serves the fixed looks in CharacterDataBase, so both kinds
 * of look follow the same naming rule.
 */
using static Tamberlyn.Game.CharacterSMR;

namespace Tamberlyn.Game;

/// <summary>The parts from which a random look is drawn. An empty array leaves that part out.</summary>
public sealed class SkinRandomDescriptor
{
    /// <summary>
    /// Duplicates are kept and act as weights: with a, a and b listed, a is drawn two times in
    /// three.
    /// </summary>
    public CharacterProductData[] skins = [], eyes = [], hairStyles = [], hairColors = [], shirts = [], pants = [], gloves = [], shoes = [], cloaks = [];
    /// <summary>
    /// From 0 for no cloak to 1 for a cloak on each draw, provided that cloaks is not empty. It
    /// starts at 0, so a list of cloaks has no effect until a chance is given.
    /// </summary>
    public float cloakChance;

    /// <summary>Reads a map from the field names to lists of names in DataBase/Looks.yaml.</summary>
    public static SkinRandomDescriptor Read(DataNode node)
    {
        var result = new SkinRandomDescriptor();
        // A misspelt key throws, so it cannot silently leave a part out of the look.
        foreach (var (key, value) in node.Entries)
            switch (key)
            {
                case "skins": result.skins = ReadParts(LookPart.Skin, value); break;
                case "eyes": result.eyes = ReadParts(LookPart.Eyes, value); break;
                case "hairStyles": result.hairStyles = ReadParts(LookPart.Hair, value); break;
                case "hairColors": result.hairColors = ReadParts(LookPart.HairColor, value); break;
                case "shirts": result.shirts = ReadParts(LookPart.Shirt, value); break;
                case "pants": result.pants = ReadParts(LookPart.Pants, value); break;
                case "gloves": result.gloves = ReadParts(LookPart.Gloves, value); break;
                case "shoes": result.shoes = ReadParts(LookPart.Shoes, value); break;
                case "cloaks": result.cloaks = ReadParts(LookPart.Cloak, value); break;
                case "cloakChance": result.cloakChance = value.Float(); break;
                default: throw value.Error($"unknown key '{key}'");
            }
        return result;
    }

    /// <summary>The index in one of the look lists of the entry that the node names.</summary>
    public static int ReadIndex(List<CharacterProductData> parts, DataNode name) =>
        parts.FindIndex(part => part.id.EndsWith("_" + name.Text, StringComparison.Ordinal)) is >= 0 and var index
            ? index
            : throw name.Error($"DataBase/Looks.yaml has no '{name.Text}' for this part");

    /// <summary>
    /// The upper bound of Next is exclusive, so the index runs from 0 to Length - 1. An empty array
    /// has to be caught first, as it has no element to return.
    /// </summary>
    public static CharacterProductData? RandomFrom(CharacterProductData[] parts) => parts.Length > 0 ? parts[Random.Shared.Next(parts.Length)] : null;

    public CharacterProductData? GetRandomSkin() => RandomFrom(skins);

    public CharacterProductData? GetRandomEyes() => RandomFrom(eyes);

    public CharacterProductData? GetRandomHairStyle() => RandomFrom(hairStyles);

    public CharacterProductData? GetRandomHairColor() => RandomFrom(hairColors);

    public CharacterProductData? GetRandomShirt() => RandomFrom(shirts);

    public CharacterProductData? GetRandomPants() => RandomFrom(pants);

    public CharacterProductData? GetRandomGloves() => RandomFrom(gloves);

    public CharacterProductData? GetRandomShoes() => RandomFrom(shoes);

    /// <summary>
    /// NextSingle is at least 0 and below 1, so a chance of 0.25 passes about one draw in four.
    /// </summary>
    public CharacterProductData? GetRandomCloak() => Random.Shared.NextSingle() < cloakChance ? RandomFrom(cloaks) : null;

    /// <summary>
    /// The index is valid only for the list it was found in, so both calls to GetParts must name
    /// the same part. ReadIndex compares the end of the id after an underscore and takes the first
    /// hit: "red" fits "hair_red" as well as "hair_dark_red".
    /// </summary>
    static CharacterProductData[] ReadParts(LookPart part, DataNode names) => [.. names.Items.Select(name => GetParts(part)[ReadIndex(GetParts(part), name)])];
}
