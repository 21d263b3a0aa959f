namespace Tamberlyn.Game;

/// <summary>Loads all content and reports missing, unknown and out-of-range values with file and line. The build runs it whenever content has changed.</summary>
static class ContentCheck
{
    /// <summary>Each stops at its first error.</summary>
    static readonly Action[] loaders =
    [
        ItemDataBase.Initialize,
        CraftDataBase.Initialize,
        static () => TradeDataBase.LoadAll(),
        WorldData.Initialize,
        CreatureDataBase.Initialize,
        CharacterDataBase.Initialize,
        static () => _ = BotsDatabase.Instance,
        static () => _ = VehicleDatabase.Instance,
        LevelDatabase.Initialize,
        QuestDatabase.Initialize,
        ServerSettings.CheckTemplate,
        MaterialAnimatorDatabase.Initialize,
        static () => _ = GameDataBase.Instance,
        BuildingCatalog.CheckContent,
        static () => _ = BuildManager.Instance,
        TemplateCheck.CheckContent,
        static () => _ = LuckyBlockManager.Instance,
        static () => _ = VideoRewardsData.Instance,
        static () => _ = AchievementRewardsData.Instance,
        static () => _ = ParticleDataBase.Instance,
        static () => LoopingEffect.Load("Tornado"),
        HeldModel.CheckContent,
        static () => SkyData.Load(),
        static () => LobbyStageData.Load(),
        static () => StructureLibrary.CheckList(LobbyStageData.AssetPath, nameof(LobbyStageData.showcase)),
        static () => StructureLibrary.CheckList(ConverterDataBase.AssetPath, nameof(ConverterDataBase.structure)),
        LicenceCheck.CheckContent,
    ];

    /// <summary>Prints errors in MSBuild format. Returns the exit code: 1 if there are errors.</summary>
    public static int Run(TextWriter output)
    {
        if (!HasImageCodec(out var reason))
        {
            // The build must also succeed on machines that lack the native image library.
            output.WriteLine($"The content is not checked on this machine: {reason}");
            return 0;
        }
        TranslationCheck.Finding[] findings = [.. FindErrors().Select(static error => new TranslationCheck.Finding(error, IsWarning: false)), .. TranslationCheck.FindProblems()];
        foreach (var (problem, isWarning) in findings)
            output.WriteLine($"{Path.GetFullPath(problem.File, Path.GetDirectoryName(Assets.Root)!)}({problem.Line}): {(isWarning ? "warning" : "error")} : {problem.Reason}");
        return findings.All(static finding => finding.IsWarning) ? 0 : 1;
    }

    public static IEnumerable<DataException> FindErrors()
    {
        BlockDataBase.Initialize();
        foreach (var load in loaders)
            if (TryLoad(load) is { } error)
                yield return error;
        foreach (var error in DefinitionLibrary.Instance.FindErrors().Concat(FigureCheck.FindErrors()))
            yield return error;
    }

    static bool HasImageCodec(out string reason)
    {
        reason = "";
        try
        {
            _ = new Texture2D(1, 1).ToPng();
        }
        catch (Exception error) when (error is TypeInitializationException or DllNotFoundException)
        {
            reason = error.GetBaseException().Message;
        }
        return reason.Length == 0;
    }

    static DataException? TryLoad(Action load)
    {
        try
        {
            load();
            return null;
        }
        catch (DataException error)
        {
            return error;
        }
    }
}
