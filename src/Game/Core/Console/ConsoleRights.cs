namespace Tamberlyn.Game;

public enum ConsoleRole { Player, Admin, Master }

/// <summary>Which role may run which console command. Names are case-sensitive.</summary>
static class ConsoleRights
{
    static readonly HashSet<string> PlayerCommands = ["report"];

    static readonly HashSet<string> AdminCommands =
    [
        .. PlayerCommands, "help", "add_gold", "add_diamond", "add_key", "add_exp", "add_lvl", "add_level", "add_item", "add_item_hand", "add_block",
        "add_block_hand", "add_mob", "add_char", "add_bot", "kill", "kill_all", "kill_random", "suicide", "kick", "kick_all", "set_time", "set_time_speed",
        "pass_time", "day", "night", "evening", "morning", "set_weather", "spawn_lightning", "call_lightning", "show_nick", "set_walk_speed",
        "set_fly_speed", "set_swim_speed", "set_jump_height", "set_game_mode", "get_position", "players_list", "vibration", "mute", "unmute", "fly_on",
        "fly_off", "god", "visible", "invisible", "turn_mob", "heal", "feed", "repair", "clear_inventory", "tp", "tptm", "tptp", "top",
    ];

    static readonly HashSet<string> MasterCommands =
    [
        .. AdminCommands, "device", "show_modules", "enable_commands", "set_view_distance", "set_tick_add", "set_tick_update", "SaveWithoutRivers",
        "mute_all", "unmute_all", "ban", "unban", "add_admin", "remove_admin", "grow_trees", "grow_plants", "grow_all",
    ];

    /// <summary>Commands that give or take rights. Any player can write a command block, so a script never grants these.</summary>
    static readonly HashSet<string> ModerationCommands = new(StringComparer.OrdinalIgnoreCase)
    {
        "add_admin", "remove_admin", "ban", "unban", "kick", "kick_all", "mute", "unmute", "mute_all", "unmute_all",
    };

    /// <summary>A script runs with the rights of whoever triggers it, so a moderation command is stored only if its author could run it.</summary>
    public static bool CanWriteScript(string script, ConsoleRole author) =>
        ConsoleManager.SplitWords(script) is not [var command, ..] || !ModerationCommands.Contains(command) || CanRun(command, author, isScript: false);

    public static bool CanRun(string command, ConsoleRole role, bool isScript) => role switch
    {
        ConsoleRole.Master => MasterCommands.Contains(command),
        ConsoleRole.Admin => AdminCommands.Contains(command),
        _ => PlayerCommands.Contains(command) || isScript && !ModerationCommands.Contains(command),
    };
}
