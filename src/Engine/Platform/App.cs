namespace Tamberlyn.Engine;

/// <summary>The application's lifecycle, window and operating system events.</summary>
public static partial class App
{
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

    /// <summary>Requests to quit. Unless a subscriber cancels, the application exits after this frame.</summary>
    public static void Quit()
    {
        if (IsQuitting)
            return;
        foreach (var handler in Delegate.EnumerateInvocationList(QuitRequested))
            if (!AllowsQuit(handler))
                return;
        IsQuitting = true;
    }

    internal static void NotifyPaused(bool isPaused)
    {
        if (IsPaused == isPaused)
            return;
        IsPaused = isPaused;
        SafeEvent.Raise(Paused, isPaused);
    }

    internal static void NotifyFocus(bool hasFocus) => SafeEvent.Raise(FocusChanged, hasFocus);

    internal static void NotifyLowMemory() => SafeEvent.Raise(LowMemory);

    /// <summary>A subscriber that throws must not keep the application open.</summary>
    static bool AllowsQuit(Func<bool> subscriber)
    {
        try
        {
            return subscriber();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return true;
        }
    }
}
