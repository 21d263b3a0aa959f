/*
 * Checks the greedy mesher, which joins equal neighbouring faces into rectangles. The constructor
 * empties a chunk and its 26 neighbours and gives them full sunlight; tests put blocks in and
 * compare the quads, either as text through Quads or against ReferenceMesher. For the latter,
 * Split cuts each rectangle back into single faces. Quad positions are relative to the chunk, and
 * a cell is centred on its whole-number position, so cell 0 reaches from -0.5 to 0.5.
 */
namespace Tamberlyn.World.Tests.Meshing;

public sealed class CoolGreedyMeshTests : WorldTest
{
    const int Size = 64;
    /// <summary>
    /// These ids need loaded blocks. Without a static constructor the runtime can leave them until
    /// they are first read, after the base constructor has loaded the database.
    /// </summary>
    static readonly int slab = BlockDataBase.Instance.plankOak.id;
    static readonly int weed = BlockDataBase.Instance.seaweedGreen.id;

    readonly Chunk chunk;

    public CoolGreedyMeshTests()
    {
        // The flags are derived from the block database, which the base constructor has loaded by
        // now.
        BlockMeshFlags.Rebuild();
        chunk = ChunkAt(Size, Size, Size);
        for (var index = 0; index < 27; index++)
            Clear(chunk.GetNeighborhoodChunk(index)!);
        chunk.pendingRenderSides = 63;
    }

    [Fact]
    public void A_floor_is_one_quad_per_side()
    {
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
                Put(x, 3, z, Stone);
        Assert.Equal(
        [
            "Back 16x1 (-0.5, 2.5, -0.5) (-0.5, 3.5, -0.5) (15.5, 3.5, -0.5) (15.5, 2.5, -0.5)",
            "Left 16x1 (-0.5, 2.5, -0.5) (-0.5, 3.5, -0.5) (-0.5, 3.5, 15.5) (-0.5, 2.5, 15.5)",
            "Bottom 16x16 (-0.5, 2.5, -0.5) (15.5, 2.5, -0.5) (15.5, 2.5, 15.5) (-0.5, 2.5, 15.5)",
            "Top 16x16 (-0.5, 3.5, 15.5) (15.5, 3.5, 15.5) (15.5, 3.5, -0.5) (-0.5, 3.5, -0.5)",
        ], Quads());

        // The faces on the upper planes belong to the next chunks.
        var next = chunk.neighbors[1]!;
        next.pendingRenderSides = 63;
        // This is the side of the first chunk's floor at x = 15, drawn by the next chunk at its
        // own x = -0.5.
        Assert.Equal(["Right 16x1 (-0.5, 2.5, 15.5) (-0.5, 3.5, 15.5) (-0.5, 3.5, -0.5) (-0.5, 2.5, -0.5)"], Quads(next));
    }

    [Fact]
    public void A_differently_lit_cell_splits_a_floor()
    {
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
                Put(x, 0, z, Stone);
        // The low four bits are sunlight, the high four block light, so this cell has sun 15 and
        // glow 14. It touches the corners of the faces at x = 4 to 6 and z = 0 to 1, which makes
        // six single faces. Sizes give z before x: 16x4 covers x = 0 to 3, 16x9 covers x = 7 to
        // 15, and 14x3 is the rest behind the single faces, 256 cells in all.
        chunk.SetFullLight(5, 1, 0, 0xEF);
        // Light reaches the corners of the cells around. The others are joined along x first, then along z.
        Assert.Equal(["16x4", "1x1", "1x1", "1x1", "16x9", "1x1", "1x1", "1x1", "14x3"], Quads().Where(quad => quad.StartsWith("Top")).Select(quad => quad.Split(' ')[1]));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Torch_light_in_a_narrow_pit_does_not_count_as_sunlight(bool isArray)
    {
        // A pit as narrow as one cell, lit by a torch alone.
        for (var x = 4; x <= 6; x++)
            for (var z = 4; z <= 6; z++)
                for (var y = 4; y <= 5; y++)
                    Put(x, y, z, (x, y, z) == (5, 5, 5) ? 0 : Stone);
        // Glow 12 and no sun.
        chunk.SetFullLight(5, 5, 5, 0xC0);
        // The fourth corner of a top face has the lowest x and z, so (4.5, 4.5, 4.5) picks the
        // floor of the pit at (5, 4, 5). The walls contribute nothing to its corners, so all four
        // must equal the light of the single open cell.
        var floor = Mesh(chunk, isArray).Single(quad => quad.faceId == (int)Face.BlockSide.Top && quad.v3 == new Vector3(4.5f));
        var (dark, lit) = (LightGeneration.GetLightValue(0, 3), LightGeneration.GetLightValue(12, 3));
        Assert.Equal([dark, dark, dark, dark], [floor.sun1, floor.sun2, floor.sun3, floor.sun4]);
        Assert.Equal([lit, lit, lit, lit], [floor.block1, floor.block2, floor.block3, floor.block4]);
    }

    [Fact]
    public void Half_blocks_plants_and_water_have_their_own_shapes()
    {
        // State 8 makes a lower half, from 4.5 to 5. State 12 adds bit 4 and makes the upper half,
        // from 5 to 5.5.
        Put(5, 5, 5, slab, 8);
        Assert.Equal(["Back 1x0.5 (4.5, 4.5, 4.5) (4.5, 5, 4.5) (5.5, 5, 4.5) (5.5, 4.5, 4.5)", "Top 1x1 (4.5, 5, 5.5) (5.5, 5, 5.5) (5.5, 5, 4.5) (4.5, 5, 4.5)"],
            Quads().Where(quad => quad[0] == 'B' && quad[1] == 'a' || quad[0] == 'T'));
        Put(5, 5, 5, slab, 12);
        Assert.Equal(["Left 1x0.5 (4.5, 5, 4.5) (4.5, 5.5, 4.5) (4.5, 5.5, 5.5) (4.5, 5, 5.5)", "Bottom 1x1 (4.5, 5, 4.5) (5.5, 5, 4.5) (5.5, 5, 5.5) (4.5, 5, 5.5)"],
            Quads().Where(quad => quad[0] == 'L' || quad[0] == 'B' && quad[1] == 'o'));
        Put(5, 5, 5, BlockDataBase.Instance.flowerPoppy.id);
        // A plant is two crossed quads through the middle of its cell.
        Assert.Equal(["Front 1x1 (5.5, 4.5, 5) (5.5, 5.5, 5) (4.5, 5.5, 5) (4.5, 4.5, 5)", "Right 1x1 (5, 4.5, 5.5) (5, 5.5, 5.5) (5, 5.5, 4.5) (5, 4.5, 4.5)"], Quads());
        Put(5, 5, 5, BlockDataBase.WaterID);
        // The surface of water lies 0.1 below the top of its cell.
        Assert.Contains("Top 1x1 (4.5, 5.4, 5.5) (5.5, 5.4, 5.5) (5.5, 5.4, 4.5) (4.5, 5.4, 4.5)", Quads());
        Assert.Equal(6, Quads().Length);
        // A plant of the sea is drawn inside its water.
        Put(5, 5, 5, weed);
        // Six faces of water and two of the plant.
        Assert.Equal(8, Quads().Length);
        Put(5, 5, 5, 0);
        Assert.Empty(Quads());
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(3, true)]
    public void Random_cells_match_the_reference_mesher(int seed, bool isArray)
    {
        var random = new Random(seed);
        int[] kinds = [0, 0, 0, Stone, Stone, slab, BlockDataBase.Instance.brickRed.id, BlockDataBase.Instance.ice.id, BlockDataBase.WaterID, BlockDataBase.LavaID, 14, 17, Glass, weed, BlockDataBase.Instance.flowerPoppy.id, BlockDataBase.TorchID, BlockDataBase.FireID, BlockDataBase.EmptyID];
        for (var index = 0; index < 27; index++)
        {
            var part = chunk.GetNeighborhoodChunk(index)!;
            part.InitRotationArray();
            for (var cell = 0; cell < 4096; cell++)
            {
                part.blocks![cell] = (ushort)kinds[random.Next(kinds.Length)];
                // Two thirds of the cells keep plain sunlight and state 0, so that enough equal
                // faces remain to be joined.
                part.lights![cell] = (byte)(random.Next(3) == 0 ? random.Next(256) : 0x0F);
                part.Rotations![cell] = (byte)(random.Next(3) == 0 ? random.Next(16) : 0);
            }
        }
        // Some neighbours are not loaded yet.
        chunk.GetNeighborhoodChunk(4)!.isFilledLightData = false;
        chunk.GetNeighborhoodChunk(16)!.isFilledBlockData = false;

        var expected = new ReferenceMesher(chunk, isArray).Run();
        var found = new SortedDictionary<string, int>(StringComparer.Ordinal);
        foreach (var quad in Mesh(chunk, isArray))
            foreach (var face in Split(quad))
                Assert.True(found.TryAdd(face, 1), $"Twice: {face}");
        Assert.Equal(expected.Keys, found.Keys);
    }

    /// <summary>The single faces of a rectangle.</summary>
    static IEnumerable<string> Split(Chunk.CoolQuad quad)
    {
        var isSide = quad.faceId / 2 != 1;
        // v0 and v2 are opposite corners, so their minimum is the lowest corner whatever the
        // winding.
        var low = Vector3.Min(quad.v0, quad.v2);
        var (across, up) = (quad.faceId / 2) switch { 0 => (Vector3.UnitZ, Vector3.UnitY), 1 => (Vector3.UnitZ, Vector3.UnitX), _ => (Vector3.UnitX, Vector3.UnitY) };
        var isPlant = BlockDataBase.blockShapes[quad.blockId] is BlockShape.Plant or BlockShape.SeaPlant;
        for (var i = 0; i < quad.sizeX; i++)
            for (var j = 0; j < quad.sizeY; j++)
            {
                // Half blocks and water lie beside the grid: each within the cell above its lowest corner, but for tops that were moved down.
                var cell = low + across * i + up * j + new Vector3(0.5f);
                if (isPlant)
                    cell -= quad.faceId == (int)Face.BlockSide.Front ? new Vector3(0, 0, 0.5f) : new Vector3(0.5f, 0, 0);
                // Bit 8 means a half only for blocks that can be halved; the random test gives
                // such states to other blocks as well.
                var isHalf = (quad.rotation & 8) != 0 && BlockDataBase.canBeHalfBlocks[quad.blockId];
                // Shifts halves back onto the grid. The top of a lower half at y = 5 becomes 5.5 +
                // 0.5 = 6, like that of a full block, and the sides of an upper half become 5.5 -
                // 0.5 = 5.
                if (isHalf)
                    cell.Y += (quad.rotation & 4) == 0 ? quad.faceId == 3 ? 0.5f : 0 : quad.faceId == 3 ? 0 : -0.5f;
                // A water top at 5.4 becomes 5.4 + 0.5 + 0.1 = 6. Adding 0 turns a negative zero
                // from rounding into a plain 0, which would otherwise be printed differently.
                cell.Y = MathF.Round(cell.Y + (BlockDataBase.blockShapes[quad.blockId] == BlockShape.Water ? 0.1f : 0)) + 0f;
                // Each single face receives the corner light of the whole rectangle, so joining
                // faces with different light shows up as a mismatch.
                yield return ReferenceMesher.Describe(quad.faceId, quad.blockId, quad.rotation, cell,
                    [quad.sun1, quad.block1, quad.sun2, quad.block2, quad.sun3, quad.block3, quad.sun4, quad.block4]);
            }
    }

    /// <summary>
    /// The kind of light is a type argument, so the two meshers have different types and need
    /// separate branches.
    /// </summary>
    static Chunk.CoolQuad[] Mesh(Chunk chunk, bool isArray)
    {
        if (!isArray)
        {
            var mesher = new CoolGreedyMesh<AverageLight>();
            mesher.Run(chunk);
            return mesher.Quads.ToArray();
        }
        var arrayMesher = new CoolGreedyMesh<ArrayLight>();
        arrayMesher.Run(chunk);
        return arrayMesher.Quads.ToArray();
    }

    string[] Quads(Chunk? other = null) => [.. Mesh(other ?? chunk, isArray: false).Select(quad =>
        $"{(Face.BlockSide)quad.faceId} {quad.sizeX}x{quad.sizeY} {Point(quad.v0)} {Point(quad.v1)} {Point(quad.v2)} {Point(quad.v3)}")];

    static string Point(Vector3 point) => $"({point.X:0.##}, {point.Y:0.##}, {point.Z:0.##})";

    /// <summary>
    /// Takes cell coordinates from 0 to 15 and does not mask them.
    /// </summary>
    void Put(int x, int y, int z, int block, byte state = 0)
    {
        chunk.blocks![x << 8 | y << 4 | z] = (ushort)block;
        if (state != 0)
            chunk.InitRotationArray();
        // Also writes 0 when states exist, or the next block would inherit the half state of the
        // one before.
        if (chunk.Rotations is { } states)
            states[x << 8 | y << 4 | z] = state;
    }

    /// <summary>
    /// Leaves air with sun 15 and no glow, and marks blocks and light as filled so that the mesher
    /// treats the chunk as loaded.
    /// </summary>
    static void Clear(Chunk chunk)
    {
        chunk.InitBlockArray();
        chunk.InitLightArray();
        Array.Clear(chunk.blocks!);
        Array.Fill(chunk.lights!, (byte)0x0F);
        chunk.isFilledBlockData = chunk.isFilledLightData = true;
    }
}
