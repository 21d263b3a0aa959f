namespace Tamberlyn.World;

/// <summary>Meshes cubes, liquids and plants, with one texture array for all cubes.</summary>
public sealed class ChunkArray2DCoolGreedyMesher : ChunkMesherModule
{
    protected override string DebugName => "Cool mesher";

    protected override void Run(ChunkMesherData data)
    {
        if (!IsGreedyMesherEnabled)
            return;
        var mesher = data.Array2DCoolGreedyMesh;
        mesher.Run(data.chunk, data.rows);
        foreach (ref readonly var quad in mesher.Quads)
        {
            data.chunk.isNotHaveMeshData = false;
            FaceUtil.BuildQuadsArray2DCoolGreedy(quad, BlockDataBase.blockDb[quad.blockId]!, data.chunk.mesh!);
        }
    }
}
