namespace Tamberlyn.Game;

/// <summary>Draws the cubes, liquids and plants with a material for each picture.</summary>
public sealed class ChunkCoolGreedyMesher : ChunkMesherModule
{
    protected override void Run(ChunkMesherData data)
    {
        if (!Chunk.dUseGreedyMesher || WorldData.Instance is { isUseGreedyMesher: false })
            return;
        data.averageMesher.Run(data.chunk, data.rows);
        foreach (ref readonly var quad in data.averageMesher.Quads)
        {
            data.chunk.isNotHaveMeshData = false;
            FaceUtil.BuildQuadsCoolGreedy(quad, BlockDataBase.blockDb[quad.blockId]!, data.chunk.mesh!);
        }
    }
}
