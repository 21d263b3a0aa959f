using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>
/// Runs received changes to the world in the order of their arrival. They wait while the world is loading, and a burst is spread over frames.
/// On the master, the network addresses of guests take turns, so that nobody waits behind the costly changes of others.
/// </summary>
sealed class WorldChangeQueue
{
    static readonly TimeSpan FrameBudget = TimeSpan.FromMilliseconds(5);

    /// <summary>These come first: a new master may still have to apply what the old one has sent.</summary>
    readonly Queue<Func<bool>> fromMaster = [];

    readonly Queue<(long Address, Queue<Func<bool>> Steps)> fromGuests = [];
    TimeSpan spent;
    bool isRunning;

    /// <param name="address">Null for what the master sends or does.</param>
    /// <param name="step">Does part of its work in each call and returns true when it is complete.</param>
    public void Add(long? address, Func<bool> step)
    {
        var steps = address is null ? fromMaster : fromGuests.FirstOrDefault(guest => guest.Address == address).Steps;
        if (steps is null)
            fromGuests.Enqueue((address!.Value, steps = []));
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
        while (WorldEntity.IsGameReady && spent < FrameBudget && (fromMaster.Count > 0 || fromGuests.Count > 0))
        {
            var start = Stopwatch.GetTimestamp();
            if (fromMaster.Count > 0)
                RunFirst(fromMaster);
            else
            {
                RunFirst(fromGuests.Peek().Steps);
                if (fromGuests.Dequeue() is { Steps.Count: > 0 } guest)
                    fromGuests.Enqueue(guest);
            }
            spent += Stopwatch.GetElapsedTime(start);
        }
        isRunning = false;
    }

    static void RunFirst(Queue<Func<bool>> steps)
    {
        var isComplete = true;
        try
        {
            isComplete = steps.Peek()();
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
        if (isComplete)
            steps.Dequeue();
    }
}
