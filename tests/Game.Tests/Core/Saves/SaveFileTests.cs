/*
 * Tests the files of a saved world, which are a pair: settings in .inf and data in .dat. The
 * helper Save writes both with one version number, as the seed in the first and the quest id in
 * the second, and AssertVersion reads both back, so a pair mixed from two saves shows at once. The
 * tests cut saves short, put obstacles or forged records in their way, or delete files, and then
 * check which version is loaded and what has been kept.
 */
using System.Diagnostics;
using System.IO.Compression;
using System.Runtime.Serialization;
using Tamberlyn.Common.Tests;

namespace Tamberlyn.Game.Tests.Core.Saves;

public class SaveFileTests : GameTest
{
    const string Name = "Home";

    static string InfoPath => WorldSaveUtil.GetPath(Name, ".inf");

    static string DataPath => WorldSaveUtil.GetPath(Name, ".dat");

    /// <summary>Performs the file operations of a save up to each point at which the process could die.</summary>
    [Theory]
    [InlineData(1), InlineData(2), InlineData(3), InlineData(4), InlineData(5), InlineData(6), InlineData(7), InlineData(8)]
    public void A_save_that_is_cut_leaves_a_matching_pair(int completedSteps)
    {
        // Two saves leave version 2 as the current pair and version 1 in the backups, so the third
        // save has something to replace in both places.
        Save(1);
        Save(2);
        var (info, data) = (RecordFile.Encode(Info(3)), RecordFile.Encode(Data(3)));
        var (stagedInfo, stagedData) = (WorldSaveUtil.GetStagedPath(InfoPath), WorldSaveUtil.GetStagedPath(DataPath));
        // Steps 1 and 3 leave a cut file, of 40 bytes and one byte short, which steps 2 and 4
        // complete. The last four move the old files to the backups and the new ones into their
        // places.
        Action[] steps =
        [
            () => SafeFile.Stage(stagedInfo, info.AsSpan(0, 40)),
            () => SafeFile.Write(stagedInfo, info),
            () => SafeFile.Stage(stagedData, data.AsSpan(..^1)),
            () => SafeFile.Write(stagedData, data),
            () => File.Move(InfoPath, SafeFile.GetBackupPath(InfoPath), overwrite: true),
            () => File.Move(stagedInfo, InfoPath),
            () => File.Move(DataPath, SafeFile.GetBackupPath(DataPath), overwrite: true),
            () => File.Move(stagedData, DataPath),
        ];
        Array.ForEach(steps[..completedSteps], static step => step());

        // Until step 4 the new pair is incomplete and version 2 must be read. From then on both
        // new files are whole, and loading has to finish the moves: after step 6, the new settings
        // already lie beside the old data.
        var version = completedSteps < 4 ? 2 : 3;
        Assert.Equal(version, Assert.Single(WorldSaveUtil.GetInfFileNamesList()).seed);
        AssertVersion(version);
        // The next save must turn the recovered version into the backup, whatever the cut had left
        // there.
        Save(4);
        AssertVersion(4);
        WorldSaveUtil.RestoreBackup(Name);
        AssertVersion(version);
    }

    /// <summary>Players unpack the worlds of strangers into the save folder. Nothing that an archive adds there may change another file.</summary>
    [Fact]
    public void Added_files_and_links_replace_nothing()
    {
        Save(1);
        var victim = Path.Combine(App.PersistentPath, "victim");
        File.WriteAllText(victim, "mine");
        // The added files are whole records of version 9, so a loader that picked them up would
        // show it. A write that followed one of the links would change the victim's text.
        foreach (var (path, content) in ((string, byte[])[])[(InfoPath, RecordFile.Encode(Info(9))), (DataPath, RecordFile.Encode(Data(9)))])
        {
            File.WriteAllBytes(SafeFile.GetStagedPath(path), content);
            File.CreateSymbolicLink(path + ".1", victim);
        }
        File.CreateSymbolicLink(SafeFile.GetStagedPath(WorldSaveUtil.GetPath(Name, ".ops")), victim);
        AssertVersion(1);

        // Opening, saving a player and saving the world make the game write beside the added names
        // while they are still there.
        WorldSaveUtil.KeepOpening(Name, isPlayerOnly: false);
        WorldSaveUtil.SavePlayerDataFile(new(), Name);
        Save(2);
        AssertVersion(2);
        Assert.Equal("mine", File.ReadAllText(victim));
    }

    [Theory, InlineData("pipe"), InlineData("link"), InlineData("folder")]
    public void What_an_archive_puts_in_the_place_of_a_file_neither_stops_the_game_nor_a_save(string kind)
    {
        // The folder is emptied for each ending, so a failure points at exactly one obstacle.
        foreach (var ending in (string[])[".inf", ".dat", ".inf.bak", ".dat.bak", ".inf.1", ".dat.1", ".dat.3", ".png"])
        {
            var path = WorldSaveUtil.GetPath(Name, ending);
            var folder = Path.GetDirectoryName(path)!;
            if (Directory.Exists(folder))
                Directory.Delete(folder, recursive: true);
            Directory.CreateDirectory(folder);
            // Besides the path itself, .damaged and .damaged2 to .damaged9 are taken, so moving
            // the obstacle aside has to find yet another name.
            if (kind == "folder")
                // Folders that stand in the way get this ending.
                Array.ForEach(["", ".damaged", .. Enumerable.Range(2, 8).Select(static number => $".damaged{number}")], ending => Directory.CreateDirectory(path + ending));
            else if (kind == "link")
                File.CreateSymbolicLink(path, "/dev/zero");
            else
                Process.Start("mkfifo", [path]).WaitForExit();
            // Reading a pipe never ends.
            Exception? error = null;
            // The thread lets the test give up after 20 seconds, and as a background thread it
            // cannot keep the process alive if it hangs. Its exception is carried over by hand,
            // since a failed assertion there would not reach the test.
            var player = new Thread(() => error = Record.Exception(Play)) { IsBackground = true };
            player.Start();
            Assert.True(player.Join(TimeSpan.FromSeconds(20)), $"{ending} stops the game");
            Assert.Null(error);
        }

        static void Play()
        {
            Assert.Empty(WorldSaveUtil.GetInfFileNamesList());
            Assert.Null(WorldScreenshot.GetWorldImage(Name));
            // Every opening keeps the version saved before it, and the first finds nothing to
            // keep. After the fourth save, .1 to .3 therefore hold versions 3, 2 and 1.
            for (var version = 1; version <= 4; version++)
            {
                WorldSaveUtil.KeepOpening(Name, isPlayerOnly: false);
                Save(version);
            }
            AssertVersion(4);
            Assert.Equal([3, 2, 1], Enumerable.Range(1, 3).Select(static age => RecordFile.Read<WorldSave>($"{DataPath}.{age}").questId));
            // An extra folder beside the data must not make deleting fail.
            Directory.CreateDirectory(DataPath + ".unreadable");
            WorldSaveUtil.Delete(Name);
            Assert.False(WorldSaveUtil.Exists(Name));
        }
    }

    [Fact]
    public void The_settings_do_not_change_before_the_data_is_written()
    {
        Save(1);
        // Settings that are saved alone are only staged. They take effect when the data of the
        // same save follows.
        WorldSaveUtil.SaveInfFile(Info(2));
        AssertVersion(1);
    }

    [Fact]
    public void A_crafted_file_neither_delays_nor_hides_the_other_worlds()
    {
        Save(1);
        // The array has 1,048,576 empty elements. Building it would take about 8 MB of references,
        // well above the 1 MB allowed below, so the list has to reject the file before it creates
        // the array.
        File.WriteAllBytes(WorldSaveUtil.GetPath("Crafted", ".inf"), BinarySerializer.Serialize(new object[1 << 20]));
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        Assert.Equal(Name, Assert.Single(WorldSaveUtil.GetInfFileNamesList()).name);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - allocated, 0, 1 << 20);
    }

    [Fact]
    public void A_save_that_cannot_be_read_back_replaces_nothing_and_is_kept()
    {
        Save(1);
        var greedy = Data(2);
        greedy.players = CreateGreedyPlayers();
        WorldSaveUtil.SaveInfFile(Info(2));
        var error = Assert.Throws<UnreadableSaveException>(() => WorldSaveUtil.SaveDatFile(greedy, Name));
        AssertVersion(1);
        // The rejected save is not lost: the exception names the file in which version 2 can be
        // found.
        Assert.Equal(2, RecordFile.Read<WorldSave>(error.Path).questId);
        Assert.Throws<UnreadableSaveException>(static () => WorldSaveUtil.SaveInfFile(new() { name = Name, size = 9 }));
        AssertVersion(1);
    }

    [Fact]
    public void An_unreadable_entry_is_left_out_and_the_file_is_kept()
    {
        var save = Data(1);
        save.players = CreateGreedyPlayers();
        Save(1);
        // The bytes are written directly, because SaveDatFile would refuse this record.
        File.WriteAllBytes(DataPath, RecordFile.Encode(save));
        var loaded = WorldSaveUtil.LoadDatFile(Name, out var copy);
        Assert.Equal("honest", Assert.Single(WorldState.ReadFrom(loaded).Players).Key);
        // Leaving an entry out loses data at the next save, so loading also puts aside an exact
        // copy of the file.
        Assert.Equal(File.ReadAllBytes(DataPath), File.ReadAllBytes(copy!));
    }

    [Fact]
    public void A_world_without_its_settings_file_is_listed_and_opened_with_their_backup()
    {
        Save(1);
        Save(2);
        File.Delete(InfoPath);
        // The backup is one save older, so settings of version 1 are used together with data of
        // version 2.
        Assert.Equal(1, Assert.Single(WorldSaveUtil.GetInfFileNamesList()).seed);
        Assert.Equal((1, 2), (WorldSaveUtil.LoadInfFile(Name)?.seed, WorldSaveUtil.LoadDatFile(Name).questId));
        // Someone who deletes both files means to delete the world.
        File.Delete(DataPath);
        Assert.Empty(WorldSaveUtil.GetInfFileNamesList());
    }

    [Fact]
    public void The_list_leaves_out_what_is_no_world_and_names_a_copy_after_its_files()
    {
        Save(1);
        // The copy still has the original name inside, but must be listed under its file name. The
        // other three are a record of the wrong type, an empty file and settings that cannot be
        // read back.
        File.Copy(InfoPath, WorldSaveUtil.GetPath("Copy", ".inf"));
        File.Copy(DataPath, WorldSaveUtil.GetPath("OtherRecord", ".inf"));
        File.WriteAllBytes(WorldSaveUtil.GetPath("Empty", ".inf"), []);
        File.WriteAllBytes(WorldSaveUtil.GetPath("Huge", ".inf"), RecordFile.Encode(new WorldInfoSave { name = "Huge", size = 9 }));
        Assert.Equal(["Copy", Name], WorldSaveUtil.GetInfFileNamesList().Select(static info => info.name).Order());
    }

    [Fact]
    public void Pair_arrays_replace_the_obsolete_id_and_tolerate_foreign_values()
    {
        // Index and id alternate in the array. The id 165 is stored as 164, and 300 does not fit
        // into a byte, so it is stored as ushort.
        Assert.Equal([7, (byte)164, 8, (ushort)300], BlockEdits.SafeGetBlockArray([new(7, 165), new(8, 300)]));
        // A value that is no number becomes 0, a pair whose index is no number is skipped, and the
        // last index without a value is ignored.
        object[] pairs = [1, (ushort)0x105, 2, "text", "index", (byte)1, 3, (byte)9, 4];
        Assert.Equal(new() { [1] = 0x105, [2] = 0, [3] = 9 }, BlockEdits.DeserializeBlocksIdsArray(pairs));
        // The property is the low byte of the value, so 0x105 gives 5, while the ids above keep
        // the whole number.
        Assert.Equal(new() { [1] = 5, [2] = 0, [3] = 9 }, BlockEdits.DeserializeBlocksPropertyArray(pairs));
    }

    [Fact]
    public void A_template_pack_writes_only_its_own_intact_files()
    {
        var zipPath = Path.Combine(App.PersistentPath, "WorldTemplates", "Isle.zip");
        var (info, data) = (RecordFile.Encode(Info(1)), RecordFile.Encode(Data(1)));
        // The data lacks its last 30 bytes. The settings are intact, but must not be written
        // either, since half a pair is no world.
        Assert.Throws<SerializationException>(() => ZipFileUtil.UnZip(zipPath, Zip(("Isle.inf", info), ("Isle.dat", data[..^30])), static () => Assert.Fail()));
        Assert.Throws<InvalidDataException>(() => ZipFileUtil.UnZip(zipPath, Zip(("Isle.dat", new byte[ZipFileUtil.MaxEntryBytes + 1])), null));
        Assert.Empty(GetRecordFiles());

        // These have other names or lead to other folders. They are skipped without an error and
        // do not keep the two right files from being unpacked.
        string[] foreign = ["Other.dat", "../Isle.dat", @"..\Isle.dat", "/Isle.dat", @"C:\Isle.dat", "C:Isle.dat", "folder/", "folder/Isle.dat"];
        var hasEnded = false;
        ZipFileUtil.UnZip(zipPath, Zip([.. foreign.Select(name => (name, data)), ("Isle.inf", info), ("Isle.dat", data)]), () => hasEnded = true);
        Assert.Equal([Path.ChangeExtension(zipPath, ".dat"), Path.ChangeExtension(zipPath, ".inf")], GetRecordFiles());
        Assert.True(hasEnded);

        static IEnumerable<string> GetRecordFiles() => Directory.GetFiles(App.PersistentPath, "*", SearchOption.AllDirectories).Where(static file => file[^4..] is ".dat" or ".inf").Order();
    }

    /// <summary>One of the two records declares more slots than the reader accepts.</summary>
    static byte[] CreateGreedyPlayers()
    {
        const int SlotCount = 300_000;
        // The honest entry is there to show whether a reader drops just the bad one or the whole
        // dictionary.
        return ForgedRecord.PackNulls(BinarySerializer.Serialize(new Dictionary<string, PlayerSave> { ["greedy"] = new() { inventory = new InventorySave[SlotCount] }, ["honest"] = new() }), SlotCount);
    }

    static byte[] Zip(params (string Name, byte[] Content)[] entries)
    {
        using var stream = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block has to end before
        // the bytes are taken. ToArray still works on the stream that the archive has closed.
        using (var archive = new ZipArchive(stream, ZipArchiveMode.Create))
            foreach (var (name, content) in entries)
            {
                using var entry = archive.CreateEntry(name, CompressionLevel.Fastest).Open();
                entry.Write(content);
            }
        return stream.ToArray();
    }

    static WorldInfoSave Info(int version) => new() { name = Name, seed = version };

    static WorldSave Data(int version) => new() { questId = version };

    /// <summary>
    /// The inner call runs first and stages the settings. SaveDatFile then gets its result and puts
    /// both files in place.
    /// </summary>
    static void Save(int version) => WorldSaveUtil.SaveDatFile(Data(version), WorldSaveUtil.SaveInfFile(Info(version)));

    static void AssertVersion(int version) => Assert.Equal((version, version), (WorldSaveUtil.LoadInfFile(Name)!.seed, WorldSaveUtil.LoadDatFile(Name).questId));
}
