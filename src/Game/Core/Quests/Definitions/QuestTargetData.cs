namespace Tamberlyn.Game;

public enum NextTargetCondition
{
    /// <summary>The next target is shown together with this one.</summary>
    IncludeNext,
    WaitCompletion,
}

/// <summary>One step of a quest's guidance.</summary>
public sealed record QuestTargetData
{
    public enum QuestTargetCompletionCondition { Always, HaveItem }

    public QuestData.QuestTarget targetType;

    /// <summary>Block, creature, item or product ids, depending on the type.</summary>
    public int[] targetIds = [];
    public NextTargetCondition nextCondition;
    public QuestTargetCompletionCondition condition;

    /// <summary>Block and item ids.</summary>
    public int[] conditionArguments = [];

    /// <summary>For a block: the steps to a new one, which are shown while none is in reach.</summary>
    public QuestTargetData[] otherwise = [];

    /// <summary>A target without a condition lasts until its quest is completed.</summary>
    public bool IsCompleted() => condition == QuestTargetCompletionCondition.HaveItem && LocalPlayer.Instance is { } player
        && (IsAnyHeld(player.QuickBar, conditionArguments) || IsAnyHeld(player.Inventory, conditionArguments));

    internal static bool IsAnyHeld(Inventory container, int[] ids)
    {
        foreach (var slot in container.SlotArray)
            if (slot.baseData is { } data && ids.Contains(data.GetID()))
                return true;
        return false;
    }
}
