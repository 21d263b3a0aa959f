using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>
/// Runs received changes to the world in the order of their arrival. They wait while the world is loading, and a burst is spread over frames.
/// </summary>
sealed class WorldChangeQueue
{
    static readonly TimeSpan FrameBudget = TimeSpan.FromMilliseconds(5);

    /// <summary>Each step does part of its work and returns true when it is complete.</summary>
    readonly Queue<Func<bool>> steps = [];
    TimeSpan spent;
    bool isRunning;

    public bool IsEmpty => steps.Count == 0;

    public void Add(Func<bool> step)
    {
        steps.Enqueue(step);
        Run();
    }

    /// <summary>Renews the time budget and continues. Call once per frame.</summary>
    public void Update()
    {
        spent = TimeSpan.Zero;
        Run();
    }

    void Run()
    {
        if (isRunning)
            return;
        isRunning = true;
        while (WorldEntity.IsGameReady && spent < FrameBudget && steps.TryPeek(out var step))
        {
            var start = Stopwatch.GetTimestamp();
            if (RunGuarded(step))
                steps.Dequeue();
            spent += Stopwatch.GetElapsedTime(start);
        }
        isRunning = false;
    }

    static bool RunGuarded(Func<bool> step)
    {
        try
        {
            return step();
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return true;
        }
    }
}
