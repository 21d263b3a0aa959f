using System.Numerics;
using System.Reflection;

namespace Tamberlyn.Session.Tests;

/// <summary>Changes made during a host migration must survive it.</summary>
public sealed class HostMigrationTests : IDisposable
{
    readonly Peers peers = new();
    readonly Runner host, newHost, guest;

    public HostMigrationTests()
    {
        host = peers.Start(peers.Host with { AllowsHostMigration = true });
        newHost = peers.Start(peers.Join);
        guest = peers.Start(peers.Join);
    }

    public void Dispose() => peers.Dispose();

    [Fact]
    public void Objects_spawned_during_migration_are_replicated()
    {
        BeginMigration();
        uint[] spawned = [SpawnCart(newHost), SpawnCart(guest)];
        FinishMigration();
        Assert.All(spawned, id => Assert.True(newHost.Find(id) is not null && guest.Find(id) is not null));
    }

    [Fact]
    public void Objects_despawned_during_migration_are_removed_everywhere()
    {
        var (newHostObject, guestObject) = (SpawnCart(newHost), SpawnCart(guest));
        Peers.RunUntil(() => guest.Find(newHostObject) is not null && newHost.Find(guestObject) is not null);
        BeginMigration();
        newHost.Despawn(newHost.Find(newHostObject));
        guest.Despawn(guest.Find(guestObject));
        FinishMigration();
        Assert.All([newHostObject, guestObject], id => Assert.Null(newHost.Find(id) ?? guest.Find(id)));
    }

    [Fact]
    public void A_block_announced_by_the_lost_host_does_not_stall_a_loading_guest()
    {
        // The peers share one scene, so a real load can't be held open.
        var isLoadingScene = typeof(Runner).GetField("isLoadingScene", BindingFlags.Instance | BindingFlags.NonPublic)!;
        foreach (var runner in new[] { host, newHost, guest })
            runner.AllowReliableData(1, To.Player, From.Master, 1 << 20);
        Peers.RunUntil(() => host.ActivePlayers.Count == 3);
        isLoadingScene.SetValue(guest, true);
        Assert.True(host.SendReliable(guest.LocalPlayer, new ReliableKey(0, 0, 0, 1), new byte[200_000]));
        var marker = SpawnCart(host);
        Peers.RunUntil(() => newHost.Find(marker) is not null);
        Peers.RunFrames(10);
        BeginMigration();
        isLoadingScene.SetValue(guest, false);
        FinishMigration();
    }

    static uint SpawnCart(Runner runner) => runner.Spawn("Prefabs/Cart", default, Quaternion.Identity)!.Id;

    void BeginMigration()
    {
        Peers.RunUntil(() => newHost.ActivePlayers.Count == 3);
        _ = host.Shutdown();
        Peers.RunUntil(() => !newHost.HasConnections && !guest.HasConnections);
    }

    /// <summary>Messages are ordered, so once an object spawned after the rejoin has arrived, all earlier messages have too.</summary>
    void FinishMigration()
    {
        Peers.RunUntil(() => newHost.HasConnections && guest.HasConnections);
        Peers.RunFrames(10);
        Assert.True(guest.IsRunning, "The guest was dropped");
        var last = SpawnCart(guest);
        Peers.RunUntil(() => newHost.Find(last) is not null);
    }
}
