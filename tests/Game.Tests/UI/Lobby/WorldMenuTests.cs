/*
 * Drives the pages of the world menu against save files that the tests write themselves. Save
 * creates a minimal pair of .inf and .dat files, OpenTab enters the lobby and clicks a page, and
 * GetText reads a field back. Saves must be written before OpenTab, since the pages are filled
 * from the folder. The filter of the online page is tested without the user interface, on a list
 * of sessions made in memory.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests.UI.Lobby;

public class WorldMenuTests : RealGameTest
{
    [Fact]
    public void The_new_world_page_corrects_what_is_typed_and_starts_the_world_with_it()
    {
        // This name has exactly 20 letters, the longest the field keeps, so a longer name typed
        // later is cut down to one that is taken. "World 1" pushes the suggested name on to "World
        // 2".
        Save("Twenty letters long1");
        Save("World 1");
        OpenTab("NewWorld");
        Assert.Equal("World 2", GetText("WorldName"));
        (string Field, string Typed, string Shown)[] cases =
        [
            ("WorldName", "  ", "Unknown"), ("WorldName", "Ünï code!", "n code"), ("WorldName", new string('a', 25), new string('a', 20)),
            ("WorldSeed", "abc", "1"), ("WorldSeed", "-2147483648", "1"), ("WorldSeed", "-42", "42"),
            ("WorldPlayers", "15", "10"), ("WorldPlayers", "-3", "1"), ("WorldPlayers", "0", "0"),
        ];
        // The cases share one page and run in order, so the last value for each field stays: seed
        // 42 and 0 players go into the world started below.
        foreach (var (field, typed, shown) in cases)
        {
            Drive($"click object {field}\nkey Control+A\ntype \"{typed}\"\nkey Enter");
            Assert.Equal(shown, GetText(field));
        }

        // Only the shortened name is taken.
        Drive("click object WorldName\nkey Control+A\ntype \"Twenty letters long12345\"\nclick object Start\nclick object Ok\nexpect scene LobbyScene");
        // The refused start puts the suggested name back in the field.
        Assert.Equal("World 2", GetText("WorldName"));

        Drive("click object Advanced");
        // Values are positions in each dropdown's list. For the caves, position 1 means off, as
        // the expected save shows.
        foreach (var (name, value) in new[] { ("WorldMode", 3), ("WorldBiome", 5), ("WorldType", 1), ("WorldDifficulty", 2), ("WorldCaves", 1) })
            SceneObject.FindAll<Dropdown>().Single(dropdown => dropdown.Name == name).Value = value;
        Drive("click object Start\nwait-for world = ready");
        // The field accepted 0 players, but the world is started with 1. Ores were not touched and
        // keep their default.
        Assert.Equivalent(
            new { name = "World 2", seed = 42, playerCount = 1, mode = (byte)3, biome = (byte)5, type = (byte)1, difficulty = (byte)2, online = false, generateCaves = false, generateOres = true },
            WorldSaveUtil.GenerateInfSave(WorldEntity.Instance!));
    }

    [Fact]
    public void Two_hundred_saves_are_listed_over_many_frames_and_damaged_ones_are_left_out()
    {
        for (var i = 0; i < 200; i++)
        {
            Save($"World {i}");
            // Damages every twentieth save, 10 of 200, which leaves the 190 cards expected below.
            if (i % 20 == 0)
                File.WriteAllBytes(WorldSaveUtil.GetPath($"World {i}", ".inf"), [1, 2, 3]);
            // Every other screenshot is unreadable too, but that must not cost a world its card.
            File.WriteAllBytes(WorldScreenshot.GetPath($"World {i}"), i % 2 == 0 ? new Texture2D(16, 9).ToPng() : [1, 2, 3]);
        }
        OpenTab("SavedWorlds");
        var counts = new HashSet<int>();
        // Add is true only for a count not seen before, so the set gathers the distinct counts
        // while the list grows, and the wait ends when 190 is first reached.
        RunUntil(() => counts.Add(CountCards()) && counts.Contains(190));
        Assert.True(counts.Count > 10, "The cards were created in a few long frames");
        // A new update replaces the one that is running.
        WorldMenu.Instance.ShowLoadingListMenu();
        WorldMenu.Instance.ShowLoadingListMenu();
        RunFrames();
        RunUntil(static () => CountCards() >= 190);
        // The wait above accepts more than 190, and the extra frames give a second update that was
        // not stopped time to add duplicates.
        RunFrames(5);
        Assert.Equal(190, CountCards());

        static int CountCards() => SceneObject.FindAll<Button>().Count(static button => button.Name.StartsWith("SavedWorld"));
    }

    [Fact]
    public void Deleting_a_renamed_copy_removes_all_its_files_and_none_of_the_world_named_inside_it()
    {
        // "Copy" is made from the files of "Home", so the name stored inside it is still "Home".
        // Deleting must go by the file name, or the wrong world would vanish.
        Save("Home");
        var kept = ListFiles();
        foreach (var extension in (string[])[".inf", ".dat"])
            foreach (var suffix in (string[])["", ".bak"])
                File.Copy(WorldSaveUtil.GetPath("Home", extension), WorldSaveUtil.GetPath("Copy", extension + suffix));
        // The later write time puts the copy at the top of the list, where Delete1 belongs to it.
        File.SetLastWriteTimeUtc(WorldSaveUtil.GetPath("Copy", ".inf"), DateTime.UtcNow.AddHours(1));
        OpenTab("SavedWorlds");
        // Escape must cancel the dialog, so both cards are still there before the real deletion.
        Drive("click object Delete1\nkey Escape\nwait 0.2\nexpect object SavedWorld2");
        Drive("click object Delete1\nclick object Ok\nwait-for no \"Copy\"\nwait-for \"Home\"");
        Assert.Equal(kept, ListFiles());

        // Escape leads from the preview to the list, and then out of the window.
        Drive("click object SavedWorld1\nexpect object Start\nkey Escape\nwait-for object SavedWorld1\nkey Escape\nwait-for object Continue\nwait-for \"Home\"");

        static string[] ListFiles() => [.. Directory.GetFiles(Path.Combine(App.PersistentPath, "Save")).Order()];
    }

    [Fact]
    public void The_nickname_has_no_spaces_and_survives_being_emptied()
    {
        StartInLobby();
        Drive("click object Nickname\nkey Control+A\ntype \"Tom Cat\"\nkey Enter\nclick object Nickname\nkey Control+A\nkey Backspace\nkey Enter");
        Assert.Equal(["TomCat", "TomCat", "TomCat"], [GetText("Nickname"), PlayerSaveUtil.GetPlayerNick(), SessionManager.Nickname]);
    }

    [Theory]
    [InlineData("", WorldMenu.SortingOrder.ByPlayerCountLowestToHighest, "lab,a b,AB world")]
    [InlineData("", WorldMenu.SortingOrder.ByPlayerCountHighestToLowest, "AB world,a b,lab")]
    [InlineData("ab", WorldMenu.SortingOrder.ByWorldNameAlphabetOrder, "AB world,lab")]
    [InlineData("aB", WorldMenu.SortingOrder.ByWorldNameReverseAlphabetOrder, "lab,AB world")]
    public void The_online_page_lists_open_custom_worlds_that_match_the_filter(string filter, WorldMenu.SortingOrder order, string expected)
    {
        // Apart from the three expected worlds, the list holds a null, a closed session, one of a
        // template, one whose kind is not a string, and one with no properties. Several names
        // contain "ab", so the filter alone would let them through.
        SessionInfo?[] sessions =
        [
            Create("a b", 2), null, Create("lab", 1), Create("AB world", 3), Create("ab closed", 1) with { IsOpen = false },
            Create("ab template", 1, kind: "Castle"), Create("ab foreign", 1, kind: 7), new() { Name = "ab bare" },
        ];
        Assert.Equal(expected, string.Join(',', WorldMenu.FilterSessions(sessions, filter, order).Select(static session => session.Name)));

        static SessionInfo Create(string name, int players, object? kind = null) => new()
        {
            Name = name,
            PlayerCount = players,
            Properties = new Dictionary<string, object> { [SessionManager.WorldNameKey] = kind ?? SessionManager.WorldNameCustomSurvival },
        };
    }

    void OpenTab(string name)
    {
        StartInLobby();
        Drive($"click object Play\nwait 0.2\nclick object {name}");
    }

    static string GetText(string name) => SceneObject.FindAll<InputField>().Single(input => input.Name == name).Text;

    /// <summary>
    /// The name inside the file matches the file name here; tests that need them to differ copy the
    /// files afterwards.
    /// </summary>
    static void Save(string name)
    {
        Directory.CreateDirectory(Path.Combine(App.PersistentPath, "Save"));
        File.WriteAllBytes(WorldSaveUtil.GetPath(name, ".inf"), RecordFile.Encode(new WorldInfoSave { name = name }));
        File.WriteAllBytes(WorldSaveUtil.GetPath(name, ".dat"), RecordFile.Encode(new WorldSave()));
    }
}
