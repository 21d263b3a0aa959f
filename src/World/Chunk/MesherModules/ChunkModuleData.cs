namespace Tamberlyn.World;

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

    bool areCandidatesRead;
    CandidateFaces? candidates;

    ChunkMesherData() { }

    internal CoolGreedyMesh<AverageLight> CoolGreedyMesh => field ??= new();
    internal CoolGreedyMesh<ArrayLight> Array2DCoolGreedyMesh => field ??= new();
    internal SliceSweep Sweep => field ??= new();
    internal CellSides CellSides => field ??= new();
    internal List<Chunk.Quad> Quads => field ??= [];
    internal List<Chunk.LitQuad> LitQuads => field ??= [];
    internal List<Chunk.CoolQuad> UnderwaterQuads => field ??= [];

    /// <summary>Collected by the first stage that asks, after <see cref="ChunkPrepareMesher"/> has read the rows.</summary>
    internal CandidateFaces Candidates
    {
        get
        {
            candidates ??= new();
            if (!areCandidatesRead)
                candidates.Read(chunk, rows);
            areCandidatesRead = true;
            return candidates;
        }
    }

    public ChunkModuleDataType GetDataType => ChunkModuleDataType.Mesher;

    /// <summary>The chunk that is being meshed.</summary>
    public Chunk chunk { get; private set; } = null!;

    internal static ChunkMesherData Acquire(Chunk chunk)
    {
        var data = threadInstance ??= new();
        data.chunk = chunk;
        data.areCandidatesRead = false;
        return data;
    }

    /// <summary>Drops the chunk reference, which would keep an unloaded world alive through the neighbor links.</summary>
    internal void Release() => chunk = null!;
}
