namespace Tamberlyn.Game;

/// <summary>From cells to triangles: a list of stages, installed for all chunks at once.</summary>
public sealed partial class Chunk
{
    /// <summary>The installed stages in their order.</summary>
    public static IChunkMesherModule[] _ChunkMesherModules = [];

    /// <summary>What the installed stages make; workers fill it, the main thread shows and empties it.</summary>
    public ChunkMesh? mesh;

    IChunkModuleData? mesherData, materialData;

    /// <summary>Turns off the meshing of cubes, to see the rest alone.</summary>
    public static bool dUseGreedyMesher { get; set; } = true;

    /// <summary>Fills the chunk's mesh buffers; runs on a worker. Sets <see cref="isMeshArraysFilled"/> when there is something to draw.</summary>
    public void RunMesher()
    {
        var data = ChunkMesherData.Take(this);
        mesherData = data;
        // Another list may be installed while this one runs.
        foreach (var module in _ChunkMesherModules)
            module.Execute(data);
        RemoveModuleData(ChunkModuleDataType.Mesher);
        data.Release();
    }

    /// <summary>What the stages of the current run share, or null.</summary>
    public IChunkModuleData? GetModuleData(ChunkModuleDataType type) => type == ChunkModuleDataType.Mesher ? mesherData : materialData;

    public void RemoveModuleData(ChunkModuleDataType type)
    {
        if (type == ChunkModuleDataType.Mesher)
            mesherData = null;
        else
            materialData = null;
    }
}
