/*
 * Runs the flat-lit meshing on small hand-made or random worlds and checks the quads that come
 * out. A test places blocks in the chunk and its neighbors, runs either the whole mesher or a
 * single stage, and reads the mesh back through MeshQuad, which splits merged quads into single
 * faces. The random test compares those faces with the list from FlatReferenceMesher, while the
 * others expect fixed results. The preset, the chunk's position and the pending sides steer the
 * mesher, so they are set before it runs.
 */
using static Tamberlyn.World.Chunk;

namespace Tamberlyn.World.Tests.Meshing;

public sealed class FlatPresetTests : MesherTest
{
    const int Water = BlockDataBase.WaterID, Leaf = 14;

    [Theory]
    [InlineData(ModuleType.Array2D, 64, 63)]
    [InlineData(ModuleType.Array2D, 0, 0b100110)]
    [InlineData(ModuleType.Array2DShadow, 240, 63)]
    [InlineData(ModuleType.Default, 0, 63)]
    [InlineData(ModuleType.Default, 64, 0b011001)]
    [InlineData(ModuleType.DefaultShadow, 64, 0b110111)]
    public void Each_visible_face_of_random_cells_is_drawn_once(ModuleType preset, int origin, int pendingSides)
    {
        // Bit n of pendingSides asks for side n: 63 means all six, 0b100110 only sides 1, 2 and 5.
        UsePreset(preset);
        // Above the terrain, where there are no walls.
        MoveTo(origin, Math.Max(origin, 96), origin);
        // The seed differs between the cases but is fixed for each, so a failure can be repeated.
        // An id that is listed more often fills more cells: 0 gets about 4 in 21.
        FillRandomly(origin + pendingSides, [0, 0, 0, 0, Stone, Stone, Blocks.dirtGrassGreen.id, Blocks.plankOak.id, RotatingCube.id, GlowingCube.id, Blocks.ice.id, Water, Water,
            BlockDataBase.LavaID, Leaf, Glass, Blocks.seaweedGreen.id, Blocks.flowerPoppy.id, BlockDataBase.TorchID, BlockDataBase.FireID, BlockDataBase.EmptyID]);
        chunk.pendingRenderSides = pendingSides;
        chunk.RunMesher();

        var found = MeshQuad.ReadAll(chunk.mesh!).SelectMany(quad => quad.GetFaceCenters(chunk.position)
            .Select(center => FlatReferenceMesher.Describe(center, quad.Side, quad.Texture, quad.Color.B, quad.Color.A))).ToList();
        var expected = new FlatReferenceMesher(chunk, preset).Run();
        // Except works on sets and would miss a face drawn twice, which is why the counts are
        // compared as well. Take keeps the failure message short.
        Assert.Empty(expected.Except(found).Take(5));
        Assert.Empty(found.Except(expected).Take(5));
        Assert.Equal(expected.Count, found.Count);
    }

    [Fact]
    public void All_presets_cover_the_same_faces_of_opaque_cubes()
    {
        FillRandomly(1, [0, Stone, Blocks.dirtGrassGreen.id]);
        // Without states there are no half or turned blocks, so only whole cubes are compared.
        foreach (var part in Neighborhood)
            part.Rotations = null;
        // The range takes the first six values in numeric order, so a new or moved enum member can
        // change which presets are tested.
        var coverage = Enum.GetValues<ModuleType>()[..6].Select(preset =>
        {
            UsePreset(preset);
            // The presets disagree on which chunk draws a border face, so the neighbours are meshed too.
            return chunk.neighbors.Append(chunk).SelectMany(part =>
            {
                part!.RunMesher();
                // Doubling makes the half positions whole: the faces of cell 0 lie at -1 and 1,
                // the far face of cell 15 at 31. The clamp therefore keeps what lies in this chunk
                // or on its border and drops the rest of the neighbors. Sorting removes the
                // differences in drawing order.
                return MeshQuad.ReadAll(part.mesh!).SelectMany(quad => quad.GetFaceCenters(part.position - chunk.position).Select(center => (center: Vector3.Round(center * 2), quad.Side)));
            }).Where(face => Vector3.Clamp(face.center, new(-1), new(31)) == face.center).Select(face => (Vector3Int.Truncate(face.center), face.Side).ToString()).Order().ToList();
        }).ToList();
        // Guards against a pass in which all lists are equal because they are almost empty.
        Assert.True(coverage[0].Count > 4000);
        Assert.All(coverage, faces => Assert.Equal(coverage[0], faces));
    }

    [Fact]
    public void Partly_lit_faces_are_written_cell_by_cell_with_neighbor_faces_first()
    {
        // A sun value of 7 is neither 0 nor 15, so these faces are neither dark nor sunlit.
        Array.Fill(chunk.lights!, (byte)0x07);
        Put(-1, 5, 5, Stone);
        Put(0, 5, 5, Blocks.flowerPoppy.id, light: 0x07);
        Put(0, 0, 0, Stone);
        // A face belongs to the cell in front of it. The stone in the corner shows sides 1, 3 and
        // 5 to cells of this chunk, and its other three face into neighbors. In cell (0, 5, 5)
        // side 1 of the neighbor's stone comes first, then the two planes of the flower, 0 and 4.
        Assert.Equal([1, 3, 5, 1, 0, 4], RunStages(new ChunkNormalMesher()).normals.Items.ToArray().Chunk(4)
            .Select(normals => Array.IndexOf(FaceUtil.DirectionFaces, Vector3Int.Truncate(Vector3.Round(normals[0])))));
    }

    [Fact]
    public void Dark_faces_merge_across_blocks_but_not_across_sides()
    {
        Array.Clear(chunk.lights!);
        // Sides 2 and 3 only, bottom and top.
        chunk.pendingRenderSides = 0b001100;
        Put(2, 4, 2, Stone, light: 0);
        Put(2, 4, 3, Blocks.dirt.id, light: 0);
        Put(2, 5, 4, Stone, light: 0);
        var quads = new List<Quad>();
        FaceUtil.GreedyMeshDark(Prepare(), quads);
        // Stone and dirt lie side by side along z and merge into a quad of length 2, once for the
        // bottom and once for the top. The block one layer higher stays on its own.
        Assert.Equal([(2, 2), (3, 2), (2, 1), (3, 1)], quads.Select(quad => (quad.faceId, quad.SizeX)));
        // Cells 2 and 3 along z reach from 1.5 to 3.5, as cell centers lie on whole numbers.
        Assert.Equal(new Quad(new(2.5f, 4.5f, 1.5f), new(1.5f, 4.5f, 1.5f), new(1.5f, 4.5f, 3.5f), new(2.5f, 4.5f, 3.5f), 3, 0, 0), quads[1]);
    }

    [Fact]
    public void Sunlit_faces_merge_width_first_and_split_by_rotation()
    {
        chunk.pendingRenderSides = 0b001000;
        // Fills the layer y = 3, with x = cell / 16 and z = cell % 16. Only cell 240, at x = 15
        // and z = 0, is turned.
        for (var cell = 0; cell < 256; cell++)
            Put(cell / 16, 3, cell % 16, RotatingCube.id, state: (byte)(cell == 15 * 16 ? 1 : 0));
        var quads = new List<Quad>();
        FaceUtil.GreedyMeshSun(Prepare(), quads);
        // The first row stops at the turned cell after 15 cells and then grows over all 16 rows.
        // What remains is the turned cell and the 15 behind it: 240 + 1 + 15 = 256.
        Assert.Equal([(15, 16, 0), (1, 1, 1), (1, 15, 0)], quads.Select(quad => (quad.SizeX, quad.SizeY, (int)quad.rotation)));
    }

    [Theory]
    [InlineData(ModuleType.Default, 4.4f)]
    [InlineData(ModuleType.DefaultShadow, 4.6f)]
    public void A_sunlit_water_side_shows_one_whole_texture(ModuleType preset, float lowerEdge)
    {
        UsePreset(preset);
        chunk.pendingRenderSides = 1;
        Put(5, 5, 5, Water);
        chunk.RunMesher();
        // The lower edge depends on the preset, 5 - 0.6 = 4.4 or 4.6, but the texture coordinates
        // below must run from 0 to 1 in both cases.
        Assert.Equal(lowerEdge, chunk.mesh!.vertices[0].Y, 0.001f);
        Assert.Equal(5.4f, chunk.mesh.vertices[1].Y, 0.001f);
        Assert.Equal([new(0, 0), new(0, 1), new(1, 1), new(1, 0)], chunk.mesh.uvs.Items.ToArray());
    }

    [Fact]
    public void Water_closes_around_a_model_unless_air_touches_it()
    {
        var fence = Blocks.fenceWood.id;
        foreach (var preset in Enum.GetValues<ModuleType>()[..6])
        {
            UsePreset(preset);
            // Refills the whole basin, which also removes the stone and the air that the previous
            // preset's round left behind.
            for (var x = 3; x <= 7; x++)
                for (var y = 3; y <= 8; y++)
                    for (var z = 3; z <= 7; z++)
                        Put(x, y, z, Water);
            Put(5, 5, 5, fence);
            Put(5, 6, 5, fence);
            Assert.Empty(FindInnerWater());
            // Below a ceiling.
            Put(5, 7, 5, Stone);
            Assert.DoesNotContain(FindInnerWater(), static center => center.Y < 6.4f);
            // A room beside it.
            Put(4, 5, 5, 0);
            // The air cell ends at x = 4.5, so a center beyond that belongs to water around the
            // lower fence and not to the wall of the room.
            Assert.Contains(FindInnerWater(), static center => center is { X: > 4.5f, Y: < 5.4f });
            // The surface.
            Put(4, 5, 5, Water);
            Put(5, 7, 5, 0);
            Assert.Contains(FindInnerWater(), static center => center.Y < 6.4f);
        }

        List<Vector3> FindInnerWater()
        {
            // Meshes again on each call, so it sees the blocks placed just before.
            chunk.RunMesher();
            // The point is the middle of the two fences. The basin's outer sides are at least 2.5
            // away, so a radius of 1.7 leaves them out.
            return [.. MeshQuad.ReadAll(chunk.mesh!).Where(static quad => quad.Texture == $"material {Blocks.water.GetMaterialId(Face.BlockSide.Left)}")
                .SelectMany(quad => quad.GetFaceCenters(default)).Where(static center => Vector3.Distance(center, new(5, 5.5f, 5)) < 1.7f)];
        }
    }

    [Theory]
    [InlineData(Water, Glass, true)]
    [InlineData(Water, Stone, false)]
    [InlineData(Leaf, Glass, true)]
    [InlineData(Leaf, Leaf, false)]
    [InlineData(Glass, Glass, false)]
    public void Blocks_are_visible_through_glass(int block, int front, bool isDrawn)
    {
        // The light is neither 0 nor 0x0F, so a face lit by this cell is neither dark nor sunlit.
        Put(5, 5, 5, block, light: 0x0C);
        Put(4, 5, 5, front);
        Assert.Equal(isDrawn, MeshQuad.ReadAll(RunStages(new ChunkNormalMesher())).Any(quad => quad.Side == (int)Face.BlockSide.Left));
    }

    [Fact]
    public void Edge_walls_close_open_cells_up_to_the_surface_from_both_sides()
    {
        // This chunk touches the world's edge on three sides: x = 0, y = 0 and z = 0.
        MoveTo(0, 0, 0);
        Array.Fill(chunk.blocks!, (ushort)Stone);
        Array.Fill(PerlinNoise.noiseBuffer!, (byte)10);
        // The layer table is static. The old one is kept for the finally block, as other tests
        // would otherwise read the nearly empty replacement.
        var (layers, deepBlock) = (WorldData.DepthToLayer, BlockDataBase.blockDb.Last(block => block is { shape: BlockShape.Cube })!);
        WorldData.DepthToLayer = new LayerData?[256];
        WorldData.DepthToLayer[127] = new LayerData { blockData = deepBlock };
        try
        {
            Put(0, 0, 0, 0);
            Put(0, 5, 3, Glass, light: 0x30);
            Put(0, 10, 3, BlockDataBase.TorchID);
            Put(0, 11, 3, 0);
            Put(1, 5, 3, 0);
            var walls = new List<LitQuad>();
            WorldWalls.AddBorder(Prepare(), walls);
            var bedrock = Blocks.bedrock.id;
            // The open corner cell needs three walls, on sides 0, 4 and 2. The glass and the
            // torch, at the surface height of 10, need one each. The cell at y = 11 is above the
            // surface and the one at x = 1 is not on the edge, so they get none.
            Assert.Equal([(0, bedrock), (4, bedrock), (2, bedrock), (0, deepBlock.id), (0, Blocks.dirtGrassGreen.id)], walls.Select(wall => (wall.faceId, (int)wall.blockId)));
            Assert.Equal(new LitQuad(new(0.5f, -0.5f, -0.5f), new(0.5f, 0.5f, -0.5f), new(-0.5f, 0.5f, -0.5f), new(-0.5f), 4, (ushort)bedrock, 0, 1, 0), walls[1]);
            // In 0x30 the low half, 0, is sunlight and the high half, 3, is block light.
            Assert.Equal((LightGeneration.LightValues[0], LightGeneration.LightValues[3]), (walls[3].sunLight, walls[3].blockLight));

            chunk.pendingRenderSides = 0;
            // With no side pending only the walls remain. Each of the five appears with its own
            // side and the opposite one, ten quads in all.
            Assert.Equal([0, 0, 0, 1, 1, 1, 2, 3, 4, 5], MeshQuad.ReadAll(RunStages(new ChunkLitGreedyMesher())).Select(quad => quad.Side).Order());
            Assert.Equal(5, MeshQuad.ReadAll(RunStages(new ChunkBordersCoolGreedy())).Count());
            Assert.Equal(2, Assert.Single(MeshQuad.ReadAll(RunStages(new ChunkBordersArray2DCoolGreedy()))).Side);
        }
        finally
        {
            WorldData.DepthToLayer = layers;
        }
    }

    [Fact]
    public void A_half_block_on_the_edge_of_the_world_gets_a_wall()
    {
        // Only x is on the edge here, and the height of 40 puts the whole chunk, y = 16 to 31,
        // below the surface.
        MoveTo(0, 16, 64);
        Array.Fill(chunk.blocks!, (ushort)Blocks.plankOak.id);
        Array.Fill(PerlinNoise.noiseBuffer!, (byte)40);
        Put(0, 5, 5, Blocks.plankOak.id, CellState.Half);
        var walls = new List<LitQuad>();
        WorldWalls.AddBorder(Prepare(), walls);
        // Single also proves that the whole planks along the edge get no wall.
        Assert.Equal(new Vector3(-0.5f, 4.5f, 4.5f), Assert.Single(walls).v0);
    }

    [Theory]
    [InlineData(ModuleType.Array2D, true)]
    [InlineData(ModuleType.Array2DShadow, false)]
    [InlineData(ModuleType.Default, false)]
    public void Only_one_preset_connects_fences(ModuleType preset, bool connects)
    {
        UsePreset(preset);
        Put(0, 5, 5, Blocks.fenceWood.id);
        chunk.RunMesher();
        // A copy, so that the second run cannot change what it is compared with.
        var alone = chunk.mesh!.vertices.Items.ToArray();
        // The gate stands in the neighboring chunk, so a change in this mesh comes from the fence
        // and not from the gate's own model.
        Put(-1, 5, 5, Blocks.gateStone.id);
        chunk.RunMesher();
        Assert.Equal(connects, !chunk.mesh.vertices.Items.SequenceEqual(alone));
    }

    [Theory]
    [InlineData(WorldData.RenderFaceOption.IsRenderWaterUnderBlock, Stone, true)]
    [InlineData(WorldData.RenderFaceOption.DontRenderWaterUnderBlock, 0, false)]
    [InlineData(WorldData.RenderFaceOption.TopAirOnlyOrAllNeighborsWithTopDrawFace, 0, false)]
    [InlineData(WorldData.RenderFaceOption.TopAirOnlyOrAnyNeighborWithTopDrawFace, 0, true)]
    [InlineData(WorldData.RenderFaceOption.TopAirOnlyOrAnyNeighborWithTopDrawFace, Stone, false)]
    public void The_render_option_decides_whether_covered_water_has_a_surface(WorldData.RenderFaceOption option, int aboveNeighbor, bool isDrawn)
    {
        WorldData.Instance!.isRenderWaterUnderBlocks = option;
        for (var x = 4; x <= 6; x++)
        {
            Put(x, 5, 5, Water);
            // The tested cell in the middle and the one at x = 4 are covered, and only x = 6
            // varies. One open neighbor satisfies the "any" option but not the "all" option.
            Put(x, 6, 5, x == 6 ? aboveNeighbor : Stone);
        }
        Assert.Equal(isDrawn, LiquidSurface.IsTopDrawn(chunk.position + new Vector3Int(5, 5, 5), Water, checksWaterLevel: true));
    }

    [Fact]
    public void An_unknown_id_or_a_missing_array_affects_no_other_block()
    {
        Put(1, 1, 1, 900);
        Put(1, 1, 2, Stone);
        (chunk.lights, chunk.Rotations, chunk.neighbors[0]!.blocks) = (null, null, null);
        Assert.Contains("900", Assert.Single(LogGuard.Capture(chunk.RunMesher)));
        // All six faces of the stone, including the one that touches the unknown block.
        Assert.Equal(6, MeshQuad.ReadAll(chunk.mesh!).Count());
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(Stone, false)]
    public void A_chunk_without_faces_is_empty_only_if_it_has_no_blocks(ushort block, bool isEmpty)
    {
        // The neighbors are filled too, or the stone at the chunk's border would show faces.
        foreach (var part in Neighborhood)
            Array.Fill(part.blocks!, block);
        chunk.RunMesher();
        Assert.Equal((0, isEmpty), (chunk.mesh!.vertices.Count, chunk.IsEmpty));
    }

    static BlockData GlowingCube => BlockDataBase.blockDb.First(block => block is { shape: BlockShape.Cube, light: > 0 })!;

    void FillRandomly(int seed, int[] ids)
    {
        var random = new Random(seed);
        foreach (var part in Neighborhood)
            for (var cell = 0; cell < 4096; cell++)
            {
                var block = BlockDataBase.Get(ids[random.Next(ids.Length)])!;
                part.blocks![cell] = (ushort)block.id;
                // A third of the cells is dark and a third in full sun. Purely random bytes would
                // hit those two values only about once in 256 each.
                part.lights![cell] = (byte)(random.Next(3) switch { 0 => 0, 1 => 0x0F, _ => random.Next(256) });
                // Blocks that neither turn nor halve lose the low three bits of their state.
                var stateMask = block.rotation != BlockRotation.None || block.isCanBeHalf ? 0xFF : 0xF8;
                // The product is formed before the mask is applied. The factor of 0 or 1 leaves
                // about half of the cells in state 0.
                part.Rotations![cell] = (byte)(random.Next(2) * random.Next(256) & stateMask);
            }
    }
}
