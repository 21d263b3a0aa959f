using System.Diagnostics;
using System.Security.Cryptography;
using System.Text.Json;

namespace Tamberlyn.Game.Tests.Endurance;

/// <summary>A modified host sends whatever its game could, while a guest joins and plays. The guest has a world of its own with the name of the host's.</summary>
public sealed class RandomHostTests : GuestTest
{
    /// <summary>The files and settings that every start and every visit change, and the list of friends, to which any player can add a request.</summary>
    static readonly string[] ignored =
    [
        ".log", ".lock", "known-servers.txt", "settings.json", "launch_amount_key", "BBMetrics", "ENTER_TIME_KEY", "LAST_APP_OPEN_TIME_KEY", "LastSessionName",
        "LastSessionServer", "KEYS_SEEN", "SocialData.soc",
    ];

    public static TheoryData<int> Seeds => RandomPlayOptions.Seeds;

    [Theory, MemberData(nameof(Seeds))]
    public void A_host_can_send_anything_and_the_guest_keeps_its_own_files_and_goes_on(int seed)
    {
        var random = new Random(seed);
        var guest = StartProcess("--world", $"name={WorldName} {FlatWorld}");
        guest.AllowError("");
        guest.Drive("wait-for loaded = true\nset-block ~ ~5 ~ glassBlue");
        var own = guest.Read("cell");
        Assert.Equal(0, guest.Terminate());
        var files = ReadFiles(guest);

        HostHere($"{FlatWorld} mode=Survival");
        guest.Restart(JoinArguments);
        guest.Drive("wait-for world = ready");
        var load = GameLoad.Measure(guest);
        LogGuard.Allow("");
        var messages = new RandomMessages(Runner, random);
        for (var play = Stopwatch.StartNew(); play.Elapsed.TotalSeconds < RandomPlayOptions.RoundSeconds;)
        {
            // The host's game goes on while it waits for the guest, and can lose its own player.
            if (guest.Read("scene") == SceneUtil.LobbyScene || PlayerEntity.Instance is null)
            {
                OpenAgain();
                messages = new RandomMessages(Runner, random);
                guest.Drive($"wait-for scene {SceneUtil.LobbyScene}\njoin {WorldName}");
            }
            messages.ChoosePlace(CellBox.Around(PlayerCell - new Vector3Int(8, 3, 8), PlayerCell + new Vector3Int(8, 8, 8)));
            messages.SendFor(1, () => RunFrames());
        }
        OpenAgain();
        guest.Drive($"wait-for scene {SceneUtil.LobbyScene}\njoin {WorldName}\nwait-for world = ready");
        load.AssertRestored(guest);
        Assert.Equal(0, guest.Terminate());
        Assert.Equal(files, ReadFiles(guest));
        guest.Restart("--world", $"name={WorldName}");
        guest.Drive($"wait-for world = ready\nteleport {own}\nexpect block ~ ~5 ~ = glassBlue");
    }

    /// <summary>The host's own game and its session may be in any state, so it starts another one.</summary>
    void OpenAgain()
    {
        if (Read("world") != "none")
            LeaveWorld();
        HostHere($"{FlatWorld} mode=Survival");
    }

    /// <summary>One line for each file and setting.</summary>
    static string[] ReadFiles(GameProcess player)
    {
        using var settings = JsonDocument.Parse(File.ReadAllText(Path.Combine(player.DataFolder, "settings.json")));
        var files = Directory.EnumerateFiles(player.DataFolder, "*", SearchOption.AllDirectories).Select(path => $"{Path.GetRelativePath(player.DataFolder, path)}: {Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(path)))}");
        var values = settings.RootElement.EnumerateObject().SelectMany(static kind => kind.Value.EnumerateObject()).Select(static setting => $"{setting.Name}: {setting.Value}");
        return [.. files.Concat(values).Where(static line => !ignored.Any(line.Split(':')[0].Contains)).Order()];
    }
}
