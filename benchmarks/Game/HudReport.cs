/*
 * Starts a headless game, waits until its terrain is complete and compares frames with the HUD
 * active and inactive. This is done for the plain HUD, then with a map in the quickbar, then with
 * the player moving as well. RunFrame measures thread time and allocations, ReportSteadyFrame
 * sorts the frames into shown and hidden, and GetTypicalFrame reduces each list to one figure. The
 * world map is measured separately, from opening it until it is drawn.
 */
using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Game.Benchmarks;

/// <summary>Prints what the HUD adds to a steady frame of the real game, headless, and the longest frame while the world map of a large world is drawn.</summary>
static class HudReport
{
    const int Rounds = 10;
    const int FramesPerRound = 300;
    const int FramesPerStep = 10;

    public static void Run()
    {
        App.Start(new EngineOptions { Name = "Tamberlyn", Headless = true, DataFolder = Directory.CreateTempSubdirectory("tamberlyn-hud").FullName });
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", true);
        PlayerPrefs.SetBool("KEYS_SEEN", true);
        SettingsManager.ViewDistance = 5;
        GameStart.Begin(WorldOptions.Parse("seed=7 size=large biome=MixedForest mode=Survival animals=false").Open);
        // Also waits for the draw radius and the coroutine queue, or the loading of chunks would
        // end up in the first measurements.
        while (!WorldEntity.IsGameReady || PlayerEntity.Instance is not { IsLoaded: true } || WorldGeneration.CurrentRadiusDrawn < WorldConstants.RadiusDrawChunk || CoroutineQueue.QueueInWork)
        {
            RunFrame(null);
            Thread.Sleep(1);
        }
        var player = LocalPlayer.Instance!;
        var hud = player.playerInterface;
        player.Entity.ChangeGodModeLPC(true);
        ReportSteadyFrame("HUD", hud);
        hud.quickbarView!.GetActiveEntry().SetSlot(SlotProvider.Create(ItemDataBase.Instance!.map, 1));
        ReportSteadyFrame("HUD with the mini map", hud);
        var start = player.Entity.Transform.Position;
        // The offset runs 4, 3, 2, 1, 0, 1, 2, 3 and repeats, one block every ten frames, so the
        // player moves without drifting away. Hidden frames move too, so the cost of moving
        // cancels out.
        ReportSteadyFrame("HUD with the mini map, walking", hud, () => player.TeleportPlayerLPC(start + new Vector3(Math.Abs(Time.Frame / FramesPerStep % 8 - 4), 20, 0), Vector2.Zero));
        for (var opening = 1; opening <= 3; opening++)
            ReportWorldMap(opening, hud);
        App.Stop();
    }

    /// <summary>Alternates between frames with and without the HUD, so that the rest of the game cancels out. Negative rounds and frames warm up.</summary>
    static void ReportSteadyFrame(string title, PlayerInterface hud, Action? move = null)
    {
        var (shown, hidden) = (new List<Frame>(), new List<Frame>());
        // Rounds -4 to -1 are discarded. Of rounds 0 to 19 the odd ones show the HUD, which leaves
        // ten of each kind.
        for (var round = -4; round < Rounds * 2; round++)
        {
            var isShown = round % 2 != 0;
            hud.SceneObject.SetActive(isShown);
            // The first 300 frames after each switch are run but not recorded, so the cost of
            // switching stays out.
            for (var frame = -FramesPerRound; frame < FramesPerRound; frame++)
                if (RunFrame(hud, move) is var measured && frame >= 0 && round >= 0)
                    (isShown ? shown : hidden).Add(measured);
        }
        var (with, without) = (GetTypicalFrame(shown), GetTypicalFrame(hidden));
        Console.WriteLine($"{title}: {with.Milliseconds - without.Milliseconds:0.000} ms per frame (the frame without it: {without.Milliseconds:0.000} ms); "
            + $"a frame allocates {with.Bytes} bytes with it and {without.Bytes} without");
    }

    static void ReportWorldMap(int opening, PlayerInterface hud)
    {
        // The frame that opens the map counts as the first, so the list is never empty when Max
        // reads it.
        var frames = new List<Frame> { RunFrame(hud, () => hud.ShowView(hud.worldMap)) };
        while (hud.worldMap.IsDrawing)
            frames.Add(RunFrame(hud));
        hud.HideView(hud.worldMap);
        Console.WriteLine($"World map, opening {opening}: drawn in {frames.Count} frames, the longest {frames.Max(static frame => frame.Milliseconds):0.0} ms");
    }

    /// <summary>The mean frame of the median round, which leaves out rounds with an autosave.</summary>
    static Frame GetTypicalFrame(List<Frame> frames)
    {
        // Bytes are rounded up, so that even a rare small allocation does not print as zero.
        return new(GetMedianOfRounds(static frame => frame.Milliseconds), (long)Math.Ceiling(GetMedianOfRounds(static frame => frame.Bytes)));

        // Splits the list back into rounds of 300 frames, which works because only whole rounds
        // are recorded. With ten rounds, index 5 is the upper of the two middle ones.
        double GetMedianOfRounds(Func<Frame, double> value) => frames.Chunk(FramesPerRound).Select(round => round.Average(value)).Order().ElementAt(Rounds / 2);
    }

    /// <summary>
    /// The action runs inside the measured span, so its cost counts as part of the frame. While the
    /// game loads, hud is null and no draw list is built.
    /// </summary>
    static Frame RunFrame(PlayerInterface? hud, Action? before = null)
    {
        var (start, bytes) = (SimulationReport.GetThreadMilliseconds(), GC.GetAllocatedBytesForCurrentThread());
        before?.Invoke();
        FrameLoop.Run(1 / 60.0);
        // A headless game does not render, so the draw list is built here.
        if (hud is { SceneObject.ActiveSelf: true })
            hud.canvas.GetDrawList();
        return new(SimulationReport.GetThreadMilliseconds() - start, GC.GetAllocatedBytesForCurrentThread() - bytes);
    }

    readonly record struct Frame(double Milliseconds, long Bytes);
}
