using System.Collections;

namespace Tamberlyn.Engine;

/// <summary>
/// Runs a drive file, across scene changes. A failed step, a logged error or a timeout sets exit code 1.
/// </summary>
public sealed class Driver : Component
{
    // A hung main thread can't quit, so a watchdog timer ends the process this long after the timeout.
    const float WatchdogGraceSeconds = 20;
    DriveFile file = null!;
    DriveLine current = null!;
    Timer? watchdog;
    double deadline;

    public static Driver Start(DriveFile file)
    {
        var holder = new SceneObject("Driver");
        var driver = holder.Add<Driver>();
        Scenes.MakePersistent(holder);
        driver.Begin(file);
        return driver;
    }

    protected override void OnFrame()
    {
        if (Time.RealTimeSeconds > deadline && !App.IsQuitting)
            Fail(current.Error($"not done after {file.TimeoutSeconds} seconds"));
    }

    protected override void OnDestroy() => watchdog?.Dispose();

    void Begin(DriveFile driveFile)
    {
        file = driveFile;
        deadline = Time.RealTimeSeconds + file.TimeoutSeconds;
        watchdog = new Timer(_ => Abort(), null, TimeSpan.FromSeconds(file.TimeoutSeconds + WatchdogGraceSeconds), Timeout.InfiniteTimeSpan);
        App.Quitting += FailOnLoggedErrors;
        StartRoutine(Run());
    }

    IEnumerator Run()
    {
        // The first scene is created at the end of the first frame and drawn in the second.
        yield return null;
        yield return null;
        foreach (var (line, run) in file.Steps)
        {
            current = line;
            var step = run();
            while (Advance(step))
                yield return step.Current;
            if (App.IsQuitting)
                yield break;
        }
        // The file ended without "quit": the game keeps running for the player, with no timeout.
        deadline = double.PositiveInfinity;
        watchdog?.Dispose();
    }

    bool Advance(IEnumerator step)
    {
        try
        {
            return step.MoveNext();
        }
        catch (DriveException error)
        {
            Fail(current.Error(error.Message));
            return false;
        }
    }

    void Fail(DriveException error)
    {
        Log.Error(error.Message);
        StopAllRoutines();
        App.ExitCode = 1;
        App.Quit();
        // The second call forces the quit, even if the game wants to save first.
        App.Quit();
    }

    void FailOnLoggedErrors()
    {
        if (Log.ErrorCount == 0 || App.ExitCode != 0)
            return;
        Console.Error.WriteLine($"{current.Location}: {Log.ErrorCount} errors in the log");
        App.ExitCode = 1;
    }

    void Abort()
    {
        Console.Error.WriteLine($"[Error] {current.Location}: the program hangs");
        Environment.Exit(3);
    }
}
