using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

public static partial class App
{
    // The first scene is loaded at the end of frame 1, so frame 2 is the first to show it.
    const int FirstVisibleFrame = 2;
    static long lastFrameTimestamp;
    static bool isInFrame;

    /// <summary>Opens the window, runs frames until the application quits, and cleans up. Returns the exit code.</summary>
    public static int Run(EngineOptions options, Action onStarted)
    {
        using var dataFolderLock = DataFolderLock.Acquire(CreateDataFolder(options));
        Start(options);
        var wasSignaled = false;
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitOnSignal);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitOnSignal);
        using var hangup = PosixSignalRegistration.Create(PosixSignal.SIGHUP, QuitOnSignal);
        using var sessionEnd = OperatingSystem.IsWindows() ? new WindowsSessionEnd() : null;
        TaskScheduler.UnobservedTaskException += LogUnobservedException;
        try
        {
            onStarted();
            RunUntilQuit();
        }
        finally
        {
            TaskScheduler.UnobservedTaskException -= LogUnobservedException;
            Stop();
        }
        // Subscribers of Quitting can still change it.
        return ExitCode;

        // Safety net for tasks that are neither awaited nor passed to Forget.
        static void LogUnobservedException(object? sender, UnobservedTaskExceptionEventArgs args) => Log.Exception(args.Exception);

        // Servers are stopped by a signal and must save first. A second signal terminates the process immediately, unless it is SIGHUP: a
        // terminal that closes can send several, and the player can't have meant them.
        void QuitOnSignal(PosixSignalContext context)
        {
            context.Cancel = !wasSignaled || context.Signal == PosixSignal.SIGHUP;
            wasSignaled |= context.Signal != PosixSignal.SIGHUP;
            MainThreadQueue.Post(Quit);
            // Windows ends the process as soon as the handler of a closed console returns.
            if (OperatingSystem.IsWindows() && context.Signal == PosixSignal.SIGHUP)
                Thread.Sleep(Timeout.Infinite);
        }
    }

    public static int ExitCode { get; set; }

    /// <summary>The folder that becomes <see cref="PersistentPath"/>. Can be called without starting the engine.</summary>
    public static string ResolveDataFolder(EngineOptions options) => options.DataFolder
        ?? Environment.GetEnvironmentVariable($"{options.Name.ToUpperInvariant()}_DATA")
        ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), options.Name);

    /// <summary>Shows a message box without needing a window, and waits until it is closed. Does nothing if there is no display.</summary>
    public static void ShowError(string title, string message) => SdlWindow.ShowError(title, message);

    static void RunUntilQuit()
    {
        while (!IsQuitting)
        {
            RunFrame();
            LimitFrameRate();
        }
    }

    static string CreateDataFolder(EngineOptions options)
    {
        var folder = ResolveDataFolder(options);
        try
        {
            Directory.CreateDirectory(folder);
            return folder;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartupException($"can't create the data folder {folder} ({error.Message})");
        }
    }

    /// <summary>Initializes the engine. Tests call this and then <see cref="RunFrame"/> instead of <see cref="Run"/>.</summary>
    public static void Start(EngineOptions options)
    {
        FrameLoop.Reset();
        Reset();
        PersistentPath = CreateDataFolder(options);
        Window = options.Headless || options.GlLoader is not null ? new NullWindow(options.Width, options.Height, options.GlLoader) : new SdlWindow(options.Name, options.Width, options.Height, options.GetSampleCount?.Invoke() ?? 0);
        Window.VerticalSync = isVerticalSync;
        if (Assets.FindFile(options.Icon, ".png") is { } icon)
            Window.SetIcon(icon);
        Screen.Resize(Window.Width, Window.Height);
        if (Window.HasGraphics)
        {
            GpuInfo.Read(Window);
            if (!SystemInfo.HasGpu)
                Window.DelayPresenting();
            Renderer.Start(Window.GetGlProcAddress, Window.Width, Window.Height);
        }
        lastFrameTimestamp = Stopwatch.GetTimestamp();
    }

    /// <summary>Runs one frame. The time step defaults to the real time since the previous frame.</summary>
    public static void RunFrame(double? seconds = null)
    {
        Window.PollEvents();
        RunPolledFrame(seconds);
    }

    /// <summary>Runs a frame from within the window's event polling, for a system that doesn't return from there while the player drags the window.</summary>
    internal static void RunFrameInEvent()
    {
        if (!isInFrame && !IsQuitting)
            RunPolledFrame();
    }

    static void RunPolledFrame(double? seconds = null)
    {
        isInFrame = true;
        var now = Stopwatch.GetTimestamp();
        FrameLoop.Run(seconds ?? Stopwatch.GetElapsedTime(lastFrameTimestamp, now).TotalSeconds);
        lastFrameTimestamp = now;
        if (IsFrameDrawn)
            Window.Present();
        FrameGarbageCollector.Update();
        if (Time.Frame == FirstVisibleFrame && Window.HasGraphics)
            Log.Info($"First frame shown {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.0} s after the start");
        isInFrame = false;
    }

    /// <summary>
    /// Saves and ends the process, because without a display nobody can go on playing. Called on the main thread, between two frames or in the
    /// middle of one, by the library that has lost the display.
    /// </summary>
    [DoesNotReturn]
    internal static void EndWithoutDisplay()
    {
        Log.Warning("The display is gone; the game saves and ends");
        Window = new NullWindow(Window.Width, Window.Height);
        Renderer.Abandon();
        Quit();
        RunUntilQuit();
        Stop();
        Environment.Exit(ExitCode);
    }

    /// <summary>Raises <see cref="Quitting"/>, destroys all scenes and closes the window.</summary>
    public static void Stop()
    {
        IsQuitting = true;
        SafeEvent.Raise(Quitting);
        // The display can be lost while the window closes, which leads here again.
        Quitting = null;
        FrameLoop.Reset();
        Sound.Close();
        Renderer.Stop();
        Window.Dispose();
        Window = new NullWindow(Window.Width, Window.Height);
    }

    static void Reset()
    {
        Input.Reset();
        Paused = null;
        FocusChanged = null;
        QuitRequested = null;
        Quitting = null;
        LowMemory = null;
        IsQuitting = false;
        IsPaused = false;
        Pace = Pace.Full;
        IsFrameDrawn = true;
        isInFrame = false;
        ExitCode = 0;
    }
}
