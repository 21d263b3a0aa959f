namespace Tamberlyn.World;

public static partial class FaceGeneration
{
    /// <summary>Half a tile of the 32-row block atlas, in UV units.</summary>
    const float HalfAtlasTile = 1 / 64f;

    /// <summary>Uses one material per texture.</summary>
    public static void Structure_BuildFaceStandardMesh_OneMaterial(ChunkMesh chunkMesh, Face face, Vector3 vector, MeshList<int> triangles,
        ReadOnlySpan<float> sunLight, ReadOnlySpan<float> blockLight)
    {
        AddQuad(face, vector, chunkMesh.vertices, triangles);
        AddUvs(chunkMesh.uvs, fullUvs, isMirrored: false);
        AddStructureLight(chunkMesh, face.side, sunLight, blockLight);
    }

    /// <summary>Textured from the texture array.</summary>
    public static void Structure_BuildFaceStandardMesh_Array2D(BlockData data, ChunkMesh chunkMesh, Face face, Vector3 vector, MeshList<int> triangles,
        ReadOnlySpan<float> sunLight, ReadOnlySpan<float> blockLight)
    {
        AddQuad(face, vector, chunkMesh.vertices, triangles);
        var layer = Array2DSpriteManager.GetBlockSpriteIndex(data, (int)face.side);
        var uvs = chunkMesh.uvs2D.Extend(4);
        for (var i = 0; i < uvs.Length; i++)
            uvs[i] = new Vector3(fullUvs[i], layer);
        AddStructureLight(chunkMesh, face.side, sunLight, blockLight);
    }

    /// <summary>Textured from the block atlas. Red and green hold each vertex's position within the face.</summary>
    public static void BuildFace(BlockData data, Face face, Vector3 vector, MeshList<Vector3> vertices, MeshList<int> triangles, MeshList<Color> colors, MeshList<Vector2> uvs,
        ReadOnlySpan<float> sunLight, ReadOnlySpan<float> blockLight)
    {
        AddQuad(face, vector, vertices, triangles);
        AddUvs(uvs, data.GetUVs(face.side), IsMirrored(face.side));
        AddLight(colors, sunLight, blockLight);
    }

    /// <summary>Like <see cref="BuildFace"/> for an upper half block, whose sides show the upper half of the texture.</summary>
    public static void BuildHalfUpFace(BlockData data, Face face, Vector3 vector, MeshList<Vector3> vertices, MeshList<int> triangles, MeshList<Color> colors, MeshList<Vector2> uvs,
        ReadOnlySpan<float> sunLight, ReadOnlySpan<float> blockLight)
    {
        AddQuad(face, vector, vertices, triangles);
        AddUvs(uvs, data.GetUVs(face.side), face.side == Face.BlockSide.Right);
        if (face.side is not (Face.BlockSide.Bottom or Face.BlockSide.Top))
        {
            var corners = uvs.Last(4);
            corners[0].Y += HalfAtlasTile;
            corners[3].Y += HalfAtlasTile;
        }
        AddLight(colors, sunLight, blockLight);
    }

    /// <summary>Whether the side is pending a rebuild and its neighboring cell is in the same chunk.</summary>
    public static bool IsNeighborRenderThisSide(Chunk chunk, int blockIndex, Face.BlockSide side) =>
        (1 << (int)side & chunk.pendingRenderSides & FaceUtil.DirectSideFilter[blockIndex]) != 0;

    /// <summary>The water surface is also visible from below.</summary>
    public static bool IsWaterRender(Chunk chunk, FaceUtil.DirectionBitMask side, BlockData blockData) =>
        side == FaceUtil.DirectionBitMask.Top && (chunk.pendingRenderSides & (int)FaceUtil.DirectionBitMask.Bottom) != 0 && blockData.shape == BlockShape.Water;
}
