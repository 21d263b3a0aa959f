/*
 * Checks the logic behind the block editor by calling it directly: edits and their history,
 * storage and files, ray picking, id conversion, and the mesh and light of blocks on show. The
 * constructor registers the content and fills the block database, from which the tests take their
 * ids. xUnit makes a new instance, and so a new spawner, for each test, while the database is
 * shared and filled once.
 */
using System.Numerics;

namespace Tamberlyn.Game.Tests.Core.StructureEditing;

public class BlockSpawnerTests : GameTest
{
    readonly PlayerBuilderBlockSpawner spawner = new();

    public BlockSpawnerTests()
    {
        GameStart.RegisterContent();
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
    }

    static BuilderBlock Stone => new(BlockDataBase.Instance.stone.id, 1);

    static BuilderBlock Sand => new(BlockDataBase.Instance.sand.id, 2);

    [Fact]
    public void Fills_and_moves_stay_in_the_volume_and_are_undone_and_redone_in_order()
    {
        // states[i] holds the blocks before edits[i]. Each entry is a copy, as the spawner's own
        // dictionary goes on changing.
        var states = new List<Dictionary<Vector3Int, BuilderBlock>> { new() };
        Action[] edits =
        [
            () => spawner.TrySpawnArea(CellBox.Around(Vector3Int.Zero), Sand),
            () => spawner.TrySpawnArea(CellBox.Around(new(1, 0, 1), new(-2, 0, 0)), Stone),
            () => spawner.MoveStructure(Vector3Int.Left),
            () => spawner.TryDespawnArea(CellBox.Around(Vector3Int.Zero)),
        ];
        foreach (var edit in edits)
        {
            edit();
            states.Add(new(spawner.BlockDictionary));
        }
        // The stone box spans x -2 to 1 and z 0 to 1, but 4 of its 8 cells have a negative x and
        // are outside the volume. The move pushes the 2 cells at x = 0 out, and the last edit
        // removes one of the other 2.
        Assert.Equal([0, 1, 4, 2, 1], states.Select(static state => state.Count));

        for (var i = edits.Length - 1; i >= 0; i--)
        {
            spawner.History.RevertChange(spawner);
            Assert.Equal(states[i], new(spawner.BlockDictionary));
        }
        spawner.History.RedoChange(spawner);
        spawner.History.RedoChange(spawner);
        Assert.Equal(states[2], new(spawner.BlockDictionary));

        // Two edits could still be redone here, and a new edit drops them. The cell at zero
        // already holds stone and keeps its rotation 1, while the new cell at x = 2 gets 3.
        spawner.TrySpawnArea(CellBox.Around(Vector3Int.Zero, new(2, 0, 0)), Stone with { Rotation = 3 });
        Assert.False(spawner.History.CanRedo);
        Assert.Equal((1, 3), (spawner.BlockDictionary[Vector3Int.Zero].Rotation, spawner.BlockDictionary[new(2, 0, 0)].Rotation));
    }

    [Fact]
    public void A_structure_is_cropped_when_stored_and_loads_with_its_halves_and_open_doors()
    {
        var half = BlockDataBase.halfBlockDb[0];
        spawner.TrySpawnArea(CellBox.Around(new Vector3Int(3, 5, 7)), new(half.GetID(), 6));
        spawner.TrySpawnArea(CellBox.Around(new Vector3Int(5, 5, 7)), new(BlockDataBase.DoorID, CellState.Open));
        // The box spans x 3 to 5, so three cells are stored, with 255 for the gap. A half block is
        // written as the id of its full block, and its rotation tells them apart: 6 becomes 13 in
        // the file and 14 after loading.
        var stored = new JsonStructure(spawner.CreateStructure(CellBox.Around(spawner.BlockDictionary.Keys)));
        Assert.Equal([(ushort)half.originalBlock!.id, 255, BlockDataBase.DoorID], stored.data);
        Assert.Equal([13, 0, 11], stored.rotation);
        Assert.Equal((3, 1, 1, 1, 0, 0), (stored.sizeX, stored.sizeY, stored.sizeZ, stored.pivotX, stored.pivotY, stored.pivotZ));

        spawner.Load(stored);
        Assert.Equal(new Dictionary<Vector3Int, BuilderBlock> { [new(0, 0, 0)] = new(half.GetID(), 14), [new(2, 0, 0)] = new(BlockDataBase.DoorID, 8) }, new(spawner.BlockDictionary));
        Assert.False(spawner.History.CanUndo);
    }

    [Fact]
    public void An_editor_file_keeps_every_block_of_the_palette_and_leaves_out_blocks_off_the_grid()
    {
        var editor = new BlockSpawner();
        var save = new BuilderSave(editor);
        editor.TrySpawnArea(CellBox.Around(Vector3Int.Left), Stone);
        Assert.Null(save.SaveCurrentStructure());

        // The reader gives liquids the state of a source.
        var blocks = BlocksPalette.AllBlocks.Where(static block => block.type != BlockType.Liquid && block.id != BlockDataBase.EmptyID);
        // Fills rows of 16 along x, 10 rows to a layer: index 165 lands at (6, 3, 3) with rotation
        // 5. Counted from the corner (1, 2, 3), the pivot (7, 0, 5) is the cell (8, 2, 8) of the
        // grid.
        foreach (var (index, block) in blocks.Index())
            editor.TrySpawnArea(CellBox.Around(new Vector3Int(1 + index % 16, 2 + index / 160, 3 + index / 16 % 10)), new(block.GetID(), index % 16));
        var written = save.SaveCurrentStructure()!;
        var file = Path.Combine(App.PersistentPath, "all.yaml");
        StructureFileWriter.Write(file, written);

        var read = StructureFile.Read(file, new());
        Assert.Equal((16, new Vector3Int(7, 0, 5), written.SizeXYZ), (read.sizeX, read.PivotXYZ, read.SizeXYZ));
        Assert.Equal(written.dataV2, read.dataV2);
        Assert.Equal(written.rotation.Where((_, i) => written.dataV2[i] != BlockDataBase.AirID), read.rotation.Where((_, i) => read.dataV2[i] != BlockDataBase.AirID));
    }

    [Theory]
    [InlineData(2, 30, 5, 0, -1, 0, "(2, 1, 5) (2, 0, 5)")] // The top of the block.
    [InlineData(3.4f, 30, 5, 0, -1, 0, "(3, 0, 5) (3, -1, 5)")] // The floor.
    [InlineData(-9, 0.5f, 5, 1, 0, 0, "(1, 0, 5) (2, 0, 5)")] // Through the near wall.
    [InlineData(-9, 3.5f, 5, 1, 0, 0, "(15, 3, 5) (16, 3, 5)")] // The far wall.
    [InlineData(-0.6f, 30, 5, 0, -1, 0, null)]
    [InlineData(4, 3, 4, 0, 1, 0, null)]
    public void A_ray_picks_the_cells_on_both_sides_of_the_first_face(float x, float y, float z, float dx, float dy, float dz, string? expected)
    {
        // Cells are centered on whole numbers, so the floor lies at y = -0.5, and x = -0.6 misses
        // the grid. A ray along the border y = 0.5 counts for the cell below it, and one that
        // leaves through the top hits nothing.
        var hit = CellPicker.Pick(new Ray(new Vector3(x, y, z), new Vector3(dx, dy, dz)), new(16, 16, 16), static cell => cell == new Vector3Int(2, 0, 5));
        Assert.Equal(expected, hit is var (front, behind) ? $"{front} {behind}" : null);
    }

    [Fact]
    public void Lists_of_ids_are_converted_to_structures_and_world_blocks()
    {
        var converter = new ConverterManager { structureSize = new(2, 1, 2), worldPos = new(1, 2, 3) };
        const string Json = """{"blocks": [0, 5, 255, 300]}""";
        // Ids are cut to a byte, so 300 becomes 300 - 256 = 44. The world variant leaves out 0 and
        // 255, and a list shorter than the 2 * 1 * 2 cells is refused.
        Assert.Equal([0, 5, 255, 44], converter.GenerateStructureSo(Json).dataV2);
        Assert.Equal([(66052, 5), (66054, 44)], converter.GenerateWorldSo(Json).blocks.Select(static cell => (cell.index, (int)cell.value)));
        Assert.Throws<InvalidDataException>(() => converter.GenerateStructureSo("""{"blocks": [1]}"""));
    }

    [Theory]
    [InlineData(BlockShape.Cube, 24, 36)]
    [InlineData(BlockShape.Plant, 8, 12)]
    [InlineData(BlockShape.Custom, 0, 0)]
    public void A_single_block_mesh_has_the_faces_of_its_shape(BlockShape shape, int vertices, int indices)
    {
        var target = new SceneObject("Block").Add<StructureBlock>();
        // A face has 4 vertices and 6 indices, so the 6 of a cube give 24 and 36, and the 2 of a
        // plant 8 and 12.
        MeshBuilder.BuildMesh(target, (byte)BlocksPalette.AllBlocks.First(block => block.id > 0 && block.shape == shape).id);
        Assert.Equal((vertices, vertices, indices), (target.mesh.VertexCount, target.mesh.Uvs.Length, target.mesh.GetIndices().Length));
    }

    [Fact]
    public void The_showcase_spreads_sky_light_under_a_roof()
    {
        var roof = new StructureData { sizeX = 9, sizeY = 1, sizeZ = 9, dataV2 = [.. Enumerable.Repeat(Stone.StoredId, 81)] };
        var chunk = new StructureChunk(roof, new LightData { sideBlockAbsorbtion = 4, sideLight_Bottom = 0 });
        // Light is 15 beside the roof and loses 4 with each cell below it, but stops at 0 where 3
        // - 4 would be negative.
        Assert.Equal([15, 11, 7, 3, 0], Enumerable.Range(-1, 5).Select(x => chunk.Structure_GetLight(new(x, -1, 4))));
        // Under a corner: (11 + 15 + 15 + 15) / 4.
        Assert.Equal(14 / 15f, chunk.GetVertexBrightness(Vector3Int.Down, Face.BlockSide.Bottom, Vector3Int.Left, Vector3Int.Back), 4);
    }
}
