namespace Tamberlyn.Engine;

/// <summary>The application's lifecycle, window and operating system events.</summary>
public static partial class App
{
    /// <summary>The longest that <see cref="DelayQuit"/> can postpone quitting.</summary>
    public const float MaxQuitDelaySeconds = 15;

    static readonly List<Func<bool>> quitDelays = [];
    static double quitDeadline;
    static bool isVerticalSync = true;

    /// <summary>Raised with true when the window is minimised or the application enters the background, and with false when it returns.</summary>
    public static event Action<bool>? Paused;

    /// <summary>The window gained (true) or lost the focus.</summary>
    public static event Action<bool>? FocusChanged;

    /// <summary>Raised by <see cref="Quit"/>. A subscriber can return false to cancel quitting.</summary>
    public static event Func<bool>? QuitRequested;

    /// <summary>Raised after the last frame, before the scenes are destroyed.</summary>
    public static event Action? Quitting;

    public static event Action? LowMemory;

    /// <summary>Never null: headless runs get a <see cref="NullWindow"/>.</summary>
    public static IWindow Window { get; private set; } = new NullWindow(1280, 720);

    /// <summary>True when nothing is rendered.</summary>
    public static bool IsHeadless => !Window.HasGraphics;

    public static bool IsPaused { get; private set; }

    public static bool IsQuitting { get; private set; }

    /// <summary>The folder for the player's saves and settings; any thread may read it.</summary>
    public static string PersistentPath { get; private set; } = Path.Combine(Path.GetTempPath(), "engine-data");

    /// <summary>The frame rate limit when vsync doesn't apply; 0 is unlimited.</summary>
    public static int TargetFrameRate { get; set; } = 60;

    public static bool VerticalSync
    {
        get => isVerticalSync;
        set => Window.VerticalSync = isVerticalSync = value;
    }

    /// <summary>
    /// Requests to quit. Unless a subscriber cancels, the application exits after this frame or as soon as <see cref="DelayQuit"/> allows.
    /// A second call skips the remaining delays.
    /// </summary>
    public static void Quit()
    {
        if (IsQuitting)
        {
            quitDelays.Clear();
            return;
        }
        foreach (var handler in Delegate.EnumerateInvocationList(QuitRequested))
            if (!InvokeGuarded(handler, fallback: true))
                return;
        IsQuitting = true;
        quitDeadline = Time.RealTimeSeconds + MaxQuitDelaySeconds;
    }

    /// <summary>Postpones quitting while the callback returns true (during a save, for example), for up to <see cref="MaxQuitDelaySeconds"/>.</summary>
    public static void DelayQuit(Func<bool> isBusy) => quitDelays.Add(isBusy);

    internal static void NotifyPaused(bool isPaused)
    {
        if (IsPaused == isPaused)
            return;
        IsPaused = isPaused;
        SafeEvent.Raise(Paused, isPaused);
    }

    internal static void NotifyFocus(bool hasFocus) => SafeEvent.Raise(FocusChanged, hasFocus);

    internal static void NotifyLowMemory() => SafeEvent.Raise(LowMemory);

    static bool ShouldExit()
    {
        if (!IsQuitting)
            return false;
        return Time.RealTimeSeconds >= quitDeadline || !quitDelays.Exists(static isBusy => InvokeGuarded(isBusy, fallback: false));
    }

    static bool InvokeGuarded(Func<bool> call, bool fallback)
    {
        try
        {
            return call();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return fallback;
        }
    }
}
