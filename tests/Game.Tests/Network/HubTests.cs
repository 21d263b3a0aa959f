/*
 * Checks how the hub of a hosted world handles queued actions, late calls, a lost session, bans
 * and dropped items. Each test enters a real world first, because the hub and its runner exist
 * only there, and then calls methods of NetworkManager or its runner directly instead of going
 * through a second process.
 */
using System.Reflection;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

public class HubTests : RealGameTest
{
    [Fact]
    public void The_master_runs_one_queued_action_per_update_unless_the_backlog_is_long()
    {
        EnterWorld();
        var frames = new List<int>();
        const int Excess = 40;
        for (var i = 0; i < NetworkManager.MaxStageBacklog + Excess; i++)
            NetworkManager.AddNetworkStageCallback(() => frames.Add(Time.Frame));
        Assert.Empty(frames);
        RunUntil(() => frames.Count == NetworkManager.MaxStageBacklog + Excess);
        // With a limit of M, M + 40 callbacks are queued. The first update runs 40 to bring the
        // backlog down to M, and the following ones run one each, which gives the counts 40, 1, 1
        // and so on.
        Assert.Equal([Excess, .. Enumerable.Repeat(1, NetworkManager.MaxStageBacklog)], frames.CountBy(static frame => frame).Select(static group => group.Value));
    }

    [Fact]
    public void A_call_is_ignored_if_its_sender_has_left_in_the_same_frame()
    {
        EnterWorld();
        var (runner, guest) = (NetworkManager.Instance!.Runner!, new PlayerRef(99));
        var avatar = runner.Spawn(PlayerTemplate.Path, default, Quaternion.Identity, guest);
        Assert.NotNull(PlayerEntity.GetPlayerByRef(guest));
        runner.Despawn(avatar);
        // The sender's avatar is gone by now. The handler is private and invoked by reflection, so
        // an exception in it would surface here and fail the test; no assertion follows.
        typeof(NetworkManager).GetMethod("OnRPC_ServerSpawnExplosion", BindingFlags.Static | BindingFlags.NonPublic)!.Invoke(null, [new Vector3(100), true, new CallInfo(runner, guest)]);
    }

    [Fact]
    public void A_guest_whose_session_ends_during_a_pause_is_asked_to_reconnect()
    {
        EnterWorld();
        NetworkCheckServer.SetServerCreator(false);
        NetworkManager.Instance!.OnApplicationPause(true);
        NetworkManager.Instance.Runner!.Shutdown(ShutdownReason.ConnectionTimeout).Forget();
        Drive("wait-for \"Want to reconnect?\"\nclick object Ok");
        RunUntil(static () => PlayerPrefs.GetString(NetworkManager.ShouldReconnectKey) == "true");
    }

    [Fact]
    public void A_banned_nickname_does_not_protect_another_player_and_the_list_ends_with_the_world()
    {
        EnterWorld();
        NetworkManager.BanPlayer("Tom", "first");
        NetworkManager.BanPlayer("Tom", "second");
        Assert.Equal("first|second|", NetworkManager.GetBanlist());
        LeaveWorld();
        EnterWorld();
        Assert.Null(NetworkManager.GetBanlist());
    }

    [Fact]
    public void Only_valid_stacks_are_dropped_and_a_broken_chest_drops_its_contents()
    {
        EnterWorld($"{FlatWorld} mode=Survival");
        var (runner, stone) = (NetworkManager.Instance!.Runner, BlockDataBase.Instance.stone.id);
        // Of the five stacks only the first passes: the others have a count of 0, a count of 9999,
        // the id -1 and a third value of 5.
        NetworkManager.RPC_RecievePlayerDrops(runner, [new(stone, 3, 0, 0), new(stone, 0, 0, 0), new(stone, 9999, 0, 0), new(-1, 1, 0, 0), new(stone, 1, 5, 0)]);
        Drive("wait-for drops > 0");
        Assert.Equal(new DropStack(stone, 3, 0, 0), Assert.Single(DropEntity.All).Stack);

        // The stone stack still lies there, so two drops mean that the chest added one.
        Drive("set-block ~2 ~ ~ chest\nopen-chest ~2 ~ ~\nclose-chest torch 5\nset-block ~2 ~ ~ air\nexpect chest ~2 ~ ~ = none\nwait-for drops = 2");
        Assert.Equal(new DropStack(BlockDataBase.TorchID, 5, 0, 0), DropEntity.All[^1].Stack);
    }
}
