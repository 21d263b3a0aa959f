namespace Tamberlyn.Game;

/// <summary>Last stage: sets the flags that tell the main thread whether there is a mesh to upload.</summary>
public sealed class ChunkFinalizerMesher : ChunkMesherModule
{
    protected override void Run(ChunkMesherData data)
    {
        var chunk = data.chunk;
        if (chunk.isNotHaveMeshData)
        {
            chunk.isMeshArraysFilled = false;
            chunk.isNotHaveBlockData = true;
            return;
        }
        if (WorldData.Instance is { isUseChunkStorageToDraw: true, chunkStorage: { } stored })
            stored.UploadTo(chunk.mesh!);
        chunk.isMeshArraysFilled = true;
    }
}
