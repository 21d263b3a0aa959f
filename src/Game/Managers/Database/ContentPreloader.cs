namespace Tamberlyn.Game;

/// <summary>Preloads definitions, icons and block textures on worker threads. Can start as soon as the asset root is known.</summary>
static class ContentPreloader
{
    static Task? preloadTask;

    /// <summary>Returns the running or completed preload task; starts a new one if the last one failed.</summary>
    public static Task Begin() => preloadTask is { IsFaulted: false } ? preloadTask : preloadTask = TaskProxy.Run(Preload);

    static void Preload()
    {
        // Decoding images is half of the work, so it runs in parallel and fills the asset cache.
        TaskProxy.Run(static () => Parallel.ForEach(GetImageLoaders(), static load => load())).Forget();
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

    static IEnumerable<Action> GetImageLoaders()
    {
        foreach (var path in GetImagePaths("Textures/Icons/Items").Concat(GetImagePaths("Textures/Icons/Blocks")))
            yield return () => Assets.Load<Sprite>(path);
        foreach (var path in GetImagePaths("Textures/Blocks"))
            yield return () => Assets.Load<Texture2D>(path);
    }

    static IEnumerable<string> GetImagePaths(string folder) =>
        Directory.EnumerateFiles(Path.Combine(Assets.Root, folder), "*.png").Select(file => $"{folder}/{Path.GetFileNameWithoutExtension(file)}");
}
