namespace Tamberlyn.World;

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
        if (WorldHost.View.ViewChunk is not { } viewer)
            return;
        chunk.UpdateInfoSidesToDraw(viewer, isSetBool: false);
        chunk.renderedSides = chunk.pendingRenderSides;
        (chunk.wasNear, chunk.lacksModels) = (chunk.IsNear(viewer), false);
    }
}
