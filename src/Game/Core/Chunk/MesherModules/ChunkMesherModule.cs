namespace Tamberlyn.Game;

/// <summary>One stage in making a chunk's mesh. One instance serves all workers, so it keeps nothing.</summary>
public interface IChunkMesherModule
{
    void Execute(ChunkMesherData chunkMesherData);
}

/// <summary>A stage whose faults cost no more than its own part of the picture.</summary>
public abstract class ChunkMesherModule : IChunkMesherModule
{
    /// <summary>Logs when each stage begins and how long it takes.</summary>
    public static bool isDebug;

    public void Execute(ChunkMesherData chunkMesherData)
    {
        var start = isDebug ? DLog.Elapsed() : default;
        try
        {
            Run(chunkMesherData);
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
        }
        if (isDebug)
            Log.D($"{GetType().Name} of {chunkMesherData.chunk.position}: {DLog.Elapsed() - start}");
    }

    protected abstract void Run(ChunkMesherData data);
}
