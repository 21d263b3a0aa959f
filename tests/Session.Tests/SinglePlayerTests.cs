/*
 * Runs the session layer with one offline peer and checks that spawning, calls, networked
 * properties and ticks work without a connection. Tests that need a session start it through the
 * peers field, spawn a Walker and then move time on by hand with Peers.RunFrames or FrameLoop.Run.
 * Walker.Events and InputMarks.Seen record what happens in order, and the asserts compare the
 * whole lists. xUnit creates a new instance of the class for each test, so Dispose ends just what
 * that test started.
 */
using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

public sealed class SinglePlayerTests : IDisposable
{
    readonly Peers peers = new();

    public void Dispose() => peers.Dispose();

    [Fact]
    public void A_property_that_is_too_large_to_send_is_refused_even_offline()
    {
        var instance = new SceneObject("Billboard");
        instance.Add<Billboard>();
        var error = Assert.Throws<NotSupportedException>(() => instance.Add<NetworkObject>().Bind(Peers.CreateRunner(), 1, "", default, default));
        Assert.Contains("1024 bytes", error.Message);
    }

    [Fact]
    public void Plays_alone_with_the_same_code()
    {
        var runner = peers.Start(new StartOptions { Mode = StartMode.Single });
        // The callback sets Nick before the walker reports its spawn, so the first event already
        // reads "spawned Ann" and no change to Ann follows.
        var walker = runner.Spawn("Prefabs/Walker", new Vector3(1, 2, 3), Quaternion.Identity, runner.LocalPlayer, instance => instance.GetBehaviour<Walker>()!.Nick = "Ann")!.GetBehaviour<Walker>()!;

        Assert.True(runner is { IsMaster: true, IsOnline: false, HasConnections: false });
        Assert.True(walker is { HasStateAuthority: true, HasInputAuthority: true });
        walker.Say("hello");
        walker.Hit(3);
        Walker.Wave(runner, walker);
        walker.Nick = "Ben";
        Peers.RunFrames(2);

        // Wave must leave no entry here, and the new Nick is reported once, with the old and the
        // new value.
        Assert.Equal(["spawned Ann", "1: hello", "hit 3", "Ann is now Ben"], walker.Events);
        runner.Despawn(walker.Object);
        Peers.RunFrames(1);
        Assert.False(walker.Exists());
    }

    [Fact]
    public void Unbound_behaviours_run_calls_locally_but_throw_on_networked_properties()
    {
        // Without a runner the event names -1 as the sender, where the spawned walker has 1.
        var walker = new SceneObject("Plain").Add<Walker>();
        walker.Say("alone");

        Assert.Equal(["-1: alone"], walker.Events);
        var error = Assert.Throws<InvalidOperationException>(() => walker.Nick);
        Assert.Equal("Error when accessing Walker.Nick. Networked properties can only be accessed when Spawned() has been called.", error.Message);
    }

    [Fact]
    public void Catch_up_ticks_are_capped_and_flagged_first_and_last()
    {
        var runner = peers.Start(new StartOptions { Mode = StartMode.Single });
        var walker = runner.Spawn("Prefabs/Walker", default, Quaternion.Identity)!.GetBehaviour<Walker>()!;
        var marks = new InputMarks(runner);
        // Slightly more than three ticks of 1/60 s, so that rounding can't lose the third. The ten
        // seconds after it would be 600 ticks but are cut to 8, which makes 3 + 8 = 11.
        FrameLoop.Run(3.02 / 60);
        FrameLoop.Run(10);

        Assert.Equal(["first", "", "last", "first", "", "", "", "", "", "", "last"], marks.Seen);
        Assert.Equal(11, walker.Ticks);
    }

    [Fact]
    public void Tick_movement_is_interpolated_between_ticks()
    {
        var runner = peers.Start(new StartOptions { Mode = StartMode.Single });
        var walker = runner.Spawn("Prefabs/Walker", default, Quaternion.Identity)!.GetBehaviour<Walker>()!;
        walker.Speed = 6;
        FrameLoop.Run(0.05);
        var start = walker.Transform.Position.X;
        for (var i = 1; i <= 300; i++)
        {
            // A frame of 4 ms moves the walker by 0.024, but a whole tick by 0.1. A position that
            // changed only on ticks would therefore miss the tolerance of 0.002.
            FrameLoop.Run(1.0 / 250);
            // Setting the rotation every frame, as a player does, must not disturb the position.
            walker.Transform.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, i * 0.01f);
            Assert.Equal(start + i * 6 / 250f, walker.Transform.Position.X, 0.002f);
        }
    }

    sealed class InputMarks : IRunnerListener
    {
        public InputMarks(Runner runner) => runner.AddListener(this);

        public List<string> Seen { get; } = [];

        /// <summary>
        /// The first tick is tested before the last, so a frame with a single tick would be
        /// recorded as "first".
        /// </summary>
        public void OnInput(Runner runner, TickInput input) => Seen.Add(runner.IsFirstTick ? "first" : runner.IsLastTick ? "last" : "");
    }
}
