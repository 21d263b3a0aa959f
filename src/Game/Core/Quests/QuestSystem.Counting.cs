/*
 * Turns gameplay events into progress of the current quest. SubscribeToEvents connects the
 * handlers, which check the quest's type when an event arrives. Crafting, placing, eating and the
 * like add to the count through AddProgress, while a change of items replaces it with what the
 * player holds. Both ways end in SetProgress, which stores the count and then either completes the
 * quest or updates its message.
 */
using static Tamberlyn.Game.QuestData;

namespace Tamberlyn.Game;

/// <summary>Counts progress. An event is ignored unless a quest of its type is active.</summary>
public sealed partial class QuestSystem
{
    public bool IsItemFromQuest(BaseData? data) => currentQuest is not null && Contains(currentQuest.data, data);

    public bool IsAmountReached() => currentQuest is not null && currentAmount >= currentQuest.amount;

    /// <summary>Counts one block or item.</summary>
    public void IsCompleteQuestBaseCheck(BaseData data) => AddProgress(data, 1);

    /// <summary>Counts what the player holds. Returns true if that completed the quest.</summary>
    public bool UpdateResourcesAnyAmount() => LocalPlayer.Instance is not null && SetProgress(CountHeld(currentQuest!.data));

    /// <summary>
    /// Adds the whole stack, so the count can pass the goal: at 3 of 4, a stack of 2 gives 5 and
    /// completes the quest.
    /// </summary>
    public void UpdateResourcesCraftAmount(Slot slot) => AddProgress(slot.baseData, slot.count);

    public void UpdateEnchantAmount(Slot slot)
    {
        if (slot is SlotItem { enchantment: >= 1 })
            UpdateResourcesCraftAmount(slot);
    }

    /// <summary>
    /// Compares ids, so a different instance with the same id matches too.
    /// </summary>
    static bool Contains(BaseData[] definitions, BaseData? data) => data is not null && Array.Exists(definitions, entry => entry.GetID() == data.GetID());

    void SubscribeToEvents()
    {
        AnyResourceEvent += OnResourcesChanged;
        CraftEvent += OnCrafted;
        PlaceEvent += CountDuring(QuestType.Place);
        EatEvent += CountDuring(QuestType.Eat);
        DrinkEvent += CountDuring(QuestType.Drink);
        SipEvent += CountDuring(QuestType.Drink);
        FillWaterEvent += CountDuring(QuestType.FillWater);

        // The type is checked on each event and not on subscription, so one handler serves
        // whichever quest is current.
        Action<BaseData> CountDuring(QuestType type) => data =>
        {
            if (IsActive(type))
                IsCompleteQuestBaseCheck(data);
        };
    }

    void OnResourcesChanged()
    {
        // Holding enough of the doneBy items completes a quest of any type but Place, and this
        // goes before normal counting. With an empty doneBy the held count is 0, which can't reach
        // a positive amount.
        if (IsEnable && currentQuest is { questType: not QuestType.Place } quest && CountHeld(quest.doneBy) >= quest.amount)
            CompleteQuest();
        else if (IsActive(QuestType.GetResourcesAny))
            UpdateResourcesAnyAmount();
    }

    /// <summary>
    /// Sums stacks over inventory and quickbar: 5 in one and 3 in the other give 8.
    /// </summary>
    static int CountHeld(BaseData[] definitions) => LocalPlayer.Instance is { } player
        ? player.Inventory.SlotArray.Concat(player.QuickBar.SlotArray).Where(slot => Contains(definitions, slot.baseData)).Sum(static slot => slot.count)
        : 0;

    /// <summary>Things that are crafted in larger numbers, such as planks, are needed for what comes next. Those in a building don't count.</summary>
    bool HasBuiltAlready() => IsEnable && currentQuest is { doneBy.Length: > 0 } and not { questType: QuestType.Craft, amount: > 1 } and var quest && WorldEntity.Instance is { } world
        && world.Edits.CountPlacedBlocks([.. quest.doneBy.OfType<BlockData>().Select(static block => block.GetID())]) >= quest.amount;

    void OnCrafted(Slot product)
    {
        if (IsActive(QuestType.Craft))
            UpdateResourcesCraftAmount(product);
        else if (IsActive(QuestType.Enchant))
            UpdateEnchantAmount(product);
    }

    bool IsActive(QuestType type) => IsEnable && currentQuest?.questType == type;

    void AddProgress(BaseData? data, int count)
    {
        if (IsItemFromQuest(data))
            SetProgress(currentAmount + count);
    }

    bool SetProgress(int amount)
    {
        // Must be stored first, because IsAmountReached reads it.
        currentAmount = amount;
        // Kept in a local, so that nothing CompleteQuest changes can alter the returned result.
        var isCompleted = IsAmountReached();
        if (isCompleted)
            CompleteQuest();
        else
            UpdateQuestMessage();
        return isCompleted;
    }
}
