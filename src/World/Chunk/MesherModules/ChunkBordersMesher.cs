/*
 * Adds the quads that WorldWalls.AddBorder collects for a chunk to that chunk's mesh. The base
 * class gathers them as flat-lit quads, converts each one to a CoolQuad and passes it to Write,
 * where a subclass picks the vertex format. The chunk's mesh must already exist, which
 * ChunkPrepareMesher ensures when it runs first.
 */
namespace Tamberlyn.World;

/// <summary>Base for stages that add the world's walls in the format of the smooth-lit presets. No preset contains them.</summary>
public abstract class ChunkBordersMesher : ChunkMesherModule
{
    protected override string DebugName => "Cool mesher";

    protected virtual bool IsFloorOnly => false;

    protected sealed override void Run(ChunkMesherData data)
    {
        if (!IsGreedyMesherEnabled)
            return;
        // The list belongs to the worker thread and keeps the quads of the last stage or chunk
        // that used it.
        data.LitQuads.Clear();
        WorldWalls.AddBorder(data, data.LitQuads, usesCellBlock: true);
        foreach (var wall in data.LitQuads)
        {
            if (IsFloorOnly && wall.faceId != (int)Face.BlockSide.Bottom)
                continue;
            var quad = new Chunk.CoolQuad { v0 = wall.v0, v1 = wall.v1, v2 = wall.v2, v3 = wall.v3, faceId = wall.faceId, blockId = wall.blockId };
            // A wall quad has one light value, so all four corners get it and the light is even
            // across the face.
            quad.sun1 = quad.sun2 = quad.sun3 = quad.sun4 = wall.sunLight;
            quad.block1 = quad.block2 = quad.block3 = quad.block4 = wall.blockLight;
            data.chunk.isNotHaveMeshData = false;
            Write(quad, BlockDataBase.blockDb[quad.blockId]!, data.chunk.mesh!);
        }
    }

    protected abstract void Write(in Chunk.CoolQuad quad, BlockData block, ChunkMesh mesh);
}

public sealed class ChunkBordersCoolGreedy : ChunkBordersMesher
{
    protected override void Write(in Chunk.CoolQuad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildQuadsCoolGreedy(quad, block, mesh);
}

public sealed class ChunkBordersArray2DCoolGreedy : ChunkBordersMesher
{
    protected override bool IsFloorOnly => true;

    protected override void Write(in Chunk.CoolQuad quad, BlockData block, ChunkMesh mesh) => FaceUtil.BuildQuadsArray2DCoolGreedy(quad, block, mesh);
}
