namespace Tamberlyn.Game;

/// <summary>
/// Rewards are stored in the settings and the progress in the world save. Until that is written, the settings also hold the progress, so
/// that a crash doesn't let the player earn a reward again.
/// </summary>
public sealed partial class QuestSystem
{
    /// <summary>Call after <see cref="Load"/>, for a saved world.</summary>
    public static void RestoreUnsavedProgress(string worldName)
    {
        if (IsEnable)
            questId = PlayerPrefs.GetInt(GetProgressKey(worldName), questId);
    }

    /// <summary>Call for a new world, which can have the name of one that was never saved.</summary>
    public static void ForgetUnsavedProgress(string worldName) => PlayerPrefs.DeleteKey(GetProgressKey(worldName));

    static string GetProgressKey(string worldName) => $"UNSAVED_QUEST_{worldName}";

    void GrantReward(QuestData quest) => PlayerPrefs.Batch(() =>
    {
        CurrencyManager.GrantReward(quest.reward, "quest", CurrencySourceType.RewardBonus, $"quest_{questId}");
        PlayerPrefs.SetInt(GetProgressKey(SessionManager.WorldName), questId + 1);
    });

    static void SaveProgress()
    {
        var (worldName, savedQuest) = (SessionManager.WorldName, questId);
        WorldEntity.Instance?.RunWhenSaved(() =>
        {
            // Another quest may have been completed meanwhile.
            if (PlayerPrefs.GetInt(GetProgressKey(worldName)) == savedQuest)
                ForgetUnsavedProgress(worldName);
        }).Forget();
    }
}
