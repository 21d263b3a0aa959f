using System.Diagnostics;

// The engine is static, so all tests of a project share one collection and run one at a time.
[assembly: CollectionBehavior(CollectionBehavior.CollectionPerAssembly)]

namespace Tamberlyn.Common.Tests;

/// <summary>A fresh engine without a window for each test, with its own data folder and frames of a sixtieth of a second.</summary>
public abstract class CommonTest
{
    /// <summary>No wait fails after fewer frames, so that a loaded machine gets longer.</summary>
    const int MinFrames = 3000;

    static readonly string folders = Directory.CreateTempSubdirectory("tamberlyn-tests").FullName;
    static SynchronizationContext? mainContext;
    static int count;

    static CommonTest() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(folders, recursive: true);

    protected CommonTest()
    {
        PlayerPrefs.Close();
        App.Start(new EngineOptions { Name = "Tamberlyn", Headless = true, DataFolder = Path.Combine(folders, $"{++count}") });
        mainContext = SynchronizationContext.Current;
        TimeoutSeconds = 30;
        LogGuard.Reset();
    }

    /// <summary>Real time after which a wait fails.</summary>
    protected static double TimeoutSeconds { get; set; }

    protected static void RunFrames(int count = 1, double seconds = 1 / 60.0)
    {
        UseMainContext();
        for (var i = 0; i < count; i++)
            FrameLoop.Run(seconds);
    }

    /// <summary>Starts an async method on the main thread. It continues while frames run.</summary>
    protected static void Begin(Func<Task> flow)
    {
        UseMainContext();
        flow().Forget();
    }

    /// <summary>
    /// Must be called before async work is started outside of a frame. The test runner's own synchronization context would wait for ever
    /// for work that is still pending when the test ends.
    /// </summary>
    protected static void UseMainContext() => SynchronizationContext.SetSynchronizationContext(mainContext);

    /// <summary>Runs frames until work on other threads has had its effect.</summary>
    protected static void RunUntil(Func<bool> condition, Func<string>? describeTimeout = null)
    {
        var start = Stopwatch.GetTimestamp();
        for (var frames = 0; !condition(); frames++)
        {
            if (frames > MinFrames && Stopwatch.GetElapsedTime(start).TotalSeconds > TimeoutSeconds)
                Assert.Fail(describeTimeout?.Invoke() ?? $"The condition is still false after {TimeoutSeconds} seconds");
            RunFrames();
            Thread.Sleep(1);
        }
    }

    /// <inheritdoc cref="LogGuard.Capture"/>
    protected static List<string> Logged(Action work) => LogGuard.Capture(work);
}
