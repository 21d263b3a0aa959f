using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Prints what 300 active creatures add to the main thread's processor time and allocations per frame, in the real game, headless.</summary>
static class CreatureReport
{
    const int Count = 300, NearCount = 60;

    public static void Run()
    {
        var empty = EnterEmptyWorld();

        var (origin, random) = (DriveArguments.PlayerCell, new Random(1));
        var kinds = CreatureDataBase.All.Where(static data => data.creatureType != CreatureData.CreatureType.Fish).ToArray();
        for (var i = 0; i < Count; i++)
        {
            var (sin, cos) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            var cell = Vector3Int.Round(Agent.ClampToWorld(origin + new Vector3(sin, 0, cos) * (i < NearCount ? random.Next(6, 28) : random.Next(34, 62))));
            var creature = CreatureSystem.SpawnCreatureAt(cell with { Y = PerlinNoise.GetHeightMap(cell.X, cell.Z) + 1 }, kinds[i % kinds.Length].id)!;
            // Without a window no figure is visible, and its bones would not move.
            if (i < NearCount)
                creature.creatureEntity!.Model.Figure.Animator!.CullingMode = AnimatorCullingMode.AlwaysAnimate;
        }
        // Long enough for each creature to have used its gaits, paths and neighbouring chunks once.
        Play(60);
        var full = Play(10);
        // Each sound that is played allocates a voice.
        AudioManager.Instance.maxSoundDistance = 0;
        var silent = Play(10);
        Console.WriteLine($"Empty world: {empty.Milliseconds:0.00} ms and {empty.Bytes:0} bytes per frame");
        Console.WriteLine($"{CreatureSystem.CreaturesCount} active creatures, {NearCount} animated, add {full.Milliseconds - empty.Milliseconds:0.00} ms and {full.Bytes - empty.Bytes:0} bytes per frame");
        Console.WriteLine($"Without their sounds: {silent.Milliseconds - empty.Milliseconds:0.00} ms and {silent.Bytes - empty.Bytes:0} bytes per frame");
        App.Stop();
    }

    /// <summary>Starts the game in a world without creatures, and returns the cost of its frames.</summary>
    internal static (double Milliseconds, double Bytes) EnterEmptyWorld()
    {
        App.Start(new EngineOptions { Name = "Tamberlyn", Headless = true, DataFolder = Directory.CreateTempSubdirectory("tamberlyn-creatures").FullName });
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", true);
        SettingsManager.ViewDistance = 5;
        GameStart.Begin(WorldOptions.Parse("seed=7 size=small biome=Steppe bare=true mode=Building").Open);
        while (!WorldEntity.IsGameReady || PlayerEntity.Instance is null)
            Play(0.1);
        Play(10);
        return Play(5);
    }

    /// <summary>Runs frames at 60 per second and returns their mean cost.</summary>
    internal static (double Milliseconds, double Bytes) Play(double seconds)
    {
        var (frames, milliseconds, bytes) = ((int)(seconds * 60), 0.0, GC.GetAllocatedBytesForCurrentThread());
        for (var frame = 0; frame < frames; frame++)
        {
            var start = SimulationReport.GetThreadMilliseconds();
            FrameLoop.Run(1 / 60.0);
            milliseconds += SimulationReport.GetThreadMilliseconds() - start;
            Thread.Sleep(14);
        }
        return (milliseconds / frames, (double)(GC.GetAllocatedBytesForCurrentThread() - bytes) / frames);
    }
}
