using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Making things by hand and at stations. Missing materials are made or gathered first.</summary>
sealed partial class Autopilot
{
    const float CraftTimeoutSeconds = 2;
    const int MaxCraftAttempts = 4;

    /// <summary>Beyond this distance it is quicker to make a new station than to walk back, in blocks.</summary>
    const int MaxStationDistance = 24;

    /// <summary>Where a recipe is made. Hand-made recipes have no block, and only the workbench and the anvil have tabs.</summary>
    readonly record struct CraftingPlace(BlockData? Block, int Tab, CraftData[] Recipes);

    static CraftingPlace[] Places
    {
        get
        {
            var blocks = BlockDataBase.Instance;
            return
            [
                new(null, 0, CraftDataBase.PlayerCraftDB),
                new(blocks.workbench, 1, CraftDataBase.WorkbenchBuildingCraftDB), new(blocks.workbench, 2, CraftDataBase.WorkbenchFurnitureCraftDB),
                new(blocks.workbench, 3, CraftDataBase.WorkbenchToolsWeaponsArmorsCraftDB), new(blocks.workbench, 4, CraftDataBase.WorkbenchOtherCraftDB),
                new(blocks.furnace, 0, CraftDataBase.FurnaceCraftDB), new(blocks.bonfire, 0, CraftDataBase.BonfireCraftDB), new(blocks.grinder, 0, CraftDataBase.GrinderCraftDB),
                new(blocks.anvil, 1, CraftDataBase.AnvilToolsCraftDB), new(blocks.anvil, 2, CraftDataBase.AnvilWeaponsCraftDB), new(blocks.anvil, 3, CraftDataBase.AnvilArmorsCraftDB),
            ];
        }
    }

    /// <summary>Some things can be made from each other, such as ingots and their blocks, which must not lead in a circle.</summary>
    readonly HashSet<BaseData> beingMade = [];

    /// <summary>Makes at least this many, in addition to what the player has.</summary>
    public IEnumerator Craft(IReadOnlyList<BaseData> kinds, int count)
    {
        beingMade.UnionWith(kinds);
        for (var made = 0; made < count;)
        {
            var (recipe, place) = FindRecipe(kinds) ?? throw new DriveException($"there is no recipe for {kinds[0].Name}");
            var set = ChooseIngredients(recipe);
            var crafts = (count - made + recipe.outputCount - 1) / recipe.outputCount;
            // Large amounts are made in rounds, so that their ingredients don't fill the inventory.
            foreach (var (data, needed) in set.Ingredients)
                yield return Obtain(data, Math.Min(needed * crafts, data.GetStack()));
            crafts = Math.Min(crafts, set.Ingredients.Min(static ingredient => Count(ingredient.Data) / ingredient.Count));
            if (crafts == 0)
                continue;
            if (place.Block is { } station)
                yield return OpenStation(station);
            else
                yield return OpenWindow(Hub.playerCraftMenu, "J");
            // Making the station may have used some.
            crafts = Math.Min(crafts, set.Ingredients.Min(static ingredient => Count(ingredient.Data) / ingredient.Count));
            yield return PressCreate(recipe, place, crafts);
            made += crafts * recipe.outputCount;
        }
        beingMade.ExceptWith(kinds);
        yield return CloseWindows();
    }

    /// <summary>Until the player has this many: by crafting if there is a recipe, or else from nature.</summary>
    public IEnumerator Obtain(BaseData data, int count)
    {
        while (Count(data) < count)
            yield return FindRecipe([data]) is not null && !IsNatural(data) ? Craft([data], count - Count(data)) : Gather([data], count);
    }

    static bool IsNatural(BaseData data) => BlockDataBase.blockDb.Any(block => block is not null && GetDrops(block).Contains(data)) || FindPreyKinds([data]).Count > 0;

    /// <summary>What can be mined or felled nearby, when the last recipe was chosen.</summary>
    HashSet<BaseData> nearbyMaterials = [];

    /// <summary>The recipe for which the most materials are at hand.</summary>
    (CraftData Recipe, CraftingPlace Place)? FindRecipe(IReadOnlyList<BaseData> kinds)
    {
        nearbyMaterials = [.. FindNearbyIds().Select(static id => BlockDataBase.Get(id)).OfType<BlockData>().SelectMany(GetDrops)];
        return (from place in Places
                from recipe in place.Recipes
                where kinds.Contains(recipe.outputItem!)
                let effort = GetEffort(ChooseIngredients(recipe), 0) + (place.Block is { } station && FindStation(station) is null ? GetEffort(station, 1, 0) : 0)
                orderby effort
                select ((CraftData, CraftingPlace)?)(recipe, place)).FirstOrDefault();
    }

    CraftData.Input ChooseIngredients(CraftData recipe) => recipe.inputs.MinBy(set => GetEffort(set, 0))!;

    /// <summary>A rough measure of what is missing for a set of ingredients.</summary>
    float GetEffort(CraftData.Input set, int depth) => set.Ingredients.Sum(ingredient => GetEffort(ingredient.Data, ingredient.Count, depth));

    float GetEffort(BaseData data, int count, int depth)
    {
        const int MaxDepth = 3;
        var missing = count - Count(data);
        if (missing <= 0)
            return 0;
        if (beingMade.Contains(data))
            return 10_000 * missing;
        if (IsNatural(data) || depth == MaxDepth)
            return (nearbyMaterials.Contains(data) ? 100 : 300) * missing;
        var recipes = Places.SelectMany(static place => place.Recipes).Where(recipe => recipe.outputItem == data).ToArray();
        return recipes.Length == 0 ? 1000 * missing : 1 + recipes.Min(recipe => recipe.inputs.Min(set => GetEffort(set, depth + 1)) * missing / recipe.outputCount);
    }

    static IEnumerator PressCreate(CraftData recipe, CraftingPlace place, int crafts)
    {
        var window = Hub.currentView!.Name;
        if (place.Tab > 0)
            yield return RunLines($"click object {window}/Tab{place.Tab}");
        var menu = Hub.currentView!.GetInChildren<CraftMenuBase>()!;
        for (var i = 0; i < crafts; i++)
        {
            var before = Count(recipe.outputItem!);
            for (var attempt = 0; Count(recipe.outputItem!) <= before; attempt++)
            {
                if (attempt == MaxCraftAttempts)
                    throw new DriveException($"{recipe.Name} was not made");
                // The selection is lost when something is picked up meanwhile.
                if (menu.GetSelectedEntry()?.GetOutput() != recipe.outputItem)
                    yield return RunLines($"click object {window}/Recipe{recipe.Name}");
                yield return RunLines($"click object {window}/Create");
                yield return WaitUntil(() => Count(recipe.outputItem!) > before, CraftTimeoutSeconds);
            }
        }
    }

    static Vector3Int? FindStation(BlockData station) =>
        FindBlocks([(ushort)station.id]) is [var cell, ..] && (cell - PlayerCell).LengthSquared <= MaxStationDistance * MaxStationDistance ? cell : null;

    /// <summary>Opens the window of the nearest such station. If none is near, the player makes and places one.</summary>
    IEnumerator OpenStation(BlockData station)
    {
        if (FindStation(station) is null)
        {
            yield return Obtain(station, 1);
            yield return PlaceNear(station);
        }
        yield return CloseWindows();
        // The click may meet somebody who walks past, such as a trader.
        for (var attempt = 1; !IsOpen(); attempt++)
        {
            yield return Use(station);
            yield return WaitUntil(IsOpen, 2, attempt == MaxCraftAttempts ? $"{station.Name} did not open" : null);
        }

        static bool IsOpen() => Hub.currentView?.GetInChildren<CraftMenuBase>() is not null;
    }
}
