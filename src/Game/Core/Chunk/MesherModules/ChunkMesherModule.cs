namespace Tamberlyn.Game;

/// <summary>One stage of the meshing pipeline. All workers share one instance, so it must be stateless.</summary>
public interface IChunkMesherModule
{
    void Execute(ChunkMesherData chunkMesherData);
}

/// <summary>Base for stages: an exception is logged and the remaining stages still run.</summary>
public abstract class ChunkMesherModule : IChunkMesherModule
{
    /// <summary>Logs how long each stage takes.</summary>
    public static bool isDebug;

    protected static bool IsGreedyMesherEnabled => Chunk.dUseGreedyMesher && WorldData.Instance is not { isUseGreedyMesher: false };

    /// <summary>The stage's name in debug lines.</summary>
    protected virtual string DebugName => GetType().Name;

    public void Execute(ChunkMesherData chunkMesherData)
    {
        var start = isDebug ? DLog.Elapsed() : default;
        if (isDebug)
            Log.D($"{DebugName} START of {chunkMesherData.chunk.position}: {start}");
        try
        {
            Run(chunkMesherData);
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
        }
        if (isDebug)
            Log.D($"{DebugName} END of {chunkMesherData.chunk.position}: {DLog.Elapsed()} : {DLog.Elapsed() - start}");
    }

    protected abstract void Run(ChunkMesherData data);
}
