using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Enters and leaves worlds from the lobby, and checks that what they used is released.</summary>
static class WorldVisits
{
    static readonly string[] worlds =
    [
        "seed=7 size=small biome=MixedForest mode=Building",
        "seed=8 size=small biome=Steppe mode=Survival",
    ];

    /// <summary>A leak of one object per world grows by 1. Less is noise, such as a timer thread of the runtime.</summary>
    const double MaxGrowthPerWorld = 0.5;

    /// <summary>A world that is kept costs far more. Textures and sounds that are used for the first time cost less.</summary>
    const double MaxMegabytesPerWorld = 5;

    /// <param name="seconds">How long a random player plays in each world.</param>
    public static IEnumerator Run(int count, float seconds)
    {
        if (count <= worlds.Length)
            throw new DriveException($"at least {worlds.Length + 1} worlds are needed");
        var visited = new List<WeakReference>();
        var usages = new List<ResourceUsage>();
        for (var i = 0; i < count; i++)
        {
            yield return Visit(worlds[i % worlds.Length], new RandomPlayer(i).Play(seconds), visited);
            // Finalizers hand GL objects to the main thread, which deletes them in its next frame.
            ResourceUsage.Measure();
            yield return Wait.Seconds(0.5f);
            usages.Add(ResourceUsage.Measure());
            Log.Info($"After world {i + 1}: {usages[^1]}, {visited.Count(static world => world.IsAlive)} worlds in memory");
        }
        Check(usages[worlds.Length - 1], usages[^1], count - worlds.Length);
        if (visited.Exists(static world => world.IsAlive))
            throw new DriveException("a world is still in memory after it was left");
    }

    static IEnumerator Visit(string options, IEnumerator play, List<WeakReference> visited)
    {
        WorldOptions.Parse(options).Open();
        while (!WorldEntity.IsGameReady || LoadingMenu.Existing is { SceneObject.ActiveInHierarchy: true })
            yield return null;
        visited.Add(new WeakReference(WorldEntity.Instance));
        yield return play;
        if (!SceneUtil.IsLobbyScene())
            GameManager.QuitToMainMenu().Forget();
        while (!SceneUtil.IsLobbyScene() || LoadingMenu.Existing is { SceneObject.ActiveInHierarchy: true })
            yield return null;
    }

    /// <summary>Compares the level after every kind of world was visited once with the level at the end.</summary>
    static void Check(ResourceUsage before, ResourceUsage after, int worldsBetween)
    {
        foreach (var (name, growth, limit) in ((string, double, double)[])
        [
            ("threads", after.Threads - before.Threads, MaxGrowthPerWorld),
            ("GL objects", after.GpuObjects - before.GpuObjects, MaxGrowthPerWorld),
            ("sounds", after.Voices - before.Voices, MaxGrowthPerWorld),
            ("megabytes", after.Megabytes - before.Megabytes, MaxMegabytesPerWorld),
        ])
            if (growth > limit * worldsBetween)
                throw new DriveException($"{worldsBetween} worlds left {growth:0.#} more {name} behind: {before}, then {after}");
    }
}
