using System.Diagnostics;

[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace Tamberlyn.Game.Tests;

/// <summary>A fresh engine for each test, with frames of a sixtieth of a second.</summary>
public abstract class GameTest
{
    protected GameTest() => FrameLoop.Reset();

    protected static void RunFrames(int count = 1, double seconds = 1 / 60.0)
    {
        for (var i = 0; i < count; i++)
            FrameLoop.Run(seconds);
    }

    /// <summary>Runs frames until work on other threads has had its effect.</summary>
    protected static void RunUntil(Func<bool> condition)
    {
        var start = Stopwatch.GetTimestamp();
        while (!condition())
        {
            Assert.True(Stopwatch.GetElapsedTime(start).TotalSeconds < 10, "It never happened");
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
