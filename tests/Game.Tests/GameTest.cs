using System.Diagnostics;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Tamberlyn.Game.Tests;

/// <summary>A fresh engine without a window for each test, with its own data folder and frames of a sixtieth of a second.</summary>
public abstract class GameTest
{
    static readonly string folders = Directory.CreateTempSubdirectory("tamberlyn-tests").FullName;
    static SynchronizationContext? mainContext;
    static int count;

    static GameTest() => AppDomain.CurrentDomain.ProcessExit += static (_, _) => Directory.Delete(folders, recursive: true);

    protected GameTest()
    {
        PlayerPrefs.Close();
        App.Start(new EngineOptions { Name = "Tamberlyn", Headless = true, DataFolder = Path.Combine(folders, $"{++count}") });
        mainContext = SynchronizationContext.Current;
    }

    protected static void RunFrames(int count = 1, double seconds = 1 / 60.0)
    {
        UseMainContext();
        for (var i = 0; i < count; i++)
            FrameLoop.Run(seconds);
    }

    /// <summary>Starts a flow of the main thread that goes on while frames run.</summary>
    protected static void Begin(Func<Task> flow)
    {
        UseMainContext();
        flow().Forget();
    }

    /// <summary>
    /// Needed before work that goes on over frames or threads is started outside of a frame: the test runner has a context of its own in place,
    /// which waits for ever for what is still on its way when the test ends.
    /// </summary>
    protected static void UseMainContext() => SynchronizationContext.SetSynchronizationContext(mainContext);

    /// <summary>Runs frames until work on other threads has had its effect.</summary>
    protected static void RunUntil(Func<bool> condition)
    {
        var start = Stopwatch.GetTimestamp();
        while (!condition())
        {
            Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds < 30, "It never happened");
            RunFrames();
            Thread.Sleep(1);
        }
    }

    /// <summary>What goes to the log while the work runs.</summary>
    protected static List<string> Logged(Action work)
    {
        var lines = new List<string>();
        void Keep(string text, string trace, LogKind kind) => lines.Add(text);
        Engine.Log.WrittenAnyThread += Keep;
        try
        {
            work();
        }
        finally
        {
            Engine.Log.WrittenAnyThread -= Keep;
        }
        return lines;
    }
}
