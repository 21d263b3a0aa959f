using System.Diagnostics;

namespace Tamberlyn.Engine;

/// <summary>Game time and real time. Game time advances once per frame; any thread may read it.</summary>
public static class Time
{
    static readonly long startTimestamp = Stopwatch.GetTimestamp();

    /// <summary>Seconds of game time since the start.</summary>
    public static float Now { get; private set; }

    /// <summary><see cref="Now"/> in double precision. A float gets too coarse after hours of play.</summary>
    public static double NowExact { get; private set; }

    /// <summary>Seconds of game time since the previous frame. During a physics step, the length of that step.</summary>
    public static float Delta { get; private set; }

    /// <summary>Like <see cref="Now"/>, but goes on while the game is paused. For interfaces and whatever else is not part of the world.</summary>
    public static float UnscaledNow { get; private set; }

    /// <inheritdoc cref="UnscaledNow"/>
    public static double UnscaledNowExact { get; private set; }

    /// <inheritdoc cref="UnscaledNow"/>
    public static float UnscaledDelta { get; private set; }

    /// <summary>Length of a physics step in seconds.</summary>
    public static float PhysicsDelta { get; set; } = 0.02f;

    /// <summary>Speed of game time: 1 is normal, 0 is paused.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Limits how far scaled and unscaled time advance after a slow frame.</summary>
    public static float MaxDeltaSeconds { get; set; } = 1f / 3;

    public static int Frame { get; private set; }

    /// <summary>Real time since the program started. Unlike game time, it keeps advancing during a frame.</summary>
    public static double RealTimeSeconds => Stopwatch.GetElapsedTime(startTimestamp).TotalSeconds;

    internal static void Advance(double elapsedSeconds)
    {
        Frame++;
        UnscaledDelta = Math.Min((float)elapsedSeconds, MaxDeltaSeconds);
        Delta = UnscaledDelta * Scale;
        UnscaledNowExact += UnscaledDelta;
        UnscaledNow = (float)UnscaledNowExact;
        NowExact += Delta;
        Now = (float)NowExact;
    }

    /// <summary>Runs the action with <see cref="Delta"/> temporarily set to the given value.</summary>
    internal static void RunWithDelta(float delta, Action action)
    {
        var frameDelta = Delta;
        Delta = delta;
        action();
        Delta = frameDelta;
    }

    internal static void Reset()
    {
        Now = Delta = UnscaledNow = UnscaledDelta = 0;
        NowExact = UnscaledNowExact = 0;
        Frame = 0;
        Scale = 1;
    }
}
