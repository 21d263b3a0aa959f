using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>How long one thing took in each of the last hundred frames. What is measured several times in a frame adds up.</summary>
public sealed class DiagnosticData(int id)
{
    const double TicksPerMillisecond = TimeSpan.TicksPerMillisecond;
    readonly long[] values = new long[100];
    readonly Stopwatch stopwatch = new();
    int lastTick;

    /// <summary>The number of the current frame.</summary>
    public int tick;

    public int Id { get; } = id;

    /// <summary>The place that was written last.</summary>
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
