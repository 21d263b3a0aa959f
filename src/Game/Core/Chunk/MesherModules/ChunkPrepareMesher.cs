namespace Tamberlyn.Game;

/// <summary>First stage: reads the chunk's cells and selects the face directions that can be visible to the player.</summary>
public sealed class ChunkPrepareMesher : ChunkMesherModule
{
    protected override int DebugPriority => 3;

    protected override void Run(ChunkMesherData data)
    {
        var chunk = data.chunk;
        // The buffers may still hold a mesh that was never uploaded.
        chunk.GetOrCreateMesh().ClearArrays();
        data.rows.Read(chunk);
        if (!PlayerEntity.Instance.Exists())
            return;
        chunk.UpdateInfoSidesToDraw(PlayerEntity.Instance.lastPlayerChunkPosition, isSetBool: false);
        chunk.renderedSides = chunk.pendingRenderSides;
    }
}
