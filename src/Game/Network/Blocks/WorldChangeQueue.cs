using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>
/// Runs received changes to the world in the order of their arrival. They wait while the world is loading, and a burst is spread over frames.
/// On the master, the network addresses of guests share the time, so that nobody waits behind the costly changes of others.
/// </summary>
sealed class WorldChangeQueue
{
    static readonly TimeSpan FrameBudget = TimeSpan.FromMilliseconds(5);

    /// <summary>These come first: a new master may still have to apply what the old one has sent.</summary>
    readonly Queue<Func<bool>> fromMaster = [];

    readonly List<GuestQueue> fromGuests = [];
    TimeSpan spent;
    bool isRunning;

    /// <param name="address">Null for what the master sends or does.</param>
    /// <param name="step">Does part of its work in each call and returns true when it is complete.</param>
    public void Add(long? address, Func<bool> step)
    {
        (address is { } guest ? FindQueue(guest).Steps : fromMaster).Enqueue(step);
        Run();
    }

    /// <summary>Renews the time budget and continues. Call once per frame.</summary>
    public void Update()
    {
        spent = TimeSpan.Zero;
        Run();
    }

    GuestQueue FindQueue(long address)
    {
        var queue = fromGuests.Find(guest => guest.Address == address);
        if (queue is null)
            fromGuests.Add(queue = new(address) { Spent = fromGuests.MinBy(static guest => guest.Spent)?.Spent ?? default });
        return queue;
    }

    void Run()
    {
        if (isRunning)
            return;
        isRunning = true;
        while (WorldEntity.IsGameReady && spent < FrameBudget && (fromMaster.Count > 0 || fromGuests.Count > 0))
        {
            var start = Stopwatch.GetTimestamp();
            var guest = fromMaster.Count > 0 ? null : fromGuests.MinBy(static guest => guest.Spent);
            RunFirst(guest?.Steps ?? fromMaster);
            var elapsed = Stopwatch.GetElapsedTime(start);
            spent += elapsed;
            guest?.Spent += elapsed;
            if (guest is { Steps.Count: 0 })
                fromGuests.Remove(guest);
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

    /// <summary>What the guests of one address have sent.</summary>
    sealed class GuestQueue(long address)
    {
        public readonly Queue<Func<bool>> Steps = [];

        /// <summary>The time that its steps have taken; at first, that of the address with the least.</summary>
        public TimeSpan Spent;

        public long Address => address;
    }
}
