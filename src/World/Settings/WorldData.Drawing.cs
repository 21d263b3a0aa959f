namespace Tamberlyn.World;

/// <summary>How chunks are drawn.</summary>
public sealed partial class WorldData
{
    /// <summary>Debug switch: false skips cube meshing, to inspect the remaining geometry.</summary>
    public bool isUseGreedyMesher = true;

    /// <summary>Leaves sway a little.</summary>
    public bool isAnimateLeafs = true;

    /// <summary>The mesh that stands in for every chunk while <see cref="isUseChunkStorageToDraw"/> is on.</summary>
    public ChunkStorage? chunkStorage;
}
