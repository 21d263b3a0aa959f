/*
 * Fills the worker's reused quad list through FaceUtil.GreedyMeshAll, then sends each quad to
 * Write with the data of its own block.
 */
namespace Tamberlyn.World;

/// <summary>Merges cube faces of any equal light, and adds the world's walls.</summary>
public sealed class ChunkAllGreedyMesher : ChunkWalledMesher
{
    protected override string DebugName => "All greedy mesher";

    protected override void MeshFaces(ChunkMesherData data)
    {
        // The list outlives a run, so without this the previous chunk's quads would be written
        // again.
        data.LitQuads.Clear();
        FaceUtil.GreedyMeshAll(data, data.LitQuads);
        foreach (var quad in data.LitQuads)
            Write(quad, BlockDataBase.blockDb[quad.blockId]!, data.chunk.mesh!);
    }

    protected override void Write(in Chunk.LitQuad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildLitQuadAll(quad, block, mesh);
}
