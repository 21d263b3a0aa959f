namespace Tamberlyn.World;

/// <summary>Writes the greedy mesher's quads into chunk meshes.</summary>
public static partial class FaceUtil
{
    /// <summary>Outward tilt of corner normals: the smallest value that the vertex format stores. Shaders use it to close seams between quads.</summary>
    internal const float NormalTilt = 1 / 127f;

    /// <summary>The four corner normals of a quad, indexed by side.</summary>
    static readonly Vector3[][] cornerNormals =
    [
        CreateCornerNormals(-Vector3.UnitX, -Vector3.UnitZ, Vector3.UnitY),
        CreateCornerNormals(Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY),
        CreateCornerNormals(-Vector3.UnitY, -Vector3.UnitZ, Vector3.UnitX),
        CreateCornerNormals(Vector3.UnitY, Vector3.UnitZ, Vector3.UnitX),
        CreateCornerNormals(-Vector3.UnitZ, -Vector3.UnitX, Vector3.UnitY),
        CreateCornerNormals(Vector3.UnitZ, Vector3.UnitX, Vector3.UnitY),
    ];

    /// <summary>Writes 2D UVs, for single-texture materials.</summary>
    public static void BuildQuadsCoolGreedy(Chunk.CoolQuad quad, BlockData blockData, ChunkMesh chunkMesh)
    {
        CropPlant(ref quad);
        Span<Vector2> uvs = stackalloc Vector2[4];
        FillUvs(quad, uvs);
        uvs.CopyTo(chunkMesh.uvs.Extend(4));
        FillQuad(quad, blockData, Face.GetRotatedSide((Face.BlockSide)quad.faceId, quad.rotation), chunkMesh);
    }

    /// <summary>Writes UVs with a layer, for the texture array.</summary>
    public static void BuildQuadsArray2DCoolGreedy(Chunk.CoolQuad quad, BlockData blockData, ChunkMesh chunkMesh)
    {
        CropPlant(ref quad);
        var side = Face.GetRotatedSide((Face.BlockSide)quad.faceId, quad.rotation);
        var layer = Array2DSpriteManager.GetBlockSpriteIndex(blockData, (int)side);
        Span<Vector2> uvs = stackalloc Vector2[4];
        FillUvs(quad, uvs);
        var target = chunkMesh.uvs2D.Extend(4);
        for (var i = 0; i < uvs.Length; i++)
            target[i] = new Vector3(uvs[i], layer);
        FillQuad(quad, blockData, side, chunkMesh);
    }

    /// <summary>Appends the side's normal for each of a face's four vertices.</summary>
    public static void FillNormals(int side, MeshList<Vector3> normals) => normals.Extend(4).Fill(DirectionFaces[side]);

    static void CropPlant(ref Chunk.CoolQuad quad)
    {
        var empty = 1 - PlantHeights.Get(quad.blockId);
        quad.sizeY -= empty;
        quad.v1.Y -= empty;
        quad.v2.Y -= empty;
    }

    /// <summary>
    /// UVs are in blocks, so that the texture tiles. Upper half blocks show the upper half of the texture.
    /// Top and bottom UVs rotate with the block; vertical sides swap textures instead.
    /// </summary>
    static void FillUvs(in Chunk.CoolQuad quad, Span<Vector2> uvs)
    {
        var (width, height) = (quad.sizeX, quad.sizeY);
        var minV = CellState.IsHalf(quad.rotation) && CellState.IsUpper(quad.rotation) && BlockDataBase.canBeHalfBlocks[quad.blockId] ? 0.5f : 0;
        switch ((Face.BlockSide)quad.faceId)
        {
            case Face.BlockSide.Left or Face.BlockSide.Right:
                Set(uvs, new(width, minV), new(width, height + minV), new(0, height + minV), new(0, minV));
                return;
            case Face.BlockSide.Back or Face.BlockSide.Front:
                Set(uvs, new(0, minV), new(0, height + minV), new(width, height + minV), new(width, minV));
                return;
        }
        switch (CellState.GetQuarterTurns(quad.rotation))
        {
            case 0:
                Set(uvs, new(width, 0), new(width, height), new(0, height), new(0, 0));
                return;
            case 1:
                Set(uvs, new(0, 0), new(height, 0), new(height, width), new(0, width));
                return;
            case 2:
                Set(uvs, new(0, height), new(0, 0), new(width, 0), new(width, height));
                return;
            default:
                Set(uvs, new(height, width), new(0, width), new(0, 0), new(height, 0));
                return;
        }

        static void Set(Span<Vector2> uvs, Vector2 a, Vector2 b, Vector2 c, Vector2 d) => (uvs[0], uvs[1], uvs[2], uvs[3]) = (a, b, c, d);
    }

    /// <summary>Corner normals in vertex order: bottom and top at the <paramref name="first"/> end, then top and bottom at the other end.</summary>
    static Vector3[] CreateCornerNormals(Vector3 side, Vector3 first, Vector3 up) =>
        [side + (first - up) * NormalTilt, side + (first + up) * NormalTilt, side + (up - first) * NormalTilt, side - (first + up) * NormalTilt];

    /// <summary>Adds vertices, normals, light and triangles. The two triangles have opposite winding, so chunk materials disable back-face culling.</summary>
    static void FillQuad(in Chunk.CoolQuad quad, BlockData blockData, Face.BlockSide textureSide, ChunkMesh chunkMesh)
    {
        var first = chunkMesh.vertices.Count;
        var vertices = chunkMesh.vertices.Extend(4);
        (vertices[0], vertices[1], vertices[2], vertices[3]) = (quad.v0, quad.v1, quad.v2, quad.v3);
        cornerNormals[quad.faceId].CopyTo(chunkMesh.normals.Extend(4));
        var strength = LightGeneration.GetSideLightMultiplierValue((Face.BlockSide)quad.faceId);
        var colors = chunkMesh.colors.Extend(4);
        colors[0] = new Color(0, 0, quad.sun1 * strength, quad.block1 * strength);
        colors[1] = new Color(0, 0, quad.sun2 * strength, quad.block2 * strength);
        colors[2] = new Color(0, 0, quad.sun3 * strength, quad.block3 * strength);
        colors[3] = new Color(0, 0, quad.sun4 * strength, quad.block4 * strength);
        var triangles = chunkMesh.GetTrianglesArray(blockData.GetMaterialId(textureSide), quad.blockId).Extend(6);
        (triangles[0], triangles[1], triangles[2]) = (first, first + 1, first + 2);
        (triangles[3], triangles[4], triangles[5]) = (first + 3, first + 2, first);
    }
}
