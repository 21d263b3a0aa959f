using System.Diagnostics;

namespace Tamberlyn.Game.Tests.Endurance;

/// <summary>Players press keys and click at random over bad connections, while some crash, leave and come back.</summary>
public class SharedRandomPlayTests : MultiplayerTest
{
    const int Reach = 15;
    const double TimeoutSeconds = 180;
    const string LeaveWorld = $"key Escape\nclick object PauseMenu/Leave\nwait-for scene {SceneUtil.LobbyScene}";

    static readonly string[] worlds =
    [
        "seed=7 size=small biome=MixedForest mode=Building",
        "seed=8 size=small biome=Steppe mode=Survival",
        "seed=9 size=small biome=Taiga mode=Adventure type=Mountains",
        "seed=10 size=small biome=Desert mode=Battle type=Flat",
    ];

    readonly Random random = new(RandomPlayOptions.Seed);

    [Fact]
    public void All_peers_stay_playable_and_end_with_the_same_world_and_a_save_that_loads()
    {
        try
        {
            Run();
        }
        catch (Exception error)
        {
            throw new DriveException($"RANDOM_PLAY_SEED={RandomPlayOptions.Seed}: {error.GetBaseException().Message}");
        }
    }

    void Run()
    {
        var link = new Link(Loss: 0.05, DelayMilliseconds: 40);
        var host = Host(worlds[random.Next(worlds.Length)], link);
        GameProcess[] guests = [Join("guest 1", link), Join("guest 2", link)];
        GameProcess[] players = [host, .. guests];
        var home = host.Read("cell");
        var clock = Stopwatch.StartNew();
        do
        {
            ForEach(players, random.Next(), static (player, seed) => player.Drive($"play-randomly {seed} 15"));
            ForEach(players, 0, static (player, _) => player.Drive("wait-for world != leaving"));
            Disturb(random.Next(6), host, guests, random.Next(guests.Length));
            if (!IsInWorld(host))
                RestartSession(host, guests, () => Assert.Equal(0, host.Terminate()));
            ForEach(guests, 0, static (guest, _) => JoinAgain(guest));
            ForEach(players, 0, static (player, _) => player.Drive("return-to-game"));
        }
        while (clock.Elapsed.TotalMinutes < (RandomPlayOptions.Minutes ?? 0.5));

        // What the world does by itself would go on changing it between one peer's answer and the next.
        host.Drive("console \"set_tick_update 0\"");
        ForEach(players, 0, (player, _) => player.Drive($"console god\nteleport {home}"));
        WaitForSameWorld(players, home);
        var left = ReadCells(host, home);
        // Leaving ends the world for the guests, so the game asks.
        host.Drive($"return-to-game\n{LeaveWorld.Replace("\nwait", "\nclick \"Yes\"\nwait")}");
        OpenAgain(host);
        host.Drive($"teleport {home}\nwait-for world-hash {Box(home)} != none");
        // Liquids and fire go on where they were when the world was left.
        if (FindDifferences(left, ReadCells(host, home), home, canSpread: true) is { Length: > 0 } differences)
            throw new DriveException($"the reopened world differs: {differences}");
    }

    /// <summary>A crash, a normal exit or a visit to the lobby, of a guest or, less often, of the host. Often nothing.</summary>
    static void Disturb(int kind, GameProcess host, GameProcess[] guests, int chosen)
    {
        var guest = guests[chosen];
        switch (kind)
        {
            case 0 when IsInWorld(host):
                guest.Kill();
                guest.Restart();
                guest.Drive("wait-for world = ready");
                break;
            case 1 when IsInWorld(host):
                Assert.Equal(0, guest.Terminate());
                guest.Restart();
                guest.Drive("wait-for world = ready");
                break;
            case 2:
                RestartSession(host, guests, host.Kill);
                break;
            case 3 when IsInWorld(guest):
                guest.Drive($"return-to-game\n{LeaveWorld}");
                break;
        }
    }

    /// <summary>Ends the host's process and starts it again on its save. The guests land in the lobby meanwhile.</summary>
    static void RestartSession(GameProcess host, GameProcess[] guests, Action endHost)
    {
        endHost();
        ForEach(guests, 0, static (guest, _) => guest.Drive($"wait-for scene {SceneUtil.LobbyScene}"));
        OpenAgain(host);
    }

    /// <summary>Restarts the host's process on its save.</summary>
    static void OpenAgain(GameProcess host)
    {
        host.Restart();
        host.Drive("wait-for world = ready");
    }

    /// <summary>Brings a guest back who left the world, was kicked or lost the host.</summary>
    static void JoinAgain(GameProcess guest)
    {
        for (var clock = Stopwatch.StartNew(); !IsInWorld(guest) || guest.Read("players") != "3"; Thread.Sleep(100))
        {
            if (guest.Read("scene") == SceneUtil.LobbyScene)
                guest.Drive($"wait 1\njoin {WorldName}\nwait-for world = ready");
            if (clock.Elapsed.TotalSeconds > TimeoutSeconds)
                throw new DriveException($"a guest sees {guest.Read("players")} players");
        }
    }

    static bool IsInWorld(GameProcess player) => player.Read("world-name") == WorldName;

    static void WaitForSameWorld(GameProcess[] players, string home)
    {
        for (var clock = Stopwatch.StartNew(); ;)
        {
            var hashes = Array.ConvertAll(players, player => player.Read($"world-hash {Box(home)}"));
            if (hashes.Distinct().Count() == 1 && hashes[0] != "none")
                return;
            if (clock.Elapsed.TotalSeconds <= TimeoutSeconds)
                continue;
            var cells = Array.ConvertAll(players, player => ReadCells(player, home));
            throw new DriveException($"the worlds differ: {string.Join(", ", hashes)}\n{string.Join('\n', cells.Skip(1).Select(guest => FindDifferences(cells[0], guest, home)))}");
        }
    }

    static string[] ReadCells(GameProcess player, string home) => player.Read($"world-cells {Box(home)}").Split(' ');

    /// <summary>The first cells that differ, with what both have there. With <paramref name="canSpread"/>, those beside a liquid or fire may.</summary>
    static string FindDifferences(string[] before, string[] after, string home, bool canSpread = false)
    {
        const int Side = 2 * Reach + 1;
        var corner = Array.ConvertAll(home.Split(' '), static text => int.Parse(text) - Reach);
        if (before.Length != after.Length)
            return "not all cells are generated";
        return string.Join(", ", Enumerable.Range(0, before.Length).Where(i => before[i] != after[i] && !(canSpread && IsBesideSpreading(i)))
            .Take(50).Select(i => $"{corner[0] + i / (Side * Side)} {corner[1] + i / Side % Side} {corner[2] + i % Side}: {before[i]} -> {after[i]}"));

        bool IsBesideSpreading(int i) => ((int[])[0, 1, -1, Side, -Side, Side * Side, -Side * Side])
            .Any(offset => IsSpreading(before.ElementAtOrDefault(i + offset)) || IsSpreading(after.ElementAtOrDefault(i + offset)));

        static bool IsSpreading(string? cell) => cell?.Split('/')[0] is "water" or "lava" or "fire";
    }

    static string Box(string home)
    {
        var cell = Array.ConvertAll(home.Split(' '), int.Parse);
        return $"{string.Join(' ', cell.Select(static coordinate => coordinate - Reach))} {string.Join(' ', cell.Select(static coordinate => coordinate + Reach))}";
    }

    /// <summary>Runs the action for all players at the same time, each with a seed of its own.</summary>
    static void ForEach(GameProcess[] players, int seed, Action<GameProcess, int> action) =>
        Task.WaitAll(players.Select((player, index) => Task.Factory.StartNew(() => action(player, (seed + index) & int.MaxValue), TaskCreationOptions.LongRunning)).ToArray());
}
