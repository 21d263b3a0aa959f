/*
 * Runs a spawned player in a built world with frames of a chosen length and compares the camera or
 * body with the expected position after each frame. Spawn must come first, as it registers the
 * template, starts a single-player runner and returns the player that the tests steer through fed
 * input. Times are given in frames, so rate * 2 means two seconds at every rate.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Core.Player;

/// <summary>The whole player, with keys and camera, at the frame rates that people play at.</summary>
public class FrameRateTests : BuiltWorldTest
{
    static PlayerEntity Spawn(Vector3 position)
    {
        PlayerTemplate.Register();
        foreach (var chunk in ChunkProvider.Chunks!)
            chunk!.isWasOnceCompleted = true;
        var runner = new SceneObject("Runner").Add<Runner>();
        var start = runner.Start(new StartOptions { Mode = StartMode.Single });
        // The start completes while frames run, and the spawn below needs a running session.
        RunUntil(() => start.IsCompleted);
        var player = runner.Spawn(PlayerTemplate.Path, position, Quaternion.Identity, runner.LocalPlayer)!.GetBehaviour<PlayerEntity>()!;
        RunFrames(3);
        return player;
    }

    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(75)]
    [InlineData(144)]
    public void The_camera_moves_smoothly_at_every_frame_rate(int rate)
    {
        var player = Spawn(new(10, Floor, 10));
        Input.FeedKey(Key.W, true);
        // Half a second of walking brings the player to full speed before the measurement starts.
        RunFrames(rate / 2, 1.0 / rate);
        var eye = player.Local!.camera!.Transform;
        var start = eye.Position;
        for (var frame = 1; frame <= rate * 2; frame++)
        {
            RunFrames(1, 1.0 / rate);
            // Each frame is compared with the first position, so small errors can't add up unseen.
            // At 30 frames per second one frame covers 0.147 cells and at 144 it covers 0.031,
            // both far above the tolerance.
            Assert.Equal(start.Z + 4.4f * frame / rate, eye.Position.Z, 0.003f);
            Assert.InRange(eye.Position.Y - Floor, 1.3f, 1.55f);
        }
    }

    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void The_camera_eases_over_steps_and_follows_the_mouse_at_once(int rate)
    {
        // A layer from z = 14 on that raises the floor by half a cell; two seconds of walking from
        // z = 10 cross its edge.
        for (var x = 0; x < 40; x++)
            for (var z = 14; z < 40; z++)
                Put(x, Ground + 1, z, Stone, 8);
        var player = Spawn(new(10, Floor, 10));
        var eye = player.Local!.camera!.Transform;
        Input.FeedKey(Key.W, true);
        var (before, fastest) = (eye.Position.Y, 0f);
        for (var frame = 0; frame < rate * 2; frame++)
        {
            RunFrames(1, 1.0 / rate);
            // Converts the rise in one frame to cells per second. Jumping the half cell in a
            // single frame would give 15 at rate 30 and 72 at rate 144, both above the limit of 8,
            // while the minimum of 1 proves that the step was climbed.
            fastest = MathF.Max(fastest, (eye.Position.Y - before) * rate);
            before = eye.Position.Y;
        }
        Input.FeedKey(Key.W, false);
        // Two seconds of standing let the eye settle at 1.62 above the raised floor.
        RunFrames(rate * 2, 1.0 / rate);
        Assert.Equal(Floor + 0.5f + 1.62f, eye.Position.Y, 0.001f);
        Assert.InRange(fastest, 1, 8);

        Input.FeedMouse(default, new Vector2(40, 20));
        RunFrames(1, 1.0 / rate);
        // A quarter of a degree per unit of mouse movement: 40 turns by 10, and 20 tilts by -5,
        // which reads as 355.
        Assert.Equal(10, eye.Euler.Y, 0.01f);
        Assert.Equal(355, eye.Euler.X, 0.01f);
    }

    [Fact]
    public void A_teleport_shows_no_intermediate_positions()
    {
        var player = Spawn(new(10, Floor, 10));
        player.Local!.PerformTeleport(new(50, Floor, 50), new Vector2(90, 0));
        for (var frame = 0; frame < 10; frame++)
        {
            RunFrames(1, 1 / 250.0);
            // At 250 frames per second a slide from 10 to 50 would be caught between the two ends.
            Assert.True(player.Transform.Position.X is < 10.01f or > 49.99f, $"Seen at {player.Transform.Position}");
        }
        Assert.Equal(new Vector3(50, Floor, 50), player.Transform.Position, (a, b) => Vector3.Distance(a, b) < 0.001f);
        Assert.Equal(90, player.Local!.camera!.Transform.Euler.Y, 0.01f);
    }
}
