using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

public sealed class SinglePlayerTests : IDisposable
{
    readonly Peers peers = new();

    public void Dispose() => peers.Dispose();

    [Fact]
    public void Plays_alone_with_the_same_code()
    {
        var runner = peers.Start(new StartOptions { Mode = StartMode.Single });
        var walker = runner.Spawn("Prefabs/Walker", new Vector3(1, 2, 3), Quaternion.Identity, runner.LocalPlayer, made => made.Behaviour<Walker>()!.Nick = "Ann")!.Behaviour<Walker>()!;

        Assert.True(runner is { IsMaster: true, IsOnline: false, HasConnections: false });
        Assert.True(walker is { HasStateAuthority: true, HasInputAuthority: true });
        walker.Say("hello");
        walker.Hit(3);
        Walker.Wave(runner, walker);
        walker.Nick = "Ben";
        Peers.Frames(2);

        Assert.Equal(["spawned Ann", "1: hello", "hit 3", "Ann is now Ben"], walker.Heard);
        runner.Despawn(walker.Object);
        Peers.Frames(1);
        Assert.False(walker.Exists());
    }

    [Fact]
    public void Unbound_components_are_plain_ones_but_for_their_shared_fields()
    {
        var walker = new SceneObject("Plain").Add<Walker>();
        walker.Say("alone");

        Assert.Equal(["-1: alone"], walker.Heard);
        var error = Assert.Throws<InvalidOperationException>(() => walker.Nick);
        Assert.Equal("Error when accessing Walker.Nick. Networked properties can only be accessed when Spawned() has been called.", error.Message);
    }

    [Fact]
    public void Ticks_are_caught_up_within_a_bound_and_marked()
    {
        var runner = peers.Start(new StartOptions { Mode = StartMode.Single });
        var walker = runner.Spawn("Prefabs/Walker", default, Quaternion.Identity)!.Behaviour<Walker>()!;
        var marks = new InputMarks(runner);
        FrameLoop.Run(3.02 / 60);
        FrameLoop.Run(10);

        Assert.Equal(["first", "", "last", "first", "", "", "", "", "", "", "last"], marks.Seen);
        Assert.Equal(11, walker.Ticks);
    }

    [Fact]
    public void What_moves_in_ticks_glides_between_them()
    {
        var runner = peers.Start(new StartOptions { Mode = StartMode.Single });
        var walker = runner.Spawn("Prefabs/Walker", default, Quaternion.Identity)!.Behaviour<Walker>()!;
        walker.Pace = 6;
        FrameLoop.Run(0.05);
        var start = walker.Transform.Position.X;
        for (var i = 1; i <= 300; i++)
        {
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

        public void OnInput(Runner runner, TickInput input) => Seen.Add(runner.IsFirstTick ? "first" : runner.IsLastTick ? "last" : "");
    }
}
