/*
 * Checks what the host remembers about visitors and how it uses that to keep a banned player out.
 * The first test follows a guest from connection to entry and watches when its save appears in the
 * world's dictionary. The second feeds join requests straight into the network listener, with
 * records that share one address but differ in time played.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Network;

public sealed class VisitorRecordTests : GuestTest
{
    [Fact]
    public void Only_a_player_who_has_been_in_the_world_leaves_a_record_and_it_tells_for_how_long()
    {
        HostHere();
        var guest = StartGuest();
        RunUntil(static () => Runner.ActivePlayers.Count == 2);
        var player = Runner.ActivePlayers.Single(static player => player != Runner.LocalPlayer);
        var (id, records) = (NetworkManager.GetUserId(player), WorldEntity.Instance!.playerSaveDictionary);
        // The guest is connected but has no player entity yet, which is the state the next step
        // depends on.
        Assert.Null(PlayerEntity.GetPlayerByRef(player));
        // What a modified guest could send before it enters the world.
        ((IRunnerListener)NetworkManager.Instance!).OnReliableData(Runner, player, new(0, 0, 0, NetworkManager.PLAYER_SAVE_INVENTORY_STREAM_KEY), BinarySerializer.Serialize(new PlayerSave { id = id, playedSeconds = 9999 }));
        Assert.False(records.ContainsKey(id));

        guest.Drive("wait-for world = ready\ngive stone 2");
        RunUntil(() => records.ContainsKey(id));
        // The upper limit of 600 rules out that the 9999 seconds sent earlier were taken over.
        Assert.InRange(records[id].playedSeconds, 1, 600);
        Assert.NotEqual(0, records[id].addressId);
    }

    [Fact]
    public void A_banned_player_does_not_return_with_a_new_identity_and_no_neighbour_who_played_here_is_banned()
    {
        HostHere();
        var guest = JoinProcess();
        var (nickname, id, world) = (guest.Read("nickname"), guest.Read("user-id"), WorldEntity.Instance!);
        var address = Runner.GetAddressId(PlayerEntity.GetPlayerByNick(nickname)!.GetPlayer());
        AddRecord("visitor", playedSeconds: 5);
        Assert.False(IsRefused("newcomer"));
        NetworkManager.BanPlayer(nickname, id);
        // The ban reaches an unknown id at the same address, but not "visitor", who already has a
        // record of its own.
        Assert.Equal((true, true, false), (IsRefused(id), IsRefused("newcomer"), IsRefused("visitor")));
        AddRecord("regular", playedSeconds: 3600);
        // A record of 3600 seconds at this address lets newcomers in again, while one of 5 seconds
        // did not. The banned id itself stays refused.
        Assert.Equal((true, false), (IsRefused(id), IsRefused("newcomer")));

        void AddRecord(string userId, int playedSeconds) => world.AddPlayerSave(new PlayerSave { id = userId, playedSeconds = playedSeconds, addressId = address });

        bool IsRefused(string userId)
        {
            // The password counts as correct, so that a refusal cannot come from there. The
            // listener writes its verdict into the request, and no refusal means admission.
            var request = new AdmissionRequest(userId, "", isPasswordCorrect: true, address);
            ((IRunnerListener)NetworkManager.Instance!).OnJoinRequest(Runner, request);
            return request.Refusal is not null;
        }
    }
}
