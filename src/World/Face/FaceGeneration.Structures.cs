namespace Tamberlyn.World;

/// <summary>Faces of structures, which have their own <see cref="ChunkMesh"/>.</summary>
public static partial class FaceGeneration
{
    /// <summary>Textured from the block atlas, in a single submesh.</summary>
    public static void Structure_BuildFaceStandardMesh(BlockData data, ChunkMesh chunkMesh, Face face, Vector3 vector, ReadOnlySpan<float> sunLight, ReadOnlySpan<float> blockLight)
    {
        AddQuad(face, vector, chunkMesh.vertices, chunkMesh.trianglesOff);
        AddUvs(chunkMesh.uvs, data.GetUVs(face.side), isMirrored: false);
        AddStructureLight(chunkMesh, face.side, sunLight, blockLight);
    }

    /// <summary>Reorders the corner colors as the single-submesh materials expect: by colorPlaces, reversed for left and right faces.</summary>
    static void AddStructureLight(ChunkMesh chunkMesh, Face.BlockSide side, ReadOnlySpan<float> sunLight, ReadOnlySpan<float> blockLight)
    {
        AddLight(chunkMesh.colors, sunLight, blockLight);
        if (WorldData.Instance is not { isUseCoolGraphic: true, colorPlaces: var cornerOrder })
            return;
        var colors = chunkMesh.colors.Last(4);
        var (first, second, third, fourth) = (colors[cornerOrder[0]], colors[cornerOrder[1]], colors[cornerOrder[2]], colors[cornerOrder[3]]);
        (colors[0], colors[1], colors[2], colors[3]) = side is Face.BlockSide.Left or Face.BlockSide.Right
            ? (fourth, third, second, first)
            : (first, second, third, fourth);
    }
}
