namespace Tamberlyn.Game.Tests.Core.Saves;

public class SaveProcessTests : MultiplayerTest
{
    const string Hash = "world-hash 114 58 114 142 70 142";

    [Fact]
    public void A_killed_game_keeps_its_last_save_and_a_terminated_one_saves_first()
    {
        var game = Start("player", "--world", $"{RealGameTest.FlatWorld} name=Home");
        game.Drive("""
            wait-for world = ready
            teleport 136 66 134
            set-block 136 66 136 plate
            set-block 136 66 137 wire
            set-block 136 66 138 dynamite
            teleport 136 66 136
            wait-for block 136 66 138 = dynamiteTriggered
            teleport 124 66 124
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
            wait 2
            save
            """);
        var saved = game.Read(Hash);
        game.Drive("set-block 131 66 130 woodBirch");
        game.Kill();

        game.Restart();
        game.Drive($"wait-for world = ready\nwait-for {Hash} != none");
        Assert.Equal(saved, game.Read(Hash));
        if (OperatingSystem.IsWindows())
            return;
        game.Drive("set-block 132 66 130 stone");
        var latest = game.Read(Hash);
        Assert.Equal(0, game.Terminate());

        game.Restart();
        game.Drive($"wait-for world = ready\nwait-for {Hash} != none");
        Assert.Equal(latest, game.Read(Hash));
    }
}
