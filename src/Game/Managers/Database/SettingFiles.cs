namespace Tamberlyn.Game;

/// <summary>
/// The files that scenes and screens read while they are built, where an error would leave the player before an endless loading screen. So they are read
/// at the start, where it can be shown.
/// </summary>
static class SettingFiles
{
    /// <summary>What the dialog about a failed start needs itself.</summary>
    static readonly Action[] forDialogs = [static () => Theme.Current.Sprite("panel"), static () => _ = Keys.Instance];

    static readonly Action[] others =
    [
        static () => _ = NetworkSettings.Instance,
        PlayerConfigData.CheckContent,
        static () => Assets.Load<HeldPoses>(HeldPoses.Path),
        static () => Assets.Load<FigureModel>(PlayerRenderData.ModelPath),
        static () => Assets.Load<AnimatorController>(PlayerTemplate.HandAnimationsPath),
        static () => _ = ActionNames.Instance,
        NicknameRules.CheckContent,
        static () => _ = AchievementRewardsData.Instance,
        static () => _ = LuckyBlockManager.Instance,
        static () => _ = VideoRewardsData.Instance,
        static () => _ = BotsDatabase.Instance,
        static () => _ = BuildManager.Instance,
        ConverterDataBase.Initialize,
        MaterialAnimatorDatabase.Initialize,
        static () => _ = ParticleDataBase.Instance,
        LoopingEffect.LoadAll,
        static () => SkyData.Load(),
        static () => LobbyStageData.Load(),
    ];

    public static IEnumerable<Action> Loaders => [.. forDialogs, .. others];

    /// <summary>Call before the window opens. Throws <see cref="DataException"/>.</summary>
    public static void LoadForDialogs() => Array.ForEach(forDialogs, static load => load());

    public static void Load() => Array.ForEach(others, static load => load());
}
