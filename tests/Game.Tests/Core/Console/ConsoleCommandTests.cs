/*
 * Runs console commands in a running survival world and checks the chat text they print, the state
 * they change and their effect on achievements. Run types a line as the local player and returns
 * just the chat lines that are added during that call. Effects that need more frames are checked
 * with Drive scripts, RunUntil or RunFrames instead. Each method enters a survival world first,
 * because the nickname, the inventory and the player's settings are read from it.
 */
namespace Tamberlyn.Game.Tests.Core.Console;

public class ConsoleCommandTests : SurvivalTest
{
    [Fact]
    public void Commands_print_their_result_or_what_is_wrong()
    {
        EnterSurvival();
        // The cases run in their order in one world. "unban Nobody" has to come before "ban
        // Nobody", since it expects a name that isn't banned yet. An empty output means that the
        // command adds no chat line before it returns.
        var (nick, error) = (Player.Nickname, LocalizationManager.GetLocalizeData().error);
        (string Line, string Output)[] cases =
        [
            ("add_item 600", $"add_item {error}"), ("add_item x 1", "Wrong format"), ("add_item 600 -1", "Wrong format"), ("add_item 5 1", "Item not found"),
            ("add_block 9999 1", "Block not found"), ("add_level 1 2", ""), ("add_exp lots", "Wrong format"), ("add_gold 5", ""),
            ("kill Nobody", "Nobody isn't in the game"), ("kill a b", ""), ("kick Nobody", "Nobody isn't in the game"), ("kick_all", ""),
            ("mute Nobody", "Nobody isn't in the game"), ($"unmute {nick}", $"{nick} has been unmuted"), ("unban Nobody", "Nobody isn't banned"), ("ban Nobody", ""), ($"report {nick} too many words", ""), ("players_list", nick),
            ("set_time soon", ""), ("set_time NaN", ""), ("set_time_speed 0,5", "Set time speed to 0,5"), ("pass_time x", "Wrong format: pass_time time_in_hours"),
            ("set_tick_add", "Wrong format: set_tick_add [0/1]"), ("set_weather g Frogs", "There is no general weather frogs"), ("set_weather x rain", ""),
            ("set_game_mode 4", ""), ("add_mob 256", "Incorrect format"), ("turn_mob 255", "Wrong format"), ("turn_mob 1 Nobody", "Wrong format"), ("tp 1,2", ""), ("tp 1,-500,1", ""), ("HELP", ""),
        ];
        // Each actual entry repeats the typed line beside its output, so a failure shows which
        // command printed something else.
        Assert.Equal(cases, cases.Select(static entry => (entry.Line, Run(entry.Line))).ToArray());
    }

    [Fact]
    public void Commands_change_the_player_and_the_world()
    {
        EnterSurvival();
        var (stone, pick) = (DriveArguments.FindItemOrBlock("stone"), DriveArguments.FindItemOrBlock("pickWood"));
        Run("clear_inventory");
        Assert.Equal($"Add 1000 {stone.GetTranslatedTitle()}", Run($"add_block {stone.GetID()} 1000"));
        // The chat reports all 1000, but the inventory ends up with a single stack at the item's
        // stack size, so the surplus isn't kept in further slots.
        Assert.Equal(stone.GetStack(), Assert.Single(Local.Inventory.Stacks).count);
        Run($"add_item_hand {pick.GetID()} 1");
        Drive("wait-for held = \"pickWood 1\"");
        var tool = Assert.IsType<SlotItem>(Local.HandSlot);
        // Worn down to the last point first, so that "repair" has something to restore.
        tool.durability = 1;
        Run("repair");
        Assert.Equal(pick.GetMaxDurability(), tool.durability);

        var speed = MeasureSpeed();
        // The cast truncates before the doubling: a walk speed of 4.5 would give 4 * 2 = 8, a
        // ratio of 1.78. That is why the range below reaches from 1.5 to 2.2 instead of asking for
        // exactly 2.
        Run($"set_walk_speed {(int)Player.configData.walkSpeed * 2}");
        Assert.InRange(MeasureSpeed() / speed, 1.5f, 2.2f);

        var cow = CreatureDataBase.Find("cow")!;
        Run($"add_mob {cow.id}");
        RunUntil(() => SceneObject.FindAll<CreatureEntity>().Any(entity => entity.creature?.CreatureData == cow && Vector3.Distance(entity.Transform.Position, Player.Transform.Position) < 3));

        (State.hunger, State.thirst) = (5, 5);
        // The order matters, as each step builds on the state that the last one left. "set_time
        // 1.75" leads to hour 18 because 0.75 of a day is 18 hours. The level after "add_lvl 60"
        // is derived from the length of the experience table, not from 4 + 60.
        Drive($"""
            console "feed"
            expect hunger = 100
            expect thirst = 100
            console "add_lvl 3"
            wait-for level = 4
            console "add_lvl 60"
            wait-for level = {LevelDatabase.Instance!.expToLevel.Length + 1}
            console "set_time 1.75"
            expect hour = 18 within 0.1
            console "report {Player.Nickname} spam"
            wait-for chat = "{Player.Nickname} reported {Player.Nickname} because spam"
            console "set_game_mode 1"
            expect chat = "Set game mode to: Building"
            console "fly_on"
            expect move-state = Fly
            console "tp 100,90,101"
            wait-for position = 100 90 101 within 0.5
            console "get_position"
            expect chat = "x : 100, y : 90, z : 101"
            console "top"
            wait-for y = {WorldConstants.WorldBlockSizeY - 2} within 0.5
            console "set_view_distance 3"
            console "set_game_mode 0"
            console "kill"
            wait-for dead = true
            """);
        // The script above has set the view distance to 3 as a typed command. The same command
        // from a script, and a guest's "mute", must leave the host's own settings alone: the
        // distance stays at 3, both in use and in the preferences.
        ConsoleManager.OnEnterCommand("set_view_distance 5", isScript: true);
        ConsoleManager.RunForGuest($"mute {Player.Nickname}", Player);
        Assert.Empty(SettingsManager.MutedPlayers);
        Assert.Equal(3, WorldConstants.RadiusDrawChunk);
        Assert.Equal(3, PlayerPrefs.GetFloat("view_distance"));
    }

    [Fact]
    public void Only_a_cheating_command_stops_achievements_and_only_in_its_world()
    {
        EnterSurvival();
        // None of these changes the game, so achievements must still be on after all three.
        foreach (var line in (string[])["help", "players_list", $"report {Player.Nickname}"])
            Run(line);
        Assert.True(SocialManager.IsEnable);
        Run("add_exp 5");
        Assert.False(SocialManager.IsEnable);
        // Back in the lobby achievements are on again, which shows that the ban belongs to the
        // world and not to the session.
        Drive($"leave\nwait-for scene {SceneUtil.LobbyScene}");
        Assert.True(SocialManager.IsEnable);
    }

    /// <summary>A command that throws only prints an error line, so nothing else would notice it. The examples of "help" must work, too.</summary>
    [Fact]
    public void Every_command_runs_without_an_error()
    {
        EnterSurvival();
        var (nick, config, error) = (Player.Nickname, Player.configData, LocalizationManager.GetLocalizeData().error);
        (string Line, Func<bool> HasEffect)[] effects =
        [
            ("set_fly_speed", () => config.flySpeed == 10), ("set_swim_speed", () => config.swimSpeed == 10), ("set_jump_height", () => config.jumpHeight == 10),
            ("show_nick", static () => !LocalPlayer.AreLabelsShown), ("SaveWithoutRivers", static () => WorldEntity.Instance!.blockRiversGeneration),
            ("kill_all", static () => State.IsDead), ("kill_random", static () => State.IsDead), ("suicide", static () => State.IsDead),
            ("mute", static () => NetworkManager.isMuted), ("unmute", static () => !NetworkManager.isMuted), ("god", static () => Player.isGodMode),
        ];
        // All commands share one world, so each effect is checked right after its own command;
        // "unmute", for example, undoes what "mute" has set.
        foreach (var (name, command) in ConsoleManager.Commands)
        {
            // Both placeholder names become the local player's, the one name that is sure to be in
            // the game.
            var output = Run($"{name} {command.Example.Replace("player_1", nick).Replace("player_2", nick)}");
            Assert.False(output.Contains(error) || output.Contains("format") || output.Contains("not found"), $"{name} printed: {output}");
            RunFrames(3);
            // Commands without an entry yield a default tuple whose HasEffect is null, and then
            // "?? true" lets them pass. The entries that compare with 10 rely on the number in the
            // command's own example.
            Assert.True(Array.Find(effects, effect => effect.Line == name).HasEffect?.Invoke() ?? true, $"{name} had no effect");
            // Some commands kill the player, and those that follow need a living one.
            if (State.IsDead)
                Drive("respawn\nwait-for dead = false");
        }
    }

    /// <summary>Returns the line's chat output.</summary>
    static string Run(string line)
    {
        // The count is taken before the command and the same list is read after it, so older chat
        // is skipped.
        var lines = PublicMessageView.Instance!.Lines;
        var count = lines.Count;
        ConsoleManager.OnEnterCommand(line, isScript: false);
        return string.Join('\n', lines.Skip(count).Select(static line => line.PlainText));
    }
}
