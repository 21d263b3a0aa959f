using System.Diagnostics;

namespace Tamberlyn.Engine;

/// <summary>The clocks. Values stay the same throughout a frame, so any thread may read them.</summary>
public static class Time
{
    static readonly long start = Stopwatch.GetTimestamp();

    /// <summary>Seconds of game time since the start.</summary>
    public static float Now { get; private set; }

    /// <summary>The game time without the loss of precision that hours of play bring to a float.</summary>
    public static double NowExact { get; private set; }

    /// <summary>Seconds of game time that the last frame took; the length of a physics step inside one.</summary>
    public static float Delta { get; private set; }

    public static float UnscaledDelta { get; private set; }

    /// <summary>Length of a physics step in seconds.</summary>
    public static float PhysicsDelta { get; set; } = 0.02f;

    /// <summary>Speed of game time: 1 is normal, 0 stands still.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>The longest step of game time after a slow frame.</summary>
    public static float LongestDelta { get; set; } = 1f / 3;

    public static int Frame { get; private set; }

    /// <summary>Real seconds since the program started, read anew at each call.</summary>
    public static double SinceStart => Stopwatch.GetElapsedTime(start).TotalSeconds;

    internal static void Advance(double elapsed)
    {
        Frame++;
        UnscaledDelta = (float)elapsed;
        Delta = Math.Min(UnscaledDelta, LongestDelta) * Scale;
        NowExact += Delta;
        Now = (float)NowExact;
    }

    /// <summary>Runs a piece of work in which <see cref="Delta"/> is the length of its own step.</summary>
    internal static void During(float delta, Action work)
    {
        var frame = Delta;
        Delta = delta;
        work();
        Delta = frame;
    }

    internal static void Reset()
    {
        Now = Delta = UnscaledDelta = 0;
        NowExact = 0;
        Frame = 0;
        Scale = 1;
    }
}
