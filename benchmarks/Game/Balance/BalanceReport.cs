/*
 * Run starts the game without a window, registers its content and has GatheringTimes estimate the
 * effort for every item, then prints four tables. PrintPrices and PrintCrates compare those
 * estimates with prices; PrintTools needs only the static mining formula, and PrintIncome only the
 * reward tables. Content has to be registered before the estimates, and the estimates completed
 * before the tables that use them.
 */
using System.Globalization;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>
/// Prints the balance of survival from the data files: how long tools last, what things cost in time and in gold, and what a first evening
/// earns.
/// </summary>
static class BalanceReport
{
    const int EveningMinutes = 120;

    /// <summary>
    /// These are the endings of tool names: "pick" and "Iron" give "pickIron". Each must exist for
    /// all four kinds of tool, or Find throws.
    /// </summary>
    static readonly string[] materials = ["Wood", "Bone", "Copper", "Iron", "Silver", "Gold", "Palladium", "Platinum", "Titanium"];

    public static void Run()
    {
        // Numbers get a decimal point on every machine, so reports can be compared.
        CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        // The new temporary folder keeps the report away from a player's own data.
        App.Start(new EngineOptions { Name = "Tamberlyn", Headless = true, DataFolder = Directory.CreateTempSubdirectory("tamberlyn-balance").FullName });
        FrameLoop.Reset();
        Memory.InitAllocate();
        GameStart.RegisterContent();
        var times = new GatheringTimes();
        // The order of the biomes matters: what an earlier one offers keeps its time, and a later
        // one only adds missing items or makes crafted ones cheaper.
        foreach (var biome in Enum.GetValues<WorldBiome>())
            times.AddLandscape(biome);

        PrintTools();
        PrintPrices(times);
        PrintCrates(times);
        PrintIncome();
        App.Stop();
    }

    /// <summary>
    /// Looks through items before blocks, so an item wins if both have the name. OfType skips the
    /// empty entries of the block table. An unknown name throws; GatheringTimes also gets its tools
    /// here.
    /// </summary>
    internal static BaseData Find(string name) => DefinitionLibrary.Instance.Items.Concat<BaseData>(BlockDataBase.blockDb.OfType<BlockData>()).First(data => data.Name == name);

    static void PrintTools()
    {
        Console.WriteLine("\nTools: blocks per life / seconds per block\n");
        // The table has empty entries, hence the null check. A name without a block throws here
        // rather than leaving a column out.
        BlockData[] targets = [.. new[] { "dirt", "woodOak", "stone", "oreIron", "oreDiamond", "blockIron" }.Select(static name => BlockDataBase.blockDb.First(block => block?.Name == name)!)];
        Console.WriteLine($"{"",-18}{string.Concat(targets.Select(static block => $"{block.Name,14}"))}");
        PrintRow("hand", null);
        foreach (var kind in new[] { "shovel", "axe", "pick", "hammer" })
            foreach (var material in materials)
                PrintRow(kind + material, (ItemToolsData)Find(kind + material));

        // Every cell is 14 characters wide to stay under the block names of the heading.
        void PrintRow(string name, ItemToolsData? tool) => Console.WriteLine($"{name,-18}" + string.Concat(targets.Select(block =>
        {
            var (seconds, blocks) = GatheringTimes.GetMining(tool, block);
            // The hand doesn't wear out, so its row has only seconds. A dash marks a tool that is
            // no faster than the hand on that block.
            return tool is null ? $"{seconds,14:0.0}" : seconds >= GatheringTimes.GetMining(null, block).Seconds ? $"{"-",14}" : $"{$"{blocks} / {seconds:0.0}",14}";
        })));
    }

    static void PrintPrices(GatheringTimes times)
    {
        Console.WriteLine("\nItems and blocks: minutes to get one, its price, and the gold that a minute saved costs\n");
        // Half blocks and whatever the inventory hides are left out.
        var rows = DefinitionLibrary.Instance.Items.Concat<BaseData>(BlockDataBase.blockDb.OfType<BlockData>().Where(static block => block is { isHalfBlock: false }))
            .Where(static data => !data.IsHideInInventory());
        // Without a known way to get the item, the minutes are null, and both they and the
        // quotient print as blanks of the same width.
        foreach (var data in rows)
            Console.WriteLine($"{data.Name,-26}{times.GetMinutes(data),9:0.00}{Format(data.GetCurrency()),14}{data.GetCurrency().amount / times.GetMinutes(data),9:0}");
    }

    static void PrintCrates(GatheringTimes times)
    {
        Console.WriteLine("\nCrates: minutes to get the contents, their price one by one, and the price of the crate\n");
        var game = GameDataBase.Instance;
        foreach (var crate in game.resourcesItemDataList.Concat(game.equipmentItemDataList).Concat(game.otherItemDataList))
        {
            // The multiplication binds before the ??, so contents without a known time count as 0
            // minutes: two of such an item add nothing, and the crate's time covers only the rest.
            var minutes = crate.slotList.Sum(slot => slot.count * times.GetMinutes(slot.baseData!) ?? 0);
            Console.WriteLine($"{crate.id,-26}{minutes,9:0.0}{crate.slotList.Sum(static slot => slot.count * slot.baseData!.GetCurrency().amount),9}{Format(crate.currency),14}");
        }
    }

    static void PrintIncome()
    {
        Console.WriteLine($"\nGold of a first evening of {EveningMinutes} minutes\n");
        var timed = 0;
        // The condition adds up the minutes, so a step counts only if it is completed within the
        // evening, and the first that isn't ends the loop. Steps of 10, 30, 60 and 60 minutes
        // would end at 10, 40, 100 and 160, so three would pay.
        for (var (step, minutes) = (0, 0); step < TimeRewardManager.steps.Length && (minutes += TimeRewardManager.steps[step].Minutes) <= EveningMinutes; step++)
            timed += TimeRewardManager.steps[step].Gold;
        (string Source, int Gold)[] sources =
        [
            ("to begin with", GameDataBase.Instance.currencyList.First(static currency => currency.type == CurrencyType.Gold).initAmount),
            ("daily reward", DailyRewardManager.dailyRewardArray[0].amount),
            ("timed rewards", timed),
            ("all quests", QuestDatabase.questDb.Sum(static quest => quest.reward.type == CurrencyType.Gold ? quest.reward.amount : 0)),
            ("all achievements", AchievementRewardsData.Instance.achievements.Sum(static achievement => achievement.reward)),
            ("videos in the lobby", VideoRewardsData.Instance.series.Sum(static reward => reward.type == CurrencyType.Gold ? reward.amount : 0)),
        ];
        foreach (var (source, gold) in sources)
            Console.WriteLine($"{source,-26}{gold,9}");
        Console.WriteLine($"{"total",-26}{sources.Sum(static source => source.Gold),9}");
    }

    /// <summary>
    /// Only currencies other than gold are named, so a bare number is gold.
    /// </summary>
    static string Format(Currency price) => price.type == CurrencyType.Gold ? $"{price.amount}" : $"{price.amount} {price.type}";
}
