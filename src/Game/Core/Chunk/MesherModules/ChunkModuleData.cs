namespace Tamberlyn.Game;

/// <summary>The kinds of data that the stages of one run share.</summary>
public enum ChunkModuleDataType { Mesher, MaterialConfiguration }

public interface IChunkModuleData
{
    ChunkModuleDataType GetDataType { get; }
}

/// <summary>Scratch data shared by the meshing stages. Each worker thread reuses one instance.</summary>
public sealed class ChunkMesherData : IChunkModuleData
{
    [ThreadStatic] static ChunkMesherData? threadInstance;

    internal readonly CellRows rows = new();

    ChunkMesherData() { }

    internal GreedyMesher<AverageLight> AverageMesher => field ??= new();
    internal GreedyMesher<ArrayLight> ArrayMesher => field ??= new();

    public ChunkModuleDataType GetDataType => ChunkModuleDataType.Mesher;

    /// <summary>The chunk that is being meshed.</summary>
    public Chunk chunk { get; private set; } = null!;

    internal static ChunkMesherData Acquire(Chunk chunk)
    {
        var data = threadInstance ??= new();
        data.chunk = chunk;
        return data;
    }

    /// <summary>Drops the chunk reference, which would keep an unloaded world alive through the neighbour links.</summary>
    internal void Release() => chunk = null!;
}
