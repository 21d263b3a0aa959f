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
        var places = WorldGeneration.semaphore;
        places.Wait();
        return WorldWork.Current.Run(() => step(chunk)).ContinueWith(GiveBack, places, TaskContinuationOptions.ExecuteSynchronously).Unwrap();

        static Task GiveBack(Task done, object? places)
        {
            ((SemaphoreSlim)places!).Release();
            return done;
        }
    }
}
