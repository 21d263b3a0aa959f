namespace Tamberlyn.Game;

/// <summary>
/// Rewards are stored in the settings and the progress in the world save. Until that is written, the settings also hold the progress, so
/// that a crash doesn't let the player earn a reward again. The count of the active quest is always in the settings.
/// </summary>
public sealed partial class QuestSystem
{
    // One setting holds the quest's id above its count.
    const int AmountBits = 16, MaxSavedAmount = (1 << AmountBits) - 1;

    /// <summary>Call after <see cref="Load"/>, for a saved world.</summary>
    public static void RestoreUnsavedProgress(string worldName)
    {
        if (IsEnable)
            questId = PlayerPrefs.GetInt(GetProgressKey(worldName), questId);
    }

    /// <summary>Call for a new world, which can have the name of one that was never saved.</summary>
    public static void ForgetUnsavedProgress(string worldName)
    {
        PlayerPrefs.DeleteKey(GetProgressKey(worldName));
        PlayerPrefs.DeleteKey(GetAmountKey(worldName));
    }

    /// <summary>Call when the world is saved.</summary>
    internal static void SaveAmount()
    {
        if (Existing is { currentQuest: { } quest, currentAmount: var amount })
            PlayerPrefs.SetInt(GetAmountKey(SessionManager.WorldName), quest.id << AmountBits | Math.Min(amount, MaxSavedAmount));
    }

    /// <summary>What the player had done of the quest when the world was last saved.</summary>
    static int LoadAmount(QuestData quest) =>
        PlayerPrefs.GetInt(GetAmountKey(SessionManager.WorldName)) is var saved && saved >> AmountBits == quest.id ? Math.Min(saved & MaxSavedAmount, quest.amount - 1) : 0;

    static string GetProgressKey(string worldName) => $"UNSAVED_QUEST_{worldName}";

    static string GetAmountKey(string worldName) => $"QUEST_AMOUNT_{worldName}";

    void GrantReward(QuestData quest) => PlayerPrefs.Batch(() =>
    {
        CurrencyManager.GrantReward(quest.reward, "quest", CurrencySourceType.RewardBonus, $"quest_{questId}");
        PlayerPrefs.SetInt(GetProgressKey(SessionManager.WorldName), questId + 1);
    });

    static void SaveProgress()
    {
        var (worldName, savedQuest) = (SessionManager.WorldName, questId);
        WorldEntity.Instance?.Saver.RunWhenSaved(() =>
        {
            // Another quest may have been completed meanwhile.
            if (PlayerPrefs.GetInt(GetProgressKey(worldName)) == savedQuest)
                PlayerPrefs.DeleteKey(GetProgressKey(worldName));
        });
    }
}
