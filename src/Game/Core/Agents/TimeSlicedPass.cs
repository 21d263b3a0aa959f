using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>Updates a list of agents within a time budget. A pass that runs out of time continues where it stopped at the next call.</summary>
/// <param name="update">Returns false for an agent that it skips. An exception is logged and affects no other agent.</param>
public sealed class TimeSlicedPass<T>(IReadOnlyList<T?> agents, double sliceMilliseconds, Func<T, bool> update) where T : Agent
{
    readonly long sliceTicks = (long)(sliceMilliseconds * Stopwatch.Frequency / 1000);
    int index;

    public void Run()
    {
        var deadline = Stopwatch.GetTimestamp() + sliceTicks;
        while (index < agents.Count)
            if (agents[index++] is { } agent && TryUpdate(agent) && index < agents.Count && Stopwatch.GetTimestamp() > deadline)
                return;
        index = 0;
    }

    bool TryUpdate(T agent)
    {
        try
        {
            return update(agent);
        }
        catch (Exception error)
        {
            Log.Exception(error);
            return true;
        }
    }
}
