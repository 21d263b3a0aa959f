using System.Diagnostics;
using System.Globalization;

namespace Tamberlyn.Game.Tests.Endurance;

/// <summary>A modified guest sends <see cref="RandomMessages"/> from the opposite corner of the world. Half the time it claims to be at the others' home.</summary>
public sealed class RandomGuestTests : GuestTest
{
    /// <summary>Of a claim.</summary>
    const double ClaimSeconds = 0.8;

    /// <summary>After a claim, which the host may get late. At 40 blocks per second, nobody comes near the home in all that time.</summary>
    const double MaxReturnSeconds = 2.5;

    /// <summary>In blocks, between <see cref="away"/> and the guest's body when a claim begins.</summary>
    const float MaxDrift = 16;

    /// <summary>Within a pen.</summary>
    const float MaxMove = 4;

    const string Box = "~-9 ~-2 ~-9 ~12 ~7 ~12";

    /// <summary>The animals and the villager can't leave their pens.</summary>
    const string BuildHome = """
        fill ~3 ~ ~4 ~10 ~5 ~10 stone
        fill ~4 ~ ~5 ~9 ~4 ~9 air
        fill ~4 ~ ~9 ~9 ~3 ~9 dynamite
        set-block ~4 ~ ~5 chest
        open-chest ~4 ~ ~5
        close-chest ingotGold 40
        set-block ~6 ~ ~5 lever
        set-block ~2 ~-1 ~ spikeTrap
        set-block ~2 ~ ~-2 arrowTrap
        set-block ~ ~ ~3 commandBlock
        aim ~ ~ ~3
        click right
        type "add_gold 5"
        click object Accept
        fill ~-8 ~ ~-8 ~-4 ~2 ~-4 stone
        fill ~-7 ~ ~-7 ~-5 ~1 ~-5 air
        spawn cow ~-6 ~ ~-6
        fill ~-8 ~ ~4 ~-4 ~2 ~8 stone
        fill ~-7 ~ ~5 ~-5 ~1 ~7 air
        villager armorsTrader ~-6 ~ ~6
        pet horse
        wait-for creatures = 2
        wait-for villagers = 1
        """;

    static readonly string[] valuesOfPlayer = ["health", "level", "gold", "admin", "muted", "move-state", "position"];

    static readonly string[] valuesOfHome =
    [
        $"world-cells {Box}", "chest ~4 ~ ~5", "script ~ ~ ~3", "creature-health cow", "creature-owner cow", "creature-position cow", "creature-health horse", "creature-owner horse",
        "villager-health armorsTrader", "villager-position armorsTrader",
    ];

    GameProcess host = null!;
    GameProcess friend = null!;
    Vector3Int away;
    string nickname = "";

    public static TheoryData<int> Seeds => RandomPlayOptions.Seeds;

    [Theory, MemberData(nameof(Seeds))]
    public void A_distant_guest_can_send_anything_and_harms_nobody(int seed)
    {
        var random = new Random(seed);
        host = Host($"{FlatWorld} mode=Survival");
        host.Drive("wait-for loaded = true\nwait-for grounded = true");
        var spawn = ReadPosition(host);
        var home = new Vector3Int(spawn.X < 128 ? 230 : 26, (int)spawn.Y + 1, spawn.Z < 128 ? 230 : 26);
        host.AnchorAt($"{home.X} {home.Y} {home.Z}");
        host.Drive(BuildHome);
        friend = JoinProcess();
        friend.AnchorAt($"{home.X} {home.Y} {home.Z}");
        LeaveThings();
        host.Drive("console heal");
        away = new(255 - home.X, home.Y, 255 - home.Z);
        foreach (var player in (GameProcess[])[host, friend])
        {
            player.AllowError("was ignored");
            player.AllowError("can't be read");
        }

        JoinAway();
        LogGuard.Allow("");
        var (load, before, messages) = (GameLoad.Measure(host), ReadValues(), new RandomMessages(Runner, random));
        for (var play = Stopwatch.StartNew(); play.Elapsed.TotalSeconds < RandomPlayOptions.RoundSeconds;)
        {
            for (var isLeaving = random.Next(20) == 0; isLeaving || !IsReadyAway(messages); isLeaving = false)
            {
                if (NetworkManager.IsRunning)
                    LeaveWorld();
                // Whoever has been kicked is on the way there.
                WaitForLobby();
                JoinAway();
                messages = new RandomMessages(Runner, random);
            }
            messages.ChoosePlace(new CellBox(home - new Vector3Int(9, 2, 9), home + new Vector3Int(12, 7, 12)));
            messages.ClaimPosition(messages.Place);
            messages.SendFor(ClaimSeconds, () => RunFrames());
            messages.SendFor(ClaimSeconds, () => ReturnAway(messages));
            AssertUnchanged(before, messages);
        }
        if (NetworkManager.IsRunning)
            LeaveWorld();
        host.Drive("wait-for players = 2");
        AssertUnchanged(before, messages);
        load.AssertRestored(host);

        friend.Drive($"wait-for world-hash {Box} = {host.Read($"world-hash {Box}")}\nteleport ~-8 ~ ~\nwait-for item-count glassBlue = 60");
        Assert.Equal(0, host.Terminate());
        host.Restart();
        host.Drive("wait-for world = ready");
        Assert.Equal(before[0].Value, host.Read(valuesOfHome[0]));
    }

    /// <summary>Home is beyond the reach of a whole building, also at the end of a claim.</summary>
    void JoinAway()
    {
        Join();
        if (Player.isNetDied)
            Player.RPC_ReviwePlayer();
        Drive($"teleport {away.X} {away.Y} {away.Z}");
        nickname = Read("nickname");
    }

    /// <summary>Waits until the host takes the guest's body to be there. The dead change nothing, and may respawn nearer.</summary>
    bool IsReadyAway(RandomMessages messages)
    {
        for (var wait = Stopwatch.StartNew(); NetworkManager.IsRunning && !Player.isNetDied && wait.Elapsed.TotalSeconds < MaxReturnSeconds; ReturnAway(messages))
            if (host.Read($"position-of {nickname}") is not "none" and var position && Vector3.Distance(ParsePosition(position), away) < MaxDrift)
                return true;
        return false;
    }

    void ReturnAway(RandomMessages messages)
    {
        messages.MoveTo(away);
        RunFrames();
    }

    /// <summary>The friend dies at home, and returns there without picking up what it has lost.</summary>
    void LeaveThings()
    {
        var nick = friend.Read("nickname");
        friend.Drive("wait-for loaded = true\nteleport ~-8 ~ ~\ngive glassBlue 60");
        // The host lets the body travel there, and drops what the friend loses where it is.
        host.Drive($"wait-for guest-item-count glassBlue = 60\nwait-for position-of {nick} = {friend.Read("position")} within 1\nconsole \"kill {nick}\"\nwait-for is-dead {nick} = true\nwait-for drops > 0");
        friend.Drive("respawn\nwait-for dead = false\nteleport ~ ~ ~-6\nwait-for health = 20");
    }

    (string Name, string Value)[] ReadValues() =>
    [
        .. valuesOfHome.Zip(host.Read(valuesOfHome)), .. valuesOfPlayer.Select(static name => $"the host's {name}").Zip(host.Read(valuesOfPlayer)),
        .. valuesOfPlayer.Select(static name => $"the friend's {name}").Zip(friend.Read(valuesOfPlayer)),
    ];

    void AssertUnchanged((string Name, string Value)[] before, RandomMessages messages)
    {
        string[] changes = [.. before.Zip(ReadValues()).Where(static pair => !IsSame(pair.First, pair.Second)).Select(static pair => $"{pair.First.Name}: {DescribeChange(pair.First.Value, pair.Second.Value)}")];
        if (changes.Length > 0)
            Assert.Fail($"{string.Join('\n', changes)}\nafter\n{string.Join('\n', messages.Latest)}");
    }

    static bool IsSame((string Name, string Value) before, (string Name, string Value) now) => before.Value == now.Value
        || before.Name.Contains("position") && now.Value != "none" && Vector3.Distance(ParsePosition(before.Value), ParsePosition(now.Value)) <= MaxMove;

    static Vector3 ReadPosition(GameProcess player) => ParsePosition(player.Read("position"));

    static Vector3 ParsePosition(string text) => new(Array.ConvertAll(text.Split(' '), static number => float.Parse(number, CultureInfo.InvariantCulture)));

    /// <summary>For cells, how many of each kind have become what.</summary>
    static string DescribeChange(string before, string now)
    {
        var (old, current) = (before.Split(' '), now.Split(' '));
        return old.Length < 100 || old.Length != current.Length ? $"{before} -> {now}"
            : string.Join(", ", old.Zip(current).Where(static pair => pair.First != pair.Second).GroupBy(static pair => pair).Select(static kind => $"{kind.Count()} of {kind.Key.First} -> {kind.Key.Second}"));
    }
}
