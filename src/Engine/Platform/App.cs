namespace Tamberlyn.Engine;

/// <summary>The running program: what it is told by the system, and what it asks of it.</summary>
public static partial class App
{
    /// <summary>Seconds that the program may go on after it was asked to end.</summary>
    public const float LongestQuit = 15;

    static readonly List<Func<bool>> quitDelays = [];
    static double quitDeadline;
    static bool isVerticalSync = true;

    /// <summary>True when the window was minimised or the program went to the background, false when it came back.</summary>
    public static event Action<bool>? Paused;

    /// <summary>The window gained (true) or lost the focus.</summary>
    public static event Action<bool>? FocusChanged;

    /// <summary>The player wants to leave. Every listener is asked; one that answers false keeps the program running.</summary>
    public static event Func<bool>? QuitRequested;

    /// <summary>The program ends after this frame.</summary>
    public static event Action? Quitting;

    public static event Action? LowMemory;

    /// <summary>The window; never null, since a stand-in takes its place without a screen.</summary>
    public static IWindow Window { get; private set; } = new NullWindow(1280, 720);

    /// <summary>No window and no drawing.</summary>
    public static bool IsHeadless => !Window.HasGraphics;

    public static bool IsPaused { get; private set; }

    public static bool IsQuitting { get; private set; }

    /// <summary>The folder for the player's saves and settings; any thread may read it.</summary>
    public static string PersistentPath { get; private set; } = Path.Combine(Path.GetTempPath(), "engine-data");

    /// <summary>Frames a second when the screen's refresh doesn't set the pace; 0 is as many as possible.</summary>
    public static int TargetFrameRate { get; set; } = 60;

    /// <summary>Waits for the screen's refresh, so that no frame is torn.</summary>
    public static bool VerticalSync
    {
        get => isVerticalSync;
        set => Window.VerticalSync = isVerticalSync = value;
    }

    /// <summary>
    /// Asks to end the program. When nobody objects it ends after this frame, or as soon as <see cref="DelayQuit"/> allows.
    /// A second call while it waits ends it at once.
    /// </summary>
    public static void Quit()
    {
        if (IsQuitting)
        {
            quitDelays.Clear();
            return;
        }
        foreach (var listener in Delegate.EnumerateInvocationList(QuitRequested))
            if (!Guard(listener, ifFailed: true))
                return;
        IsQuitting = true;
        quitDeadline = Time.SinceStart + LongestQuit;
    }

    /// <summary>Lets frames go on while the work (a save on its way, say) is not done, <see cref="LongestQuit"/> seconds at most.</summary>
    public static void DelayQuit(Func<bool> isBusy) => quitDelays.Add(isBusy);

    internal static void NotifyPaused(bool isPaused)
    {
        if (IsPaused == isPaused)
            return;
        IsPaused = isPaused;
        Notice.Raise(Paused, isPaused);
    }

    internal static void NotifyFocus(bool hasFocus) => Notice.Raise(FocusChanged, hasFocus);

    internal static void NotifyLowMemory() => Notice.Raise(LowMemory);

    static bool IsFinished()
    {
        if (!IsQuitting)
            return false;
        return Time.SinceStart >= quitDeadline || !quitDelays.Exists(static isBusy => Guard(isBusy, ifFailed: false));
    }

    static bool Guard(Func<bool> call, bool ifFailed)
    {
        try
        {
            return call();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return ifFailed;
        }
    }
}
