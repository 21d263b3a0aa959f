namespace Tamberlyn.Game;

/// <summary>What a piece of data is for that the stages of one run share.</summary>
public enum ChunkModuleDataType { Mesher, MaterialConfiguration }

public interface IChunkModuleData
{
    ChunkModuleDataType GetDataType { get; }
}

/// <summary>What the meshing stages share. Each worker has one, which it uses for chunk after chunk.</summary>
public sealed class ChunkMesherData : IChunkModuleData
{
    [ThreadStatic] static ChunkMesherData? own;

    internal readonly CellRows rows = new();

    ChunkMesherData() { }

    internal GreedyMesher<AverageLight> AverageMesher => field ??= new();
    internal GreedyMesher<ArrayLight> ArrayMesher => field ??= new();

    public ChunkModuleDataType GetDataType => ChunkModuleDataType.Mesher;

    /// <summary>The chunk that is being meshed.</summary>
    public Chunk chunk { get; private set; } = null!;

    internal static ChunkMesherData Take(Chunk chunk)
    {
        var data = own ??= new();
        data.chunk = chunk;
        return data;
    }

    /// <summary>One chunk leads to all others, and a worker must not keep a world alive that was left.</summary>
    internal void Release() => chunk = null!;
}
