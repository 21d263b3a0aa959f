namespace Tamberlyn.World;

/// <summary>Appends flat-lit quads to a chunk mesh: single block faces and merged rectangles.</summary>
/// <remarks>
/// Red and green of the vertex color encode the side and the vertex's position in the quad; blue is sunlight and alpha block light.
/// </remarks>
static class QuadWriter
{
    /// <summary>Red is offset by this much per side number.</summary>
    const int SideCodeStride = 32;

    /// <summary>UVs and color codes of a full block face, indexed by side × 4 + quarter turns.</summary>
    static readonly (Vector2[] Uvs, Vector2[] Codes)[] unitFaces = [.. Enumerable.Range(0, 24).Select(index => CreateUnitFace((Face.BlockSide)(index / 4), index % 4))];

    public static bool IsHorizontal(Face.BlockSide side) => side is Face.BlockSide.Bottom or Face.BlockSide.Top;

    public static bool IsMirrored(Face.BlockSide side) => side is Face.BlockSide.Right or Face.BlockSide.Front;

    /// <summary>Adds a full face of a cube or liquid, or a plane of a plant or fire.</summary>
    public static void AddFace<TUvs>(ChunkMesh mesh, Face face, Vector3 position, BlockData block, int state, float sun, float blockLight)
        where TUvs : struct, IUvLayout
    {
        var first = IsHorizontal(face.side)
            ? AddCorners(mesh, face.side, face.corner + position, face.cornerUp + position, face.rightUp + position, face.right + position)
            : AddCorners(mesh, face.side, face.right + position, face.corner + position, face.cornerUp + position, face.rightUp + position);
        var textureSide = Face.GetRotatedSide(face.side, state);
        var (uvs, codes) = unitFaces[(int)face.side * 4 + CellState.GetQuarterTurns(state)];
        AddUvs<TUvs>(mesh, uvs, GetLayer<TUvs>(block, textureSide));
        var colors = mesh.colors.Extend(4);
        for (var i = 0; i < colors.Length; i++)
            colors[i] = new Color(codes[i].X, codes[i].Y, sun, blockLight);
        FaceGeneration.AddTriangles(mesh.GetTrianglesArray(block.GetMaterialId(textureSide), block.id), first, face.flip);
    }

    public static void AddHalfFace<TUvs>(ChunkMesh mesh, Face.BlockSide side, Vector3 position, BlockData block, int state, float sun, float blockLight)
        where TUvs : struct, IUvLayout
    {
        var isUpper = CellState.IsUpper(state);
        var face = (isUpper ? FaceUtil.HalfUpFaces : FaceUtil.HalfDownFaces)[(int)side];
        var first = AddCorners(mesh, side, face.corner + position, face.cornerUp + position, face.rightUp + position, face.right + position);
        var textureSide = Face.GetRotatedSide(side, state);
        var layer = GetLayer<TUvs>(block, textureSide);
        if (TUvs.HasLayer && isUpper)
            FaceGeneration.SetHalfUpColorAndRotationArray2DAny(mesh.colors, mesh.uvs2D, layer, state, sun, blockLight, side);
        else if (TUvs.HasLayer)
            FaceGeneration.SetHalfDownColorAndRotationArray2DAny(mesh.colors, mesh.uvs2D, layer, state, sun, blockLight, side);
        else if (isUpper)
            FaceGeneration.SetHalfUpColorAndRotationAny(mesh.colors, mesh.uvs, state, sun, blockLight, side);
        else
            FaceGeneration.SetHalfDownColorAndRotationAny(mesh.colors, mesh.uvs, state, sun, blockLight, side);
        FaceGeneration.AddTriangles(mesh.GetTrianglesArray(block.GetMaterialId(textureSide), block.id), first, face.flip);
    }

    /// <summary>Adds four vertices and their normals, tilted by <see cref="FaceUtil.NormalTilt"/>. Returns the index of the first.</summary>
    public static int AddCorners(ChunkMesh mesh, Face.BlockSide side, Vector3 v0, Vector3 v1, Vector3 v2, Vector3 v3)
    {
        Vector3 normal = FaceUtil.DirectionFaces[(int)side];
        var first = mesh.vertices.Count;
        var vertices = mesh.vertices.Extend(4);
        (vertices[0], vertices[1], vertices[2], vertices[3]) = (v0, v1, v2, v3);
        // Every edge is far longer than the tilt, so clamping it leaves just its direction.
        var limit = new Vector3(FaceUtil.NormalTilt);
        var (across, up) = (Vector3.ClampNative(v3 - v0, -limit, limit), Vector3.ClampNative(v1 - v0, -limit, limit));
        var normals = mesh.normals.Extend(4);
        (normals[0], normals[1], normals[2], normals[3]) = (normal - across - up, normal - across + up, normal + across + up, normal + across - up);
        return first;
    }

    /// <summary>Makes the last quad visible from the other side: materials cull by the normal, not by the winding.</summary>
    public static void ReverseLastQuad(ChunkMesh mesh, int side)
    {
        foreach (ref var normal in mesh.normals.Last(4))
            normal -= FaceUtil.DirectionFaces[side] * 2;
    }

    public static int GetLayer<TUvs>(BlockData block, Face.BlockSide side) where TUvs : struct, IUvLayout =>
        TUvs.HasLayer ? Array2DSpriteManager.GetBlockSpriteIndex(block, (int)side) : 0;

    public static void AddUvs<TUvs>(ChunkMesh mesh, ReadOnlySpan<Vector2> uvs, int layer) where TUvs : struct, IUvLayout
    {
        if (!TUvs.HasLayer)
        {
            uvs.CopyTo(mesh.uvs.Extend(uvs.Length));
            return;
        }
        var target = mesh.uvs2D.Extend(uvs.Length);
        for (var i = 0; i < target.Length; i++)
            target[i] = new Vector3(uvs[i], layer);
    }

    /// <summary>Adds the colors of a merged quad. Only top and bottom faces rotate.</summary>
    public static void AddColors(MeshList<Color> colors, Face.BlockSide side, int rotation, int sizeX, int sizeY, bool isMirrored, float sun, float blockLight)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        FillCorners(corners, sizeX, sizeY, IsHorizontal(side) ? rotation : 0, isMirrored);
        var target = colors.Extend(4);
        for (var i = 0; i < target.Length; i++)
        {
            var code = Encode(side, corners[i].X, corners[i].Y, hasSideOffset: corners[i].Y != 0);
            target[i] = new Color(code.X, code.Y, sun, blockLight);
        }
    }

    /// <summary>The corners of a rectangle, in blocks. Each quarter turn shifts them by one vertex and swaps the two extents.</summary>
    public static void FillCorners(Span<Vector2> corners, int sizeX, int sizeY, int quarterTurns, bool isMirrored)
    {
        var (width, height) = (quarterTurns & 1) == 0 ? (sizeX, sizeY) : (sizeY, sizeX);
        var (start, end) = isMirrored ? (width, 0) : (0, width);
        corners[quarterTurns & 3] = new(start, 0);
        corners[quarterTurns + 1 & 3] = new(start, height);
        corners[quarterTurns + 2 & 3] = new(end, height);
        corners[quarterTurns + 3 & 3] = new(end, 0);
    }

    /// <summary>The red and green of a vertex at (u, v).</summary>
    static Vector2 Encode(Face.BlockSide side, float u, float v, bool hasSideOffset)
    {
        var sideNumber = (int)side + 1;
        return new(hasSideOffset ? SideCodeStride * sideNumber + u : u, v == 0 ? -sideNumber : v);
    }

    static (Vector2[], Vector2[]) CreateUnitFace(Face.BlockSide side, int quarterTurns)
    {
        var (uvs, codes) = (new Vector2[4], new Vector2[4]);
        // Vertical faces start one vertex later than merged quads; the bottom is seen from below and turns the other way.
        var turns = side switch { Face.BlockSide.Top => quarterTurns, Face.BlockSide.Bottom => -quarterTurns, _ => 1 };
        FillCorners(uvs, 1, 1, turns, IsMirrored(side) || side == Face.BlockSide.Top);
        for (var i = 0; i < codes.Length; i++)
        {
            var (u, v) = (uvs[i].X, uvs[i].Y);
            var (codeU, codeV) = IsHorizontal(side) ? (1 - u, v) : IsMirrored(side) ? (1 - v, u) : (v, 1 - u);
            codes[i] = Encode(side, codeU, codeV, hasSideOffset: i is 1 or 2);
        }
        return (uvs, codes);
    }
}
