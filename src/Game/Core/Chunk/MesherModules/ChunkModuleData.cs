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
    internal readonly GreedyMesher<AverageLight> averageMesher = new();
    internal readonly GreedyMesher<ArrayLight> arrayMesher = new();

    ChunkMesherData() { }

    public ChunkModuleDataType GetDataType => ChunkModuleDataType.Mesher;

    /// <summary>The chunk that is being meshed.</summary>
    public Chunk chunk { get; private set; } = null!;

    internal static ChunkMesherData Take(Chunk chunk)
    {
        var data = own ??= new();
        data.chunk = chunk;
        return data;
    }
}
