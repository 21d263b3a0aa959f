/*
 * Collects merged quads into the list of the mesher data, then writes them one by one to the
 * chunk's mesh. ChunkWalledMesher calls MeshFaces first and then passes the world's walls to the
 * LitQuad overload of Write. Subclasses pair a sweep with the two writers for their vertex format.
 */
namespace Tamberlyn.World;

/// <summary>Base for the stage that merges the faces in full sunlight and those of glowing blocks.</summary>
public abstract class ChunkSunMesher : ChunkWalledMesher
{
    protected override string DebugName => "Sun mesher";

    protected sealed override void MeshFaces(ChunkMesherData data)
    {
        // The list belongs to the mesher data, so quads left from earlier use would otherwise be
        // written into this mesh too.
        data.Quads.Clear();
        Sweep(data, data.Quads);
        foreach (var quad in data.Quads)
            Write(quad, BlockDataBase.blockDb[quad.blockId]!, data.chunk.mesh!);
    }

    /// <summary>
    /// Fills the list but leaves the mesh to Write. The shadow variants replace it with
    /// GreedyMeshSunShadow.
    /// </summary>
    protected virtual void Sweep(ChunkMesherData data, List<Chunk.Quad> quads) => FaceUtil.GreedyMeshSun(data, quads);

    protected abstract void Write(in Chunk.Quad quad, BlockData block, ChunkMesh mesh);
}

public sealed class ChunkLitGreedyMesher : ChunkSunMesher
{
    protected override void Write(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildQuadLight(quad, block, mesh);

    /// <summary>
    /// ChunkWalledMesher calls this twice per wall and then reverses the mesh's last quad, so the
    /// wall has to be appended at the end.
    /// </summary>
    protected override void Write(in Chunk.LitQuad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildLitQuadLight(quad, block, mesh);
}

public sealed class ChunkLitGreedyShadowMesher : ChunkSunMesher
{
    protected override string DebugName => "Sun shadow mesher";

    protected override void Sweep(ChunkMesherData data, List<Chunk.Quad> quads) => FaceUtil.GreedyMeshSunShadow(data, quads);

    protected override void Write(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildQuadLightShadow(quad, block, mesh);

    protected override void Write(in Chunk.LitQuad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildLitQuadLightShadow(quad, block, mesh);
}

public sealed class ChunkLitArray2DGreedyMesher : ChunkSunMesher
{
    protected override void Write(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildQuadLightArray2D(quad, block, mesh);

    protected override void Write(in Chunk.LitQuad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildLitQuadLightArray2D(quad, block, mesh);
}

public sealed class ChunkLitShadowArray2DGreedyMesher : ChunkSunMesher
{
    /// <summary>
    /// Same sweep as in ChunkLitGreedyShadowMesher; only the writers differ, so a change to
    /// GreedyMeshSunShadow affects both.
    /// </summary>
    protected override void Sweep(ChunkMesherData data, List<Chunk.Quad> quads) => FaceUtil.GreedyMeshSunShadow(data, quads);

    protected override void Write(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildQuadLightShadowArray2D(quad, block, mesh);

    protected override void Write(in Chunk.LitQuad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildLitQuadLightShadowArray2D(quad, block, mesh);
}
