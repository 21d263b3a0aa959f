namespace Tamberlyn.Game;

/// <summary>
/// The steps that take a chunk from nothing to a picture. A step looks whether the chunk needs it; if so, it waits for one of the
/// few places for such work and then runs on a worker.
/// </summary>
public static partial class ChunkGeneration
{
    /// <summary>What a step returns that has nothing to do.</summary>
    public static readonly Task _EmptyTask = Task.CompletedTask;

    /// <summary>Waits on the calling thread, so steps start in the order in which they are asked for.</summary>
    static Task RunStep(Chunk chunk, Action<Chunk> step)
    {
        if (TaskProxy.IsSkipAllThreads)
            return _EmptyTask;
        var work = WorldWork.Current;
        WorldGeneration.semaphore.Wait();
        return TaskProxy.Run(() =>
        {
            try
            {
                if (!work.IsOver)
                    step(chunk);
            }
            finally
            {
                WorldGeneration.semaphore.Release();
            }
        });
    }
}
