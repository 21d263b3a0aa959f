namespace Tamberlyn.Game;

/// <summary>Draws the models of blocks and fire.</summary>
public sealed class ChunkDecorAndFireMesher : ChunkMesherModule
{
    protected override void Run(ChunkMesherData data) => FaceGeneration.DecorAndFireMesher.Run(data.chunk, data.chunk.mesh!, data.rows);
}
