/*
 * Carries out console lines that grant currency, experience or items, and that repair or empty
 * what the local player holds. Give takes the split words, with the command's name at index 0, so
 * its id and count are words 1 and 2. Repair and ClearInventory both cover the inventory and the
 * quick bar.
 */
namespace Tamberlyn.Game;

/// <summary>The commands for currencies, experience and the inventory.</summary>
public static partial class ConsoleManager
{
    static void AddCurrency(CurrencyType type, string amountText)
    {
        if (!Config.TestBuild)
            return;
        if (!TryParseInt(amountText, out var amount))
        {
            WrongFormat();
            return;
        }
        CurrencyManager.AddCurrency(type, amount);
        Print($"Add {type} {amountText}");
    }

    /// <summary>
    /// A count below 1 is raised to 1, and the target level stops at the table's length. Only the
    /// gap to the target's threshold is added: at level 3 with 120 experience, a count of 2 reads
    /// thresholds[4]; if that holds 300, 180 is added.
    /// </summary>
    static void AddLevels(int count)
    {
        var thresholds = LevelDatabase.Instance!.expToLevel;
        var state = Player.stateData;
        var level = Math.Min(state.level + Math.Clamp(count, 1, thresholds.Length), thresholds.Length);
        Local.AddExpirience(Math.Max(thresholds[level - 1] - state.exp, 0));
    }

    /// <summary>Gives at most one stack.</summary>
    static void Give(string[] words, bool isItem, Inventory container)
    {
        var (idText, countText) = (words[1], words[2]);
        if (!TryParseInt(idText, out var id) || !TryParseInt(countText, out var count) || count < 1)
        {
            WrongFormat();
            return;
        }
        if ((isItem ? ItemDataBase.Get(id) : (BaseData?)BlockDataBase.Get(id)) is not { } data)
        {
            Print(isItem ? "Item not found" : "Block not found");
            return;
        }
        Print($"Add {count} {data.GetTranslatedTitle()}");
        // A larger count is cut: 500 of something that stacks to 64 gives 64.
        container.TryAdd(SlotProvider.Create(data, Math.Min(count, data.GetStack())));
    }

    static void Repair()
    {
        foreach (var container in (Inventory[])[Local.Inventory, Local.QuickBar])
            foreach (var (index, slot) in container.SlotArray.Index())
                if (slot is SlotItem { baseData: { } data } item)
                {
                    item.durability = data.GetMaxDurability();
                    container.Update(item, index);
                }
    }

    static void ClearInventory()
    {
        Local.Inventory.ClearAll();
        Local.QuickBar.ClearAll();
    }
}
