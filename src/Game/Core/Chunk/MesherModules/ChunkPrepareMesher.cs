namespace Tamberlyn.Game;

/// <summary>Looks over the chunk's cells and chooses the sides that can turn towards the player.</summary>
public sealed class ChunkPrepareMesher : ChunkMesherModule
{
    protected override void Run(ChunkMesherData data)
    {
        var chunk = data.chunk;
        // A mesh that was never shown may still lie there.
        chunk.TakeMesh().ClearArrays();
        data.rows.Read(chunk);
        if (!PlayerEntity.Instance.Exists())
            return;
        chunk.UpdateInfoSidesToDraw(PlayerEntity.Instance.lastPlayerChunkPosition, isSetBool: false);
        chunk.renderedSides = chunk.pendingRenderSides;
    }
}
