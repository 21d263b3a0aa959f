/*
 * Lets the first player of a server session leave and checks what its successor knows, keeps and
 * takes back. The constructor starts the four runners that the tests share, and their join order
 * settles who takes over. One test uses a RawClient as creator instead, to send a request with
 * settings of its own choice.
 */
using System.Numerics;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

/// <summary>What changes when the master of a session on a dedicated server leaves, and another player takes over.</summary>
public sealed class NextMasterTests : RelayTest
{
    readonly Runner first, heir, friend, stranger;

    public NextMasterTests()
    {
        // The order of the starts matters: first creates the session, and heir, the next to join,
        // becomes master when it leaves.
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
    public void Nobody_creates_a_matched_session_that_ends_without_its_creator_or_locks_out_others()
    {
        var options = Peers.Join with { Mode = StartMode.JoinOrCreate, Server = StartServer(new ServerOptions()) };
        using var creator = new RawClient(Peers.FirstPort) { SendsJoinRequest = false };
        creator.Connect();
        creator.RunUntil(() => creator.IsConnected);
        // The fields must be written in the order in which they are read: fingerprint, session
        // settings, salt size, then salt and number in one run, and a string.
        var request = creator.Writer.BeginMessage(MessageKind.JoinOrCreate);
        creator.Writer.Write(RemoteCalls.Fingerprint);
        new SessionInfo { MaxPlayers = 5, HasPassword = true, AllowsHostMigration = true, EndsWithMaster = true }.Write(creator.Writer);
        creator.Writer.WriteVarInt(PasswordAuth.SaltSize);
        creator.Writer.WriteBytes(new byte[PasswordAuth.SaltSize + PasswordAuth.NumberSize]);
        creator.Writer.WriteCompactString("");
        creator.Writer.EndMessage(request);
        creator.Send();

        var next = Peers.CreateRunner();
        var join = next.Start(options);
        // The raw client has to be driven by hand: first until it has admitted the newcomer, then
        // until that join has completed.
        creator.RunUntil(creator.TryAdmitPlayer);
        creator.RunUntil(() => join.IsCompleted);
        // The request asked for host migration, yet the session doesn't have it. EndsWithMaster
        // was asked for as well, but below the session outlives its creator and gets a new master.
        Assert.False(next.Session.AllowsHostMigration);
        creator.Dispose();
        Peers.RunUntil(() => next.IsMaster);
    }

    [Fact]
    public void It_takes_back_what_the_last_one_gave_to_somebody_without_a_claim()
    {
        var walker = SpawnWalker(friend, [first, heir, friend, stranger]);
        var avatar = walker.Object!.Id;
        var (cart, lockedCart) = (SpawnCart(), SpawnCart());
        // Set on the copy of the heir, who will be the master when the first player's gifts are
        // reviewed.
        heir.Find(lockedCart)!.GetBehaviour<Cart>()!.IsLocked = true;
        foreach (var id in (uint[])[avatar, cart, lockedCart])
            first.RequestStateAuthority(first.Find(id)!, stranger.LocalPlayer);
        // The locked cart was requested last, so once the heir sees its new owner, the earlier two
        // changes have arrived as well.
        Peers.RunUntil(() => heir.Find(lockedCart)!.StateAuthority == stranger.LocalPlayer);
        Peers.Wait(first.Shutdown());

        Peers.RunUntil(() => heir.Find(lockedCart)!.HasStateAuthority && stranger.Find(lockedCart)!.InputAuthority.IsNone);
        // The avatar returns to friend, whose walker it is. The unlocked cart stays with stranger,
        // who has had input authority over it since the spawn.
        Assert.Equal((friend.LocalPlayer, stranger.LocalPlayer), (heir.Find(avatar)!.StateAuthority, heir.Find(cart)!.StateAuthority));
        Assert.Equal(stranger.LocalPlayer, stranger.Find(cart)!.InputAuthority);
        // The server agrees.
        walker.Nick = "Ben";
        Peers.RunUntil(() => Copy(heir, walker).Nick == "Ben");

        uint SpawnCart()
        {
            var id = first.Spawn("Prefabs/Cart", default, Quaternion.Identity, stranger.LocalPlayer)!.Id;
            // The caller uses the heir's copy without a null check, so it has to exist before the
            // id is returned.
            Peers.RunUntil(() => heir.Find(id) is not null);
            return id;
        }
    }
}
