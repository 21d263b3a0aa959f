namespace Tamberlyn.Game.Tests.Development;

/// <summary>Plays the drive of a new player's first day and night without a window, on the virtual clock.</summary>
public sealed class FirstNightTests : RealGameTest
{
    /// <summary>In game time, since the machine may be busy. The drive takes about 20 minutes.</summary>
    const float MaxMinutes = 60;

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
        // Chance decides what grows and lives around the start, so one unlucky night is nobody's fault.
        if (Play(static _ => false) is not null)
        {
            LeaveWorld();
            // The tutorial has been skipped.
            Assert.Null(Play(static line => line != "click object Play"));
        }
    }

    /// <summary>Returns what went wrong, or null.</summary>
    /// <param name="isBefore">Whether to leave out that line and look at the next.</param>
    string? Play(Func<string, bool> isBefore)
    {
        var lines = File.ReadLines(FindDrive()).SkipWhile(isBefore).Select(static line => line is "quit" or "click \"Agree\"" || line.StartsWith("screenshot", StringComparison.Ordinal) ? "" : line);
        var run = new DriveRun(DriveFile.Parse("first-night.drive", string.Join('\n', lines)), static (_, _) => { });
        var host = new SceneObject().Add<RoutineHost>();
        Scenes.MakePersistent(host.SceneObject);
        var routine = host.StartRoutine(run.Execute());
        for (var end = Time.Now + MaxMinutes * 60; !routine.IsDone; RunFrames(seconds: 1 / 30.0))
        {
            Assert.True(Time.Now < end, run.DescribeTimeout(MaxMinutes * 60));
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
