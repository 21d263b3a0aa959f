/*
 * Run plays a flat world without animals and measures three things in turn: frames without a
 * ghost, frames in which it moves, and four instant builds at different places around the player.
 * PlayReport and WeatherReport run the frames; the builds are timed here, because their cost
 * spreads from the click over the frames that follow.
 */
using System.Diagnostics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Measures the frames in which the ghost of the largest building moves, and those that write its blocks.</summary>
static class BuildingReport
{
    /// <summary>Within the generated chunks around the player; elsewhere blocks would only be recorded.</summary>
    static readonly Vector3Int[] offsets = [new(-20, 0, 20), new(20, 0, 20), new(-20, 0, -20), new(20, 0, -20)];

    public static void Run(bool hasDriver)
    {
        PlayReport.Start("seed=7 size=Small biome=Steppe type=Flat hour=11 animals=false mode=Building", hasDriver);
        PlayReport.Play(5);
        WeatherReport.Measure("No ghost");
        var building = GameDataBase.Instance.buildingsItemDataList.MaxBy(static building => building.blocksComposition.Sum(static block => block.blockCount))!;
        var (view, mesher) = (LocalPlayer.Instance!.playerInterface.templatePlacingView, TemplatePreviewMesher.instance!);
        var origin = DriveArguments.PlayerCell;
        // Has to come before the measurement, whose title reads the number of blocks from the
        // mesher.
        view.ShowPreview(building, origin + offsets[0]);
        var frame = 0;
        // Four frames to the left and four to the right, so the ghost moves in every frame but
        // stays near its place.
        WeatherReport.Measure($"Moving '{building.id}', {mesher._blocks.Count} blocks", () => (frame++ % 8 < 4 ? view.MoveLeft : (Action)view.MoveRight)());

        // The first build includes compiling the code.
        for (var i = 0; i < offsets.Length; i++)
        {
            view.ShowPreview(building, origin + offsets[i]);
            // Lets the new ghost settle for a second, so that its preparation isn't counted as
            // building.
            PlayReport.Play(1);
            var start = Stopwatch.GetTimestamp();
            view.BuildStructure();
            var clickTime = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            App.RunFrame();
            // The first time includes the click and the frame after it, since both follow the same
            // start.
            List<double> times = [Stopwatch.GetElapsedTime(start).TotalMilliseconds];
            while (mesher.IsWriting)
                PlayReport.Play(0.001, times);
            // Counted before the extra second below, which adds later frames to the search for the
            // longest but not to the number of frames that wrote blocks.
            var frames = times.Count;
            PlayReport.Play(1, times);
            Console.WriteLine($"Instant build {i + 1}: {frames} frames; the first took {times[0]:0.0} ms ({clickTime:0.0} in the click), the longest other {times.Skip(1).Max():0.0} ms");
        }
        App.Stop();
    }
}
