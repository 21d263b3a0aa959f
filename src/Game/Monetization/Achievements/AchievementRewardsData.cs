namespace Tamberlyn.Game;

/// <summary>The actions that are counted for achievements and leaderboards.</summary>
public enum ScoreCounter { Build, Destroy, Craft }

/// <summary>The achievements and their rewards, from DataBase/Achievements.yaml.</summary>
public sealed class AchievementRewardsData : EngineObject
{
    public sealed class Achievement
    {
        public string id = "";
        public ScoreCounter counter;

        /// <summary>The value of the counter that completes the achievement.</summary>
        public int count;

        /// <summary>In gold.</summary>
        public int reward = DefaultReward;
        public LocalizationString title = new(), description = new();
        public Sprite? icon;
    }

    public const int DefaultReward = 100;

    const string AssetPath = "DataBase/Achievements";

    public List<Achievement> achievements = [];

    public static AchievementRewardsData Instance => Assets.Load<AchievementRewardsData>(AssetPath) ?? throw new InvalidOperationException($"{AssetPath}.yaml is missing");

    public static void Register() => Assets.Register(AssetPath, static () => DatabaseFile.Load<AchievementRewardsData>(AssetPath));

    public static string GeneratePrefsKey(string id) => id + "_achievement_key_claimed";

    public static bool IsClaimed(string id) => PlayerPrefs.GetBool(GeneratePrefsKey(id));

    public Achievement? Find(string id) => achievements.Find(achievement => achievement.id == id);

    public Currency GetReward(string id) => new(CurrencyType.Gold, Find(id)?.reward ?? DefaultReward);

    /// <summary>Grants the reward of a completed achievement, unless it has been claimed before.</summary>
    public void ClaimReward(string id)
    {
        if (IsClaimed(id))
            return;
        PlayerPrefs.Batch(() =>
        {
            CurrencyManager.GrantReward(GetReward(id), "achievement_view", CurrencySourceType.RewardBonus);
            PlayerPrefs.SetBool(GeneratePrefsKey(id), true);
        });
    }
}
