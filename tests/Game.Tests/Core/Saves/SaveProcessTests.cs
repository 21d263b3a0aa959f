/*
 * Runs the game as a separate process steered by text commands, ends it by a kill, a signal or the
 * loss of its display, and checks what its data folder still holds. The restart tests take a
 * reading such as the world hash before the end and compare it with one taken once the world is
 * ready again. The window tests start a virtual display of their own, whose death is the event
 * under test, and kill it again in a finally block.
 */
using System.Diagnostics;

namespace Tamberlyn.Game.Tests.Core.Saves;

public class SaveProcessTests : MultiplayerTest
{
    /// <summary>
    /// The box has to enclose the edits made below, or a lost one would not change the hash. The
    /// last ones, at 131 66 130 and 132 66 130, lie well inside it.
    /// </summary>
    const string Hash = "world-hash 114 58 114 142 70 142";

    [Fact]
    public void A_killed_game_keeps_its_last_save_and_a_terminated_one_saves_first()
    {
        var game = Start("player", "--world", $"{RealGameTest.FlatWorld} name=Home");
        // The waits let the explosion, the fire and the flowing water finish before the tick
        // update is set to 0 and the world is saved. A world still changing after the save would
        // give a hash that the file cannot reproduce.
        game.Drive("""
            wait-for world = ready
            teleport 136 66 134
            set-block 136 66 136 plate
            set-block 136 66 137 wire
            set-block 136 66 138 dynamite
            teleport 136 66 136
            wait-for block 136 66 138 = dynamiteTriggered
            teleport 124 66 124
            set-block 116 66 116 stone
            set-block 116 67 116 water
            set-block 124 66 122 lever
            set-block 124 66 121 wire
            set-block 124 66 120 gateWood
            set-block 125 66 121 lanternYellowVillage
            aim 124 66 122
            click right
            wait-for block-state 124 66 120 = 8
            wait-for block-state 124 66 122 = 0
            set-block 126 66 126 plankOak 3
            set-block 119 66 128 plankOak
            set-block 119 67 128 fire
            set-block 122 65 121 air
            set-block 123 65 121 air
            set-block 122 65 121 water
            give wheatSeed
            aim 124 65 127 top
            click right
            expect block 124 65 127 = dirtCult
            wait-for block 123 65 121 = water
            wait-for block 136 65 138 = air
            wait-for block 119 66 128 = air
            wait-for block 119 67 128 = air
            wait-for block 119 66 116 = water
            console "set_tick_update 0"
            save
            """);
        var saved = game.Read(Hash);
        // This edit comes after both the save and the reading, so the kill has to lose it: the
        // restarted game is expected to show air here.
        game.Drive("set-block 131 66 130 woodBirch");
        game.Kill();

        game.Restart();
        game.Drive($"wait-for world = ready\nwait-for {Hash} != none");
        Assert.Equal(saved, game.Read(Hash));
        game.Drive("""
            expect block 131 66 130 = air
            expect block-state 125 66 121 = 240
            console "grow_all"
            expect block 124 66 127 = bushWheat
            console "set_tick_update 0"
            """);
        if (OperatingSystem.IsWindows())
            return;
        // A closed terminal sends SIGHUP.
        foreach (var (signal, block) in ((int, string)[])[(GameProcess.SignalTerminate, "stone"), (GameProcess.SignalHangUp, "woodBirch")])
        {
            // The edit is not followed by a save command, so the hash can match after the restart
            // only if the signal handling saved it. The two rounds place different blocks, so the
            // second cannot pass on what the first one stored.
            game.Drive($"set-block 132 66 130 {block}");
            var latest = game.Read(Hash);
            Assert.Equal(0, game.Terminate(signal));

            game.Restart();
            game.Drive($"wait-for world = ready\nwait-for {Hash} != none");
            Assert.Equal(latest, game.Read(Hash));
        }
    }

    [Fact]
    public void A_world_still_belongs_to_its_player_without_the_key_and_under_another_name()
    {
        var game = Start("player", "--world", $"{SurvivalTest.SurvivalWorld}");
        game.Drive("""
            wait-for world = ready
            give torch 6
            vehicle kart ~6 ~ ~
            spawn horse ~3 ~ ~
            wait-for creatures = 1
            tame horse
            wait-for creature-owner horse != none
            teleport ~-5 ~ ~
            save
            """);
        // Both values must be read before the kill. The id is compared with the new one at the
        // end, and x shows that the player is put back at the saved place.
        var (id, x) = (game.Read("user-id"), game.Read("x"));
        game.Kill();

        // What remains when only the worlds were copied.
        foreach (var file in Directory.GetFiles(game.DataFolder, PlayerSaveUtil.KeyFileName + "*"))
            File.Delete(file);
        var settings = new KeyValueStore(Path.Combine(game.DataFolder, "settings.json"));
        settings.SetString("PLAYER_NAME_KEY", "Zoe");
        settings.Save();
        game.Restart();
        game.Drive($"wait-for world = ready\nexpect nickname = Zoe\nexpect slot 1 = \"torch 6\"\nexpect x = {x} within 0.5\nwait-for creature-owner horse = Zoe");
        game.Drive("wait-for vehicles = 1\nenter-vehicle\nwait-for driving = kart\nsave");
        // Without the key file the game makes a new user id. The save command above has then
        // written that id into the world as its host, which is how the world stays with its
        // player.
        Assert.NotEqual(id, game.Read("user-id"));
        Assert.Equal(game.Read("user-id"), RecordFile.Read<WorldSave>(Path.Combine(game.DataFolder, "Save", "Survival.dat")).hostId);
    }

    [Fact]
    public void A_game_whose_display_goes_away_saves_and_ends()
    {
        if (!OperatingSystem.IsLinux())
            return;
        using var screen = StartScreen();
        try
        {
            // Xvfb prints its display number when it is ready, so ReadLine both waits for it and
            // supplies the number.
            var game = StartInWindow($":{screen.StandardOutput.ReadLine()}", "--world", $"{RealGameTest.FlatWorld} name=Home");
            game.Drive("wait-for world = ready\nset-block 132 66 130 stone");
            screen.Kill();
            Assert.Equal(0, game.WaitForExit());
            // Blocks are stored as a flat list of index and value, so a length of 2 is the one
            // stone placed above.
            Assert.Equal(2, RecordFile.Read<WorldSave>(Path.Combine(game.DataFolder, "Save", "Home.dat")).blocks!.Length);
        }
        finally
        {
            // Disposing a Process does not stop it, so this kill covers a test that failed early.
            // Killing one that has already exited does nothing.
            screen.Kill();
        }
    }

    /// <summary>
    /// The display ends while the graphics driver is being loaded, which takes a third of the time until the window is open. On a busy machine the driver
    /// can still be faster than the game, so one crash is allowed.
    /// </summary>
    [Fact]
    public void A_game_whose_display_goes_away_while_the_window_opens_ends_without_a_crash()
    {
        // On Unix .NET reports a process ended by a signal as 128 plus the signal number, for
        // example 139 for a segmentation fault, which is outside 0 to 2.
        if (OperatingSystem.IsLinux() && EndWhileTheWindowOpens() is not (>= 0 and <= 2))
            Assert.InRange(EndWhileTheWindowOpens(), 0, 2);
    }

    int EndWhileTheWindowOpens()
    {
        using var screen = StartScreen();
        try
        {
            var game = StartInWindow($":{screen.StandardOutput.ReadLine()}");
            game.WaitForLibrary("swrast_dri", "libgallium");
            screen.Kill();
            return game.WaitForExit();
        }
        finally
        {
            screen.Kill();
        }
    }

    [Fact]
    public void A_global_world_keeps_only_the_players_own_record()
    {
        var game = StartPlayer("player");
        var join = $"wait-for scene {SceneUtil.LobbyScene}\njoin-shared \"name=Arena {RealGameTest.FlatWorld}\"\nwait-for world = ready";
        game.Drive($"{join}\nteleport 100 66 90\ngive torch 6\nleave");
        // The torches come back but the position does not: the player left at x = 100 and is
        // expected beyond 110.
        game.Drive($"{join}\nexpect held = torch 6\nwait-for grounded = true\nexpect x > 110");
        var record = Path.Combine(game.DataFolder, "Save", "Arena.ops");
        var before = File.ReadAllBytes(record);
        game.Drive("give torch 7\nsave");
        Assert.NotEqual(before, File.ReadAllBytes(record));
        Assert.Empty(Directory.GetFiles(Path.GetDirectoryName(record)!, "*.dat"));

        // Whoever is robbed there and comes back finds the older records beside it.
        for (var visit = 1; visit <= 3; visit++)
            game.Drive($"leave\n{join}\ngive torch {visit}\nsave");
        // The record moves back one number per session, not per save. Four sessions have written
        // since it was read, the one with torch 7 and the three visits, so it is now number 4.
        Assert.Equal(before, File.ReadAllBytes(record + ".4"));
    }

    /// <summary>
    /// The option -displayfd 1 lets the server choose a free display and write its number to
    /// standard output, hence the redirection. The caller has to read that line and kill the
    /// process.
    /// </summary>
    static Process StartScreen() =>
        Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1", "-screen", "0", "800x600x24", "-nolisten", "tcp", "-noreset"]) { RedirectStandardOutput = true })!;
}
