/*
 * Checks that one hostile guest can't stop, take over or corrupt a session in which two others
 * play. The constructor starts the session for each test case, allows two kinds of blocks and
 * spawns a walker each for the master and the victim. Synchronize then serves as a fence: it sends
 * a marker call through a walker and waits until the given players have it, so what the same peer
 * sent earlier has been handled and even the absence of an effect can be asserted.
 * AssertHonestPlayersPlayOn is the usual last step.
 */
using System.Numerics;
using LiteNetLib;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

/// <summary>A guest attacks with well-formed messages, mostly by writing them to its runner's outbox. The other two players must play on.</summary>
public sealed class RelayAttackTests : RelayTest
{
    const int SaveKind = 3, WorldKind = 8;

    readonly Runner[] all, honest;
    readonly Runner master, victim, attacker;
    readonly Walker masterWalker, victimWalker;

    public RelayAttackTests()
    {
        // Players join one after another, so their ids are 1, 2 and 3 and the first is the master.
        // Literal ids in the tests rely on this order.
        all = Peers.StartSession(3);
        (master, victim, attacker, honest) = (all[0], all[1], all[2], all[..2]);
        // Saves go from anyone to the master with up to 100,000 bytes, worlds from the master to
        // one player with up to 1,000,000. The cases of A_block_outside_the_policy_reaches_nobody
        // are built around these values, so change them together.
        foreach (var player in all)
        {
            player.AllowReliableData(SaveKind, To.Master, From.Anyone, 100_000);
            player.AllowReliableData(WorldKind, To.Player, From.Master, 1_000_000);
        }
        masterWalker = SpawnWalker(master, all);
        victimWalker = SpawnWalker(victim, all);
    }

    [Fact]
    public void Repeating_a_fragment_disconnects_the_sender()
    {
        using var client = new RawClient(Peers.ServerPort);
        client.Connect();
        Peers.RunUntil(() =>
        {
            client.Poll();
            // Sends the same fragment, number 5, up to 500 times per frame, but not before the
            // join is accepted.
            for (var i = 0; i < 500 && client.PlayerId > 0 && !client.IsDisconnected; i++)
            {
                client.Writer.Write(5);
                client.Writer.Write(0);
                client.Send(DeliveryMethod.ReliableUnordered);
            }
            // The id is part of the condition so that a refused join doesn't pass for the expected
            // disconnect.
            return client.PlayerId > 0 && client.IsDisconnected;
        });
        AssertHonestPlayersPlayOn();
    }

    /// <summary>Otherwise a small packet of a master could keep the server busy, or fill its memory.</summary>
    [Fact]
    public void Thousands_of_changes_to_a_session_are_relayed_as_a_few()
    {
        var before = victim.Traffic.BytesIn;
        // The count is odd, so the last call, with i = 20,000, closes the session, which is the
        // state awaited below.
        for (var i = 0; i < 20_001; i++)
            master.SetOpen(i % 2 > 0);
        Peers.RunUntil(() => !victim.Session.IsOpen);
        Synchronize(masterWalker, honest);
        // 50,000 bytes are about 2.5 for each of the 20,001 changes, too few to relay them one by
        // one.
        Assert.InRange(victim.Traffic.BytesIn - before, 1, 50_000);
    }

    [Fact]
    public void A_block_that_is_never_completed_delays_only_its_sender()
    {
        var walker = SpawnWalker(attacker, all);
        // Announces 50,000 bytes, which the policy allows, but sends no content. The call that
        // follows must wait behind the block.
        new BlockHeader(1, To.Master, Key(SaveKind), 50_000).WriteMessage(attacker.Outbox!, []);
        walker.Say("behind the block");
        Peers.RunFrames(30);

        AssertHonestPlayersPlayOn();
        Assert.DoesNotContain("3: behind the block", Copy(master, walker).Events);
    }

    /// <summary>
    /// Each case breaks one rule: an unknown kind, one byte too many, a receiver who isn't the
    /// master, a save sent by the route for players, and a world from someone other than the
    /// master.
    /// </summary>
    [Theory]
    [InlineData(7, To.Player, 1, 100)]
    [InlineData(SaveKind, To.Master, 1, 100_001)]
    [InlineData(SaveKind, To.Master, 2, 100)]
    [InlineData(SaveKind, To.Player, 1, 100)]
    [InlineData(WorldKind, To.Player, 2, 50_000)]
    public void A_block_outside_the_policy_reaches_nobody(int kind, To to, int receiver, int length)
    {
        BlockRecorder[] recorders = [new(master), new(victim)];
        new BlockHeader(receiver, to, Key(kind), length).WriteMessage(attacker.Outbox!, new byte[length]);
        Peers.RunUntil(() => !attacker.IsRunning);

        AssertHonestPlayersPlayOn();
        Assert.All(recorders, static recorder => Assert.Empty(recorder.Events));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Handing_objects_away_does_not_free_the_spawner_or_burden_the_receiver(int receiver)
    {
        var walker = SpawnWalker(attacker, all);
        for (var i = 0; i < 500; i++)
            SpawnCart(attacker).TransferStateAuthority(new PlayerRef(receiver));
        Synchronize(walker, honest);

        // The walker takes one place of the spawner's allowance, which leaves the rest for carts
        // even though each cart was handed to someone else.
        Assert.Equal(Protocol.MaxObjectsPerPlayer - 1, Carts(victim).Count());
        Assert.DoesNotContain(Carts(victim), static cart => cart.HasStateAuthority);
        // The spawner has all 500 carts at first and loses the surplus as refusals arrive, so this
        // count has to be awaited.
        Peers.RunUntil(() => Carts(attacker).Count() == Protocol.MaxObjectsPerPlayer - 1);
        Assert.True(attacker.IsRunning);
        AssertHonestPlayersPlayOn();

        // A despawn ends the charge.
        master.Despawn(Carts(master).First().Object);
        Synchronize(masterWalker, attacker);
        // Times out if the despawned cart still occupied a place in the allowance of player 3.
        SpawnWalker(attacker, all);
    }

    [Fact]
    public void Joining_again_and_again_does_not_fill_the_session()
    {
        const int Rounds = 22;
        for (var round = 0; round < Rounds; round++)
        {
            var visitor = Peers.Start(Peers.Join);
            for (var i = 0; i < Protocol.MaxObjectsPerPlayer; i++)
                SpawnCart(visitor);
            Peers.Wait(visitor.Shutdown());
        }
        Peers.RunUntil(() => master.ActivePlayers.Count == 3);

        AssertHonestPlayersPlayOn();
        // The lower bound shows that carts stay when their spawner leaves, the upper one that 22
        // visitors can't pile them up without end.
        Assert.InRange(Carts(master).Count(), 1000, 1600);
    }

    [Fact]
    public void An_owner_cannot_set_master_only_properties()
    {
        var instance = Assets.Load<Template>("Prefabs/Walker")!.Instantiate().Get<NetworkObject>()!;
        // Bound to the master's runner and player, the instance gets its forged Guid in the
        // master's role. SendSpawn then sends it in the name of player 3.
        instance.Bind(master, 0, "", master.LocalPlayer, default);
        instance.GetBehaviour<Walker>()!.Guid = "forged";
        // Serial 900 sits above the bits of the player id, and the low bits name player 3, the
        // actual sender.
        var id = 900u << Protocol.PlayerIdBits | 3;
        SendSpawn(id, "Prefabs/Walker", instance);
        Peers.RunUntil(() => victim.Find(id) is not null);
        var copy = victim.Find(id)!.GetBehaviour<Walker>()!;
        Assert.Equal("", copy.Guid);

        // Nick and Guid, the first two fields of the second behaviour.
        Send(MessageKind.State, id, static writer =>
        {
            writer.WriteVarInt(1);
            writer.WriteVarInt(0b11);
            for (var field = 0; field < 2; field++)
            {
                writer.WriteByte(2);
                writer.Write("Eve");
            }
        });
        // The new Nick proves that the message was processed, so the empty Guid means refusal and
        // not delay.
        Peers.RunUntil(() => copy.Nick == "Eve");
        Assert.Equal("", copy.Guid);
        AssertHonestPlayersPlayOn();
    }

    [Theory]
    [InlineData(nameof(Walker.Hit), To.StateAuthority)]
    [InlineData(nameof(Walker.Report), To.Master)]
    [InlineData(nameof(Walker.Vote), To.Player)]
    public void A_call_does_not_run_on_a_peer_that_the_sender_picked(string name, To claimedRoute)
    {
        var outbox = attacker.BeginCall(null, claimedRoute, victim.LocalPlayer);
        outbox.Write(RemoteCalls.All.Single(call => call.Signature.StartsWith($"Walker.{name}(")).Id);
        outbox.Write(masterWalker.Object!.Id);
        if (name is not nameof(Walker.Report))
            outbox.Write(9);
        attacker.EndCall(outbox);
        // The marker goes through player 3's copy of the walker, so it leaves from the same peer
        // as the forged call and arrives after it.
        Synchronize(Copy(attacker, masterWalker), victim);

        Assert.Equal(["spawned "], Copy(victim, masterWalker).Events);
        AssertHonestPlayersPlayOn();
    }

    [Fact]
    public void An_object_cannot_be_claimed_or_despawned_against_the_masters_decision()
    {
        var cart = SpawnCart(master);
        var id = cart.Id;
        cart.GetBehaviour<Cart>()!.IsLocked = true;
        // Player 3 must know the cart and its lock before it makes its claim; without the wait,
        // Find could return null.
        Synchronize(masterWalker, attacker);
        attacker.Find(id)!.RequestStateAuthority();
        Send(MessageKind.Despawn, id, static _ => { });
        Synchronize(Copy(attacker, masterWalker), honest);

        AssertHonestPlayersPlayOn();
        // Covers both attempts: a despawned cart yields null, and a claimed one yields another
        // player.
        Assert.All(honest, player => Assert.Equal(master.LocalPlayer, player.Find(id)?.StateAuthority));
    }

    /// <summary>The master's message stands for one that was in flight when the object was replaced.</summary>
    [Theory]
    [InlineData(1, 0b1)]
    [InlineData(0, 0b100)]
    public void Reusing_an_object_id_does_not_make_the_masters_messages_invalid(int behaviour, int fieldMask)
    {
        var marker = SpawnWalker(attacker, all);
        var id = SpawnWalker(attacker, all).Object!.Id;
        attacker.Despawn(attacker.Find(id));
        var cart = Assets.Load<Template>("Prefabs/Cart")!.Instantiate().Get<NetworkObject>()!;
        cart.Bind(master, 0, "", master.LocalPlayer, default);
        SendSpawn(id, "Prefabs/Cart", cart);
        // The first walker carries the marker because the second one, whose id is reused, no
        // longer exists.
        Synchronize(marker, honest);

        Send(MessageKind.State, id, writer =>
        {
            writer.WriteVarInt(behaviour);
            writer.WriteVarInt(fieldMask);
            writer.WriteByte(1);
            writer.Write(0);
        }, master);
        AssertHonestPlayersPlayOn();
    }

    static NetworkObject SpawnCart(Runner runner) => runner.Spawn("Prefabs/Cart", default, Quaternion.Identity)!;

    /// <summary>
    /// All runners of a test share one scene in this process, so the search has to be narrowed to
    /// the carts of one runner.
    /// </summary>
    static IEnumerable<Cart> Carts(Runner runner) => SceneObject.FindAll<Cart>().Where(cart => cart.Runner == runner);

    /// <summary>
    /// Writes a spawn by hand. The order of the fields is the wire format, and the behaviours
    /// contribute their current values.
    /// </summary>
    void SendSpawn(uint id, string template, NetworkObject instance) => Send(MessageKind.Spawn, id, writer =>
    {
        writer.WriteCompactString(template);
        writer.WriteByte((byte)(instance.IsAvatar ? SpawnFlags.IsAvatar : SpawnFlags.None));
        writer.WriteVarInt(3);
        writer.WriteVarInt(3);
        writer.Write(Vector3.Zero);
        writer.Write(Quaternion.Identity);
        writer.WriteVarInt(instance.Behaviours.Count);
        foreach (var behaviour in instance.Behaviours)
            behaviour.WriteAll(writer);
    });

    void Send(MessageKind kind, uint objectId, Action<WireWriter> write, Runner? sender = null)
    {
        var outbox = (sender ?? attacker).Outbox!;
        var message = outbox.BeginMessage(kind);
        outbox.Write(objectId);
        write(outbox);
        outbox.EndMessage(message);
    }

    /// <summary>
    /// Spawns from both honest players must reach both, and a call of the victim must reach the
    /// master. A broken relay shows up as a timeout in these waits.
    /// </summary>
    void AssertHonestPlayersPlayOn()
    {
        SpawnWalker(master, honest);
        SpawnWalker(victim, honest);
        Synchronize(victimWalker, master);
        Assert.True(master.IsMaster);
    }
}
