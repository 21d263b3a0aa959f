using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// Shows a moving object on every peer where its state authority has it, and smoothly. The authority's own peer draws it between two ticks;
/// the others play back between the last reports, a moment later, whatever the rhythm in which those arrive.
/// </summary>
public sealed class NetworkTransform : NetworkBehaviour
{
    const int Kept = 16;
    const float SmallestMove = 1f / 256;

    /// <summary>So many reports without a move, then the place is sent once more in a way that can't get lost.</summary>
    const int StillReports = 3;

    /// <summary>Seconds without a report after which a movement begins anew.</summary>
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

    /// <summary>A longer way between two reports is a teleport: the object is put there instead of gliding.</summary>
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

    /// <summary>Puts the object back to where it truly is; the first tick of a frame needs that.</summary>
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
        // Once the object stands where the last report had it, it costs nothing.
        if (isShown || count == 0)
            return;
        var newest = reports[count - 1].Time;
        // Late enough to have a report on either side, and never in a hurry: small errors are worked off slowly.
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

    /// <summary>What is to be reported now, if anything. A final report is sent once after the object came to rest.</summary>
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
            // After a rest the object sets out from where it stood, just before this report.
            time = now;
            Keep(now - interval, Transform.Position, Transform.Rotation);
        }
        else
        {
            // Reports can overtake each other.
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
        // Setting a value marks all that hangs on the object as moved.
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
