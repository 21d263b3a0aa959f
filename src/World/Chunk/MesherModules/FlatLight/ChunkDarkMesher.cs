/*
 * Collects the merged dark faces of a chunk in the worker's reused quad list, then writes each to
 * the mesh. The base class fixes this sequence; subclasses supply the vertex format through Write
 * and may replace the face search through Sweep.
 */
namespace Tamberlyn.World;

/// <summary>Base for the stage that merges the faces in complete darkness. They all get the same texture.</summary>
public abstract class ChunkDarkMesher : ChunkMesherModule
{
    /// <summary>
    /// Passed to Write for each quad, whatever block the face belongs to, so blockDb must have an
    /// entry at this index.
    /// </summary>
    const int DarkBlockId = 7;

    protected override string DebugName => "Dark mesher";

    protected sealed override void Run(ChunkMesherData data)
    {
        if (!IsGreedyMesherEnabled)
            return;
        data.Quads.Clear();
        Sweep(data, data.Quads);
        foreach (var quad in data.Quads)
        {
            // ChunkFinalizerMesher reads this flag, and while it is still true the mesh is not
            // marked as filled.
            data.chunk.isNotHaveMeshData = false;
            Write(quad, BlockDataBase.blockDb[DarkBlockId]!, data.chunk.mesh!);
        }
    }

    /// <summary>
    /// Override this when a variant needs a different choice of faces; quads must be added to the
    /// given list, which arrives empty.
    /// </summary>
    protected virtual void Sweep(ChunkMesherData data, List<Chunk.Quad> quads) => FaceUtil.GreedyMeshDark(data, quads);

    protected abstract void Write(in Chunk.Quad quad, BlockData block, ChunkMesh mesh);
}

public sealed class ChunkDarkGreedyMesher : ChunkDarkMesher
{
    protected override void Write(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildQuadDark(quad, block, mesh);
}

public sealed class ChunkDarkGreedyShadowMesher : ChunkDarkMesher
{
    protected override string DebugName => "Dark shadow mesher";

    protected override void Sweep(ChunkMesherData data, List<Chunk.Quad> quads) => FaceUtil.GreedyMeshDarkShadow(data, quads);

    protected override void Write(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildQuadDarkShadow(quad, block, mesh);
}

public sealed class ChunkDarkGreedyArray2DMesher : ChunkDarkMesher
{
    protected override void Write(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildQuadDarkArray2D(quad, block, mesh);
}

public sealed class ChunkDarkGreedyShadowArray2DMesher : ChunkDarkMesher
{
    protected override void Write(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildQuadDarkShadowArray2D(quad, block, mesh);
}
