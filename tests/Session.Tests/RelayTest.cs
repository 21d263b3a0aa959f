using System.Numerics;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

/// <summary>Base class of tests about what the server relays between players.</summary>
public abstract class RelayTest : IDisposable
{
    readonly CancellationTokenSource serverLifetime = new();

    protected Peers Peers { get; } = new();

    public virtual void Dispose()
    {
        Peers.Dispose();
        serverLifetime.Cancel();
    }

    protected static ReliableKey Key(int kind) => new(0, 0, 0, kind);

    protected static Walker Copy(Runner runner, Walker original) => runner.Find(original.Object!.Id)!.GetBehaviour<Walker>()!;

    /// <summary>Spawns the owner's avatar and waits until all players have it. The server has then handled the owner's earlier messages.</summary>
    protected static Walker SpawnWalker(Runner owner, Runner[] players, float x = 0)
    {
        var instance = owner.Spawn("Prefabs/Walker", new Vector3(x, 0, 0), Quaternion.Identity, owner.LocalPlayer)!;
        Peers.RunUntil(() => players.All(player => player.Find(instance.Id) is not null));
        return instance.GetBehaviour<Walker>()!;
    }

    /// <summary>Waits until the players have processed everything that the walker's peer has sent so far.</summary>
    protected static void Synchronize(Walker walker, params Runner[] players)
    {
        var marker = Guid.NewGuid().ToString();
        walker.Say(marker);
        Peers.RunUntil(() => players.All(player => Copy(player, walker).Events.Exists(entry => entry.EndsWith(marker))));
        foreach (var player in players)
            Copy(player, walker).Events.RemoveAll(entry => entry.EndsWith(marker));
    }

    /// <summary>Starts a dedicated server and returns its address.</summary>
    protected string StartServer(ServerOptions options)
    {
        Task.Factory.StartNew(() => SessionServer.Run(options with { Port = Peers.FirstPort }, serverLifetime.Token), TaskCreationOptions.LongRunning);
        return $"127.0.0.1:{Peers.FirstPort}";
    }

    /// <summary>Appends the blocks that a runner receives to a list of events.</summary>
    protected sealed class BlockRecorder : IRunnerListener
    {
        public BlockRecorder(Runner runner, List<string>? events = null)
        {
            Events = events ?? [];
            runner.AddListener(this);
        }

        public List<string> Events { get; }

        public byte[] LastData { get; private set; } = [];

        public void OnReliableData(Runner runner, PlayerRef sender, ReliableKey key, byte[] data)
        {
            Events.Add($"{sender.Id} sends {data.Length}");
            LastData = data;
        }
    }
}
