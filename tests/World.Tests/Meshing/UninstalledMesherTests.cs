/*
 * Tests the culled-sun, all-light and structure meshers directly, since no preset would bring them
 * in. The tests place a few blocks in the prepared air and either read the quad lists through
 * MeshCulledSun and MeshAll or run whole stages and inspect the mesh. Most of them narrow
 * pendingRenderSides first, so that the expected quads can be counted by hand. Both helpers
 * prepare the chunk anew, so a test may call them one after the other on the same blocks.
 */
namespace Tamberlyn.World.Tests.Meshing;

/// <summary>The meshers that no module type installs.</summary>
public sealed class UninstalledMesherTests : MesherTest
{
    const int Leaf = 14;

    /// <summary>
    /// Stone takes the light of the cell in front of it, glass its own. The culled sweep wants
    /// stone in front of plain full sun, and the all-light sweep keeps glass only if one of its two
    /// lights is full: 0xF0 passes and 0xE0 does not.
    /// </summary>
    [Theory]
    [InlineData(Stone, 0, 0, 0x0F, true, 0x0F)]
    [InlineData(Stone, 0x0F, 0, 0x35, false, 0x35)]
    [InlineData(Stone, 0, Leaf, 0x0F, true, 0x0F)]
    [InlineData(Stone, 0, BlockDataBase.EmptyID, 0x0F, false, 0x0F)]
    [InlineData(Glass, 0x0F, 0, 0, true, 0x0F)]
    [InlineData(Glass, 0xF0, 0, 0x0F, false, 0xF0)]
    [InlineData(Glass, 0xE0, 0, 0x0F, false, null)]
    [InlineData(Glass, 0x0F, Leaf, 0x0F, false, null)]
    [InlineData(BlockDataBase.WaterID, 0x0F, 0, 0x0F, false, null)]
    public void Top_faces_follow_the_light_rules(int block, byte ownLight, int front, byte frontLight, bool isInCulledSun, int? allLight)
    {
        // Bit 3 leaves side 3, the top, as the only side to draw.
        chunk.pendingRenderSides = 0b001000;
        Put(5, 5, 5, block, light: ownLight);
        Put(5, 6, 5, front, light: frontLight);
        Assert.Equal(isInCulledSun, MeshCulledSun().Any(quad => quad.blockId == block));
        // Rebuilds the light byte from the two fractions: sun 5/15 * 15 plus block light 3/15 *
        // 240 is 53, or 0x35. A missing quad gives null, and a second one would throw.
        Assert.Equal(allLight, MeshAll().Where(quad => quad.blockId == block).Select(quad => (int?)MathF.Round(quad.sunLight * 15 + quad.blockLight * 240)).SingleOrDefault());
    }

    [Theory]
    [InlineData(BlockTransparency.Transparent, 0, 1f)]
    [InlineData(BlockTransparency.SemiTransparent, 5, 0.2f)]
    public void Transparent_cubes_show_all_six_faces(BlockTransparency transparency, byte emittedLight, float sunLight)
    {
        var block = BlockDataBase.Get(Stone)!;
        // Block data is shared by all tests, so the change is undone even after a failed
        // assertion, and the flags derived from it are rebuilt both times. The finally block
        // writes fixed values, which suits a block that is normally opaque and dark.
        try
        {
            (block.transparency, block.light) = (transparency, emittedLight);
            BlockMeshFlags.Rebuild();
            Put(5, 5, 5, Stone, light: 0x03);
            Assert.Equal([0, 1, 2, 3, 4, 5], MeshCulledSun().Select(quad => quad.faceId));
            // Light 0x03 is a sun of 3/15 = 0.2. The semi-transparent cube shows that value, the
            // transparent one full sun.
            Assert.Equal(Enumerable.Repeat(sunLight, 6), MeshAll().Select(quad => quad.sunLight));
        }
        finally
        {
            (block.transparency, block.light) = (BlockTransparency.NotTransparent, 0);
            BlockMeshFlags.Rebuild();
        }
    }

    [Fact]
    public void The_culled_sweep_finishes_the_positive_side_of_a_slice_first()
    {
        chunk.pendingRenderSides = 0b001100;
        Put(1, 5, 1, Stone);
        Put(9, 4, 9, Stone);
        // Going up, the plane at y = 4 holds the bottom of the lower stone, y = 5 the top of the
        // lower and the bottom of the upper stone, and y = 6 the top of the upper. Only with side
        // 3 first in the shared plane does 2, 3, 2, 3 come out.
        Assert.Equal([2, 3, 2, 3], MeshCulledSun().Select(quad => quad.faceId));
    }

    /// <summary>
    /// Sun 5 and 6 with block light 3 stay apart. With block light 15 the sun no longer matters for
    /// merging, and the joined quad keeps the sun of the first cell.
    /// </summary>
    [Theory]
    [InlineData(0x35, 0x36, 2)]
    [InlineData(0xF3, 0xF9, 1)]
    public void The_all_light_sweep_merges_equal_light_or_full_block_light(byte first, byte second, int count)
    {
        chunk.pendingRenderSides = 0b001000;
        foreach (var (z, light) in new[] { (5, first), (6, second) })
        {
            Put(5, 5, z, Stone);
            Put(5, 6, z, 0, light: light);
        }
        Assert.Equal((count, (first & 15) / 15f), (MeshAll().Count, MeshAll()[0].sunLight));
    }

    [Fact]
    public void The_all_light_preset_draws_only_its_positive_borders()
    {
        Put(0, 0, 0, Stone);
        Put(-1, 5, 5, Stone);
        Put(15, 5, 5, Stone);
        Put(16, 9, 9, Stone);
        Put(8, 8, 8, BlockDataBase.FireID);
        Put(9, 9, 9, Blocks.fenceWood.id);
        var mesh = RunStages(Chunk.AllMesherPreset);
        // The stone at 0,0,0 shows sides 1, 3 and 5, the one at 15,5,5 all six, and the one at
        // 16,9,9 its left face on the far border. The stone at -1 adds nothing, as the plane at 0
        // is not drawn here.
        Assert.Equal([0, 0, 1, 1, 2, 3, 3, 4, 5, 5], MeshQuad.ReadAll(mesh).Select(quad => quad.Side).Order());
        Assert.Equal(ChunkCustomMesh.Find(Blocks.fenceWood.id)!.Decor!.triangles.Length, mesh.trianglesDecor.Count);
    }

    /// <summary>
    /// Dark cells are left out of the average: 15, 10 and 5 give 30 / 3 = 10, and 14, 13 and 13
    /// give 40 / 3, cut to 13.
    /// </summary>
    [Theory]
    [InlineData(15, 0, 0, 15, 15)]
    [InlineData(15, 10, 0, 5, 10)]
    [InlineData(14, 13, 13, 0, 13)]
    [InlineData(0, 0, 0, 15, 0)]
    public void Corner_light_averages_the_lit_cells(int center, int edgeU, int edgeV, int diagonal, int level) =>
        Assert.Equal(level, CornerShading.GetLevel(center, edgeU, edgeV, diagonal));

    [Fact]
    public void Structure_meshes_store_darkness_per_corner()
    {
        Put(15, 5, 5, Blocks.plankOak.id, CellState.Half);
        Put(3, 3, 3, BlockDataBase.FireID);
        // In the next chunk, around the +x face: below it, towards -z, and on two diagonals.
        Put(16, 4, 5, Stone);
        Put(16, 5, 4, Stone);
        Put(16, 4, 4, Stone);
        Put(16, 4, 6, Stone);
        // The stage writes nothing until the cool graphics setting is on.
        Assert.Equal(0, RunStages(new ChunkCoolMesher()).vertices.Count);

        WorldData.Instance!.isUseCoolGraphic = true;
        var mesh = RunStages(new ChunkCoolMesher());
        // Six faces of four corners and six indices belong to the half block alone; its top ends
        // at 5.5, and the fire adds nothing.
        Assert.Equal((24, 36, 5.5f), (mesh.vertices.Count, mesh.trianglesOff.Count, mesh.vertices.Items.ToArray().Max(vertex => vertex.Y)));
        // Left and right faces store their corners in reverse.
        Assert.Equal(["0.294 1", "0.000 1", "0.167 1", "0.334 1"], mesh.colors.Items[4..8].ToArray().Select(color => $"{color.B - LightGeneration.SideLightRight:0.000} {color.A}"));
    }

    List<Chunk.Quad> MeshCulledSun()
    {
        var quads = new List<Chunk.Quad>();
        FaceUtil.GreedyMeshCulledSun(Prepare(), quads);
        return quads;
    }

    List<Chunk.LitQuad> MeshAll()
    {
        var quads = new List<Chunk.LitQuad>();
        FaceUtil.GreedyMeshAll(Prepare(), quads);
        return quads;
    }
}
