/*
 * Runs a host and a guest in one process and checks what the host sees of the guest's player and
 * what a guest does when its session ends. Start brings up a runner and returns only once it is
 * connected. Replication takes frames, so each step waits with RunUntil for its effect before the
 * next one begins.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Core.Player;

/// <summary>A player as others see it.</summary>
public class PlayerNetworkTests : BuiltWorldTest
{
    readonly string name = Guid.NewGuid().ToString("N");
    readonly int port = FreePort.Find();
    readonly List<Runner> runners = [];

    /// <summary>
    /// The host opens its own server on the port and the guest connects to that port under the same
    /// session name, so the host has to start first.
    /// </summary>
    Runner Start(StartMode mode)
    {
        var runner = new SceneObject("Runner").Add<Runner>();
        runners.Add(runner);
        // Without LAN discovery, which gives up after three seconds and shares its few ports with all other processes.
        var options = new StartOptions { Mode = mode, SessionName = name };
        var start = runner.Start(mode is StartMode.Host ? options with { EmbeddedServerPort = port } : options with { Server = $"127.0.0.1:{port}" });
        RunUntil(() => start.IsCompleted);
        Assert.True(start.Result.IsOk, start.Result.ToString());
        return runner;
    }

    [Fact]
    public void Movement_is_replicated_and_the_master_despawns_a_player_who_left()
    {
        PlayerTemplate.Register();
        // The controller waits in front of chunks that were never completed; without this the
        // player might not walk.
        foreach (var chunk in ChunkProvider.Chunks!)
            chunk!.isWasOnceCompleted = true;
        var master = Start(StartMode.Host);
        var guest = Start(StartMode.Join);
        var own = guest.Spawn(PlayerTemplate.Path, new(10, Floor, 10), Quaternion.Identity, guest.LocalPlayer)!;
        RunUntil(() => master.Find(own.Id) is not null);
        var seen = master.Find(own.Id)!;
        var animator = seen.Get<PlayerEntity>()!.animator;
        Assert.Null(seen.SceneObject.GetInChildren<Camera>());

        Input.FeedKey(Key.W, true);
        Input.FeedKey(Key.LeftShift, true);
        RunUntil(() => animator.GetModelBool(PlayerEntity.ModelBool.IsRunning) && seen.Transform.Position.Z > 12);
        Input.FeedKey(Key.W, false);
        Input.FeedKey(Key.LeftShift, false);
        // W is up before the jump, so the host must see running end as well as jumping begin.
        Input.FeedKey(Key.Space, true);
        RunUntil(() => animator.GetModelBool(PlayerEntity.ModelBool.IsJump) && !animator.GetModelBool(PlayerEntity.ModelBool.IsRunning));

        var end = guest.Shutdown();
        RunUntil(() => end.IsCompleted && !seen.Exists());
        end = master.Shutdown();
        RunUntil(() => end.IsCompleted);
    }

    [Fact]
    public void A_lost_session_leads_to_the_lobby_once()
    {
        PlayerTemplate.Register();
        var visits = 0;
        Scenes.Register(SceneUtil.LobbyScene, () => visits++);
        var master = Start(StartMode.Host);
        var guest = Start(StartMode.Join);
        guest.AddListener(new DisconnectListener());
        foreach (var runner in runners)
            runner.Spawn(PlayerTemplate.Path, new(10, Floor, 10), Quaternion.Identity, runner.LocalPlayer);
        // Both runners hold a copy of both players, which makes 2 x 2 = 4; by then the guest is
        // fully in the session that it is about to lose.
        RunUntil(() => SceneObject.FindAll<PlayerControllerNetwork>().Count == 4);
        master.Kick(guest.LocalPlayer);
        RunUntil(() => visits > 0);
        // A second visit would come late, so a few more frames give it time to show.
        RunFrames(10);
        Assert.Equal(1, visits);
        var end = master.Shutdown();
        RunUntil(() => end.IsCompleted);
    }
}
