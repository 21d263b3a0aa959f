using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

public static partial class App
{
    // The first scene is made at the end of the first frame.
    const int FirstPicture = 2;
    static long lastFrame;

    /// <summary>Opens the window, runs frames until the program is asked to end, and cleans up. Answers the exit code.</summary>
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

        // The net below flows that nobody awaits or forgets properly.
        static void LogLostError(object? sender, UnobservedTaskExceptionEventArgs lost) => Log.Exception(lost.Exception);

        // A server is stopped by a signal and has to save first. The second one ends the process at once.
        void QuitOnSignal(PosixSignalContext signal)
        {
            signal.Cancel = !isAsked;
            isAsked = true;
            MainQueue.Post(Quit);
        }
    }

    /// <summary>What the process answers to its starter.</summary>
    public static int ExitCode { get; set; }

    /// <summary>Everything that comes before the first frame. Tests start here and then call <see cref="RunFrame"/>.</summary>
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
            throw new StartException($"the player's data can't be kept in {PersistentPath} ({error.Message})");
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

    /// <summary>One frame, after the real time since the last one or after the given seconds.</summary>
    public static void RunFrame(double? seconds = null)
    {
        var now = Stopwatch.GetTimestamp();
        FrameLoop.Run(seconds ?? Stopwatch.GetElapsedTime(lastFrame, now).TotalSeconds);
        lastFrame = now;
        Window.Present();
        if (Time.Frame == FirstPicture && Window.HasGraphics)
            Log.Info($"First picture {(DateTime.Now - Process.GetCurrentProcess().StartTime).TotalSeconds:0.0} s after the start");
    }

    /// <summary>Tells everybody that the program ends, destroys all scenes and closes the window.</summary>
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

    /// <summary>Sleeps through most of the time that is left of the frame and watches the clock for the rest, since sleep is coarse.</summary>
    static void KeepPace()
    {
        // Not every driver waits for the screen when it is asked to; a little more than its rate never gets in the way of those that do.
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
