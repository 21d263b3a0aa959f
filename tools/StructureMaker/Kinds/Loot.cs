/*
 * Writes chest contents into a model's Notes as text lines. The four public methods differ in
 * their lists, and Add turns a list into a heading and one line per entry. Call one of them once
 * per model, since each call adds another heading.
 */
namespace Tamberlyn.Tools.StructureMaker.Kinds;

/// <summary>What the chests of a structure may hold. The first entry is certain, so that none is empty.</summary>
static class Loot
{
    public static void Home(Model model) => Add(model, "bread 1 1 3", "appleRed 0.6 1 4", "item potato 0.4 1 5", "stick 0.4 2 6", "woodFlask 0.2 1 1", "book 0.2 1 2", "smallHealthPotion 0.1 1 1");

    public static void Camp(Model model) => Add(model, "meatFried 1 1 3", "arrowWood 0.5 4 12", "leather 0.4 1 3", "pickBone 0.2 1 1", "axeBone 0.2 1 1", "map 0.2 1 1", "smallHealthPotion 0.25 1 2");

    public static void Ruin(Model model) => Add(model, "ingotCopper 1 1 4", "ingotIron 0.35 1 3", "bone 0.5 1 4", "book 0.3 1 2", "gemAmethyst 0.2 1 2", "swordCopper 0.15 1 1", "middleHealthPotion 0.2 1 1");

    public static void Treasure(Model model) => Add(model, "ingotGold 1 1 5", "ingotSilver 0.6 2 6", "gemEmerald 0.3 1 2", "gemRuby 0.3 1 2", "gemDiamond 0.1 1 1", "swordGold 0.15 1 1", "largeHealthPotion 0.25 1 2", "smallRespirationPotion 0.3 1 2");

    static void Add(Model model, params ReadOnlySpan<string> entries)
    {
        model.Notes.Add("chestItems:");
        foreach (var entry in entries)
        {
            // The last three words are the chance, the least and the greatest number; what
            // precedes them is the name, which may contain spaces. "item potato 0.4 1 5" gives the
            // name "item potato" and the range [1, 5]. Fewer than three words throw.
            var words = entry.Split(' ');
            var name = string.Join(' ', words[..^3]);
            model.Notes.Add($"- {{baseData: {name}, dropProbability: {words[^3]}, dropRange: [{words[^2]}, {words[^1]}]}}");
        }
    }
}
