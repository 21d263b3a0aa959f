/*
 * Plays whole sessions inside the test process: a test enters a world, changes it by commands or
 * directly through the game's objects, leaves, and then reads the files or enters again to
 * compare. Leaving writes the save, so files are read or altered after LeaveWorld or after an
 * explicit save. Errors that a test provokes are announced to LogGuard beforehand. The game's
 * state is static and shared, so a test that changes a global such as the generation version puts
 * it back.
 */
using Tamberlyn.Common.Tests;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.Core.Saves;

public class SavedWorldTests : RealGameTest
{
    /// <summary>
    /// Entering with these options a second time reopens the saved Home, unless ReopensSave is
    /// turned off.
    /// </summary>
    const string Home = $"{FlatWorld} name=Home";
    const string Cell = "130 66 130";

    /// <summary>
    /// Looked up at each use because a new session brings another world. It must not be used while
    /// no world is loaded.
    /// </summary>
    static WorldEntity World => WorldEntity.Instance!;

    static LocalizationData Texts => LocalizationManager.GetLocalizeData();

    static string DataPath => WorldSaveUtil.GetPath("Home", ".dat");

    [Fact]
    public void A_world_comes_back_as_it_was_left_even_after_a_session_without_changes()
    {
        // The box is relative to the player, so hashes of two sessions are comparable only if the
        // player stands in the same cell. That is why the cell is compared along with the hash.
        const string Hash = "world-hash ~-7 ~-7 ~-7 ~7 ~7 ~7";
        EnterWorld("seed=7 size=small biome=Taiga hour=15 name=Home");
        Drive("""
            wait-for grounded = true
            set-block ~2 ~-1 ~ air
            set-block ~2 ~-3 ~1 plankOak 3
            set-block ~3 ~4 ~ plankOak 2
            set-block ~3 ~4 ~ stone
            set-block ~-2 ~3 ~ commandBlock
            give woodBirch 5
            aim ~3 ~4 ~
            """);
        // The same cell as the command block placed at ~-2 ~3 ~ above.
        var scriptCell = PlayerCell + new Vector3Int(-2, 3, 0);
        MechanismsSystem.Instance!.AddScript("day", scriptCell);
        var seed = ItemDataBase.dataBase.OfType<ItemSeedData>().First(static seed => seed.plantData.Length > 0);
        // Hour 200 lies far ahead of the 15 o'clock start, so the event is still pending in both
        // later sessions and can be found there.
        GameTimeEventHandler.Instance!.AddHourEvent(200, new GrowPlantEvent(scriptCell, (ushort)seed.plantData[0].id, (ushort)seed.soilGrowthModifiers[0].soilData!.id));
        World.chestSaveDictionary[scriptCell] = new ChestSave(scriptCell, [new() { thingId = 3, count = 9 }]);
        Drive($"wait-for {Hash} != none");
        var (hash, cell, view) = (Read(Hash), PlayerCell, Local.camera!.Transform.Forward);

        // The first round reloads the edited world. The second reloads what a session without
        // edits has written, which shows that saving an untouched world drops nothing.
        for (var session = 0; session < 2; session++)
        {
            LeaveWorld();
            Drive("click object Continue\nwait-for world = ready");
            Drive($"wait-for {Hash} != none");
            Assert.Equal((hash, cell, "woodBirch 5", "7"), (Read(Hash), PlayerCell, Read("slot 1"), Read("seed")));
            Assert.True(Vector3.Distance(view, Local.camera!.Transform.Forward) < 0.01f);
            Assert.Equal(1, World.weather);
            // The time is a fraction of a day, so the starting hour 15 is 0.625. The upper bound
            // leaves room for the time that passes while playing.
            Assert.InRange(LightDayNight.Instance!.realtimeCurrent * 24, 14.5f, 21);
            Assert.Equal("day", MechanismsSystem.Instance!.scripts[scriptCell]);
            Assert.IsType<GrowPlantEvent>(Assert.Single(Assert.Single(GameTimeEventHandler.Instance!.GetSaveDataHourEvent()).Value));
            Assert.Equal(9, World.chestSaveDictionary[scriptCell].inventory![0].count);
        }
    }

    [Fact]
    public void Places_that_nobody_has_visited_since_are_still_on_the_minimap_and_reachable_by_portal()
    {
        var dug = new Vector2Int(36, 40);
        EnterWorld(Home);
        // The last teleport leads far away, so that the player is saved there and the next session
        // does not begin beside the hole and the portal.
        Drive("teleport 40 66 40\nset-block 36 65 40 air\nset-block 40 66 43 portal\nteleport 200 66 200");
        var shown = World.Edits.mapOverrideBlocks[dug];
        LeaveWorld();
        EnterWorld("name=Home");
        // Proves that the chunk is not filled yet, so the minimap column and the portal below must
        // come from the save and not from loaded blocks.
        Assert.False(ChunkProvider.Get(40, 66, 43)!.isFilledBlockData);
        Assert.Equal(shown, World.Edits.mapOverrideBlocks[dug]);
        Assert.True(World.Portals.GetRandomSuitablePortal(PlayerCell, out var arrival));
        // The arrival is beside the portal and not in it: a squared distance of 1 is a direct
        // neighbour and 2 a diagonal one.
        Assert.InRange((arrival - new Vector3Int(40, 66, 43)).LengthSquared, 1, 2);
    }

    [Fact]
    public void Holes_in_the_leveled_ground_of_a_village_stay_the_same_on_the_minimap()
    {
        EnterWorld($"{Characters.VillageLifeTests.VillageWorld} name=Home");
        // The box reaches from 4 cells below to 20 above the player, so it cuts holes into the
        // ground as well as clearing what stands on it.
        Drive("goto-village\nfill ~-15 ~-4 ~-15 ~15 ~20 ~15 air");
        var shown = GetShownHeights();
        LeaveWorld();
        EnterWorld("name=Home");
        Assert.Equal(shown, GetShownHeights());

        // Not the blocks: ore veins are unknown until their chunk is generated.
        static Dictionary<Vector2Int, int> GetShownHeights() => World.Edits.mapOverrideBlocks.ToDictionary(static column => column.Key, static column => column.Value.ShownHeight);
    }

    [Fact]
    public void A_continued_world_keeps_the_players_texture_pack()
    {
        StartInLobby();
        var pack = GameDataBase.Instance.textureProductDataList[^1];
        BlockTextureManager.Use(pack.id);
        EnterWorld(Home);
        LeaveWorld();
        EnterWorld(Home);
        // Compares references, so the pack in use has to be the very instance that the database
        // returns for the chosen one.
        Assert.Same(BlockTextureDataBase.Load(pack.dataBaseName), BlockTextureManager.appliedPack);
    }

    [Fact]
    public void A_world_whose_state_fails_to_apply_returns_to_the_lobby_and_keeps_its_files()
    {
        EnterWorld(Home);
        LeaveWorld();
        var saved = File.ReadAllBytes(DataPath);
        LogGuard.Expect("SerializationException");
        SavedWorlds.Open("Home");
        // Open has already read the intact files, so replacing the chest bytes now makes the
        // failure occur while the state is applied, not while the file is read.
        SessionManager.WorldChestSave = [1, 2, 3];
        Drive($"wait-for world = loading\nwait-for \"{Texts.saveDamaged}\"\nclick object Ok\nwait-for scene {SceneUtil.LobbyScene}");
        Assert.Equal(saved, File.ReadAllBytes(DataPath));
    }

    [Fact]
    public void A_world_keeps_the_land_it_began_with_and_one_of_a_later_build_is_refused()
    {
        EnterWorld(Home);
        LeaveWorld();
        // Home was created under the old version, kept in first, and must stay on it. New is
        // created after the increment and gets first + 1.
        var first = GenerationSettings.LatestVersion++;
        try
        {
            foreach (var (name, version) in ((string, int)[])[("Home", first), ("New", first + 1)])
            {
                EnterWorld($"{FlatWorld} name={name}");
                Assert.Equal(version, GenerationSettings.Current!.version);
                LeaveWorld();
                Assert.Equal(version, WorldSaveUtil.LoadInfFile(name)!.generationVersion);
            }
        }
        finally
        {
            // Besides restoring the global for other tests, this turns New, the world played last,
            // into one from a later build. Continue below must therefore refuse it.
            GenerationSettings.LatestVersion = first;
        }
        Drive($"click object Continue\nwait-for \"{Texts.saveFromNewerGame}\"\nclick object Ok\nwait 1\nexpect scene {SceneUtil.LobbyScene}");
    }

    [Fact]
    public void Edits_in_generated_water_come_back_without_its_state()
    {
        EnterWorld("seed=7 size=small biome=Ocean name=Home");
        // Looks for deep water by taking the lowest of 196 sampled columns, at multiples of 16
        // from 16 to 224. The expectation of a non-zero state below fails if that column holds no
        // water at the chosen depth.
        var water = (from x in Enumerable.Range(1, 14) from z in Enumerable.Range(1, 14) select new Vector2Int(x * 16, z * 16))
            .MinBy(static column => PerlinNoise.GetHeightMap(column.X, column.Y));
        var cell = $"{water.X} {PerlinNoise.WaterLevel - 2} {water.Y}";
        var teleport = $"teleport {water.X} {PerlinNoise.WaterLevel + 2} {water.Y + 3}";
        Drive($"{teleport}\nexpect block-state {cell} != 0\nset-block {cell} plankOak");
        LeaveWorld();
        EnterWorld("name=Home");
        // The generated water had a non-zero state here. The plank must come back with 0, so an
        // edit has to replace the state of the generated block too.
        Drive($"{teleport}\nexpect block {cell} = plankOak\nexpect block-state {cell} = 0");
    }

    [Fact]
    public void Inhabitants_survive_sessions_far_from_them_and_are_not_spawned_twice()
    {
        EnterWorld("seed=7 size=small biome=MixedForest name=Home");
        var (home, far) = (PlayerCell, new Vector3Int(20, PerlinNoise.GetHeightMap(20, 20) + 2, 20));
        // The chunk has to be there before the two inhabitants can be added to it, and going there
        // brings it in.
        Drive($"teleport {far.X} {far.Y} {far.Z}");
        var chunk = ChunkProvider.Get(far.X, far.Y, far.Z)!;
        chunk.AddCreature(new Creature { chunk = chunk, creatureStats = new() { id = CreatureDataBase.Find("turtle")!.id, health = 10, position = far, masterNick = "Ann" } });
        chunk.AddCharacter(new Character(chunk, null, CharacterDataBase.Get(0)!, new() { health = 10, position = far }, new() { nickname = "Bo" }));
        Drive($"teleport {home.X} {home.Y} {home.Z}");
        LeaveWorld();
        var first = WorldState.ReadFrom(WorldSaveUtil.LoadDatFile("Home"));
        Assert.True(first.Creatures.Count > 1);

        // This session stays away from the far chunk, so its inhabitants have to pass from the old
        // save to the new one without being met.
        EnterWorld("name=Home");
        LeaveWorld();
        EnterWorld("name=Home");
        Drive($"teleport {far.X} {far.Y} {far.Z}");
        RunUntil(() => CreatureSystem.AllActiveCreatures.Any(static creature => creature.creatureStats.masterNick == "Ann"));
        LeaveWorld();
        var last = WorldState.ReadFrom(WorldSaveUtil.LoadDatFile("Home"));
        // Exactly one turtle of Ann may exist across all chunks: none means it was lost, two that
        // it was both kept and added again.
        Assert.Single(last.Creatures.Values.SelectMany(static creatures => creatures), static creature => creature.masterNick == "Ann");
        Assert.Single(last.Customizations.Values, static character => character.nickname == "Bo");
        // A few may have walked over a chunk's border.
        var (before, after) = (first.Creatures.Sum(static pair => pair.Value.Count), last.Creatures.Where(pair => first.CreatureChunks.Contains(pair.Key)).Sum(static pair => pair.Value.Count));
        // With 20 creatures before, 14 to 26 are accepted. A second spawning would come near 40
        // and fail.
        Assert.InRange(after, before * 0.7, before * 1.3);
    }

    [Fact]
    public void The_autosave_runs_periodically_and_a_failure_is_reported_and_retried()
    {
        EnterWorld(Home);
        SessionManager.SaveWorldPeriod = 60;
        // A new world doesn't wait for the first period to end.
        for (var second = 0; second < 11 && !File.Exists(DataPath); second++)
            RunFor(1);
        Drive($"set-block {Cell} stone");
        RunFor(45);
        // After 45 of the 60 seconds the file still lacks the edit. The next 16 seconds pass the
        // end of the period, and the edit appears as one pair of index and value.
        Assert.Empty(WorldSaveUtil.LoadDatFile("Home").blocks!);
        RunFor(16);
        Assert.Equal(2, WorldSaveUtil.LoadDatFile("Home").blocks!.Length);

        LogGuard.Expect("could not be saved");
        // A directory with the name of the temporary file keeps that file from being created, so
        // the next save fails before it can replace the good one.
        var obstacle = Directory.CreateDirectory(SafeFile.GetStagedPath(WorldSaveUtil.GetStagedPath(DataPath)));
        Drive("set-block 131 66 130 stone");
        RunFor(60);
        Drive($"wait-for \"{Texts.saveFailedTitle}\"\nclick object Ok");
        Assert.Equal(2, WorldSaveUtil.LoadDatFile("Home").blocks!.Length);
        obstacle.Delete();
        // The retry comes within 11 seconds instead of after another full period, and it stores
        // both edits, hence 4 values.
        RunFor(11);
        Assert.Equal(4, WorldSaveUtil.LoadDatFile("Home").blocks!.Length);
    }

    /// <summary>However often a world is saved after a raid, the player can return to the one before it, as the README says.</summary>
    [Fact]
    public void A_world_as_it_was_at_each_of_its_last_openings_can_be_played_again()
    {
        string[] blocks = ["stone", "dirt", "glassBlue", "woodBirch", "sand"];
        foreach (var block in blocks)
        {
            EnterWorld(Home);
            // The save between the two edits writes a state in which the cells differ. If backups
            // were made per save, such a state could turn up among them.
            Drive($"set-block {Cell} {block}\nsave\nset-block 131 66 130 {block}\nsave");
            LeaveWorld();
        }
        for (var age = 1; age <= 3; age++)
        {
            // Both files of one age are copied under a new name, so playing the old world leaves
            // Home and its backups as they are.
            foreach (var extension in (string[])[".inf", ".dat"])
                File.Copy($"{WorldSaveUtil.GetPath("Home", extension)}.{age}", WorldSaveUtil.GetPath($"Old{age}", extension));
            EnterWorld($"{FlatWorld} name=Old{age}");
            // Number 1 is the world as the fifth session found it, so it holds the fourth block,
            // woodBirch, which is blocks[^2]. Numbers 2 and 3 hold glassBlue and dirt.
            Drive($"teleport 128 66 128\nexpect block {Cell} = {blocks[^(age + 1)]}\nexpect block 131 66 130 = {blocks[^(age + 1)]}");
            LeaveWorld();
        }
    }

    [Fact]
    public void The_player_is_told_of_a_save_that_cannot_be_read_back()
    {
        EnterWorld(Home);
        Drive($"set-block {Cell} stone\nsave\nset-block 131 66 130 stone");
        LogGuard.Expect("could not be saved");
        var biome = World.biome;
        // No world can be opened without a known biome.
        World.biome = new();
        // The callback is empty because the call is made just to request a save. One frame must
        // run while the biome is invalid so that the save picks it up, and the real biome is put
        // back afterwards.
        World.Saver.RunWhenSaved(static () => { });
        RunFrames(1);
        World.biome = biome;
        Drive($"wait-for \"{Texts.saveFailedTitle}\"\nclick object Ok");
        // The file still has the one edit of the earlier save, so the unreadable version did not
        // replace it.
        Assert.Equal(2, WorldSaveUtil.LoadDatFile("Home").blocks!.Length);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Closing_the_window_or_losing_the_session_saves_first(bool isClosing)
    {
        EnterWorld(Home);
        Drive($"set-block {Cell} stone");
        Begin(isClosing ? CloseWindow : GameManager.ErrorQuitToLobby);
        // Begin does not wait for the exit to finish, so the frames have to run until the game is
        // quitting or the lobby is back.
        RunUntil(() => isClosing ? App.IsQuitting : LobbyScene.Instance is not null);
        Assert.Equal(2, WorldSaveUtil.LoadDatFile("Home").blocks!.Length);

        static Task CloseWindow()
        {
            App.Quit();
            return Task.CompletedTask;
        }
    }

    [Fact]
    public void Leaving_during_the_load_and_creating_a_namesake_leave_the_save_alone()
    {
        EnterWorld(Home);
        Drive($"set-block {Cell} stone");
        LeaveWorld();
        var saved = File.ReadAllBytes(DataPath);
        WorldOptions.Parse(Home).Open();
        // At this point the properties are loaded but the world is not ready, so leaving now must
        // not write a half-loaded world over the save.
        RunUntil(static () => WorldEntity.Instance is { IsPropertiesLoaded: true });
        LeaveWorld();
        (WorldOptions.Parse(Home) with { ReopensSave = false }).Open();
        Drive("wait-for world = ready");
        // With reopening turned off, a taken name gets a number, and the new world is stored apart
        // from the old one.
        Assert.Equal("Home 2", Read("world-name"));
        LeaveWorld();
        Assert.Equal(saved, File.ReadAllBytes(DataPath));
    }

    [Theory]
    [InlineData(".dat"), InlineData(".inf")]
    public void A_damaged_save_is_reported_and_the_one_before_it_is_offered(string extension)
    {
        EnterWorld(Home);
        Drive($"set-block {Cell} stone\nsave\nset-block {Cell} woodBirch");
        LeaveWorld();
        var path = WorldSaveUtil.GetPath("Home", extension);
        var damaged = File.ReadAllBytes(path);
        // Flips a single bit near the end, the least damage a check has to notice.
        damaged[^40] ^= 1;
        File.WriteAllBytes(path, damaged);

        // Declining leaves the damaged file untouched, so the same offer can be made again by the
        // next Continue.
        Drive("click object Continue\nclick object No\nexpect scene LobbyScene");
        Assert.Equal(damaged, File.ReadAllBytes(path));
        Drive("click object Continue\nclick object Yes\nwait-for world = ready");
        // The explicit save held stone and the one on leaving held woodBirch, so stone shows that
        // the earlier save is in use. This applies as well when just the .inf file is damaged.
        Drive($"teleport 128 66 128\nexpect block {Cell} = stone");
        Assert.Equal(damaged, File.ReadAllBytes(path + ".damaged"));
    }

    [Fact]
    public void A_world_opens_without_the_chest_that_cannot_be_read_and_says_so()
    {
        const int SlotCount = 300_000;
        EnterWorld(Home);
        Drive("give torch 6");
        LeaveWorld();
        var save = WorldSaveUtil.LoadDatFile("Home");
        save.chests = ForgedRecord.PackNulls(BinarySerializer.Serialize(new Dictionary<Vector3Int, ChestSave> { [default] = new(default, new InventorySave[SlotCount]), [Vector3Int.One] = new() }), SlotCount);
        // Encoding again gives the file a valid checksum, so it is accepted as a whole and the
        // fault shows up when the chests are read.
        var damaged = RecordFile.Encode(save);
        File.WriteAllBytes(DataPath, damaged);

        Drive($"click object Continue\nwait-for \"{Texts.attention}\"\nclick object Ok\nwait-for world = ready\nexpect slot 1 = torch 6");
        Assert.Equal(Vector3Int.One, Assert.Single(World.chestSaveDictionary).Key);
        // The world now runs without the chest, and a later save would lose it for good, so the
        // file as it was is kept beside it.
        Assert.Equal(damaged, File.ReadAllBytes(DataPath + ".damaged"));
    }

    [Fact]
    public void Hostile_values_in_a_save_are_skipped()
    {
        EnterWorld(Home);
        LeaveWorld();
        var (nowhere, origin) = (new Vector3(float.NaN), new Vector3Int(128, 64, 128));
        // The index of Cell is x and z in steps of 1 and 65536 with the height in steps of 256,
        // here 8536706. As x and z are both 130, their order does not matter.
        var valid = 130 + 256 * (66 + 256 * 130);
        // Five pairs of index and value, of which the last is usable: the others have an index out
        // of range, a block id of 65535 or values of the wrong type. The stone must still be
        // placed after they are skipped.
        var save = new WorldSave { blocks = [-1, (ushort)1, int.MaxValue, (ushort)1, 5, ushort.MaxValue, "x", 1f, valid, (ushort)BlockDataBase.Instance.stone.id], rotations = [-7, (byte)1], spawnY = -5 };
        new WorldState
        {
            Players = { [SessionManager.UserId] = new() { positionX = float.NaN, rotationX = float.PositiveInfinity, health = 9999, quickbar = [null!, new() { thingId = 60000, count = 1 }], inventory = [], equipment = [],
                building = new() { buildingId = GameDataBase.Instance.buildingsItemDataList[0].id, pos = new(int.MaxValue, 66, int.MinValue) } }, ["x"] = null! },
            Chests = { [new(-1, 0, 0)] = new(), [origin] = null! },
            Creatures = { [origin] = [null!, new() { position = nowhere }], [new(3, 3, 3)] = [new()], [default] = null! },
            Characters = { [origin] = [null!, new() { position = new(1e9f) }] },
            HourEvents = [new(1, null!), new(2, [null!, new GrowPlantEvent(new(-9, 0, 0), 1, 1)])],
            Scripts = [(-1, "day"), (0, null!)],
        }.WriteTo(save);
        File.WriteAllBytes(DataPath, RecordFile.Encode(save));

        EnterWorld(Home);
        // Standing on the ground shows that the NaN position was replaced, and the empty slot that
        // the item with id 60000 was dropped.
        Drive($"wait-for grounded = true\nexpect slot 2 = none\nteleport 128 66 128\nexpect block {Cell} = stone");
        Assert.Equal(Player.configData.maxHealth, Player.stateData.health);
        LeaveWorld();
        var state = WorldState.ReadFrom(WorldSaveUtil.LoadDatFile("Home"));
        // Leaving wrote the world again, and of all the entries just the player's own record is
        // left. The bad ones are gone from the file and not merely ignored while playing.
        Assert.Equal((1, 0, 0, 0, 0), (state.Players.Count, state.Chests.Count, state.Creatures.Count, state.Characters.Count, state.HourEvents.Length));
    }

    [Fact]
    public void Mutated_files_either_load_or_are_refused()
    {
        const int WorldsToEnter = 12;
        EnterWorld(Home);
        Drive($"set-block {Cell} plankOak 3\nset-block 131 65 130 air");
        LeaveWorld();
        // Without checksums, so that the mutations reach the reader and the game.
        var files = new Dictionary<string, byte[]>
        {
            [DataPath] = BinarySerializer.Serialize(WorldSaveUtil.LoadDatFile("Home")),
            [WorldSaveUtil.GetPath("Home", ".inf")] = BinarySerializer.Serialize(WorldSaveUtil.LoadInfFile("Home")!),
        };
        // The fixed seed makes a failing mutation repeatable.
        var random = new Random(1);
        var (entered, refused) = (0, 0);
        while (entered < WorldsToEnter)
        {
            // A byte is changed with a chance of 3 in the file's length, so about three change in
            // a file of any size. Both files are rewritten from the originals in each round,
            // because a session that was entered has saved over them.
            foreach (var (path, original) in files)
                File.WriteAllBytes(path, [.. original.Select(value => random.Next(original.Length) < 3 ? (byte)random.Next(256) : value)]);
            // An exception that IsFileError does not accept is no refusal: the round goes on to
            // enter the world, where the error can surface.
            if (WorldSaveUtil.LoadInfFile("Home") is not { IsLandKnown: true } || Record.Exception(static () => WorldSaveUtil.LoadDatFile("Home")) is { } error && WorldSaveUtil.IsFileError(error))
            {
                refused++;
                continue;
            }
            EnterWorld(Home);
            LeaveWorld();
            entered++;
        }
        // Without a refusal the mutations would have been too mild to test the reader's checks.
        Assert.True(refused > 0);
    }

    [Fact]
    public void A_single_world_build_creates_its_template_once_and_never_replaces_a_damaged_save()
    {
        StartInLobby();
        var template = new WorldSaveSO { worldInfo = new() { seed = 5, type = (byte)WorldType.Flat, mode = (byte)WorldMode.Building }, worldSave = new() { spawnX = 128, spawnY = 70, spawnZ = 128 } };
        // The template stores index and value as objects, unlike the flat list in a save. The
        // index is that of Cell.
        template.worldSaveSerialized.blocks = [new() { index = 130 + 256 * (66 + 256 * 130), value = (ushort)BlockDataBase.Instance.stone.id }];
        var build = new BuildManager { worldSaveName = "Home", worldSaveData = template };
        build.LoadSingleBuildWorld();
        Drive($"wait-for world = ready\nwait-for block {Cell} = stone\nexpect x = 128\nset-block 131 66 130 woodBirch");
        Assert.Equal(WorldMode.Survival, World.mode);
        LeaveWorld();
        // The second call finds the save of the first and has to open it. Starting from the
        // template again would lose the woodBirch.
        build.LoadSingleBuildWorld();
        Drive($"wait-for world = ready\nwait-for block {Cell} = stone\nexpect block 131 66 130 = woodBirch");
        LeaveWorld();

        File.WriteAllBytes(DataPath, [1, 2, 3]);
        // With the backup gone there is no earlier save to offer, so the message about the damage
        // is all that can follow. The template must not be written in place of the three bytes.
        File.Delete(SafeFile.GetBackupPath(DataPath));
        build.LoadSingleBuildWorld();
        Drive($"wait-for \"{Texts.saveDamaged}\"\nclick object Ok\nwait 1\nexpect scene LobbyScene");
        Assert.Equal([1, 2, 3], File.ReadAllBytes(DataPath));
    }

    [Fact]
    public void A_strangers_world_without_a_name_replaces_no_other()
    {
        EnterWorld(Home);
        LeaveWorld();
        var info = WorldSaveUtil.LoadInfFile("Home")!;
        info.name = "";
        File.WriteAllBytes(WorldSaveUtil.GetPath("", ".inf"), RecordFile.Encode(info));
        File.Copy(DataPath, WorldSaveUtil.GetPath("", ".dat"));
        // These ten have no .inf file, yet their names must count as taken. Numbers 0 to 9 are
        // used up, so the opened world becomes number 10.
        var others = Enumerable.Range(0, 10).Select(static number => WorldSaveUtil.GetPath($"WorldSliceRand_{number}", ".dat")).ToArray();
        Array.ForEach(others, static path => File.Copy(DataPath, path));
        var saved = File.ReadAllBytes(DataPath);
        Assert.Equal(WorldLoadResult.Started, SavedWorlds.Open(""));
        Drive($"wait-for world = ready\nset-block {Cell} stone\nsave");
        Assert.All(others, path => Assert.Equal(saved, File.ReadAllBytes(path)));
        Assert.Equal("WorldSliceRand_10", Read("world-name"));
    }

    [Fact]
    public void Only_the_players_own_saves_reserve_the_nicknames_of_friends()
    {
        EnterWorld(Home);
        World.AddPlayerSave(new PlayerSave { id = "friend", nickname = "Ann" });
        LeaveWorld();
        EnterWorld(Home);
        Assert.Equal("Ann", World.playerSaveDictionary["friend"].nickname);
        LeaveWorld();
        var save = WorldSaveUtil.LoadDatFile("Home");
        // The players are unchanged but sealed by another identity. The friend's record is still
        // loaded afterwards, without its nickname, so it no longer claims that name here.
        save.playersSeal = Identity.Generate().Seal(save.players!);
        File.WriteAllBytes(DataPath, RecordFile.Encode(save));
        EnterWorld(Home);
        Assert.Null(World.playerSaveDictionary["friend"].nickname);
    }

    /// <summary>
    /// Advances the game by steps of 0.1 seconds, about ten frames for one second, and then runs on
    /// until no save is in progress. Callers can therefore read the files right after it.
    /// </summary>
    static void RunFor(float seconds)
    {
        for (var end = Time.Now + seconds; Time.Now < end;)
            RunFrames(1, seconds: 0.1);
        RunUntil(static () => !WorldSaver.IsSaving);
    }
}
