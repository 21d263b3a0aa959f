using System.Globalization;
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The property of a bone that a track animates. In lower case, these are the keys of the file format.</summary>
enum AnimationChannel { Position, Rotation, Scale }

/// <summary>Keyframes of one channel of one bone, interpolated linearly or with a Catmull-Rom spline.</summary>
sealed class AnimationTrack
{
    readonly float[] times;
    readonly Vector3[] values;

    public AnimationTrack(string bone, AnimationChannel channel, DataNode keys, bool isMirrored)
    {
        (Bone, Channel) = (bone, channel);
        var keyframes = keys.Entries.Select(entry => (Time: ReadTime(entry), Value: ReadValue(entry.Value, isMirrored))).OrderBy(static key => key.Time).ToArray();
        if (keyframes.Length == 0)
            throw keys.Error("there are no keys like '0.5: [0, 10, 0]'");
        times = [.. keyframes.Select(static key => key.Time)];
        values = [.. keyframes.Select(static key => key.Value)];
    }

    public string Bone { get; }

    public AnimationChannel Channel { get; }

    /// <summary>Where the track is defined, for error messages.</summary>
    public required DataNode Source { get; init; }

    /// <summary>The fraction of a loop by which the track is delayed.</summary>
    public float Phase { get; init; }

    public bool IsLinear { get; init; }

    public float EndTime => times[^1];

    /// <summary>Evaluates the track. In a looping clip, it continues from the last key back to the first.</summary>
    public Vector3 Sample(float time, float length, bool isLooping)
    {
        if (!isLooping)
            return Evaluate(time, period: 0);
        time -= Phase * length;
        return Evaluate(time - MathF.Floor(time / length) * length, length);
    }

    Vector3 ReadValue(DataNode node, bool isMirrored)
    {
        if (Channel == AnimationChannel.Scale)
            return FigureReader.ReadScale(node);
        var value = DataReader.Read<Vector3>(node);
        if (Channel == AnimationChannel.Rotation)
            return isMirrored ? Mirroring.Euler(value) : value;
        return (isMirrored ? Mirroring.Position(value) : value) / FigureModel.PixelsPerBlock;
    }

    Vector3 Evaluate(float time, float period)
    {
        if (values.Length == 1)
            return values[0];
        var next = 0;
        while (next < times.Length && times[next] <= time)
            next++;
        if (period <= 0 && (next == 0 || next == times.Length))
            return values[Math.Min(next, times.Length - 1)];
        var (a, b) = (GetKey(next - 1, period), GetKey(next, period));
        var t = b.Time > a.Time ? (time - a.Time) / (b.Time - a.Time) : 0;
        return IsLinear ? Vector3.Lerp(a.Value, b.Value, t) : Interpolate(GetKey(next - 2, period), a, b, GetKey(next + 1, period), t);
    }

    /// <summary>Returns a key. An out-of-range index wraps when looping and is clamped otherwise.</summary>
    (float Time, Vector3 Value) GetKey(int index, float period)
    {
        var count = times.Length;
        if (period <= 0)
        {
            index = Math.Clamp(index, 0, count - 1);
            return (times[index], values[index]);
        }
        var cycle = (int)MathF.Floor((float)index / count);
        index -= cycle * count;
        return (times[index] + cycle * period, values[index]);
    }

    /// <summary>Cubic Hermite interpolation from a to b, with tangents taken from the neighboring keys.</summary>
    static Vector3 Interpolate((float Time, Vector3 Value) before, (float Time, Vector3 Value) a, (float Time, Vector3 Value) b, (float Time, Vector3 Value) after, float t)
    {
        var length = b.Time - a.Time;
        var slopeA = Slope(before, b) * length;
        var slopeB = Slope(a, after) * length;
        var (t2, t3) = (t * t, t * t * t);
        return a.Value * (2 * t3 - 3 * t2 + 1) + slopeA * (t3 - 2 * t2 + t) + b.Value * (3 * t2 - 2 * t3) + slopeB * (t3 - t2);
    }

    static Vector3 Slope((float Time, Vector3 Value) from, (float Time, Vector3 Value) to) =>
        to.Time > from.Time ? (to.Value - from.Value) / (to.Time - from.Time) : default;

    static float ReadTime((string Key, DataNode Value) entry) =>
        float.TryParse(entry.Key, NumberStyles.Float, CultureInfo.InvariantCulture, out var time) && time >= 0 ? time : throw entry.Value.Error($"'{entry.Key}' is not a time in seconds");
}
