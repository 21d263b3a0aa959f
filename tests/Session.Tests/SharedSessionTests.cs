/*
 * Checks that objects spawned by one runner, with their state, calls, authority and movement, come
 * out right on the other runners of a session. A test spawns through one runner, waits until the
 * others find the object by its network id, and then acts on the original or on a copy and
 * compares the two. Walkers log what happens to them in `Events`, which each copy has for itself,
 * while `Walker.Whispers` is static and shared by all runners in the process.
 */
using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

public sealed class SharedSessionTests : IDisposable
{
    readonly Peers peers = new();

    public void Dispose() => peers.Dispose();

    /// <summary>
    /// Finds the same object on another runner by its id. It throws if the object hasn't arrived,
    /// so tests wait for it first.
    /// </summary>
    static Walker Copy(Runner runner, Walker original) => runner.Find(original.Object!.Id)?.GetBehaviour<Walker>() ?? throw new InvalidOperationException("There is no copy");

    /// <summary>
    /// The callback sets the nick before Spawned runs, which is why the log starts with "spawned"
    /// and the name. The nick keeps eight characters: "Bartholomew" becomes "Bartholo".
    /// </summary>
    static Walker SpawnWalker(Runner runner, string nick) =>
        runner.Spawn("Prefabs/Walker", new Vector3(5, 0, 5), Quaternion.Identity, runner.LocalPlayer, instance => instance.GetBehaviour<Walker>()!.Nick = nick)!.GetBehaviour<Walker>()!;

    [Fact]
    public void Objects_state_and_calls_reach_everybody()
    {
        var all = peers.StartSession(3);
        var (host, guest, third) = (all[0], all[1], all[2]);
        var walker = SpawnWalker(guest, "Bartholomew");
        Peers.RunUntil(() => all.All(r => r.Find(walker.Object!.Id) is not null));

        walker.Nick = "Ben";
        walker.Goal = new Vector3(1, 2, 3);
        walker.Say("hello");
        Copy(host, walker).Hit(4);
        Copy(third, walker).Dress("crown", [1, 2]);
        // `Guid` may be changed through a copy that isn't the owner's, and everybody gets the
        // value. `Nick` may not: "Eve" has to give way to the owner's "Ben".
        Copy(host, walker).Guid = "id-7";
        Copy(third, walker).Nick = "Eve";
        Peers.RunUntil(() => all.All(r => Copy(r, walker).Guid == "id-7" && Copy(r, walker).Nick == "Ben"));
        Peers.RunUntil(() => walker.Events.Contains("hit 4"));

        // The nick was assigned before the call, yet "hello" is logged first: the call runs at
        // once, the change is reported later. Only the owner logs the hit.
        Assert.Equal(["spawned Bartholo", "2: hello", "Bartholo is now Ben", "hit 4"], walker.Events);
        // Sorted, because only the content matters here and not the order of arrival.
        Assert.Equal(["2: hello", "Bartholo is now Ben", "spawned Bartholo"], Copy(host, walker).Events.Order());
        Assert.Equal(new Vector3(1, 2, 3), Copy(host, walker).Goal);
        // Only the owner may call Dress, so the third player's call ran locally and the others ignored it.
        Assert.Contains("crown in 1+2", Copy(third, walker).Events);
    }

    [Fact]
    public void Late_joiners_get_the_current_state_before_Spawned_runs()
    {
        var host = peers.Start(peers.Host);
        var walker = SpawnWalker(host, "Ann");
        var cart = host.Spawn("Prefabs/Cart", default, Quaternion.Identity)!.GetBehaviour<Cart>()!;
        var gone = SpawnWalker(host, "Gone");
        walker.Ride = cart;
        walker.Nick = "Ada";
        host.Despawn(gone.Object);

        var guest = peers.Start(peers.Join);
        Peers.RunUntil(() => guest.Find(walker.Object!.Id) is not null);

        // A single entry shows that the guest never saw "Ann" and was told of no change.
        Assert.Equal(["spawned Ada"], Copy(guest, walker).Events);
        // The reference must lead to the guest's own cart, not to the host's object in the same
        // process.
        Assert.Same(guest.Find(cart.Object!.Id), Copy(guest, walker).Ride!.Object);
        Assert.Equal(host.LocalPlayer, Copy(guest, walker).Object!.InputAuthority);
    }

    [Fact]
    public void Thousands_of_objects_reach_a_late_joiner()
    {
        var host = peers.Start(peers.Host);
        // Load and X get the same number, so each cart can be checked by itself later.
        for (var i = 0; i < 6000; i++)
            host.Spawn("Prefabs/Cart", new Vector3(i, 0, 0), Quaternion.Identity)!.GetBehaviour<Cart>()!.Load = i;
        var guest = peers.Start(peers.Join);
        var carts = new List<Cart>();
        // The host's carts live in the same process and have to be filtered out. The assignment
        // keeps the list for the next wait, as state may arrive after the objects.
        Peers.RunUntil(() => (carts = [.. SceneObject.FindAll<Cart>().Where(c => c.Runner == guest)]).Count == 6000);
        Peers.RunUntil(() => carts.TrueForAll(c => c.Load == (int)c.Transform.Position.X), seconds: 20);
    }

    [Fact]
    public void Targeted_calls_run_where_they_are_meant_to()
    {
        var all = peers.StartSession(3);
        var walker = SpawnWalker(all[0], "Ann");
        Peers.RunUntil(() => all.All(r => r.Find(walker.Object!.Id) is not null));
        // The list is static and may hold entries from other tests.
        Walker.Whispers.Clear();

        Walker.Whisper(all[0], all[2].LocalPlayer, walker, "psst");
        Walker.Whisper(all[1], all[1].LocalPlayer, null, "me");
        // Nobody is player 77, so this call must run nowhere.
        Walker.Whisper(all[1], new PlayerRef(77), null, "nobody hears");
        Walker.Wave(all[0], walker);
        Peers.RunUntil(() => Walker.Whispers.Count == 2 && Copy(all[1], walker).Events.Contains("wave from 1"));

        // The whisper to oneself was sent second but comes first, since it doesn't have to travel.
        Assert.Equal(["2 to 2 about nobody: me", "1 to 3 about Ann: psst"], Walker.Whispers);
        Assert.DoesNotContain("wave from 1", walker.Events);
    }

    /// <summary>
    /// Each "x" takes one byte, so with a limit of 512 the rest of the call takes 12: 500
    /// characters just fit and 501 don't.
    /// </summary>
    [Theory]
    [InlineData(496, true)]
    [InlineData(500, true)]
    [InlineData(501, false)]
    public void A_call_over_512_bytes_runs_nowhere(int length, bool runs)
    {
        var all = peers.StartSession(2);
        var walker = SpawnWalker(all[0], "Ann");
        Peers.RunUntil(() => all[1].Find(walker.Object!.Id) is not null);
        walker.Say(new string('x', length));
        // Calls keep their order, so once this one has arrived, the long one before it would have
        // too.
        walker.Say("after");
        Peers.RunUntil(() => Copy(all[1], walker).Events.Contains("1: after"));

        // Spawned, the long call and "after" make three. A call that is too long doesn't run on
        // the caller either, which leaves two.
        Assert.Equal(runs ? 3 : 2, walker.Events.Count);
        Assert.Equal(runs ? 3 : 2, Copy(all[1], walker).Events.Count);
    }

    [Fact]
    public void Claimable_objects_change_hands_and_others_do_not()
    {
        var all = peers.StartSession(2);
        var cart = all[0].Spawn("Prefabs/Cart", default, Quaternion.Identity)!;
        var walker = SpawnWalker(all[0], "Ann");
        Peers.RunUntil(() => all[1].Find(walker.Object!.Id) is not null);
        var copy = all[1].Find(cart.Id)!;
        // The walker is asked for first, so by the time the cart has changed hands, this request
        // has had its chance too.
        Copy(all[1], walker).Object!.RequestStateAuthority();
        copy.RequestStateAuthority();
        copy.AssignInputAuthority(all[1].LocalPlayer);
        Peers.RunUntil(() => copy.HasStateAuthority && cart.InputAuthority == all[1].LocalPlayer);

        // Writing through the former copy now changes the original, which shows that the authority
        // really moved.
        copy.GetBehaviour<Cart>()!.Load = 5;
        Peers.RunUntil(() => cart.GetBehaviour<Cart>()!.Load == 5);
        Assert.Equal(1, cart.GetBehaviour<Cart>()!.AuthorityChanges);
        Assert.True(walker.HasStateAuthority);
    }

    [Fact]
    public void Authority_passes_to_the_master_before_OnPlayerLeft()
    {
        var all = peers.StartSession(3);
        var walker = SpawnWalker(all[1], "Ben");
        // Read now, because the walker's own runner is shut down before the id is used again.
        var id = walker.Object!.Id;
        Peers.RunUntil(() => all.All(r => r.Find(id) is not null));
        var recorder = new PlayerLeftRecorder(id);
        all[0].AddListener(recorder);
        Peers.Wait(all[1].Shutdown());
        Peers.RunUntil(() => recorder.Seen is not null);

        // When the callback runs, the state already belongs to the master, while the input
        // authority still names the player who left.
        Assert.Equal("player 2 left, held by player 1, driven by player 2", recorder.Seen);
        // The recorder despawned the object on the master, and that must reach the remaining
        // guest.
        Peers.RunUntil(() => all[2].Find(id) is null);
    }

    [Fact]
    public void Moving_objects_are_interpolated_and_end_at_the_same_position()
    {
        var all = peers.StartSession(2);
        var walker = SpawnWalker(all[0], "Ann");
        Peers.RunUntil(() => all[1].Find(walker.Object!.Id) is not null);
        var copy = Copy(all[1], walker);
        var maxJump = 0f;
        var before = copy.Transform.Position;
        for (var i = 0; i < 120; i++)
        {
            // The original moves 0.1 in each of 120 frames, 12 in all.
            walker.Transform.Position += new Vector3(0.1f, 0, 0);
            Peers.RunFrames(1);
            maxJump = MathF.Max(maxJump, Vector3.Distance(before, copy.Transform.Position));
            before = copy.Transform.Position;
        }
        Peers.RunUntil(() => Vector3.Distance(walker.Transform.Position, copy.Transform.Position) < 0.01f);

        // The copy may advance at most 0.6 in a frame, six steps of the original. The lower bound
        // makes sure that it moved during the loop at all.
        Assert.InRange(maxJump, 0.05f, 0.6f);
    }

    sealed class PlayerLeftRecorder(uint id) : IRunnerListener
    {
        public string? Seen { get; private set; }

        public void OnPlayerLeft(Runner runner, PlayerRef player)
        {
            // The object must still exist at this point. Its authorities are written down before
            // the despawn.
            var target = runner.Find(id)!;
            Seen = $"{player} left, held by {target.StateAuthority}, driven by {target.InputAuthority}";
            runner.Despawn(target);
        }
    }
}
