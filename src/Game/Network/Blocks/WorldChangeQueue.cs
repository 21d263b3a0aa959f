namespace Tamberlyn.Game;

/// <summary>
/// Runs received changes to the world in the order of their arrival. They wait while the world is loading, and a burst is spread over frames.
/// On the master, the network addresses of guests share the time, so that nobody waits behind the costly changes of others.
/// </summary>
sealed class WorldChangeQueue(TimeProvider clock)
{
    const double MinMilliseconds = 5, MaxMilliseconds = 50, MillisecondsPerStep = 0.1;

    /// <summary>These come first: a new master may still have to apply what the old one has sent.</summary>
    readonly Queue<Func<bool>> fromMaster = [];

    readonly List<GuestQueue> fromGuests = [];

    /// <summary>The <see cref="GuestQueue.Spent"/> of the address whose step ran last. Whoever had nothing waiting starts from there, so that nobody saves up time by sending nothing.</summary>
    TimeSpan served;

    TimeSpan spent;
    bool isRunning;

    /// <summary>This peer has become the master, and doesn't know yet all that the last one has sent. Its beasts would walk through new walls.</summary>
    public bool IsCatchingUp { get; private set; }

    /// <summary>Call it when this peer becomes the master.</summary>
    public void CatchUp() => IsCatchingUp = fromMaster.Count > 0;

    /// <summary>How much of a frame it may take. The more is waiting, the more, or a guest would see everything minutes late while somebody sends what costs much.</summary>
    TimeSpan Budget => TimeSpan.FromMilliseconds(Math.Min(MinMilliseconds + fromMaster.Count * MillisecondsPerStep, MaxMilliseconds));

    /// <param name="address">Null for what the master sends or does.</param>
    /// <param name="step">Does part of its work in each call and returns true when it is complete.</param>
    public void Add(long? address, Func<bool> step)
    {
        (address is { } guest ? FindSteps(guest) : fromMaster).Enqueue(step);
        Run();
    }

    /// <summary>Renews the time budget and continues. Call once per frame.</summary>
    public void Update()
    {
        spent = TimeSpan.Zero;
        Run();
    }

    Queue<Func<bool>> FindSteps(long address)
    {
        fromGuests.RemoveAll(queue => queue.Steps.Count == 0 && queue.Spent <= served);
        var guest = fromGuests.Find(queue => queue.Address == address);
        if (guest is null)
            fromGuests.Add(guest = new(address) { Spent = served });
        return guest.Steps;
    }

    void Run()
    {
        if (isRunning)
            return;
        isRunning = true;
        while (WorldEntity.IsGameReady && spent < Budget)
        {
            var guest = fromMaster.Count > 0 ? null : FindNext();
            if (guest is null && fromMaster.Count == 0)
                break;
            served = guest?.Spent ?? served;
            var start = clock.GetTimestamp();
            RunFirst(guest?.Steps ?? fromMaster);
            var elapsed = clock.GetElapsedTime(start);
            spent += elapsed;
            guest?.Spent += elapsed;
            IsCatchingUp &= fromMaster.Count > 0;
        }
        isRunning = false;
    }

    GuestQueue? FindNext()
    {
        GuestQueue? next = null;
        foreach (var guest in fromGuests)
            if (guest.Steps.Count > 0 && !(next?.Spent <= guest.Spent))
                next = guest;
        return next;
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

        /// <summary>The time that its steps have taken. Whoever has the least comes next.</summary>
        public TimeSpan Spent;

        public long Address => address;
    }
}
