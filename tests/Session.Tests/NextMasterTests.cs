using System.Numerics;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

/// <summary>What changes when the master of a session on a dedicated server leaves, and another player takes over.</summary>
public sealed class NextMasterTests : RelayTest
{
    readonly Runner first, heir, friend, stranger;

    public NextMasterTests()
    {
        var join = Peers.Join with { Server = StartServer(new ServerOptions()) };
        first = Peers.Start(join with { Mode = StartMode.Host });
        (heir, friend, stranger) = (Peers.Start(join), Peers.Start(join), Peers.Start(join));
    }

    [Fact]
    public void It_knows_the_addresses_of_those_who_were_there_before()
    {
        Peers.Wait(first.Shutdown());
        Peers.RunUntil(() => heir.IsMaster);
        Assert.Equal(heir.GetAddressId(friend.LocalPlayer), heir.GetAddressId(stranger.LocalPlayer));
    }

    /// <summary>Whoever has clicked first doesn't decide about the homes of the others.</summary>
    [Fact]
    public void Nobody_creates_a_matched_session_that_ends_without_its_creator()
    {
        var options = Peers.Join with { Mode = StartMode.JoinOrCreate, Server = StartServer(new ServerOptions()) };
        var creator = Peers.Start(options with { EndsWithMaster = true });
        var next = Peers.Start(options);
        Peers.Wait(creator.Shutdown());
        Peers.RunUntil(() => next.IsMaster);
    }

    [Fact]
    public void It_takes_back_what_the_last_one_gave_to_somebody_without_a_claim()
    {
        var walker = SpawnWalker(friend, [first, heir, friend, stranger]);
        var avatar = walker.Object!.Id;
        var (cart, lockedCart) = (SpawnCart(), SpawnCart());
        heir.Find(lockedCart)!.GetBehaviour<Cart>()!.IsLocked = true;
        foreach (var id in (uint[])[avatar, cart, lockedCart])
            first.RequestStateAuthority(first.Find(id)!, stranger.LocalPlayer);
        Peers.RunUntil(() => heir.Find(lockedCart)!.StateAuthority == stranger.LocalPlayer);
        Peers.Wait(first.Shutdown());

        Peers.RunUntil(() => heir.Find(lockedCart)!.HasStateAuthority && stranger.Find(lockedCart)!.InputAuthority.IsNone);
        Assert.Equal((friend.LocalPlayer, stranger.LocalPlayer), (heir.Find(avatar)!.StateAuthority, heir.Find(cart)!.StateAuthority));
        Assert.Equal(stranger.LocalPlayer, stranger.Find(cart)!.InputAuthority);
        // The server agrees.
        walker.Nick = "Ben";
        Peers.RunUntil(() => Copy(heir, walker).Nick == "Ben");

        uint SpawnCart()
        {
            var id = first.Spawn("Prefabs/Cart", default, Quaternion.Identity, stranger.LocalPlayer)!.Id;
            Peers.RunUntil(() => heir.Find(id) is not null);
            return id;
        }
    }
}
