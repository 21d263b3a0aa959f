/*
 * Turns a YAML recipe list into an array of CraftData. Load finds the file and the shared group
 * list and passes both to Read, which builds one recipe per node. Group names are expanded here,
 * so a finished recipe holds only concrete items and blocks. Bad data throws an error at its node,
 * so the caller gets the whole list or none of it. Names are looked up in DefinitionLibrary, which
 * must therefore be filled before.
 */
namespace Tamberlyn.Game;

/// <summary>Reads a recipe list. The format is described in assets/DataBase/Recipes/README.md.</summary>
public static class RecipeFile
{
    const string Folder = "DataBase/Recipes/";

    /// <summary>An absent file is an empty list.</summary>
    public static CraftData[] Load(string name) => LoadNode(name) is { } file ? Read(file, LoadGroups()) : [];

    /// <summary>Names that stand for several blocks or items, such as "log".</summary>
    public static DataNode? LoadGroups() => LoadNode("Groups");

    /// <summary>
    /// Without groups, each ingredient name must be that of an item or block.
    /// </summary>
    public static CraftData[] Read(DataNode list, DataNode? groups)
    {
        var recipes = new List<CraftData>();
        foreach (var node in list.Items)
        {
            var recipe = ReadRecipe(node, groups);
            // Each recipe is compared with those before it, so the error points at the later of
            // the two.
            recipes.Add(recipes.Exists(other => MakesTheSame(recipe, other)) ? throw node.Error($"'{recipe.outputItem!.Name}' is made from the same ingredients twice") : recipe);
        }
        return [.. recipes];
    }

    /// <summary>
    /// One shared set is enough, in either order. Groups are already expanded, so a recipe from a
    /// group also clashes with one from a single member. A different enchantment keeps two recipes
    /// apart.
    /// </summary>
    static bool MakesTheSame(CraftData a, CraftData b) => a.outputItem == b.outputItem && a.enchantment == b.enchantment
        && a.inputs.Any(set => Array.Exists(b.inputs, other => set.Ingredients.ToHashSet().SetEquals(other.Ingredients)));

    static DataNode? LoadNode(string name) => Assets.FindFile(Folder + name, ".yaml") is { } path ? DataNode.Load(path) : null;

    static CraftData ReadRecipe(DataNode node, DataNode? groups)
    {
        node.CheckKeys("make", "count", "from", "level", "exp", "enchantment");
        var make = node["make"] ?? throw node.Error("a recipe needs 'make'");
        var product = Find(make.Text, make);
        // A missing 'from' gives an empty array here, which is refused below.
        CraftData.Input[] sets = [.. node["from"]?.Items.SelectMany(set => ReadSets(set, groups)) ?? []];
        return new CraftData
        {
            Name = char.ToUpperInvariant(make.Text[0]) + make.Text[1..],
            outputItem = product,
            outputCount = node["count"] is { } count ? ReadCount(product, count) : 1,
            levelCraft = ReadOptional(node["level"]),
            expCraft = ReadOptional(node["exp"]),
            enchantment = ReadOptional(node["enchantment"]),
            inputs = sets.Length > 0 ? sets : throw node.Error("a recipe needs 'from'"),
        };
    }

    /// <summary>One set for each member of a group, or for each pair of members if both ingredients are groups.</summary>
    static IEnumerable<CraftData.Input> ReadSets(DataNode set, DataNode? groups)
    {
        // Each position becomes an array of alternatives: the members of a group, or the one item
        // or block of that name. A group is looked up first and so hides an item of the same name.
        // The count applies to each member and must fit the stack of each.
        var positions = set.Entries.Select(entry =>
            (groups?[entry.Key]?.Items.Select(static member => Find(member.Text, member)) ?? [Find(entry.Key, entry.Value)])
                .Select(data => (Data: data, Count: ReadCount(data, entry.Value))).ToArray()).ToArray();
        // Groups of 3 and 2 members give 6 sets, and a group of 3 with a plain item gives 3. Two
        // groups that share a member are refused, because one of the pairs would hold it twice.
        return positions switch
        {
            [var only] => only.Select(static ingredient => new CraftData.Input(ingredient)),
            [var first, var second] => first.SelectMany(_ => second, (a, b) =>
                a.Data != b.Data ? new CraftData.Input(a, b) : throw set.Error($"'{a.Data.Name}' is both ingredients")),
            _ => throw set.Error("a set has one or two ingredients"),
        };
    }

    /// <summary>An ingredient is taken from one slot, and a product goes into one.</summary>
    static int ReadCount(BaseData data, DataNode node) =>
        node.Int() is var count && count >= 1 && count <= data.GetStack() ? count : throw node.Error($"the count of '{data.Name}' must be from 1 to {data.GetStack()}");

    /// <summary>
    /// An absent value counts as 0.
    /// </summary>
    static int ReadOptional(DataNode? node) => node is null ? 0 : node.Int() is >= 0 and var value ? value : throw node.Error("the value must not be negative");

    /// <summary>
    /// An item wins over a block of the same name.
    /// </summary>
    static BaseData Find(string name, DataNode node) =>
        DefinitionLibrary.Instance.FindItem(name) ?? (BaseData?)DefinitionLibrary.Instance.FindBlock(name) ?? throw node.Error($"there is no item or block named '{name}'");
}
