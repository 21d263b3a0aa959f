using System.Collections.Concurrent;
using System.Diagnostics;
using Xunit.Sdk;

namespace Tamberlyn.Game.Tests.Endurance;

/// <summary>One player presses keys and clicks at random, in the lobby and in worlds of every mode.</summary>
public class RandomPlayTests : RealGameTest
{
    const int LinesInReport = 100;

    static readonly string[] worlds =
    [
        "size=small biome=MixedForest mode=Building",
        "size=small biome=Steppe mode=Survival",
        "size=small biome=Taiga mode=Adventure type=Mountains",
        "size=small biome=Desert mode=Battle type=Flat",
    ];

    readonly ConcurrentQueue<string> log = [];

    public RandomPlayTests() => Log.WrittenAnyThread += Record;

    public override void Dispose()
    {
        Log.WrittenAnyThread -= Record;
        Keys.Instance.touchControls = false;
        base.Dispose();
    }

    [Fact]
    public void A_player_who_tries_everything_meets_no_error_and_can_always_go_on()
    {
        var random = new Random(RandomPlayOptions.Seed);
        var clock = Stopwatch.StartNew();
        StartInLobby();
        Drive("enable-pack vehicle_addon");
        do
        {
            Step($"play-randomly {random.Next()} 20");
            ReturnToLobby(random);
            Keys.Instance.touchControls = random.Next(4) == 0;
            EnterWorld($"seed={random.Next(1, 9999)} {worlds[random.Next(worlds.Length)]}");
            Step($"play-randomly {random.Next()} 60");
            Step("wait-for world != leaving");
            if (Read("world") == "none")
                continue;
            Step("wait-for world = ready\nreturn-to-game\nkey Escape\nclick object PauseMenu/Leave");
            Step("wait-for scene LobbyScene");
        }
        while (clock.Elapsed.TotalMinutes < (RandomPlayOptions.Minutes ?? 0));
    }

    /// <summary>Leaves whatever world or screen the player has opened, until the lobby's main menu can be clicked.</summary>
    void ReturnToLobby(Random random)
    {
        // A world loads in real time, while the game's clock runs faster.
        for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalMinutes < 3;)
        {
            Step("wait 0.5");
            if (Read("world") != "none")
                Step($"wait-for world = ready\nleave\nwait-for scene {SceneUtil.LobbyScene}");
            else if (Read("scene") == SceneUtil.BuilderScene)
            {
                Step($"play-randomly {random.Next()} 20");
                if (Read("scene") == SceneUtil.BuilderScene)
                    GameManager.LoadLobbyScene();
            }
            else if (IsVisible("object Play"))
                return;
            else
                Step("key Escape");
        }
        Step("expect object Play");
    }

    static bool IsVisible(string target)
    {
        try
        {
            Drive($"expect {target}");
            return true;
        }
        catch (DriveException)
        {
            return false;
        }
    }

    /// <summary>Runs drive lines. A failure shows what was done and logged before it.</summary>
    void Step(string lines)
    {
        try
        {
            Drive(lines);
            LogGuard.Verify();
        }
        catch (Exception error)
        {
            throw new XunitException($"RANDOM_PLAY_SEED={RandomPlayOptions.Seed}, at '{lines}': {error.Message}\n{string.Join('\n', log)}");
        }
    }

    void Record(string text, string trace, LogKind kind)
    {
        log.Enqueue($"{text}\n{trace}".Trim());
        if (log.Count > LinesInReport)
            log.TryDequeue(out _);
    }
}
