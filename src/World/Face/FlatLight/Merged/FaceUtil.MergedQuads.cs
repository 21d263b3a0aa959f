/*
 * Turns merged rectangles of flat-lit faces into chunk mesh data: four corners, colors and UVs,
 * and six triangle indices for each quad. The public methods only pick a UV layout, and for lit
 * quads a shade, then forward to WriteDark, WriteSunlit or WriteLit. The last two share
 * WriteTextured, which returns the texture side that their colors depend on. Triangles refer to
 * vertices by the index that AddCorners returned, so corners come before triangles, and a quad has
 * to add the same number of entries to each vertex list.
 */
namespace Tamberlyn.World;

/// <summary>
/// Writes merged flat-lit quads into chunk meshes. Materials cull back faces by the normal, so every writer adds normals
/// and each Shadow form equals its plain form.
/// </summary>
public static partial class FaceUtil
{
    public static void BuildQuadDark(in Chunk.Quad q, BlockData blockData, ChunkMesh chunkMesh) => WriteDark<PlainUvs>(q, blockData, chunkMesh);
    public static void BuildQuadDarkShadow(in Chunk.Quad q, BlockData blockData, ChunkMesh chunkMesh) => BuildQuadDark(q, blockData, chunkMesh);
    public static void BuildQuadDarkArray2D(in Chunk.Quad q, BlockData blockData, ChunkMesh chunkMesh) => WriteDark<LayeredUvs>(q, blockData, chunkMesh);
    public static void BuildQuadDarkShadowArray2D(in Chunk.Quad q, BlockData blockData, ChunkMesh chunkMesh) => BuildQuadDarkArray2D(q, blockData, chunkMesh);

    public static void BuildQuadLight(in Chunk.Quad q, BlockData blockData, ChunkMesh chunkMesh) => WriteSunlit<PlainUvs>(q, blockData, chunkMesh);
    public static void BuildQuadLightShadow(in Chunk.Quad q, BlockData blockData, ChunkMesh chunkMesh) => BuildQuadLight(q, blockData, chunkMesh);
    public static void BuildQuadLightArray2D(in Chunk.Quad q, BlockData blockData, ChunkMesh chunkMesh) => WriteSunlit<LayeredUvs>(q, blockData, chunkMesh);
    public static void BuildQuadLightShadowArray2D(in Chunk.Quad q, BlockData blockData, ChunkMesh chunkMesh) => BuildQuadLightArray2D(q, blockData, chunkMesh);

    /// <summary>
    /// Shade 1 leaves the quad's light values unscaled, so sides are not told apart by brightness.
    /// </summary>
    public static void BuildLitQuadLight(in Chunk.LitQuad q, BlockData blockData, ChunkMesh chunkMesh) => WriteLit<PlainUvs>(q, blockData, chunkMesh, 1);
    public static void BuildLitQuadLightShadow(in Chunk.LitQuad q, BlockData blockData, ChunkMesh chunkMesh) => BuildLitQuadLight(q, blockData, chunkMesh);
    public static void BuildLitQuadLightArray2D(in Chunk.LitQuad q, BlockData blockData, ChunkMesh chunkMesh) => WriteLit<LayeredUvs>(q, blockData, chunkMesh, 1);
    public static void BuildLitQuadLightShadowArray2D(in Chunk.LitQuad q, BlockData blockData, ChunkMesh chunkMesh) => BuildLitQuadLightArray2D(q, blockData, chunkMesh);

    /// <summary>Like <see cref="BuildLitQuadLight"/>, with side shading.</summary>
    public static void BuildLitQuadAll(in Chunk.LitQuad q, BlockData blockData, ChunkMesh chunkMesh) =>
        WriteLit<PlainUvs>(q, blockData, chunkMesh, LightGeneration.GetSideLightMultiplierValue(Face.GetRotatedSide((Face.BlockSide)q.faceId, q.rotation)));

    /// <summary>
    /// The quad carries no light values because FlatFaceRules.GetStage returns Sun only for light
    /// byte 0x0F (sunlight 15, block light 0) or for blocks that emit light. Sunlight is thus just
    /// the side's multiplier, and block light is 1 for emitters and 0 otherwise, without side
    /// shading.
    /// </summary>
    static void AddSunlitColors(Face.BlockSide side, MeshList<Color> colors, BlockData block, byte rotation, int sizeX, int sizeY) =>
        QuadWriter.AddColors(colors, side, rotation, sizeX, sizeY, QuadWriter.IsMirrored(side), LightGeneration.GetSideLightMultiplierValue(side), block.light != 0 ? 1 : 0);

    /// <summary>
    /// GreedyMeshDark leaves blockId and rotation at 0 in its quads, so the material comes from the
    /// block argument alone.
    /// </summary>
    static void WriteDark<TUvs>(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) where TUvs : struct, IUvLayout
    {
        var side = (Face.BlockSide)quad.faceId;
        var first = QuadWriter.AddCorners(mesh, side, quad.v0, quad.v1, quad.v2, quad.v3);
        QuadWriter.AddColors(mesh.colors, side, rotation: 0, quad.SizeX, quad.SizeY, isMirrored: false, sun: 0, blockLight: 0);
        AddTransposedUvs<TUvs>(quad, mesh);
        // One material for all sides: dark faces look alike.
        FaceGeneration.AddTriangles(mesh.GetTrianglesArray(block.GetMaterialId(Face.BlockSide.Right), block.id), first, flip: true);
    }

    /// <summary>
    /// The nested WriteTextured call is evaluated first, and shading follows the texture side it
    /// returns, not the quad's faceId.
    /// </summary>
    static void WriteSunlit<TUvs>(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) where TUvs : struct, IUvLayout =>
        AddSunlitColors(WriteTextured<TUvs>(quad, block, mesh), mesh.colors, block, quad.rotation, quad.SizeX, quad.SizeY);

    /// <summary>
    /// Shade scales sunlight and block light alike. GreedyMeshAll supplies both as fractions of 15:
    /// light byte 0x3C gives sunlight 12 / 15 = 0.8 and block light 3 / 15 = 0.2.
    /// </summary>
    static void WriteLit<TUvs>(in Chunk.LitQuad lit, BlockData block, ChunkMesh mesh, float shade) where TUvs : struct, IUvLayout
    {
        var quad = lit.WithoutLight();
        var side = WriteTextured<TUvs>(quad, block, mesh);
        QuadWriter.AddColors(mesh.colors, side, rotation: 0, quad.SizeX, quad.SizeY, QuadWriter.IsMirrored(side), lit.sunLight * shade, lit.blockLight * shade);
    }

    /// <summary>Writes everything but the colors. Returns the side whose texture the quad shows.</summary>
    static Face.BlockSide WriteTextured<TUvs>(in Chunk.Quad quad, BlockData block, ChunkMesh mesh) where TUvs : struct, IUvLayout
    {
        var side = (Face.BlockSide)quad.faceId;
        // Geometry follows the face's real side, while texture layer and material follow the side
        // after rotation.
        var textureSide = Face.GetRotatedSide(side, quad.rotation);
        var first = QuadWriter.AddCorners(mesh, side, quad.v0, quad.v1, quad.v2, quad.v3);
        var isHorizontal = QuadWriter.IsHorizontal(side);
        Span<Vector2> uvs = stackalloc Vector2[4];
        // Only horizontal faces turn their UVs; a rotated block's vertical faces already get
        // another texture through textureSide, so turning them too would apply the rotation twice.
        QuadWriter.FillCorners(uvs, quad.SizeX, quad.SizeY, isHorizontal ? quad.rotation : 0, isHorizontal || QuadWriter.IsMirrored(side));
        QuadWriter.AddUvs<TUvs>(mesh, uvs, QuadWriter.GetLayer<TUvs>(block, textureSide));
        AddMergedTriangles(mesh, block, textureSide, first);
        return textureSide;
    }

    /// <summary>
    /// U spans SizeY and V spans SizeX: sizes 3 and 2 give (0, 0), (2, 0), (2, 3), (0, 3).
    /// </summary>
    static void AddTransposedUvs<TUvs>(in Chunk.Quad quad, ChunkMesh mesh) where TUvs : struct, IUvLayout =>
        QuadWriter.AddUvs<TUvs>(mesh, [new(0, 0), new(quad.SizeY, 0), new(quad.SizeY, quad.SizeX), new(0, quad.SizeX)], layer: 0);

    static void AddMergedTriangles(ChunkMesh mesh, BlockData block, Face.BlockSide textureSide, int first)
    {
        // Both orders split the quad between corners 0 and 2. The mirrored one reverses the second
        // triangle's winding, which is harmless only while materials cull by normal. With first =
        // 8 it yields 8, 9, 10, 11, 10, 8.
        ReadOnlySpan<int> order = QuadWriter.IsMirrored(textureSide) ? [0, 1, 2, 3, 2, 0] : [0, 1, 2, 2, 3, 0];
        var indices = mesh.GetTrianglesArray(block.GetMaterialId(textureSide), block.id).Extend(6);
        for (var i = 0; i < indices.Length; i++)
            indices[i] = first + order[i];
    }
}
