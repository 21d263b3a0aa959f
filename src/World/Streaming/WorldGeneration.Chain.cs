namespace Tamberlyn.World;

/// <summary>Runs a batch of chunks through all generation steps on workers. Each step finishes for the whole batch before the next starts.</summary>
public static partial class WorldGeneration
{
    /// <summary>Light normally converges in one round; more are needed only if blocks change meanwhile.</summary>
    const int MaxLightRounds = 16;

    /// <summary>Chunks whose player edits are reapplied in this pass, in case a neighbor's trees or structures overwrote them.</summary>
    static readonly List<Chunk> chunksToFixTree = [];

    [ModuleInitializer]
    internal static void ResetChainOnWorldEnd() => WorldLifetime.Ended += static () => chunksToFixTree.Clear();

    internal static async Task RunGenerationChain(List<Chunk> range, bool isHost)
    {
        await CreateBlocks(range);
        if (isHost)
        {
            await RunStepForAll(range, ChunkGeneration.CreateOrLoadCreatureDataTask);
            await RunStepForAll(range, ChunkGeneration.CreateCreatureDataAgressiveTask);
            await RunStepForAll(range, ChunkGeneration.CreateOrLoadCharacterDataTask);
        }
        await RunStepForAll(range, ChunkGeneration.LoadAllBlocksTask);
        await RunStepForAll(chunksToFixTree, ChunkGeneration.LoadAllBlocksTask);
        await RunLight(chunksToFixTree);
        await RunLight(range);
        foreach (var chunk in range)
            chunk.isWasOnceCompleted = true;
    }

    static async Task CreateBlocks(List<Chunk> range)
    {
        await RunStepForAll(range, ChunkGeneration.CreateBlockDataTask);
        await RunStepForAll(range, ChunkGeneration.CreateOreDataTask);
        await RunStepForAll(range, ChunkGeneration.CreateCaveDataTask);
        foreach (var chunk in range)
            chunk.OnFilledBlockAction();
        await RunStepForAll(range, ChunkGeneration.CreateVillageDataTask);
        foreach (var chunk in range)
            MarkGenerated(chunk);
    }

    /// <summary>Relights existing chunks that border on new ones.</summary>
    static Task RunPostUpdateLight(List<Chunk> chunks) => RunLight(chunks);

    /// <summary>Sets the generated flags, then runs the <see cref="Chunk.OnFilledBlock"/> handlers added during the last steps.</summary>
    static void MarkGenerated(Chunk chunk)
    {
        chunk.isFilledBlockData = true;
        chunk.isVirtual = true;
        chunk.OnFilledBlockAction();
    }

    static async Task RunLight(List<Chunk> chunks)
    {
        if (WorldHost.Peer.IsHeadless)
            return;
        await RunStepForAll(chunks, ChunkGeneration.CreateIsolatedLightTask);
        await RunStepForAll(chunks, ChunkGeneration.CreateSharedLightTask);
        for (var round = 0; round < MaxLightRounds && chunks.Exists(static chunk => chunk.isModifiedBlockAnySource); round++)
            await RunStepForAll(chunks, ChunkGeneration.CreateIsolatedLightTask);
    }

    /// <summary>
    /// Starts the step for each chunk in order and waits for all of them.
    /// An exception in one is logged and does not affect the other chunks.
    /// </summary>
    static async Task RunStepForAll(List<Chunk> chunks, Func<Chunk, Task> step)
    {
        List<Task>? started = null;
        foreach (var chunk in chunks)
            if (!WorldWork.Current.IsCancelled && step(chunk) is { IsCompletedSuccessfully: false } task)
                (started ??= []).Add(task);
        foreach (var task in started ?? [])
        {
            try
            {
                await task.ConfigureAwait(false);
            }
            catch (Exception error)
            {
                Log.Exception(error);
            }
        }
    }
}
