/*
 * Checks the face helpers directly, without running a chunk's mesher: the bitmask table of block
 * pairs, the colors and texture coordinates that the builders write, the turning of sides and the
 * cells on the world's edge. The static constructor loads the blocks, then builds the pair table,
 * then picks the sample ids that the tests share. The builders append to the lists they get, so a
 * test passes new lists or splits the result into groups of four corners.
 */
namespace Tamberlyn.World.Tests.Meshing;

public sealed class FaceTests : WorldTest
{
    const int Water = BlockDataBase.WaterID, Leaves = 14;

    static readonly int stone, slabStone, slabWood;

    static FaceTests()
    {
        TestBlocks.Load();
        FaceUtil.InitDrawFaceCache();
        stone = BlockDataBase.Instance.bedrock.id;
        // The first match here and the last one below are two different slabs only while the
        // database has at least two opaque blocks that can be halved.
        slabStone = BlockDataBase.blockDb.First(block => block is { isCanBeHalf: true, transparency: BlockTransparency.NotTransparent })!.id;
        slabWood = BlockDataBase.blockDb.Last(block => block is { isCanBeHalf: true, transparency: BlockTransparency.NotTransparent })!.id;
    }

    [Fact]
    public void Block_pairs_determine_the_visible_faces()
    {
        var seaPlant = BlockDataBase.Instance.seaweedGreen.id;
        Assert.Equal(0, Pair(stone, stone));
        Assert.Equal(1, Pair(stone, BlockDataBase.AirID));
        Assert.Equal(1, Pair(stone, BlockDataBase.EmptyID));
        Assert.Equal(0, Pair(BlockDataBase.EmptyID, Water));
        // Two different slabs set three bits, 2 + 4 + 16 = 22. The whole value is compared, so an
        // extra bit fails too.
        Assert.Equal(2 | 4 | 16, Pair(slabStone, slabWood));
        Assert.Equal(0, Pair(Water, Water));
        Assert.Equal(1 | 32, Pair(Water, stone));
        Assert.Equal(128, Pair(Water, seaPlant));
        // Masked with 64, so the other bits of this pair are left open.
        Assert.Equal(64, Pair(seaPlant, stone) & 64);
        Assert.Equal(1, Pair(Leaves, Glass) & 1);
        Assert.Equal(0, Pair(Leaves, Leaves + 1));
        // The last id has pairs of its own, and unknown neighbours hide nothing.
        Assert.Equal(1, Pair(stone, BlockDataBase.MAX_BLOCK_ID));
        // IndexOf finds the first gap in the database, which serves as the unknown id.
        Assert.Equal(1, Pair(stone, Array.IndexOf(BlockDataBase.blockDb, null)));

        static int Pair(int block, int other) => FaceUtil.DrawFaceBitmask[block * FaceUtil.PairStride + other];
    }

    [Fact]
    public void Half_blocks_encode_material_side_and_rotation_in_the_vertex_color()
    {
        var (colors, uvs) = (new MeshList<Color>(), new MeshList<Vector2>());
        FaceGeneration.SetHalfDownColorAndRotationAny(colors, uvs, 0, 0.5f, 0.25f, Face.BlockSide.Left);
        Assert.Equal([new(0, -1, 0.5f, 0.25f), new(32, 0.5f, 0.5f, 0.25f), new(33, 0.5f, 0.5f, 0.25f), new(1, -1, 0.5f, 0.25f)], colors.Items.ToArray());
        Assert.Equal([new(0, 0), new(0, 0.5f), new(1, 0.5f), new(1, 0)], uvs.Items.ToArray());
        // Only the colors are cleared. The next call's texture coordinates land behind the first
        // four and are not read again.
        colors.Clear();
        FaceGeneration.SetHalfUpColorAndRotationAny(colors, uvs, 5, 1, 1, Face.BlockSide.Top);
        Assert.Equal([(1, -4), (128, -4), (128, 1), (1, 1)], colors.Items.ToArray().Select(color => ((int)color.R, (int)color.G)));
    }

    [Fact]
    public void Structure_meshes_write_corner_colors_in_the_configured_order()
    {
        var usual = WorldData.Instance;
        try
        {
            // The instance is static, so the finally block must put the usual one back even when
            // an assertion fails.
            var settings = WorldData.Instance = new WorldData { colorPlaces = [0, 2, 1, 3] };
            Assert.Equal([1, 2, 3, 4], Corners(Face.BlockSide.Left));
            settings.isUseCoolGraphic = true;
            // The places 0, 2, 1, 3 turn the lights 1, 2, 3, 4 into 1, 3, 2, 4. The left side
            // below gets that result backwards: 4, 2, 3, 1.
            Assert.Equal([1, 3, 2, 4], Corners(Face.BlockSide.Top));
            Assert.Equal([4, 2, 3, 1], Corners(Face.BlockSide.Left));
        }
        finally
        {
            WorldData.Instance = usual;
        }

        static IEnumerable<int> Corners(Face.BlockSide side)
        {
            var mesh = new ChunkMesh();
            FaceGeneration.Structure_BuildFaceStandardMesh(BlockDataBase.Instance.bedrock, mesh, FaceUtil.BlockFaces[(int)side], default, [1, 2, 3, 4], [0, 0, 0, 0]);
            // Six indices are two triangles, so exactly one quad went into this list.
            Assert.Equal(6, mesh.trianglesOff.Count);
            return mesh.colors.Items.ToArray().Select(color => (int)color.B);
        }
    }

    [Fact]
    public void Upper_half_blocks_show_the_upper_half_of_their_texture()
    {
        var uvs = new MeshList<Vector2>();
        float[] light = [1, 1, 1, 1];
        foreach (var side in (Face.BlockSide[])[Face.BlockSide.Right, Face.BlockSide.Top])
            FaceGeneration.BuildHalfUpFace(BlockDataBase.blockDb[slabStone]!, FaceUtil.HalfUpFaces[(int)side], default, new(), new(), new(), uvs, light, light);
        // Each group of four is one face, the right side first. It spans 1/64, half of the 1/32
        // that the top spans.
        var heights = uvs.Items.ToArray().Chunk(4).Select(corners => corners.Max(corner => corner.Y) - corners.Min(corner => corner.Y));
        Assert.Equal([1 / 64f, 1 / 32f], heights.Select(height => MathF.Round(height, 6)));
    }

    [Fact]
    public void WorldBoundaryCells_contains_exactly_the_outer_cells()
    {
        var shell = new WorldBoundaryCells(4, 3, 5);
        // The box without its inner cells: 60 - 6 = 54. In the same way the big cube below has
        // 256³ - 254³ = 390,152.
        Assert.Equal(4 * 3 * 5 - 2 * 1 * 3, shell.Count);
        // The range is -1 to 60, one beyond each end of the indices 0 to 59, so Contains must
        // reject both. The comparison also fixes the ascending order of enumeration.
        Assert.Equal(Enumerable.Range(-1, 62).Where(shell.Contains), shell);
        Assert.Equal(shell.Count, shell.Count());
        // The size of a small world.
        Assert.Equal(390_152, new WorldBoundaryCells(256, 256, 256).Count);
    }

    [Fact]
    public void Rotating_a_block_moves_its_side_textures()
    {
        foreach (var side in Enum.GetValues<Face.BlockSide>())
        {
            var turned = side;
            for (var i = 0; i < 4; i++)
            {
                // Here turned has made i single turns, so one call with i must equal i calls with
                // 1, and a call with 0 must change nothing.
                Assert.Equal(Face.GetRotatedSide(side, i), turned);
                turned = Face.GetRotatedSide(turned, 1);
            }
            Assert.Equal(side, turned);
            Assert.Equal(side, Face.GetRotatedSide(side, 4));
        }
        Assert.Equal(Face.BlockSide.Back, Face.GetRotatedSide(Face.BlockSide.Left, 5));
    }

    [Fact]
    public void All_cube_faces_point_outwards()
    {
        foreach (var faces in (Face[][])[FaceUtil.BlockFaces, FaceUtil.WaterFaces, FaceUtil.HalfDownFaces, FaceUtil.HalfUpFaces])
            for (var side = 0; side < faces.Length; side++)
            {
                // New lists for each face make its indices start at vertex 0.
                var (vertices, triangles) = (new MeshList<Vector3>(), new MeshList<int>());
                float[] light = [1, 1, 1, 1];
                FaceGeneration.BuildFaceFullUV(faces[side], default, vertices, triangles, new(), new(), light, light);
                for (var i = 0; i < 6; i += 3)
                {
                    var (a, b, c) = (vertices[triangles[i]], vertices[triangles[i + 1]], vertices[triangles[i + 2]]);
                    // Clockwise from the front, in a left-handed space.
                    Assert.Equal(FaceUtil.DirectionFaces[side], Vector3Int.Round(Vector3.Normalize(Vector3.Cross(b - a, c - a))));
                }
            }
        Assert.Equal([new(-0.5f, -0.5f, 0.5f), new(-0.5f, 0.5f, 0.5f), new(0.5f, 0.5f, -0.5f), new(0.5f, -0.5f, -0.5f)], FaceUtil.Fire6Faces[4].vertices);
        // Both edges lie 0.1 below those of a whole cube, -0.5 and 0.5. Rounding removes float
        // noise.
        Assert.Equal([-0.6f, 0.4f, 0.4f, -0.6f], FaceUtil.WaterFaces[0].vertices.Select(vertex => MathF.Round(vertex.Y, 5)));
    }
}
