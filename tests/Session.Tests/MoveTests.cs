/*
 * Runs three peers through a host migration and changes objects while no connection exists.
 * BeginMove shuts the host down and returns once heir and guest are both cut off; the test then
 * spawns or despawns carts, and EndMove waits until the changes have been exchanged. Assertions
 * about the other peer hold only after EndMove.
 */
using System.Numerics;

namespace Tamberlyn.Session.Tests;

/// <summary>Changes made during a host migration must survive it.</summary>
public sealed class MoveTests : IDisposable
{
    readonly Peers peers = new();
    readonly Runner host, heir, guest;

    public MoveTests()
    {
        host = peers.Start(peers.Host with { OutlivesHost = true });
        heir = peers.Start(peers.Join);
        guest = peers.Start(peers.Join);
    }

    public void Dispose() => peers.Dispose();

    [Fact]
    public void What_players_make_meanwhile_reaches_the_others()
    {
        BeginMove();
        uint[] made = [SpawnCart(heir), SpawnCart(guest)];
        EndMove();
        Assert.All(made, id => Assert.True(heir.Find(id) is not null && guest.Find(id) is not null));
    }

    [Fact]
    public void What_players_end_meanwhile_is_gone_for_all()
    {
        var (ofHeir, ofGuest) = (SpawnCart(heir), SpawnCart(guest));
        // Each must have the other's cart first, or its absence at the end would prove nothing.
        Peers.Until(() => guest.Find(ofHeir) is not null && heir.Find(ofGuest) is not null);
        BeginMove();
        heir.Despawn(heir.Find(ofHeir));
        guest.Despawn(guest.Find(ofGuest));
        EndMove();
        // Yields whichever copy still exists, so it is null only if both peers have lost the
        // object.
        Assert.All([ofHeir, ofGuest], id => Assert.Null(heir.Find(id) ?? guest.Find(id)));
    }

    static uint SpawnCart(Runner runner) => runner.Spawn("Prefabs/Cart", default, Quaternion.Identity)!.Id;

    void BeginMove()
    {
        Peers.Until(() => heir.ActivePlayers.Count == 3);
        // Not awaited, because the gap without connections that the next line looks for could be
        // over by the time the shutdown completes.
        _ = host.Shutdown();
        Peers.Until(() => !heir.HasConnections && !guest.HasConnections);
    }

    /// <summary>Messages are ordered, so once an object spawned after the rejoin has arrived, all earlier messages have too.</summary>
    void EndMove()
    {
        Peers.Until(() => heir.HasConnections && guest.HasConnections);
        Peers.Frames(10);
        Assert.True(guest.IsRunning, "The guest was dropped");
        var last = SpawnCart(guest);
        Peers.Until(() => heir.Find(last) is not null);
    }
}
