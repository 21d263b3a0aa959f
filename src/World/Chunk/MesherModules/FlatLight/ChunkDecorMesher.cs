/*
 * Passes the chunk and the rows of its mesher data to FaceGeneration.DecorMesher, which does the
 * actual meshing.
 */
namespace Tamberlyn.World;

/// <summary>Meshes custom block models only.</summary>
public sealed class ChunkDecorMesher : ChunkMesherModule
{
    protected override string DebugName => "Decor verticies";
    protected override int DebugPriority => 1;

    protected override void Run(ChunkMesherData data) => FaceGeneration.DecorMesher.Run(data.chunk, data.rows);
}
