using System.Collections;
using System.Reflection;

namespace Tamberlyn.Game.Tests;

/// <summary>The blocks and items that a survival player can get, found by walking the graph of world content, drops, loot and recipes.</summary>
public sealed class Obtainable
{
    readonly HashSet<BaseData> owned = [];
    readonly HashSet<object> visited = new(ReferenceEqualityComparer.Instance);

    /// <summary>The block is null for crafting by hand.</summary>
    public static (BlockData? Block, CraftData[] Recipes)[] Stations =>
    [
        (null, CraftDataBase.PlayerCraftDB),
        (Blocks.workbench, [.. CraftDataBase.WorkbenchBuildingCraftDB, .. CraftDataBase.WorkbenchFurnitureCraftDB, .. CraftDataBase.WorkbenchToolsWeaponsArmorsCraftDB, .. CraftDataBase.WorkbenchOtherCraftDB]),
        (Blocks.anvil, [.. CraftDataBase.AnvilToolsCraftDB, .. CraftDataBase.AnvilWeaponsCraftDB, .. CraftDataBase.AnvilArmorsCraftDB]),
        (Blocks.furnace, CraftDataBase.FurnaceCraftDB),
        (Blocks.grinder, CraftDataBase.GrinderCraftDB),
        (Blocks.bonfire, CraftDataBase.BonfireCraftDB),
        (Blocks.alchemyTable, CraftDataBase.AlchemyTableCraftDB),
        (Blocks.magicTable, CraftDataBase.AlchemyTableCraftDB),
        (Blocks.enchantmentTable, []),
    ];

    static BlockDataBase Blocks => BlockDataBase.Instance;

    public bool Contains(BaseData data) => owned.Contains(data);

    /// <summary>Adds the drops of the blocks and creatures that world generation places, and the loot of its chests.</summary>
    public void AddNature() => Visit(WorldData.Instance);

    /// <summary>The same for the worlds of one landscape, with the goods of its traders.</summary>
    public void AddLandscape(BiomeData biome)
    {
        Visit(biome);
        Visit(WorldData.Instance!.layerList);
        Visit(WorldData.Instance.caveData);
        if (biome.villageData is not null)
            owned.UnionWith(TradeDataBase.LoadAll().SelectMany(static list => list.tradeDatas));
    }

    /// <summary>Adds everything that can be crafted, grown or filled from what has been added.</summary>
    public void AddCraftable()
    {
        for (var count = -1; count != owned.Count;)
        {
            count = owned.Count;
            foreach (var recipe in Stations.Where(station => station.Block is null || owned.Contains(station.Block)).SelectMany(static station => station.Recipes))
                if (recipe.inputs.Any(set => set.Ingredients.All(ingredient => owned.Contains(ingredient.Data))))
                    owned.Add(recipe.outputItem!);
            foreach (var item in owned.OfType<ItemData>().ToArray())
            {
                owned.UnionWith(item.itemEmptyData?.filled.Select(static variant => variant.outputFilledItem!) ?? []);
                // Not its other fields, which lead to every landscape that it grows in.
                if (item is ItemSeedData seed)
                {
                    Visit(seed.treeData);
                    Visit(seed.plantData);
                }
            }
        }
    }

    void Visit(object? content)
    {
        if (content is null or string or ItemData or Delegate || content.GetType().IsPrimitive || !visited.Add(content))
            return;
        switch (content)
        {
            case DropData { baseData: { } dropped, dropProbability: > 0 }:
                owned.Add(dropped);
                break;
            case BlockData block:
                Visit(block.drops);
                break;
            case StructureData structure:
                // Stations that stand in a village do not count: they must be craftable.
                Visit(structure.data.Distinct().Select(static id => BlockDataBase.Get(id)).Except(Stations.Select(static station => station.Block)).ToArray());
                VisitFields(structure);
                break;
            // Goods cost gold; they are no part of nature.
            case TradeDataBase:
                break;
            case IEnumerable list:
                foreach (var entry in list)
                    Visit(entry);
                break;
            case var _ when content.GetType().Namespace is "Tamberlyn.Common" or "Tamberlyn.World" or "Tamberlyn.Game":
                VisitFields(content);
                break;
        }
    }

    void VisitFields(object content)
    {
        foreach (var field in content.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
            Visit(field.GetValue(content));
    }
}
