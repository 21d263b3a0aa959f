using System.Collections;

namespace Tamberlyn.Engine;

/// <summary>
/// A wait instruction that a routine can yield. Routines can also yield null (next frame), a routine, an enumerator, a task or a scene load.
/// Instances are immutable and can be shared between routines.
/// </summary>
public sealed class Wait
{
    Wait(float seconds, bool unscaled, bool endOfFrame, Func<bool>? condition)
    {
        DurationSeconds = seconds;
        IsUnscaled = unscaled;
        IsEndOfFrame = endOfFrame;
        Condition = condition;
    }

    /// <summary>Resumes after the frame has been rendered.</summary>
    public static Wait EndOfFrame { get; } = new(0, false, true, null);

    /// <summary>Seconds of game time.</summary>
    public static Wait Seconds(float seconds) => new(seconds, false, false, null);

    /// <summary>Seconds of <see cref="Time.UnscaledNow"/>, which also pass while the game is paused.</summary>
    public static Wait UnscaledSeconds(float seconds) => new(seconds, true, false, null);

    public static Wait Until(Func<bool> condition) => new(0, false, false, condition);

    internal float DurationSeconds { get; }
    internal bool IsUnscaled { get; }
    internal bool IsEndOfFrame { get; }
    internal Func<bool>? Condition { get; }
}
