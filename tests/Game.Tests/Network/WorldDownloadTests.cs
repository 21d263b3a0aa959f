/*
 * Checks that a guest ends up with the host's world, and that loading can be cancelled or cut
 * short without harming the next world. The tests join a world hosted elsewhere, or host one here
 * and let another process join. Block areas are compared by hash, while scripts and chests are
 * looked up at single cells.
 */
namespace Tamberlyn.Game.Tests.Network;

public sealed class WorldDownloadTests : GuestTest
{
    [Fact]
    public void A_guest_generates_the_hosts_version_of_the_land()
    {
        Host();
        // The variable keeps the version the host started with, while the setting here moves one
        // ahead. A guest that used its own latest version would then differ from the host.
        var hosted = GenerationSettings.LatestVersion++;
        try
        {
            Join();
            Assert.Equal(hosted, GenerationSettings.Current!.version);
        }
        finally
        {
            GenerationSettings.LatestVersion = hosted;
        }
    }

    [Fact]
    public void A_guest_can_cancel_the_download_and_later_gets_all_blocks_states_and_scripts()
    {
        var host = Host("seed=7 size=small biome=MixedForest");
        var home = $"teleport {host.Read("cell")}";
        // Blocks with states, and a pit through generated blocks.
        host.Drive($"{home}\nfill ~-8 ~4 ~-8 ~7 ~13 ~7 plankOak 2\nfill ~2 ~-12 ~2 ~8 ~3 ~8 air\nset-block ~ ~3 ~ commandBlock");
        const string Hash = "world-hash ~-8 ~-8 ~-8 ~8 ~8 ~8";
        Join();
        // The host's hash has to exist before it is read, or the guest would wait for the text
        // "none".
        host.Drive($"wait-for {Hash} != none");
        Drive($"{home}\nwait-for {Hash} = {host.Read(Hash)}");
        // The planks fill 16 by 10 by 16 cells, from -8 to 7, 4 to 13 and -8 to 7, and all have a
        // state.
        Assert.True(WorldEntity.Instance!.Edits.rotations.Count >= 16 * 10 * 16);
        host.Drive($"console \"add_admin {Player.Nickname}\"");
        Drive("wait-for admin = true");
        // The guest stands in the host's home cell, so three cells up is the command block set
        // there.
        var commandBlock = PlayerCell + Vector3Int.Up * 3;
        NetworkManager.RPC_AddScriptData(Runner, commandBlock, "day");
        LeaveWorld();

        SessionLobby.JoinGame(WorldName);
        RunUntil(static () => WorldEntity.Instance is { CanLoad: true });
        var cancelled = WorldEntity.Instance!;
        SceneObject.FindAll<Button>().Single(static button => button.Name == "CancelLoading" && button.SceneObject.ActiveInHierarchy).OnClick.Invoke();
        Drive($"wait-for scene {SceneUtil.LobbyScene}\nexpect no object Ok");
        // Had the properties been loaded already, the click would have come too late to test a
        // cancelled download.
        Assert.False(cancelled.IsPropertiesLoaded);

        Drive($"join {WorldName}\nwait-for world = ready");
        Assert.Equal("day", MechanismsSystem.Instance!.scripts[commandBlock]);
    }

    [Fact]
    public void Who_is_sent_away_while_loading_can_open_an_own_world_at_once()
    {
        Host();
        BeginJoin();
        RunUntil(static () => WorldEntity.Instance is { CanLoad: true });
        // Both ways out are begun without waiting for the first, as when a player quits just as
        // the connection fails.
        Begin(GameManager.QuitToMainMenu);
        Begin(GameManager.ErrorQuitToLobby);
        RunUntil(static () => Engine.Scene.Active.Name == SceneUtil.LobbyScene);
        WorldOptions.Parse(FlatWorld).Open();
        RunUntil(static () => WorldEntity.Instance is not null);
        var own = WorldEntity.Instance;
        Drive("wait-for world = ready\nwait 1");
        // The extra second gives a late part of either exit time to close or replace the new
        // world.
        Assert.Same(own, WorldEntity.Instance);
    }

    /// <summary>One message for each would take minutes, and players can write scripts without end.</summary>
    [Fact]
    public void A_world_full_of_scripts_and_chests_can_be_joined()
    {
        HostHere();
        var (world, mechanisms) = (WorldEntity.Instance!, MechanismsSystem.Instance!);
        for (var i = 0; i < MechanismsSystem.MaxScripts + 1000; i++)
        {
            // Positions fill a plane row by row, so no two share a cell. Number 9999 lands at 99,
            // 99, where the guest later looks for its chest.
            mechanisms.AddScript("day", new Vector3Int(i % 100, 100, i / 100));
            world.StoreChest(new Vector3Int(i % 100, 120, i / 100), [new InventorySave { thingId = 3, count = 9 }]);
        }
        // The 1000 scripts beyond the limit must have been turned away.
        Assert.Equal(MechanismsSystem.MaxScripts, mechanisms.scripts.Count);
        JoinProcess().Drive("expect chest 99 120 99 = \"ice 9\"");
    }
}
