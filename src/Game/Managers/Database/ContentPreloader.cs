namespace Tamberlyn.Game;

/// <summary>Preloads definitions, icons and block textures on worker threads. Can start as soon as the asset root is known.</summary>
static class ContentPreloader
{
    static Task? preloadTask;

    /// <summary>Returns the running or completed preload task; starts a new one if the last one failed.</summary>
    public static Task Begin() => preloadTask is { IsFaulted: false } ? preloadTask : preloadTask = TaskProxy.Run(Preload);

    static void Preload()
    {
        // Decoding files is half of the work, so it runs in parallel and fills the asset cache.
        TaskProxy.Run(static () => Parallel.ForEach(GetFileLoaders(), static load => load())).Forget();
        TaskProxy.Run(PlayMetricsManager.LoadSerializer).Forget();
        TaskProxy.Run(Memory.InitAllocate).Forget();
        _ = DefinitionLibrary.Instance;
        _ = BlockDataBase.Instance;
        _ = Assets.Load<ItemDataBase>("DataBase/ItemDataBase");
        Parallel.Invoke(
            static () => _ = GameDataBase.Instance,
            static () => _ = Assets.Load<WorldData>("Data/World/WorldData"),
            static () => _ = VehicleDatabase.Instance,
            static () => _ = CraftDataBase.Instance,
            static () => _ = QuestDatabase.Instance,
            static () => _ = Assets.Load<FigureModel>(PlayerRenderData.ModelPath));
        CharacterDataBase.Initialize();
    }

    /// <summary>The files that the definitions refer to, in the order in which they are read.</summary>
    static IEnumerable<Action> GetFileLoaders() =>
    [
        .. GetLoaders<AudioClip>("Sounds/Blocks"),
        .. GetLoaders<AudioClip>("Sounds/Use"),
        .. GetLoaders<Texture2D>("Textures/Blocks"),
        .. GetLoaders<Sprite>("Textures/Icons"),
        .. GetLoaders<Texture2D>("Textures/Looks"),
    ];

    static IEnumerable<Action> GetLoaders<T>(string folder) where T : class =>
        from file in Directory.EnumerateFiles(Path.Combine(Assets.Root, folder), "*", SearchOption.AllDirectories)
        where Path.GetExtension(file) is ".png" or ".ogg" or ".wav"
        select Path.ChangeExtension(Path.GetRelativePath(Assets.Root, file), null).Replace('\\', '/') into path
        select (Action)(() => Assets.Load<T>(path));
}
