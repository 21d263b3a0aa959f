namespace Tamberlyn.World;

/// <summary>Base for the stages that close the world with walls, after meshing the chunk's own faces.</summary>
public abstract class ChunkWalledMesher : ChunkMesherModule
{
    protected sealed override void Run(ChunkMesherData data)
    {
        if (!IsGreedyMesherEnabled)
            return;
        MeshFaces(data);
        data.LitQuads.Clear();
        WorldWalls.AddBorder(data, data.LitQuads);
        var mesh = data.chunk.mesh!;
        foreach (var wall in data.LitQuads)
        {
            // Twice, to be seen from outside the world and from inside.
            Write(wall, BlockDataBase.blockDb[wall.blockId]!, mesh);
            Write(wall, BlockDataBase.blockDb[wall.blockId]!, mesh);
            QuadWriter.ReverseLastQuad(mesh, wall.faceId);
        }
        if (mesh.vertices.Count > 0)
            data.chunk.isNotHaveMeshData = false;
    }

    protected abstract void MeshFaces(ChunkMesherData data);

    protected abstract void Write(in Chunk.LitQuad quad, BlockData block, ChunkMesh mesh);
}
