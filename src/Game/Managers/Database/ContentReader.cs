namespace Tamberlyn.Game;

/// <summary>Reads the game's definitions and pictures in the background, from the moment when the program knows where they are.</summary>
static class ContentReader
{
    static Task? reading;

    /// <summary>The reading that is under way or done; a new one when the last one failed.</summary>
    public static Task Begin() => reading is { IsFaulted: false } ? reading : reading = TaskProxy.Run(Read);

    static void Read()
    {
        // Pictures are half of the work, and those who ask for them find them ready.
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
