namespace Tamberlyn.World;

/// <summary>
/// The steps that generate, light and show a chunk. A generation step checks whether the chunk needs it; if so, it acquires
/// <see cref="WorldGeneration.semaphore"/> and runs on a worker.
/// </summary>
public static partial class ChunkGeneration
{
    /// <summary>Returned by a step that has nothing to do.</summary>
    public static readonly Task _EmptyTask = Task.CompletedTask;

    /// <summary>Blocks the calling thread on the semaphore, so steps start in the order they were requested.</summary>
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
                if (!work.IsCancelled)
                    step(chunk);
            }
            finally
            {
                WorldGeneration.semaphore.Release();
            }
        });
    }
}
