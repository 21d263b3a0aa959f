using System.Diagnostics;

namespace Tamberlyn.Game.Tests;

/// <summary>Players press keys and click at random over bad connections, while some crash, leave and come back.</summary>
public class SharedRandomPlayTests : MultiplayerTest
{
    const int Reach = 15;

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
        catch (DriveException error)
        {
            throw new DriveException($"RANDOM_PLAY_SEED={RandomPlayOptions.Seed}: {error.Message}");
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
            Disturb(random.Next(6), host, guests[random.Next(guests.Length)]);
            ReturnToWorld(host, guests);
        }
        while (clock.Elapsed.TotalMinutes < (RandomPlayOptions.Minutes ?? 0.5));

        // What the world does by itself would go on changing it between one peer's answer and the next.
        host.Drive("console \"set_tick_update 0\"");
        ForEach(players, 0, (player, _) => player.Drive($"console god\nteleport {home}"));
        var hash = WaitForSameWorld(players, home);
        host.Drive($"return-to-game\nkey Escape\nclick object PauseMenu/Leave\nwait-for scene {SceneUtil.LobbyScene}");
        host.Restart();
        host.Drive($"wait-for world = ready\nteleport {home}\nexpect {Box(home, Reach)} = {hash}");
    }

    /// <summary>A crash, a normal exit or a visit to the lobby, of a guest or, less often, of the host. Often nothing.</summary>
    static void Disturb(int kind, GameProcess host, GameProcess guest)
    {
        switch (kind)
        {
            case 0:
                guest.Kill();
                guest.Restart();
                break;
            case 1:
                Assert.Equal(0, guest.Terminate());
                guest.Restart();
                break;
            case 2:
                host.Kill();
                host.Restart();
                break;
            case 3 when IsInWorld(guest):
                guest.Drive($"return-to-game\nkey Escape\nclick object PauseMenu/Leave\nwait-for scene {SceneUtil.LobbyScene}");
                break;
        }
    }

    /// <summary>Brings back whoever left the world, was kicked or lost the host, and checks that everyone can go on playing.</summary>
    static void ReturnToWorld(GameProcess host, GameProcess[] guests)
    {
        if (!IsInWorld(host))
        {
            Assert.Equal(0, host.Terminate());
            host.Restart();
        }
        host.Drive("wait-for world = ready");
        ForEach(guests, 0, static (guest, _) =>
        {
            if (!IsInWorld(guest))
                guest.Drive($"wait-for scene {SceneUtil.LobbyScene}\njoin {WorldName}");
            guest.Drive("wait-for world = ready");
        });
        ForEach([host, .. guests], 0, static (player, _) => player.Drive("wait-for players = 3\nreturn-to-game"));
    }

    static bool IsInWorld(GameProcess player) => player.Read("world-name") == WorldName;

    static string WaitForSameWorld(GameProcess[] players, string home)
    {
        for (var clock = Stopwatch.StartNew(); ;)
        {
            var hashes = Array.ConvertAll(players, player => player.Read(Box(home, Reach)));
            if (hashes.Distinct().Count() == 1 && hashes[0] != "none")
                return hashes[0];
            if (clock.Elapsed.TotalSeconds > 60)
                throw new DriveException($"the worlds differ: {string.Join(", ", hashes)}");
        }
    }

    static string Box(string home, int reach)
    {
        var cell = Array.ConvertAll(home.Split(' '), int.Parse);
        return $"world-hash {string.Join(' ', cell.Select(coordinate => coordinate - reach))} {string.Join(' ', cell.Select(coordinate => coordinate + reach))}";
    }

    /// <summary>Runs the action for all players at the same time, each with a seed of its own.</summary>
    static void ForEach(GameProcess[] players, int seed, Action<GameProcess, int> action) =>
        Task.WaitAll(players.Select((player, index) => Task.Factory.StartNew(() => action(player, (seed + index) & int.MaxValue), TaskCreationOptions.LongRunning)).ToArray());
}
