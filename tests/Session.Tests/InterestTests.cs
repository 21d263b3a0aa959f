/*
 * Places walkers along the x axis as the players' avatars and compares what reaches each peer:
 * calls made near a point, and voice from the nearest speakers. Further tests cover the voice rate
 * limit, the size and precision of poses encoded relative to an avatar, and the correction of an
 * object that stands still. Results are collected in the walkers' event lists or in a
 * VoiceRecorder while Peers runs the frames.
 */
using System.Numerics;
using Tamberlyn.Engine;
using Tamberlyn.Session.Player;

namespace Tamberlyn.Session.Tests;

/// <summary>What a player receives depends on the position of its avatar.</summary>
public sealed class InterestTests : RelayTest
{
    [Fact]
    public void Nearby_calls_reach_only_the_players_in_range()
    {
        var all = Peers.StartSession(3);
        var walker = SpawnWalker(all[0], all);
        SpawnWalker(all[1], all, x: 19);
        SpawnWalker(all[2], all, x: 100);
        walker.Stomp();
        // The avatars stand at 0, 19 and 100. The stomp at 0 reaches the first two, while bang and
        // ring at 90 are 10 away from the third but 71 and 90 from the others.
        Walker.Bang(all[0], new Vector3(90, 0, 0), walker);
        Walker.Ring(all[0], new Vector3Int(90, 0, 0), walker);
        Synchronize(walker, all);

        // Skips the first entry of each log, which records the spawn and not a call.
        Assert.Equal(["stomp", "stomp", "bang ring"], all.Select(player => string.Join(' ', Copy(player, walker).Events.Skip(1))));
    }

    [Fact]
    public void A_listener_receives_the_nearest_speakers_in_range()
    {
        // Ids count from 1, so players 3, 5, 6 and 4 are nearest to the listener at 0, with
        // distances of 5, 10, 20 and 40. Player 2 at 50 loses to them, and player 7 at 200 hears
        // nobody.
        float[] positions = [0, 50, 5, 40, 10, 20, 200];
        var all = Peers.StartSession(positions.Length);
        foreach (var (player, x) in all.Zip(positions))
            SpawnWalker(player, all, x);
        var (listener, distant) = (new VoiceRecorder(all[0]), new VoiceRecorder(all[^1]));

        // Until everyone has spoken, and again after a pause, a farther speaker can be among the nearest.
        Peers.RunUntil(() =>
        {
            foreach (var player in all)
                player.SendVoice([(byte)player.LocalPlayer.Id]);
            return listener.Frames.Count > 100 && listener.Frames.TakeLast(60).Select(static frame => frame.Speaker).Distinct().Order().SequenceEqual([3, 4, 5, 6]);
        });

        Assert.All(listener.Frames, static frame => Assert.Equal(frame.Speaker, frame.FirstByte));
        Assert.Empty(distant.Frames);
    }

    [Fact]
    public void Voice_beyond_the_rate_is_dropped_without_a_disconnect()
    {
        var all = Peers.StartSession(2);
        SpawnWalker(all[0], all);
        var walker = SpawnWalker(all[1], all);
        var listener = new VoiceRecorder(all[0]);
        // All 300 frames are sent before the peers run again, so they arrive as one burst; at most
        // half may get through.
        for (var i = 0; i < 300; i++)
            all[1].SendVoice(new byte[100]);
        Peers.RunUntil(() => listener.Frames.Count > 0);
        // Passes only if the sender is still connected after the burst.
        Synchronize(walker, all);

        Assert.InRange(listener.Frames.Count, 1, 150);
    }

    /// <summary>
    /// The sizes show which form the encoder picks: 9 bytes for an x offset of 3.3 or -127.9
    /// without pitch, 14 once the offset reaches -128, and 18 for 9000 with a pitch.
    /// </summary>
    [Theory]
    [InlineData(3.3f, 0.5f, 0, 9)]
    [InlineData(-127.9f, -5, 0, 9)]
    [InlineData(-128, 6.28f, 0, 14)]
    [InlineData(9000, 3.14f, 0.3f, 18)]
    public void Poses_survive_the_encoding_relative_to_the_avatar(float offset, float yaw, float pitch, int size)
    {
        var origin = new Vector3(500, 60, -20);
        var pose = new NetworkPose(7, origin + new Vector3(offset, 1, -2), Quaternion.CreateFromYawPitchRoll(yaw, pitch, 0));
        var writer = new WireWriter();
        pose.WriteRelative(writer, origin);
        var reader = new WireReader(writer.Written);
        var decoded = NetworkPose.ReadRelative(ref reader, origin);

        Assert.Equal(size, writer.Length);
        Assert.InRange(Vector3.Distance(pose.Position, decoded.Position), 0, 0.005f);
        // A quaternion and its negative are the same rotation, so the absolute dot product is
        // compared, which is 1 for equal rotations.
        Assert.InRange(MathF.Abs(Quaternion.Dot(pose.Rotation, decoded.Rotation)), 0.99999f, 1.00001f);
    }

    [Fact]
    public void An_object_that_never_moves_is_corrected_too()
    {
        Template.Register("Prefabs/Ghost", static () =>
        {
            var instance = new SceneObject("Ghost");
            instance.Add<NetworkObject>();
            instance.Add<NetworkTransform>().Correct = static _ => Vector3.One;
            return instance;
        });
        var all = Peers.StartSession(2);
        var id = all[0].Spawn("Prefabs/Ghost", default, Quaternion.Identity)!.Id;
        // The wait is the check. Until the object arrives, Find returns null, which doesn't equal
        // the vector, so the wait goes on.
        Peers.RunUntil(() => all[1].Find(id)?.Transform.Position == Vector3.One);
    }

    sealed class VoiceRecorder : IRunnerListener
    {
        public VoiceRecorder(Runner runner) => runner.AddListener(this);

        public List<(int Speaker, int FirstByte)> Frames { get; } = [];

        /// <summary>
        /// A span can't be kept in a list, so the first byte is copied out. An empty frame would
        /// throw here.
        /// </summary>
        public void OnVoice(Runner runner, PlayerRef speaker, ushort sequence, ReadOnlySpan<byte> frame) => Frames.Add((speaker.Id, frame[0]));
    }
}
