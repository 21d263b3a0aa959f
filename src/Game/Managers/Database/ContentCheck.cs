namespace Tamberlyn.Game;

/// <summary>Loads all content and reports missing, unknown and out-of-range values with file and line. The build runs it whenever content has changed.</summary>
static class ContentCheck
{
    /// <summary>What most other content refers to.</summary>
    static readonly Action[] baseLoaders = [BlockDataBase.Initialize, ItemDataBase.Initialize, CreatureDataBase.Initialize, CharacterDataBase.Initialize, WorldData.Initialize];

    /// <summary>Each stops at its first error.</summary>
    static readonly Action[] loaders =
    [
        static () => DataReader.Fill(new LocalizationData(), DataNode.Load(Assets.FindFile("Localization/en", ".yaml")!)),
        CraftDataBase.Initialize,
        static () => TradeDataBase.LoadAll(),
        .. SettingFiles.Loaders,
        ClipVolumes.CheckContent,
        static () => _ = Config.Instance,
        static () => _ = VehicleDatabase.Instance,
        LevelDatabase.Initialize,
        QuestDatabase.Initialize,
        ServerSettings.CheckTemplate,
        static () => _ = GameDataBase.Instance,
        BuildingCatalog.CheckContent,
        TemplateCheck.CheckContent,
        HeldModel.CheckContent,
        StructureLibrary.CheckPairs,
        StructureLibrary.CheckVersions,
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
        TranslationCheck.Finding[] findings = [.. FindErrors().Select(static error => new TranslationCheck.Finding(error, IsWarning: false))];
        // The translations of entries that didn't load would all be reported as unused.
        if (findings.Length == 0)
            findings = [.. TranslationCheck.FindProblems()];
        foreach (var (problem, isWarning) in findings)
            output.WriteLine($"{Path.GetFullPath(problem.File, Path.GetDirectoryName(Assets.Root)!)}({problem.Line}): {(isWarning ? "warning" : "error")} : {problem.Reason}");
        return findings.All(static finding => finding.IsWarning) ? 0 : 1;
    }

    /// <summary>If base content has errors, only those: the rest would be reported as missing.</summary>
    public static IEnumerable<DataException> FindErrors()
    {
        if (TryLoad(static () => _ = DefinitionLibrary.Instance) is { Length: > 0 } unreadable)
            return unreadable;
        DataException[] baseErrors = [.. DefinitionLibrary.Instance.LoadErrors, .. baseLoaders.SelectMany(TryLoad)];
        var errors = baseErrors.Length > 0 ? baseErrors
            : loaders.SelectMany(TryLoad).Concat(DefinitionLibrary.Instance.FindRuleViolations()).Concat(FigureCheck.FindErrors());
        return errors.DistinctBy(static error => error.Message);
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

    static DataException[] TryLoad(Action load)
    {
        try
        {
            load();
            return [];
        }
        catch (DataException error)
        {
            return [error];
        }
        // From files that are loaded in parallel.
        catch (AggregateException error) when (error.InnerExceptions.All(static inner => inner is DataException))
        {
            return [.. error.InnerExceptions.Cast<DataException>()];
        }
    }
}
