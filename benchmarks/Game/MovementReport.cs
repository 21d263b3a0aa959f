/*
 * Times player ticks and path searches in a small generated world. Prepare must come first, since
 * both measurements look for ground in the generated chunks, and WorldLifetime.End closes the run.
 * Each measurement counts up from a negative index, so its first passes warm up the code and are
 * left out of the times and bytes. Both draw from the same seeded random source, so changing the
 * number of ticks also changes which paths are searched.
 */
using System.Diagnostics;
using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>
/// What a tick of a player and a search for a way cost in a generated world, and whether they allocate.
/// Each search counts with its best time, so that a busy machine changes little.
/// </summary>
static class MovementReport
{
    /// <summary>
    /// 36,000 ticks, which are ten minutes at the 60 ticks a second passed to Activate.
    /// </summary>
    const int Ticks = 60 * 60 * 10;
    const int Searches = 3000;
    const int Distance = 64;

    static readonly Random random = new(1);
    static readonly CharacterPathFinding pathfinder = PathfinderProvider.Get<CharacterPathFinding>()!;

    public static void Run()
    {
        FrameLoop.Reset();
        Prepare();
        MeasureTicks();
        MeasureSearches();
        WorldLifetime.End();
    }

    /// <summary>The surface of a small world as players get it.</summary>
    static void Prepare()
    {
        StandaloneWorld.Create(WorldBiome.MixedForest, seed: 7);
        // These are the layers from Y 32 up to 143. Cell starts its search at 140 and ends it at
        // 40, so it stays inside them.
        var chunks = ChunkProvider.Chunks!.OfType<Chunk>().Where(static chunk => chunk.position.Y is >= 32 and < 144).ToList();
        foreach (var chunk in chunks)
            chunk.SetFull();
        Task.Run(() => WorldGeneration.RunGenerationChain(chunks, isHost: false)).GetAwaiter().GetResult();
    }

    static void MeasureTicks()
    {
        var body = new SceneObject("Player");
        var player = body.Add<PlayerEntity>();
        player.stateData = new PlayerStateData { health = 1 };
        PlayerEntity.Instance = player;
        var controller = player.Local!.controller;
        controller.playerConfigData = PlayerConfigData.Load();
        // The controller and the player share one state object, so a change by either is seen by
        // both.
        controller.playerStateData = player.stateData;
        controller.isAutoJump = true;
        controller.Activate(1 / 60f);
        player.Transform.Position = Surface(128, 128);
        var times = new double[Ticks];
        long bytes = 0;
        // The first 3,600 ticks, a minute of play, are the warm-up.
        for (var tick = -3600; tick < Ticks; tick++)
        {
            if (tick == 0)
                bytes = GC.GetAllocatedBytesForCurrentThread();
            // Turns the player every 1.5 seconds to a random whole angle from 0 to 359 degrees.
            // This is outside the timed part, but its allocations count.
            if (tick % 90 == 0)
                player.Local!.ForceRotate(random.Next(360), 0);
            var start = Stopwatch.GetTimestamp();
            controller.Move(0, 1);
            player.Local!.Step();
            if (tick >= 0)
                times[tick] = Stopwatch.GetElapsedTime(start).TotalMicroseconds;
        }
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Report("A player's tick", times, "µs", bytes);
    }

    static void MeasureSearches()
    {
        var body = new Villager();
        var times = new double[Searches];
        var reached = 0;
        var isThere = false;
        long bytes = 0;
        for (var search = -300; search < Searches; search++)
        {
            if (search == 0)
                bytes = GC.GetAllocatedBytesForCurrentThread();
            // Choosing the pair isn't timed. The bytes reported for a search cover this call and
            // all five rounds.
            var (from, to) = FindPair();
            var best = TimeSpan.MaxValue;
            for (var round = 0; round < 5; round++)
            {
                var start = Stopwatch.GetTimestamp();
                var path = pathfinder.FindPath(from, to, body);
                var time = Stopwatch.GetElapsedTime(start);
                best = time < best ? time : best;
                // Compares only X and Z, so a path that ends above or below the target still
                // counts as reaching it. The path must have at least one cell.
                isThere = (path[^1] - to) with { Y = 0 } == Vector3Int.Zero;
            }
            if (search < 0)
                continue;
            times[search] = best.TotalMicroseconds;
            reached += isThere ? 1 : 0;
        }
        bytes = GC.GetAllocatedBytesForCurrentThread() - bytes;
        Report($"A path over {Distance} blocks", times, "µs", bytes);
        Console.WriteLine($"  {reached * 100.0 / Searches:0} % lead to the target");
    }

    /// <summary>Two places on open land.</summary>
    static (Vector3Int From, Vector3Int To) FindPair()
    {
        while (true)
        {
            // Starts lie between 70 and 185, so a target 64 blocks away stays between 6 and 249.
            // An angle of 0 leads from (100, 100) to (164, 100).
            var (x, z, angle) = (random.Next(70, 186), random.Next(70, 186), random.NextSingle() * MathF.Tau);
            var from = Cell(x, z);
            var to = Cell(x + (int)(Distance * MathF.Cos(angle)), z + (int)(Distance * MathF.Sin(angle)));
            if (IsLand(from) && IsLand(to))
                return (from, to);
        }
    }

    /// <summary>
    /// The first free cell must lie right on the generated ground and above the water. At a height
    /// of 70 the cell at 71 passes; under a solid treetop at 76 the cell is 77 and fails, since 76
    /// isn't 70.
    /// </summary>
    static bool IsLand(Vector3Int cell) => cell.Y > PerlinNoise.WaterLevel && cell.Y - 1 == PerlinNoise.GetHeightMap(cell.X, cell.Z);

    /// <summary>
    /// Sorts the caller's array in place. For 3,000 times the 99th percentile is at index 2970.
    /// </summary>
    static void Report(string name, double[] times, string unit, long bytes)
    {
        Array.Sort(times);
        Console.WriteLine($"{name}: {times.Average():0.0} {unit} on average, {times[times.Length / 2]:0.0} in the middle, {times[times.Length * 99 / 100]:0.0} at the 99th percentile, {times[^1]:0.0} at most, {bytes / (double)times.Length:0.##} bytes each");
    }

    static Vector3 Surface(int x, int z) => Cell(x, z) - new Vector3(0, 0.49f, 0);

    /// <summary>The first cell above all that is solid in a column.</summary>
    static Vector3Int Cell(int x, int z)
    {
        // Moves down from 140 while the cell below is free and stops at 40 at the latest, so a
        // column without solid blocks gives 40.
        var cell = new Vector3Int(x, 140, z);
        while (cell.Y > 40 && !MovePhysics.IsBlocked(cell + Vector3Int.Down))
            cell += Vector3Int.Down;
        return cell;
    }

    /// <summary>
    /// Gives the pathfinder a body without a scene object; the questions about positions go to a
    /// WalkMover.
    /// </summary>
    sealed class Villager : IPathFindable
    {
        readonly WalkMover mover = new();

        public Vector3 Size => new(0.3f, 0.9f, 0.3f);

        public bool IsStablePosition(Vector3Int pos) => mover.IsStablePosition(pos);

        public bool IsDangerBlock(Vector3Int pos) => mover.IsDangerBlock(pos);
    }
}
