using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session.Tests;

/// <summary>Anyone can run a server: players meet it in the session list, or join it.</summary>
public sealed class HostileServerTests : IDisposable
{
    readonly Peers peers = new();

    public void Dispose() => peers.Dispose();

    [Fact]
    public void A_flood_of_sessions_is_cut_off_and_hides_no_other_server()
    {
        peers.Start(peers.Host);
        using var server = new HostileServer(port: peers.FirstPort + 1);
        var list = new SessionList();
        var runner = Peers.CreateRunner();
        runner.AddListener(list);
        Peers.Wait(runner.WatchSessions(firstPort: peers.FirstPort));
        server.RunUntil(() => server.Client is not null);
        var message = server.Writer.BeginMessage(MessageKind.SessionList);
        while (server.Writer.Length < 250_000)
            new SessionInfo().Write(server.Writer);
        server.Writer.EndMessage(message);
        server.Send();
        server.RunUntil(() => list.Sessions.Count > 1 && list.Sessions.Any(static session => session.Name == "Hill"));
        Assert.InRange(list.Sessions.Count, 100, 1000);
    }

    [Fact]
    public void A_server_cannot_exhaust_memory_with_incomplete_packets()
    {
        using var server = new HostileServer(new IncompletePacketLayer());
        Peers.CreateRunner().WatchSessions(server.Address).Forget();
        server.RunUntil(() => server.Client is not null);
        server.RunUntil(() =>
        {
            server.Writer.WriteBytes(new byte[10_000]);
            server.Send();
            return server.IsClientGone;
        });
    }

    [Fact]
    public void A_player_leaves_before_a_server_has_filled_its_memory_with_objects()
    {
        using var server = new HostileServer();
        var runner = server.Accept("Hill");
        var instance = Assets.Load<Template>("Prefabs/Walker")!.Instantiate();
        var behaviours = instance.GetAllInChildren<NetworkBehaviour>(includeInactive: true).ToArray();
        var serial = 0u;
        server.RunUntil(() =>
        {
            for (var i = 0; i < 100; i++)
            {
                var message = server.Writer.BeginMessage(MessageKind.Spawn);
                server.Writer.Write(++serial << Protocol.PlayerIdBits | 1);
                server.Writer.WriteCompactString("Prefabs/Walker");
                server.Writer.WriteByte((byte)SpawnFlags.SpawnedByMaster);
                server.Writer.WriteVarInt(1);
                server.Writer.WriteVarInt(0);
                server.Writer.Write(Vector3.Zero);
                server.Writer.Write(Quaternion.Identity);
                server.Writer.WriteVarInt(behaviours.Length);
                foreach (var behaviour in behaviours)
                    behaviour.WriteAll(server.Writer);
                server.Writer.EndMessage(message);
            }
            server.Send();
            return runner.HasEnded;
        });
    }

    sealed class SessionList : IRunnerListener
    {
        public IReadOnlyList<SessionInfo> Sessions { get; private set; } = [];

        void IRunnerListener.OnSessionList(Runner runner, IReadOnlyList<SessionInfo> sessions) => Sessions = sessions;
    }
}
