/*
 * Measures chunk streaming around a player that is moved by hand. Run first sizes the chunk
 * records of a large world, then generates another world and runs frames until streaming has come
 * to rest. After that it measures standing still, walking and flying in the same world, so each
 * part starts with the chunks that the part before has left. All of them go through RunFrame,
 * which updates streaming, advances the frame loop by a fixed step and sleeps for the rest of the
 * frame.
 */
using System.Diagnostics;
using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Plays the direction of a player through a world, frame by frame in real time, without a window.</summary>
static class WorldWalk
{
    const double FrameTime = 1 / 60.0;

    public static void Run()
    {
        MeasureRecords();
        var world = TestWorld.Generate(WorldBiome.MixedForest);
        var player = new SceneObject("Player").Add<PlayerEntity>();
        PlayerEntity.Instance = player;
        player.Local!.camera = new SceneObject("Eye").Add<Camera>();
        player.Local!.camera.Transform.SetParent(player.Transform);
        player.Transform.Position = new Vector3(128, PerlinNoise.GetHeightMap(128, 128) + 3, 128);
        player.Enabled = false;

        var start = Stopwatch.GetTimestamp();
        var processor = Environment.CpuUsage.TotalTime;
        WorldGeneration.StartUpdateChunk(world);
        var idle = 0;
        var frames = 0;
        var readyFrames = 0;
        var ready = TimeSpan.Zero;
        // Only 60 idle frames in a row end the loop, because work can pause between two stages.
        // The ready time is taken at the first frame of each idle run and overwritten if work
        // resumes: idle at frame 100, busy at 130 and idle again from 140 reports 140 frames,
        // though the loop ends after 199.
        while (idle < 60)
        {
            RunFrame();
            var isIdle = WorldGeneration.CurrentRadiusDrawn == WorldConstants.RadiusDrawChunk && !CoroutineQueue.QueueInWork && WorldGeneration.IsMesherIdle;
            idle = isIdle ? idle + 1 : 0;
            frames++;
            if (idle == 1)
                (ready, readyFrames) = (Stopwatch.GetElapsedTime(start), frames);
        }
        processor = Environment.CpuUsage.TotalTime - processor;
        Console.WriteLine($"From the loaded world to everything within {WorldConstants.RadiusDrawChunk} chunks: {ready.TotalSeconds:0.00} s, {readyFrames} frames ({processor.TotalSeconds:0.00} s of processor time), {Count(chunk => chunk.entity is not null)} chunks drawn of {Count(chunk => chunk.isSpawned)}");

        // Ten seconds of frames pass before the counters are read, to keep the aftermath of
        // loading out of the figures.
        RunFrames(600);
        var bytes = GC.GetAllocatedBytesForCurrentThread();
        var all = GC.GetTotalAllocatedBytes(precise: true);
        processor = Environment.CpuUsage.TotalTime;
        RunFrames(300);
        processor = Environment.CpuUsage.TotalTime - processor;
        Console.WriteLine($"Standing still: {(GC.GetAllocatedBytesForCurrentThread() - bytes) / 300.0:0} bytes a frame on the main thread, {(GC.GetTotalAllocatedBytes(precise: true) - all) / 300.0:0} on all; {processor.TotalMilliseconds / 300:0.00} ms of processor time");

        Walk(player, new Vector3(0.12f, 0, 0), "Walking");
        Walk(player, new Vector3(-0.5f, 0, 0.1f), "Flying");
        WorldLifetime.End();
    }

    static void MeasureRecords()
    {
        TestWorld.Load(16);
        // Collects garbage first, so that the difference below counts only memory that is still in
        // use.
        var before = GC.GetTotalMemory(forceFullCollection: true);
        var start = Stopwatch.GetTimestamp();
        WorldConstants.SetWorldSizeInChunks(64);
        WorldGeneration.InitChunkDataWorld();
        // Taken before the second forced collection, which would otherwise be part of the time.
        var time = Stopwatch.GetElapsedTime(start);
        Console.WriteLine($"Records of the large world: {(GC.GetTotalMemory(forceFullCollection: true) - before) / 1e6:0.0} MB, made in {time.TotalMilliseconds:0} ms");
    }

    static void Walk(PlayerEntity player, Vector3 step, string name)
    {
        var longest = TimeSpan.Zero;
        var missing = 0;
        // Covers about 90 blocks at any speed: 0.12 a frame takes about 750 frames, and the flying
        // step of 0.51 takes 176.
        var frames = (int)(90 / step.Length());
        for (var frame = 0; frame < frames; frame++)
        {
            player.Transform.Position += step;
            player.Transform.Position = player.Transform.Position with { Y = PerlinNoise.GetHeightMap((int)player.Transform.Position.X, (int)player.Transform.Position.Z) + 3 };
            // Yaw is zero along positive z, so a step along positive x turns the player by a
            // quarter.
            player.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Atan2(step.X, step.Z));
            longest = Max(longest, RunFrame());
            missing += IsGroundMissing(player.Transform.Position, Vector3.Normalize(step)) ? 1 : 0;
        }
        Console.WriteLine($"{name} at {step.Length() / FrameTime:0.0} blocks a second: longest frame {longest.TotalMilliseconds:0.0} ms, ground missing within 64 blocks in {missing} of {frames} frames");
    }

    /// <summary>Looks at the ground ahead as far as hills don't hide it.</summary>
    static bool IsGroundMissing(Vector3 eye, Vector3 direction)
    {
        // Keeps the steepest line of sight so far; ground that doesn't rise above it is hidden by
        // a nearer hill. From an eye at 83, ground 85 at distance 10 has slope 0.25 and hides
        // ground 87 at distance 20, with slope 0.225.
        var steepest = float.NegativeInfinity;
        for (var distance = 1; distance < 64; distance++)
        {
            var point = eye + direction * distance;
            // Beyond the border there is no ground to miss, so the search ends.
            if (ChunkUtil.IsOutsideWorld(Vector3Int.Truncate(point)))
                return false;
            var ground = PerlinNoise.GetHeightMap((int)point.X, (int)point.Z);
            var slope = (ground + 0.5f - eye.Y) / distance;
            if (slope <= steepest)
                continue;
            steepest = slope;
            // The top of the highest cell in a chunk is drawn by the chunk above.
            if (ChunkProvider.SafeGet((int)point.X, ground + 1, (int)point.Z) is { entity: null })
                return true;
        }
        return false;
    }

    static void RunFrames(int count)
    {
        for (var i = 0; i < count; i++)
            RunFrame();
    }

    /// <summary>The time that the main thread was busy.</summary>
    static TimeSpan RunFrame()
    {
        var start = Stopwatch.GetTimestamp();
        LocalPlayer.Instance!.UpdateChunkStreaming();
        FrameLoop.Run(FrameTime);
        var busy = Stopwatch.GetElapsedTime(start);
        // A frame that took 5 ms sleeps for about 11.7 ms. One that overran doesn't sleep, and the
        // lost time is not caught up.
        var left = TimeSpan.FromSeconds(FrameTime) - busy;
        if (left > TimeSpan.Zero)
            Thread.Sleep(left);
        return busy;
    }

    static int Count(Func<Chunk, bool> condition) => ChunkProvider.Chunks!.Count(chunk => condition(chunk!));

    static TimeSpan Max(TimeSpan a, TimeSpan b) => a > b ? a : b;
}
