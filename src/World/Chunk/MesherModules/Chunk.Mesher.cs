namespace Tamberlyn.World;

/// <summary>The meshing pipeline: a list of stages shared by all chunks.</summary>
public sealed partial class Chunk
{
    /// <summary>The installed stages in their order.</summary>
    public static IChunkMesherModule[] _ChunkMesherModules = [];

    /// <summary>Filled by a mesher worker; uploaded and cleared by the main thread.</summary>
    public ChunkMesh? mesh;

    IChunkModuleData? mesherData, materialData;

    /// <summary>Debug switch: false skips cube meshing, to inspect the remaining geometry.</summary>
    public static bool dUseGreedyMesher { get; set; } = true;

    /// <summary>Debug switch: false skips the per-block stage of the flat-lit presets.</summary>
    public static bool dUseNormalMesher { get; set; } = true;

    /// <summary>Fills the chunk's mesh buffers; runs on a worker. Sets <see cref="isMeshArraysFilled"/> when there is something to draw.</summary>
    public void RunMesher()
    {
        var data = ChunkMesherData.Acquire(this);
        SetModuleData(data);
        // Another list may be installed while this one runs.
        foreach (var module in _ChunkMesherModules)
            module.Execute(data);
        RemoveModuleData(ChunkModuleDataType.Mesher);
        data.Release();
    }

    /// <summary>The data shared by the stages of the current run, or null.</summary>
    public IChunkModuleData? GetModuleData(ChunkModuleDataType type) => type == ChunkModuleDataType.Mesher ? mesherData : materialData;

    public void RemoveModuleData(ChunkModuleDataType type) => SetModuleData(type, null);

    void SetModuleData(IChunkModuleData data) => SetModuleData(data.GetDataType, data);

    void SetModuleData(ChunkModuleDataType type, IChunkModuleData? data)
    {
        if (type == ChunkModuleDataType.Mesher)
            mesherData = data;
        else
            materialData = data;
    }
}
