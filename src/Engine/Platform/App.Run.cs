using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

public static partial class App
{
    // The first scene is loaded at the end of frame 1, so frame 2 is the first to show it.
    const int FirstPicture = 2;
    static long lastFrame;

    /// <summary>Opens the window, runs frames until the application quits, and cleans up. Returns the exit code.</summary>
    public static int Run(EngineOptions options, Action begin)
    {
        Start(options);
        var isAsked = false;
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, QuitOnSignal);
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, QuitOnSignal);
        TaskScheduler.UnobservedTaskException += LogLostError;
        try
        {
            begin();
            while (!IsFinished())
            {
                RunFrame();
                KeepPace();
            }
            return ExitCode;
        }
        finally
        {
            TaskScheduler.UnobservedTaskException -= LogLostError;
            Stop();
        }

        // Safety net for tasks that are neither awaited nor passed to Forget.
        static void LogLostError(object? sender, UnobservedTaskExceptionEventArgs lost) => Log.Exception(lost.Exception);

        // Servers are stopped by a signal and must save first. A second signal terminates the process immediately.
        void QuitOnSignal(PosixSignalContext signal)
        {
            signal.Cancel = !isAsked;
            isAsked = true;
            MainQueue.Post(Quit);
        }
    }

    public static int ExitCode { get; set; }

    /// <summary>Initializes the engine. Tests call this and then <see cref="RunFrame"/> instead of <see cref="Run"/>.</summary>
    public static void Start(EngineOptions options)
    {
        FrameLoop.Reset();
        Reset();
        PersistentPath = options.DataFolder
            ?? Environment.GetEnvironmentVariable($"{options.Name.ToUpperInvariant()}_DATA")
            ?? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), options.Name);
        try
        {
            Directory.CreateDirectory(PersistentPath);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartException($"can't create the data folder {PersistentPath} ({error.Message})");
        }
        Window = options.Headless || options.Driver is not null ? new NullWindow(options.Width, options.Height, options.Driver) : new SdlWindow(options.Name, options.Width, options.Height);
        Window.VerticalSync = isVerticalSync;
        Screen.Resize(Window.Width, Window.Height);
        if (Window.HasGraphics)
        {
            GraphicsFacts.Read(Window);
            Renderer.Start(Window.FindGraphicsCall, Window.Width, Window.Height);
        }
        lastFrame = Stopwatch.GetTimestamp();
    }

    /// <summary>Runs one frame. The time step defaults to the real time since the previous frame.</summary>
    public static void RunFrame(double? seconds = null)
    {
        var now = Stopwatch.GetTimestamp();
        FrameLoop.Run(seconds ?? Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds);
        lastFrame = now;
        Window.Present();
        if (Time.Frame == FirstPicture && Window.HasGraphics)
            Log.Info($"First frame shown {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.0} s after the start");
    }

    /// <summary>Raises <see cref="Quitting"/>, destroys all scenes and closes the window.</summary>
    public static void Stop()
    {
        IsQuitting = true;
        Notice.Raise(Quitting);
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
        quitDelays.Clear();
        IsQuitting = false;
        IsPaused = false;
        ExitCode = 0;
    }

    /// <summary>Sleeps for most of the remaining frame time and spins for the rest, because sleeping is imprecise.</summary>
    static void KeepPace()
    {
        // Some drivers ignore vsync. A cap just above the refresh rate limits those without affecting the others.
        var rate = isVerticalSync && Window.HasGraphics && !IsPaused ? Window.RefreshRate * 1.05f : TargetFrameRate;
        if (rate <= 0)
            return;
        var length = 1.0 / rate;
        while (true)
        {
            var left = length - Stopwatch.GetElapsedTime(lastFrame).TotalSeconds;
            if (left <= 0)
                return;
            if (left > 0.002)
                Thread.Sleep((int)((left - 0.001) * 1000));
            else
                Thread.Yield();
        }
    }
}
