using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// Replicates an object's position and rotation. The state authority renders it interpolated between ticks;
/// other peers interpolate between buffered snapshots, with a short delay that absorbs jitter.
/// </summary>
public sealed class NetworkTransform : NetworkBehaviour
{
    const int Kept = 16;
    const float SmallestMove = 1f / 256;

    /// <summary>After this many updates without movement, the pose is sent one last time, reliably.</summary>
    const int StillReports = 3;

    /// <summary>After a longer gap between updates, the snapshot timeline restarts.</summary>
    const double LongestGap = 1;

    readonly (double Time, Vector3 Position, Quaternion Rotation)[] reports = new (double, Vector3, Quaternion)[Kept];
    int count;
    bool isShown;
    byte newestTick;
    double heardAt;
    double interval = 0.1;
    double playback;
    BetweenTicks<Vector3> position = new(Vector3.Lerp);
    BetweenTicks<Quaternion> rotation = new(Quaternion.Slerp);
    Vector3 tickStart;
    Vector3 sentPosition;
    Quaternion sentRotation;
    int still = StillReports;

    /// <summary>A larger distance between two snapshots counts as a teleport and is not interpolated.</summary>
    public float TeleportDistance { get; set; } = 16;

    protected override void Spawned()
    {
        count = 0;
        sentPosition = Transform.Position;
        sentRotation = Transform.Rotation;
    }

    protected override void StateAuthorityChanged()
    {
        count = 0;
        still = 0;
    }

    /// <summary>On the first tick of a frame, replaces the interpolated pose with the simulated one.</summary>
    internal void BeginTick(bool isFirst)
    {
        if (isFirst)
            Put(position.Restore(Transform.LocalPosition), rotation.Restore(Transform.LocalRotation));
        tickStart = Transform.LocalPosition;
        position.Begin(tickStart);
        rotation.Begin(Transform.LocalRotation);
    }

    internal void EndTick()
    {
        if (Vector3.DistanceSquared(tickStart, Transform.LocalPosition) > TeleportDistance * TeleportDistance)
            position.Begin(Transform.LocalPosition);
        position.End(Transform.LocalPosition);
        rotation.End(Transform.LocalRotation);
    }

    protected override void Render()
    {
        if (HasStateAuthority)
            Put(position.Show(Transform.LocalPosition, Runner!.PartOfTick), rotation.Show(Transform.LocalRotation, Runner.PartOfTick));
        else
            PlayBack();
    }

    void PlayBack()
    {
        // Nothing to do once the newest snapshot has been reached.
        if (isShown || count == 0)
            return;
        var newest = reports[count - 1].Time;
        // Play back 1.5 intervals behind, so that there is a snapshot on either side. Small drift is corrected gradually.
        var wanted = newest + (Time.SinceStart - heardAt) - interval * 1.5;
        playback += Time.UnscaledDelta;
        playback = Math.Abs(wanted - playback) > 0.5 ? wanted : playback + (wanted - playback) * Math.Min(1, Time.UnscaledDelta * 4);
        var next = 0;
        while (next < count - 1 && reports[next].Time < playback)
            next++;
        var b = reports[next];
        var a = reports[Math.Max(next - 1, 0)];
        var part = b.Time > a.Time ? (float)Math.Clamp((playback - a.Time) / (b.Time - a.Time), 0, 1) : 1;
        if (Vector3.DistanceSquared(a.Position, b.Position) > TeleportDistance * TeleportDistance)
            part = 1;
        isShown = next == count - 1 && part == 1;
        Transform.Place(Vector3.Lerp(a.Position, b.Position, part), Quaternion.Slerp(a.Rotation, b.Rotation, part));
    }

    /// <summary>Gets the pose to send, if any. <paramref name="isRestPose"/> is true once, after the object has stopped.</summary>
    internal bool Report(int tick, out Place place, out bool isFinal)
    {
        var position = Transform.Position;
        var rotation = Transform.Rotation;
        var moved = Vector3.DistanceSquared(position, sentPosition) > SmallestMove * SmallestMove
            || MathF.Abs(Quaternion.Dot(rotation, sentRotation)) < 0.999999f;
        place = new Place((byte)tick, position, rotation);
        isFinal = false;
        if (moved)
        {
            (sentPosition, sentRotation, still) = (position, rotation, 0);
            return true;
        }
        if (still >= StillReports)
            return false;
        isFinal = ++still == StillReports;
        return true;
    }

    internal void Hear(in Place place, bool isFinal)
    {
        var now = Time.SinceStart;
        double time;
        if (count == 0 || now - heardAt > LongestGap)
        {
            // After a pause, start from the current pose, one interval before this snapshot.
            time = now;
            Keep(now - interval, Transform.Position, Transform.Rotation);
        }
        else
        {
            // Unreliable packets can arrive out of order.
            var ticks = (sbyte)(place.Tick - newestTick);
            if (ticks <= 0 && !isFinal)
                return;
            var gap = Math.Max((int)ticks, 0) * Runner.TickDelta;
            if (gap > 0)
                interval += (Math.Clamp(gap, 0.03, 0.5) - interval) * 0.1;
            time = reports[count - 1].Time + gap;
        }
        Keep(time, place.Position, place.Rotation);
        newestTick = place.Tick;
        heardAt = now;
        isShown = false;
    }

    void Put(Vector3 localPosition, Quaternion localRotation)
    {
        // Setting a value marks the transform and all its children dirty.
        if (Transform.LocalPosition != localPosition)
            Transform.LocalPosition = localPosition;
        if (Transform.LocalRotation != localRotation)
            Transform.LocalRotation = localRotation;
    }

    void Keep(double time, Vector3 position, Quaternion rotation)
    {
        if (count == Kept)
            Array.Copy(reports, 1, reports, 0, --count);
        reports[count++] = (time, position, rotation);
    }
}
