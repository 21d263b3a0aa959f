namespace Tamberlyn.Game;

/// <summary>Preloads definitions, icons and block textures on worker threads. Can start as soon as the asset root is known.</summary>
static class ContentReader
{
    static Task? reading;

    /// <summary>Returns the running or completed preload task; starts a new one if the last one failed.</summary>
    public static Task Begin() => reading is { IsFaulted: false } ? reading : reading = TaskProxy.Run(Read);

    static void Read()
    {
        // Decoding images is half of the work, so it runs in parallel and fills the asset cache.
        TaskProxy.Run(static () => Parallel.ForEach(Pictures(), static load => load())).Forget();
        _ = DefinitionLibrary.Instance;
        _ = BlockDataBase.Instance;
        _ = Assets.Load<ItemDataBase>("DataBase/ItemDataBase");
        Parallel.Invoke(static () => _ = GameDataBase.Instance, static () => _ = Assets.Load<WorldData>("Data/World/WorldData"));
    }

    static IEnumerable<Action> Pictures()
    {
        foreach (var path in Files("Textures/Icons/Items").Concat(Files("Textures/Icons/Blocks")))
            yield return () => Assets.Load<Sprite>(path);
        foreach (var path in Files("Textures/Blocks"))
            yield return () => Assets.Load<Texture2D>(path);
    }

    static IEnumerable<string> Files(string folder) =>
        Directory.EnumerateFiles(Path.Combine(Assets.Root, folder), "*.png").Select(file => $"{folder}/{Path.GetFileNameWithoutExtension(file)}");
}
