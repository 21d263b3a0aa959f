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
    DriveRun run = null!;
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
            Fail(run.DescribeTimeout(file.TimeoutSeconds));
    }

    protected override void OnDestroy() => watchdog?.Dispose();

    void Begin(DriveFile driveFile)
    {
        file = driveFile;
        run = new DriveRun(file, static (line, text) => Log.Info($"{line.Location}: {line}: {text}"));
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
        yield return run.Execute();
        if (run.Error is { } error)
            Fail(error);
        if (App.IsQuitting)
            yield break;
        // The file ended without "quit": the game keeps running for the player, with no timeout.
        deadline = double.PositiveInfinity;
        watchdog?.Dispose();
    }

    void Fail(string message)
    {
        Log.Error(message);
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
        Console.Error.WriteLine($"{run.Location}: {Log.ErrorCount} errors in the log");
        App.ExitCode = 1;
    }

    void Abort()
    {
        Console.Error.WriteLine($"[Error] {run.Location}: the program hangs");
        Environment.Exit(3);
    }
}
