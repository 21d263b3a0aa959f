namespace Tamberlyn.World;

/// <summary>Last stage: sets the flags that tell the main thread whether there is a mesh to upload.</summary>
public sealed class ChunkFinalizerMesher : ChunkMesherModule
{
    protected override string DebugName => "UploadTo";
    protected override int DebugPriority => 3;

    protected override void Run(ChunkMesherData data)
    {
        var chunk = data.chunk;
        // Having no faces does not make a chunk empty: it may be solid and enclosed.
        chunk.isNotHaveBlockData = data.rows.IsFaceless;
        if (chunk.isNotHaveMeshData)
        {
            chunk.isMeshArraysFilled = false;
            return;
        }
        if (WorldData.Instance is { isUseChunkStorageToDraw: true, chunkStorage: { } stored })
            stored.UploadTo(chunk.mesh!);
        chunk.isMeshArraysFilled = true;
    }
}
