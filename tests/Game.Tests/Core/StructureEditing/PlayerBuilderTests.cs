/*
 * Plays the structure editor in the real game, largely through drive scripts that click, drag and
 * wait as a player would, and then checks the manager's list, the files on disk or the blocks in a
 * world. Structures pass from the interface's spawner through PlayerBuilderManager into its file,
 * or from the developer editor into YAML files of a library folder. Floor and Point turn cells
 * into screen positions when a script is put together, so the camera must not move before the
 * script uses them.
 */
using System.Numerics;

namespace Tamberlyn.Game.Tests.Core.StructureEditing;

public class PlayerBuilderTests : RealGameTest
{
    const string OneBlock = """{"id": 0, "name": "Kept", "data": [7], "rotation": [], "sizeX": 1, "sizeY": 1, "sizeZ": 1}""";

    /// <summary>
    /// Looked up anew at each use, because a test destroys the manager and then goes on.
    /// </summary>
    static PlayerBuilderManager Manager => PlayerBuilderManager.Instance;

    static BuilderInterface Interface => SceneObject.FindFirst<BuilderInterface>()!;

    static int BlockCount => Interface.Spawner.BlockDictionary.Count;

    /// <summary>
    /// The cases are a text that breaks off, one id for two cells, a height of 0, and a repeated id
    /// with a null entry. An empty rotation list counts as sound, so OneBlock survives in the last
    /// three.
    /// </summary>
    [Theory]
    [InlineData("""{"structures": [{"id": 0, "na""", 0)]
    [InlineData($$"""{"structures": [{{OneBlock}}, {"id": 1, "name": "Short", "data": [1], "sizeX": 2, "sizeY": 1, "sizeZ": 1}]}""", 1)]
    [InlineData($$"""{"structures": [{{OneBlock}}, {"id": 1, "name": "Flat", "sizeX": 5, "sizeY": 0, "sizeZ": 5}]}""", 1)]
    [InlineData($$"""{"structures": [{{OneBlock}}, {{OneBlock}}, null]}""", 1)]
    public void A_damaged_file_is_set_aside_and_its_sound_structures_are_kept(string content, int soundCount)
    {
        File.WriteAllText(PlayerBuilderManager.FilePath, content);
        Assert.Equal(soundCount, Manager.GetDataList().Count);

        // No structure has the id 5, so the save adds one to those that were kept.
        Manager.choosenStructureID = 5;
        Assert.True(Manager.SaveStructure(new(), "New"));
        Assert.Equal(content, File.ReadAllText(PlayerBuilderManager.FilePath + ".damaged"));
        // With the manager and its list gone from memory, the count has to come from the file.
        EngineObject.DestroyNow(Manager.SceneObject);
        Assert.Equal(soundCount + 1, Manager.GetDataList().Count);
    }

    [Fact]
    public void Unsaved_edits_are_only_dropped_when_the_player_says_so()
    {
        File.WriteAllText(PlayerBuilderManager.FilePath, $$"""{"structures": [{{OneBlock}}]}""");
        StartInLobby();
        Drive("click object Editor\nwait 0.3\nclick object Structure0\nwait-for structure-blocks = 1");
        // The drag covers 3 * 2 floor cells beside the loaded block, which makes 7.
        Drive($"drag {Floor(5, 5)} {Floor(7, 6)} 0.1\nwait 0.1\nexpect structure-blocks = 7");
        Drive("key Escape\nclick object NewStructure\nwait-for object Yes\nkey Escape\nexpect structure-blocks = 7");

        // A save that fails must not go on to leave.
        LogGuard.Expect("Can't write");
        // A directory at the path where the file is staged makes the write fail.
        var obstacle = Directory.CreateDirectory(SafeFile.GetStagedPath(PlayerBuilderManager.FilePath));
        Drive("key Escape\nclick object Leave\nclick object Yes\nkey Enter\nwait-for \"Saving failed\"\nkey Escape\nexpect structure-blocks = 7");
        Assert.True(Manager.IsStructureChanged);
        obstacle.Delete();

        Drive("key Escape\nclick object NewStructure\nclick object No\nexpect structure-blocks = 0\nkey Z\nexpect structure-blocks = 0");
        // Answering Yes saves the single block under the suggested name before the list opens, so
        // Building1 appears with the next id.
        Drive($"click {Floor(4, 4)}\nkey Escape\nclick object LoadStructure\nclick object Yes\nkey Enter\nwait 0.3");
        Assert.Equal([(0, "Kept"), (1, "Building1")], Manager.GetDataList());
        Drive("click object DeleteStructure0\nclick object Yes\nclick object Structure1\nexpect structure-blocks = 1\nkey Escape\nclick object Leave\nwait-for scene LobbyScene");
        Assert.DoesNotContain("Kept", File.ReadAllText(PlayerBuilderManager.FilePath));
    }

    [Fact]
    public void A_finger_builds_removes_and_steers_the_camera()
    {
        Keys.Instance.touchControls = true;
        try
        {
            StartInLobby();
            Drive("click object Editor\nwait 0.3\nclick object CreateStructure\nwait-for structure-blocks = 0");
            Drive($"drag {Floor(5, 5)} {Floor(7, 7)} 0.1\nwait 0.1\nexpect structure-blocks = 9");
            // A drag that ends on a button must not build.
            Drive($"drag {Floor(2, 2)} object Save 0.1\nwait 0.1\nexpect structure-blocks = 9");
            Drive($"click object DestroyMode\nclick {Point(6, 1, 6)}\nwait 0.1");
            Assert.Equal((8, false), (BlockCount, Interface.Spawner.BlockDictionary.ContainsKey(new(6, 0, 6))));

            var camera = Camera.Main!.Transform;
            var (position, rotation) = (camera.Position, camera.Rotation);
            Drive("click object CameraMode\ndrag object Joystick 120 400 0.5");
            // The dot product is the way covered along the view: the joystick must move the camera
            // forward by more than 1 without turning it.
            Assert.True(Vector3.Dot(camera.Position - position, camera.Forward) > 1);
            Assert.Equal(rotation, camera.Rotation);
            Drive("drag 600 300 700 300 0.2\nexpect structure-blocks = 8");
            Assert.InRange(camera.Euler.Y, 55, 70);
        }
        finally
        {
            Keys.Instance.touchControls = false;
        }
    }

    [Fact]
    public void A_saved_structure_is_built_in_a_world_with_a_whole_door_and_its_half_block()
    {
        StartInLobby();
        Drive("click object Editor\nwait 0.3\nclick object CreateStructure\nwait-for structure-blocks = 0");
        var halfBlock = BlockDataBase.halfBlockDb[0];
        Interface.Palette.blockId = halfBlock.GetID();
        Drive($"click {Floor(5, 5)}\nwait 0.1");
        Interface.Palette.blockId = BlockDataBase.DoorID;
        Drive($"key E\nclick {Floor(7, 5)}\nkey F2\nkey Enter\nkey Escape\nclick object Leave\nwait-for scene LobbyScene");

        EnterWorld();
        Drive("wait-for grounded = true\nwait-for loaded = true");
        // The half block and the door were drawn at x 5 and 7, so the pivot is the gap between
        // them, and they are built one cell to each side of it. One click drew the door, yet its
        // upper cell is built too.
        var pivot = PlayerCell + Vector3Int.Forward * 5;
        Local.playerInterface.templatePlacingView.ShowPreview(Manager.CreateStructureData(0), pivot);
        Drive($"wait 0.3\nclick object BuildStructure\nwait-for block {pivot.X + 1} {pivot.Y + 1} {pivot.Z} = door");
        Assert.Equal(((ushort)BlockDataBase.DoorID, (byte)0), BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(pivot.X + 1, pivot.Y, pivot.Z));
        Assert.Equal(((ushort)halfBlock.originalBlock!.id, (byte)CellState.Half), BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(pivot.X - 1, pivot.Y, pivot.Z));
    }

    [Fact]
    public void An_imported_list_of_ids_gets_whole_doors_and_a_centered_pivot()
    {
        StartInLobby();
        var file = Path.Combine(App.PersistentPath, "list.json");
        File.WriteAllText(file, $$"""{"blocks": [7, 0, {{BlockDataBase.DoorID}}, 0]}""");
        Drive($"convert-structure \"{file}\" 2 2 1 doors air pivot");
        var structure = StructureFile.Read(Path.ChangeExtension(file, ".yaml"), new());
        // The first zero becomes 255. The second lies above the door at index 2 and becomes its
        // upper part, with rotation 4.
        Assert.Equal([7, 255, BlockDataBase.DoorID, BlockDataBase.DoorID], structure.data);
        Assert.Equal([0, 0, 0, 4], structure.rotation);
        Assert.Equal(1, structure.pivotX);
    }

    [Fact]
    public void The_developer_editor_saves_a_file_under_a_free_name_and_world_generation_places_it()
    {
        UseMainContext();
        GameStart.Begin(null, BuilderScene.EditorSceneName);
        Drive("wait-for structure-blocks = 0");
        var save = ((StructureEditorInterface)Interface).Save;
        save.LibraryFolder = Directory.CreateDirectory(Path.Combine(App.PersistentPath, "Structures")).FullName;
        File.WriteAllText(Path.Combine(save.LibraryFolder, "taken.yaml"), "");

        // The flag keys are ignored while the camera is steered.
        Input.FeedButton(2, true);
        Drive("key F\nkey R");
        Input.FeedButton(2, false);

        Drive($"click object Block_7\nkey E\nkey E\nkey F\ndrag {Floor(3, 5)} {Floor(5, 5)} 0.1\nclick {Point(4, 1, 5)} right\nkey P\nclick {Floor(5, 5)}");
        Drive("key F2\ntype \"taken\"\nkey Enter\nwait-for \"Saving failed\"\nkey Escape\nkey F2\ntype \"gate\"\nkey Enter");
        // The right click has removed the middle one of three blocks. P and a click at x = 5 have
        // set the pivot, 2 cells from the corner at x = 3.
        var gate = StructureFile.Read(save.GetPath("gate"), new());
        Assert.Equal([7, 255, 7], gate.dataV2);
        Assert.Equal([5, 0, 5], gate.rotation);
        Assert.Equal(new Vector3Int(2, 0, 0), gate.PivotXYZ);
        Assert.False(File.Exists(save.GetPath("taken")));

        using var world = new GeneratedWorld(WorldBiome.MixedForest, seed: 1);
        var biome = WorldEntity.Instance!.biome;
        var trees = biome.trees;
        // As the only tree, with probability 1, the gate has to be placed by the generation. The
        // biome itself is changed, so its own trees are put back in the end.
        biome.trees = [new() { obj = gate, probability = 1 }];
        try
        {
            var chunks = (from x in Enumerable.Range(7, 3) from y in Enumerable.Range(3, 3) from z in Enumerable.Range(7, 3) select ChunkProvider.SafeGet(x * 16, y * 16, z * 16)!).ToArray();
            GeneratedWorld.Generate(chunks, isNear: true);
            // Gates can overlap, so that one fills the gap of another.
            var anchors = chunks.SelectMany(StructureBuilder.GetPlacedStructures).Where(placed => placed.Data == gate).Select(static placed => placed.Anchor);
            // The anchor is where the pivot lies, so the gate's cells are at x -2, -1 and 0 from
            // it: block, gap, block.
            Assert.Contains(anchors, static anchor => Enumerable.Range(-2, 3).Select(x => BlockProvider.Get(anchor + new Vector3Int(x, 0, 0)) == 7).SequenceEqual([true, false, true]));
        }
        finally
        {
            biome.trees = trees;
        }
    }

    static string Floor(int x, int z) => Point(x, 0, z);

    /// <summary>A point of the scene as a drive's target.</summary>
    static string Point(int x, int y, int z)
    {
        // The camera counts y from the bottom of the screen and a drive from the top, so on a
        // screen 720 high, 200 becomes 520.
        var pixel = Camera.Main!.WorldToScreen(new Vector3(x, y, z));
        return $"{(int)pixel.X} {Screen.Height - (int)pixel.Y}";
    }
}
