using System.Diagnostics;

namespace Tamberlyn.Game.Tests.Development;

/// <summary>Plays the drive of a new player's first day and night without a window, on the virtual clock.</summary>
public sealed class FirstNightTests : RealGameTest
{
    /// <summary>In real time. The drive covers about 20 minutes of game time.</summary>
    const double MaxMinutes = 6;

    /// <summary>The autopilot searches at random, and sometimes gets stuck where it finds no animal or no place for a workbench.</summary>
    const int MaxWorlds = 3;

    public FirstNightTests() => TutorialManager.IsEnabled = true;

    public override void Dispose()
    {
        TutorialManager.IsEnabled = DailyRewardDialog.OpensAutomatically = false;
        base.Dispose();
    }

    [Fact]
    public void A_new_player_gets_from_an_empty_hand_to_iron_tools_and_sleeps_in_a_closed_hut_until_the_morning()
    {
        // Enough to find animals and ore.
        SettingsManager.ViewDistance = 4;
        StartInLobby();
        var lines = File.ReadLines(FindDrive()).Select(static line => line is "quit" or "click \"Agree\"" || line.StartsWith("screenshot", StringComparison.Ordinal) ? "" : line).ToArray();
        var errors = new List<string>();
        while (Play(lines) is { } error)
        {
            errors.Add(error);
            Assert.True(errors.Count < MaxWorlds, string.Join('\n', errors));
            LeaveWorld();
            // The tutorial is offered only once.
            var first = Array.FindIndex(lines, static line => line.Contains("SkipTutorial"));
            if (first >= 0)
                lines.AsSpan(first..(Array.FindLastIndex(lines, static line => line.Contains("SkipTutorial")) + 1)).Fill("");
        }
    }

    /// <summary>Returns the error that ended the drive, or null.</summary>
    static string? Play(string[] lines)
    {
        var run = new DriveRun(DriveFile.Parse("first-night.drive", string.Join('\n', lines)), static (_, _) => { });
        var host = new SceneObject().Add<RoutineHost>();
        Scenes.MakePersistent(host.SceneObject);
        var routine = host.StartRoutine(run.Execute());
        for (var watch = Stopwatch.StartNew(); !routine.IsDone; RunFrames(seconds: 1 / 30.0))
        {
            Assert.True(watch.Elapsed.TotalMinutes < MaxMinutes, run.DescribeTimeout(MaxMinutes * 60));
            // Other threads load the world in real time.
            if (PlayerEntity.Instance is not { IsLoaded: true })
                Thread.Sleep(1);
        }
        EngineObject.DestroyNow(host.SceneObject);
        return run.Error;
    }

    static string FindDrive()
    {
        var folder = AppContext.BaseDirectory;
        while (!Directory.Exists(Path.Combine(folder, "tools", "drives")))
            folder = Path.GetDirectoryName(folder)!;
        return Path.Combine(folder, "tools", "drives", "long", "first-night.drive");
    }

    sealed class RoutineHost : Component;
}
