namespace Tamberlyn.World;

/// <summary>
/// Appends individual block faces to non-chunk meshes: clouds, structures, held blocks and previews.
/// Each face adds four vertices in the order of <see cref="Face.vertices"/> and two outward-facing triangles.
/// </summary>
public static partial class FaceGeneration
{
    /// <summary>Logs each custom block model that is added to a chunk, at priority 1.</summary>
    public static bool isDebug;
    public static Color debugColor = Color.Black;
    public static int debugPrio;

    static readonly Vector2[] fullUvs = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
    static readonly Vector2[] upperHalfUvs = [new(0, 0.5f), new(0, 1), new(1, 1), new(1, 0.5f)];

    /// <summary>Adds a face with a constant gray shade per side.</summary>
    public static void BuildCloudFace(BlockData data, Face face, Vector3 vector, MeshList<Vector3> vertices, MeshList<int> triangles, MeshList<Color> colors, MeshList<Vector2> uvs)
    {
        AddQuad(face, vector, vertices, triangles);
        AddUvs(uvs, data.GetUVs(face.side), IsMirrored(face.side));
        var shade = face.side switch
        {
            Face.BlockSide.Left or Face.BlockSide.Right => 0.7f,
            Face.BlockSide.Bottom => 0.5f,
            Face.BlockSide.Back or Face.BlockSide.Front => 0.85f,
            _ => 1,
        };
        colors.Extend(4).Fill(new Color(shade, shade, shade));
    }

    /// <summary>Maps a whole texture onto the face.</summary>
    public static void BuildFaceFullUV(Face face, Vector3 vector, MeshList<Vector3> vertices, MeshList<int> triangles, MeshList<Color> colors, MeshList<Vector2> uvs,
        ReadOnlySpan<float> sunLight, ReadOnlySpan<float> blockLight)
    {
        AddQuad(face, vector, vertices, triangles);
        AddUvs(uvs, fullUvs, IsMirrored(face.side));
        AddLight(colors, sunLight, blockLight);
    }

    /// <summary>Like <see cref="BuildFaceFullUV"/> for an upper half block.</summary>
    public static void BuildHalfUpFaceFullUV(Face face, Vector3 vector, MeshList<Vector3> vertices, MeshList<int> triangles, MeshList<Color> colors, MeshList<Vector2> uvs,
        ReadOnlySpan<float> sunLight, ReadOnlySpan<float> blockLight)
    {
        AddQuad(face, vector, vertices, triangles);
        AddUvs(uvs, face.side is Face.BlockSide.Bottom or Face.BlockSide.Top ? fullUvs : upperHalfUvs, face.side == Face.BlockSide.Right);
        AddLight(colors, sunLight, blockLight);
    }

    static void AddQuad(Face face, Vector3 vector, MeshList<Vector3> vertices, MeshList<int> triangles)
    {
        var first = vertices.Count;
        var corners = vertices.Extend(4);
        for (var i = 0; i < corners.Length; i++)
            corners[i] = face.vertices[i] + vector;
        AddTriangles(triangles, first, face.flip);
    }

    internal static void AddTriangles(MeshList<int> triangles, int first, bool flip)
    {
        var indices = triangles.Extend(6);
        ReadOnlySpan<int> order = flip ? [0, 1, 2, 2, 3, 0] : [1, 0, 2, 3, 2, 0];
        for (var i = 0; i < indices.Length; i++)
            indices[i] = first + order[i];
    }

    static bool IsMirrored(Face.BlockSide side) => side is Face.BlockSide.Right or Face.BlockSide.Top or Face.BlockSide.Front;

    static void AddUvs(MeshList<Vector2> uvs, ReadOnlySpan<Vector2> corners, bool isMirrored)
    {
        var target = uvs.Extend(4);
        corners[..4].CopyTo(target);
        if (isMirrored)
            target.Reverse();
    }

    static void AddLight(MeshList<Color> colors, ReadOnlySpan<float> sunLight, ReadOnlySpan<float> blockLight)
    {
        var target = colors.Extend(4);
        for (var i = 0; i < target.Length; i++)
            target[i] = new Color(fullUvs[i].X, fullUvs[i].Y, sunLight[i], blockLight[i]);
    }
}
