/*
 * Measures what clouds, a storm and torches cost per frame by changing one running world step by
 * step. Run sets up a scene, lets Measure print its figures and then makes the next change. Later
 * scenes keep the torches and the storm of earlier ones, so the order matters. Measure drives the
 * frames itself and can call an action before each one, whose time and allocations count too.
 */
using System.Diagnostics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Compares a thunderstorm with 200 torches in view against an empty sky: CPU time and allocations, or the frame rate with a window.</summary>
static class WeatherReport
{
    const int Torches = 200;

    public static void Run(bool hasDriver)
    {
        PlayReport.Start("seed=7 size=Small biome=Steppe hour=11", hasDriver);
        LocalPlayer.Instance!.TeleportPlayerLPC(PlayerEntity.Instance!.Transform.Position, System.Numerics.Vector2.Zero);
        var clouds = CloudGeneration.Instance!.SceneObject;
        PlayReport.Play(8);
        clouds.SetActive(false);
        Measure("No clouds");
        clouds.SetActive(true);
        Measure("Clear weather");

        var origin = DriveArguments.PlayerCell;
        // Lays 10 rows of 20 torches, each one block above the terrain height: torch 45 is at x -
        // 5 and z + 10 from the player's cell.
        for (var i = 0; i < Torches; i++)
        {
            var (x, z) = (origin.X + i % 20 - 10, origin.Z + 8 + i / 20);
            NetworkManager.SendUpdateBlockOthers(new(x, PerlinNoise.GetHeightMap(x, z) + 1, z), 4, BlockDataBase.TorchID, dropReplaced: false);
        }
        WeatherSystem.Instance!.SetGeneralWeatherManually(Array.FindIndex(WorldEntity.Instance!.biome!.generalWeather, static weather => weather.Name == "Thunderstorm"));
        PlayReport.Play(12);
        Measure($"Thunderstorm and {SceneObject.FindAll<MeshRenderer>().Count(static renderer => renderer.Name == "Torch")} torches");

        var grid = SceneObject.FindFirst<PrecipitationGrid>()!;
        var step = 0;
        // The origin alternates between two neighbouring cells, so no two calls in a row get the
        // same one.
        Measure("The same, with the rain rebuilt in every frame", () => grid.Refresh(origin + new Vector3Int(step++ % 2, 0, 0)));
        App.Stop();
    }

    /// <summary>Reports medians, which leave out lightning strikes and other processes. The mean of the bytes includes the strikes.</summary>
    internal static void Measure(string name, Action? beforeFrame = null)
    {
        var (times, bytes) = (new List<double>(), new List<long>());
        PlayReport.Play(1);
        for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start).TotalSeconds < 4;)
        {
            var (allocated, frame) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            beforeFrame?.Invoke();
            App.RunFrame();
            var (elapsed, used) = (Stopwatch.GetElapsedTime(frame).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - allocated);
            // Stored only after both readings, so the growth of the lists is not counted as the
            // frame's.
            times.Add(elapsed);
            bytes.Add(used);
        }
        times.Sort();
        bytes.Sort();
        // The lists are sorted by now, so the middle element is the median; 4 ms would print as
        // 250 FPS.
        Console.WriteLine($"{name}: {times[times.Count / 2]:0.00} ms and {bytes[bytes.Count / 2]} bytes per frame (mean {bytes.Average():0.0}), {1000 / times[times.Count / 2]:0} FPS");
    }
}
