using System.Diagnostics;

namespace Tamberlyn.Engine;

/// <summary>How much processor time and power a window takes. A minimized one is never drawn.</summary>
public enum Pace
{
    Full,

    /// <summary>Few frames a second, for when nobody needs smooth motion.</summary>
    Resting,

    /// <summary>The same frames, but the screen is drawn only once a second, for when nobody is looking.</summary>
    Still,

    /// <summary>As many frames as possible, few of which are drawn, for when a loading screen hides everything else.</summary>
    Loading,
}

public static partial class App
{
    // Enough for the host of a world to go on serving its guests.
    const int RestingFrameRate = 20;
    const double StillSeconds = 1;
    const double LoadingSeconds = 1 / 30.0;

    // A software renderer shows each frame when the next one is drawn.
    const int FramesPerWindowEvent = 2;

    static long lastDrawnTimestamp;
    static int dueFrames;

    /// <summary>Any input or other event of the window ends the wait for the next frame, which is then drawn.</summary>
    public static Pace Pace { get; set; }

    /// <summary>Whether this frame is drawn and shown.</summary>
    internal static bool IsFrameDrawn { get; private set; } = true;

    /// <summary>Called just before drawing, because the frame's own callbacks may have changed the pace.</summary>
    internal static void DecideDrawing()
    {
        var interval = Pace switch { Pace.Still => StillSeconds, Pace.Loading => LoadingSeconds, _ => 0 };
        IsFrameDrawn = !IsPaused && (dueFrames > 0 || Stopwatch.GetElapsedTime(lastDrawnTimestamp).TotalSeconds >= interval);
        if (!IsFrameDrawn)
            return;
        lastDrawnTimestamp = Stopwatch.GetTimestamp();
        dueFrames = Math.Max(dueFrames - 1, 0);
    }

    static void LimitFrameRate()
    {
        var isResting = Window.HasGraphics && (IsPaused || Pace is Pace.Resting or Pace.Still);
        // Some drivers ignore vsync. A cap just above the refresh rate limits those without affecting the others.
        var rate = isResting ? RestingFrameRate : isVerticalSync && Window.HasGraphics ? Window.RefreshRate * 1.05f : TargetFrameRate;
        if (rate <= 0)
            return;
        if (isResting)
            dueFrames = Window.WaitForEvent(GetRemainingSeconds(rate)) ? FramesPerWindowEvent : dueFrames;
        else if (Pace is Pace.Loading && Window.HasGraphics)
            Thread.Sleep(1);
        else if (IsHeadless)
            // Nobody sees uneven frames, and servers share their machine.
            Thread.Sleep((int)Math.Ceiling(Math.Max(GetRemainingSeconds(rate), 0) * 1000));
        else
            Sleep(rate);
    }

    /// <summary>Sleeps for most of the remaining frame time and spins for the rest, because sleeping is imprecise.</summary>
    static void Sleep(float rate)
    {
        while (GetRemainingSeconds(rate) is > 0 and var seconds)
            if (seconds > 0.002)
                Thread.Sleep((int)((seconds - 0.001) * 1000));
            else
                Thread.Yield();
    }

    static double GetRemainingSeconds(float rate) => 1 / rate - Stopwatch.GetElapsedTime(lastFrameTimestamp).TotalSeconds;
}
