using System.Collections;

namespace Tamberlyn.Engine;

/// <summary>
/// What a routine can yield, besides null (the next frame), another routine or enumerator, a task and a scene load.
/// A wait holds no state, so one object may serve many routines.
/// </summary>
public sealed class Wait
{
    Wait(float seconds, bool real, bool endOfFrame, Func<bool>? condition)
    {
        Length = seconds;
        IsReal = real;
        IsEndOfFrame = endOfFrame;
        Condition = condition;
    }

    /// <summary>Resumes after the frame has been drawn.</summary>
    public static Wait EndOfFrame { get; } = new(0, false, true, null);

    /// <summary>Seconds of game time.</summary>
    public static Wait Seconds(float seconds) => new(seconds, false, false, null);

    /// <summary>Seconds of real time, whatever the speed of the game.</summary>
    public static Wait RealSeconds(float seconds) => new(seconds, true, false, null);

    public static Wait Until(Func<bool> condition) => new(0, false, false, condition);

    internal float Length { get; }
    internal bool IsReal { get; }
    internal bool IsEndOfFrame { get; }
    internal Func<bool>? Condition { get; }
}
