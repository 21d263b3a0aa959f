using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// Replicates an object's position and rotation. The state authority renders it interpolated between ticks;
/// other peers interpolate between buffered snapshots, with a short delay that absorbs jitter.
/// </summary>
public sealed class NetworkTransform : NetworkBehaviour
{
    const int MaxSnapshots = 16;
    const float MinMoveDistance = 1f / 256;

    /// <summary>After this many updates without movement, the pose is sent one last time, reliably.</summary>
    const int UpdatesUntilRest = 3;

    /// <summary>After a longer gap between updates, the snapshot timeline restarts.</summary>
    const double MaxGapSeconds = 1;

    readonly (double Time, Vector3 Position, Quaternion Rotation)[] snapshots = new (double, Vector3, Quaternion)[MaxSnapshots];
    int count;
    bool isPlaybackFinished;
    byte newestTick;
    double lastReceiveTime;
    double averageInterval = 0.1;
    double playbackTime;
    TickInterpolator<Vector3> position = new(Vector3.Lerp);
    TickInterpolator<Quaternion> rotation = new(Quaternion.Slerp);
    Vector3 tickStart;
    Vector3 sentPosition;
    Quaternion sentRotation;
    int unchangedUpdates = UpdatesUntilRest;

    /// <summary>A larger distance between two snapshots counts as a teleport and is not interpolated.</summary>
    public float TeleportDistance { get; set; } = 16;

    /// <summary>On the other peers: where the object is shown instead of the position that its state authority reports. Null to believe everything.</summary>
    public Func<Vector3, Vector3>? Correct { get; set; }

    /// <summary>The number of poses received, for measuring the update rate.</summary>
    internal int ReceivedPoseCount { get; private set; }

    protected override void Spawned()
    {
        sentPosition = Transform.Position;
        sentRotation = Transform.Rotation;
        // Whoever never sends another pose is corrected, too.
        (count, isPlaybackFinished) = (0, false);
        AddSnapshot(Time.RealTimeSeconds, sentPosition, sentRotation);
    }

    protected override void StateAuthorityChanged()
    {
        count = 0;
        unchangedUpdates = 0;
    }

    /// <summary>On the first tick of a frame, replaces the interpolated pose with the simulated one.</summary>
    internal void BeginTick(bool isFirst)
    {
        if (isFirst)
            SetLocalPose(position.Restore(Transform.LocalPosition), rotation.Restore(Transform.LocalRotation));
        tickStart = Transform.LocalPosition;
        position.BeginTick(tickStart);
        rotation.BeginTick(Transform.LocalRotation);
    }

    /// <summary>Moves the object without interpolation, however short the distance. Only the state authority may call it.</summary>
    public void Teleport(Vector3 destination, Quaternion rotation)
    {
        Transform.SetPositionAndRotation(destination, rotation);
        tickStart = Transform.LocalPosition;
        position.BeginTick(tickStart);
        this.rotation.BeginTick(Transform.LocalRotation);
    }

    internal void EndTick()
    {
        if (Vector3.DistanceSquared(tickStart, Transform.LocalPosition) > TeleportDistance * TeleportDistance)
            position.BeginTick(Transform.LocalPosition);
        position.EndTick(Transform.LocalPosition);
        rotation.EndTick(Transform.LocalRotation);
    }

    protected override void Render()
    {
        if (HasStateAuthority)
            SetLocalPose(position.Interpolate(Transform.LocalPosition, Runner!.TickAlpha), rotation.Interpolate(Transform.LocalRotation, Runner.TickAlpha));
        else
            InterpolateSnapshots();
    }

    void InterpolateSnapshots()
    {
        // Nothing to do once the newest snapshot has been reached.
        if (isPlaybackFinished || count == 0)
            return;
        var newest = snapshots[count - 1].Time;
        // Play back 1.5 intervals behind, so that there is a snapshot on either side. Small drift is corrected gradually.
        var targetTime = newest + (Time.RealTimeSeconds - lastReceiveTime) - averageInterval * 1.5;
        playbackTime += Time.UnscaledDelta;
        playbackTime = Math.Abs(targetTime - playbackTime) > 0.5 ? targetTime : playbackTime + (targetTime - playbackTime) * Math.Min(1, Time.UnscaledDelta * 4);
        var next = 0;
        while (next < count - 1 && snapshots[next].Time < playbackTime)
            next++;
        var b = snapshots[next];
        var a = snapshots[Math.Max(next - 1, 0)];
        var alpha = b.Time > a.Time ? (float)Math.Clamp((playbackTime - a.Time) / (b.Time - a.Time), 0, 1) : 1;
        if (Vector3.DistanceSquared(a.Position, b.Position) > TeleportDistance * TeleportDistance)
            alpha = 1;
        var reported = Vector3.Lerp(a.Position, b.Position, alpha);
        var shown = Correct?.Invoke(reported) ?? reported;
        isPlaybackFinished = next == count - 1 && alpha == 1 && shown == reported;
        Transform.SetPositionAndRotation(shown, Quaternion.Slerp(a.Rotation, b.Rotation, alpha));
    }

    /// <summary>Gets the pose to send, if any. <paramref name="isRestPose"/> is true once, after the object has stopped.</summary>
    internal bool TryGetPoseUpdate(int tick, out NetworkPose pose, out bool isRestPose)
    {
        var position = Transform.Position;
        var rotation = Transform.Rotation;
        var moved = Vector3.DistanceSquared(position, sentPosition) > MinMoveDistance * MinMoveDistance
            || MathF.Abs(Quaternion.Dot(rotation, sentRotation)) < 0.999999f;
        pose = new NetworkPose((byte)tick, position, rotation);
        isRestPose = false;
        if (moved)
        {
            (sentPosition, sentRotation, unchangedUpdates) = (position, rotation, 0);
            return true;
        }
        if (unchangedUpdates >= UpdatesUntilRest)
            return false;
        isRestPose = ++unchangedUpdates == UpdatesUntilRest;
        return true;
    }

    internal void ReceivePose(in NetworkPose pose, bool isRestPose)
    {
        var now = Time.RealTimeSeconds;
        double time;
        if (count == 0 || now - lastReceiveTime > MaxGapSeconds)
        {
            // After a pause, start from the current pose, one interval before this snapshot.
            time = now;
            AddSnapshot(now - averageInterval, Transform.Position, Transform.Rotation);
        }
        else
        {
            // Unreliable packets can arrive out of order.
            var ticks = (sbyte)(pose.Tick - newestTick);
            if (ticks <= 0 && !isRestPose)
                return;
            var gap = Math.Max((int)ticks, 0) * Runner.TickDelta;
            if (gap > 0)
                averageInterval += (Math.Clamp(gap, 0.03, 0.5) - averageInterval) * 0.1;
            time = snapshots[count - 1].Time + gap;
        }
        AddSnapshot(time, pose.Position, pose.Rotation);
        ReceivedPoseCount++;
        newestTick = pose.Tick;
        lastReceiveTime = now;
        isPlaybackFinished = false;
    }

    void SetLocalPose(Vector3 localPosition, Quaternion localRotation)
    {
        // Setting a value marks the transform and all its children dirty.
        if (Transform.LocalPosition != localPosition)
            Transform.LocalPosition = localPosition;
        if (Transform.LocalRotation != localRotation)
            Transform.LocalRotation = localRotation;
    }

    void AddSnapshot(double time, Vector3 position, Quaternion rotation)
    {
        if (count == MaxSnapshots)
            Array.Copy(snapshots, 1, snapshots, 0, --count);
        snapshots[count++] = (time, position, rotation);
    }
}
