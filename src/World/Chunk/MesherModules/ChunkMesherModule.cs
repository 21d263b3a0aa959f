namespace Tamberlyn.World;

/// <summary>One stage of the meshing pipeline. All workers share one instance, so it must be stateless.</summary>
public interface IChunkMesherModule
{
    void Execute(ChunkMesherData chunkMesherData);
}

/// <summary>Base for stages: an exception is logged and the remaining stages still run.</summary>
public abstract class ChunkMesherModule : IChunkMesherModule
{
    /// <summary>Logs how long the stages take whose <see cref="DebugPriority"/> is enabled in <see cref="debugPrio"/>.</summary>
    public static bool isDebug;
    public static Color debugColor = Color.Black;
    public static int debugPrio;

    protected static bool IsGreedyMesherEnabled => Chunk.dUseGreedyMesher && WorldData.Instance is not { isUseGreedyMesher: false };

    /// <summary>The stage's name in debug lines.</summary>
    protected virtual string DebugName => GetType().Name;

    /// <summary>1 for stages that work cell by cell, 2 for greedy stages, 3 for the rest.</summary>
    protected virtual int DebugPriority => 2;

    public void Execute(ChunkMesherData chunkMesherData)
    {
        var start = isDebug ? DLog.Elapsed() : default;
        if (isDebug)
            Log.D($"{DebugName} START of {chunkMesherData.chunk.position}: {start}", debugColor, debugPrio, DebugPriority);
        try
        {
            Run(chunkMesherData);
        }
        catch (Exception error)
        {
            Log.Error(error.ToString());
        }
        if (isDebug)
            Log.D($"{DebugName} END of {chunkMesherData.chunk.position}: {DLog.Elapsed()} : {DLog.Elapsed() - start}", debugColor, debugPrio, DebugPriority);
    }

    protected abstract void Run(ChunkMesherData data);
}
