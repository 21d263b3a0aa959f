using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>The time spent in one profiled section in each of the last 100 frames. Measurements within a frame are summed.</summary>
public sealed class DiagnosticData(int id)
{
    const double TicksPerMillisecond = TimeSpan.TicksPerMillisecond;
    readonly long[] values = new long[100];
    readonly Stopwatch stopwatch = new();
    int lastTick;

    /// <summary>The number of the current frame.</summary>
    public int tick;

    public int Id { get; } = id;

    /// <summary>The ring buffer index that was written last.</summary>
    public int Index { get; private set; }

    public void Begin() => stopwatch.Restart();

    public void End()
    {
        stopwatch.Stop();
        if (lastTick != tick)
        {
            lastTick = tick;
            Index = (Index + 1) % values.Length;
            values[Index] = 0;
        }
        values[Index] += stopwatch.Elapsed.Ticks;
    }

    public float GetAverageMS() => (float)(values.Sum() / (values.Length * TicksPerMillisecond));

    public float GetMaxMS() => (float)(values.Max() / TicksPerMillisecond);
}
