using static Tamberlyn.Game.QuestData;

namespace Tamberlyn.Game;

/// <summary>Finds the next step to the ingredients that a wanted product still needs.</summary>
sealed class IngredientSteps
{
    const float IngredientCheckSeconds = 0.5f;

    /// <summary>A product is made from at most this many others in a row, such as a stick from planks from a log.</summary>
    const int MaxCraftingSteps = 4;

    /// <summary>How an ingredient may be made, in the order in which that is looked up.</summary>
    static readonly QuestTarget[] ingredientCrafts = [QuestTarget.SimpleCraft, QuestTarget.SmeltCraft];

    /// <summary>The steps found for each craft of the active quest; null where none is needed or known.</summary>
    readonly Dictionary<QuestTargetData, QuestTargetData?> steps = [];
    float nextCheckTime;

    /// <summary>None for targets whose ingredients the guidance doesn't look for.</summary>
    static CraftData[] GetRecipes(QuestTarget craft) => craft switch
    {
        QuestTarget.SimpleCraft => CraftDataBase.PlayerCraftDB,
        QuestTarget.WorkbenchCraft =>
        [
            .. CraftDataBase.WorkbenchBuildingCraftDB, .. CraftDataBase.WorkbenchFurnitureCraftDB,
            .. CraftDataBase.WorkbenchToolsWeaponsArmorsCraftDB, .. CraftDataBase.WorkbenchOtherCraftDB,
        ],
        QuestTarget.SmeltCraft => CraftDataBase.FurnaceCraftDB,
        QuestTarget.GrinderCraft => CraftDataBase.GrinderCraftDB,
        _ => [],
    };

    /// <summary>What is missing of the ingredient sets that the player is closest to: the first ingredient of each. Empty if the player can make a product.</summary>
    static int[] FindMissingIngredients(CraftData[] recipes, LocalPlayer player)
    {
        var sets = (from recipe in recipes
                    from set in recipe.inputs
                    select (from needed in set.Ingredients where CountHeld(needed.Data, player) < needed.Count select needed.Data.GetID()).ToArray()).ToArray();
        var fewest = sets.Select(static missing => missing.Length).DefaultIfEmpty().Min();
        return fewest == 0 ? [] : [.. sets.Where(missing => missing.Length == fewest).Select(static missing => missing[0]).Distinct()];
    }

    static int CountHeld(BaseData data, LocalPlayer player) => player.CarriedStacks.Where(slot => slot.Holds(data)).Sum(static slot => slot.count);

    static QuestTargetData? FindStepTo(int[] ingredients, LocalPlayer player, int depth = 0)
    {
        if (ingredients.Length == 0 || depth == MaxCraftingSteps)
            return null;
        foreach (var craft in ingredientCrafts)
            if (FindRecipes(craft, ingredients) is { Length: > 0 } recipes)
                return FindMissingIngredients(recipes, player) is { Length: > 0 } missing
                    ? FindStepTo(missing, player, depth + 1)
                    : new QuestTargetData { targetType = craft, targetIds = ingredients };
        int[] blocks = [.. from block in BlockDataBase.blockDb
                           where block is not null && (ingredients.Contains(block.id) || block.category == InventoryCategory.Natural && Array.Exists(block.drops, drop => drop.baseData is { } item && ingredients.Contains(item.GetID())))
                           select block.id];
        if (blocks.Length > 0)
            return GetSource(QuestTarget.Block, blocks);
        int[] prey = [.. from creature in CreatureDataBase.All
                         where !CreatureSystem.AttacksOnSight(creature) && Array.Exists(creature.drops, drop => drop.baseData is { } item && ingredients.Contains(item.GetID()))
                         select creature.id];
        return prey.Length == 0 ? null : GetSource(QuestTarget.Creature, prey);

        QuestTargetData GetSource(QuestTarget type, int[] ids) =>
            new() { targetType = type, targetIds = ids, condition = QuestTargetData.QuestTargetCompletionCondition.HaveItem, conditionArguments = ingredients };
    }

    /// <summary>The station for a kind of craft, with the steps to a new one, as the first quest with such a craft describes it.</summary>
    public static QuestTargetData? FindStation(QuestTarget craft)
    {
        foreach (var quest in QuestDatabase.questDb)
            for (var i = 1; i < quest.targets.Length; i++)
                if (quest.targets[i].targetType == craft && quest.targets[i - 1] is { targetType: QuestTarget.Block, otherwise.Length: > 0 } station)
                    return station;
        return null;
    }

    static CraftData[] FindRecipes(QuestTarget craft, int[] products) => Array.FindAll(GetRecipes(craft), recipe => recipe.outputItem is { } product && products.Contains(product.GetID()));

    /// <summary>Looks at the player's items again.</summary>
    public void Forget() => nextCheckTime = 0;

    /// <summary>The next step to the ingredients of a craft; null if the player has them, or if they come neither from a block or a harmless animal nor from the player's own recipes or a furnace.</summary>
    public QuestTargetData? Find(QuestTargetData craft)
    {
        if (LocalPlayer.Instance is not { } player)
            return null;
        if (Time.Now >= nextCheckTime)
        {
            steps.Clear();
            nextCheckTime = Time.Now + IngredientCheckSeconds;
        }
        if (!steps.TryGetValue(craft, out var step))
            steps[craft] = step = FindStepTo(FindMissingIngredients(FindRecipes(craft.targetType, craft.targetIds), player), player);
        return step;
    }
}
