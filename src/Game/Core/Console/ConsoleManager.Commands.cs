using static Tamberlyn.Game.ConsoleRole;

namespace Tamberlyn.Game;

/// <summary>The command table. A new command is one entry here; the chat and the rights checks read the same table.</summary>
public static partial class ConsoleManager
{
    static readonly string[] HelpLines =
    [
        "help", "add_item 100 1", "add_block 100 1", "add_mob 100", "kill player_1", "kill_all", "kill_random", "kick player_1", "set_time 1.0",
        "set_time_speed 1.0", "set_weather 0", "show_nick true", "set_walk_speed 10", "set_fly_speed 10", "set_swim_speed 10", "set_jump_height 10",
        "set_game_mode 0", "get_position", "pass_time 1", "players_list",
    ];

    internal static readonly IReadOnlyDictionary<string, ConsoleCommand> Commands = new ConsoleCommand[]
    {
        // Information
        new("help", Admin, static _ => Array.ForEach(HelpLines, Print)),
        new("get_position", Admin, static _ => PrintPosition()),
        new("players_list", Admin, static _ => ForEachPlayer(static player => Print(player.Nickname))),
        new("device", Master, static _ => ShowDevice()),

        // Reserved names without an effect
        new("show_modules", Master, static _ => { }),
        new("enable_commands", Master, static _ => { }),
        new("vibration", Admin, static _ => { }),

        // Currencies, experience and items
        new("add_gold", Admin, static words => AddCurrency(CurrencyType.Gold, words[1])),
        new("add_diamond", Admin, static words => AddCurrency(CurrencyType.Diamonds, words[1])),
        new("add_key", Admin, static words => AddCurrency(CurrencyType.Keys, words[1])),
        new("add_exp", Admin, WithInt(static amount => Player.AddExpirience(amount))),
        new("add_lvl", Admin, WithInt(AddLevels)),
        new("add_level", Admin, WithInt(AddLevels), ExactWords: 2),
        new("add_item", Admin, static words => Give(words, isItem: true, Player.Inventory)),
        new("add_item_hand", Admin, static words => Give(words, isItem: true, Player.QuickBar)),
        new("add_block", Admin, static words => Give(words, isItem: false, Player.Inventory)),
        new("add_block_hand", Admin, static words => Give(words, isItem: false, Player.QuickBar)),
        new("repair", Admin, static _ => Repair()),
        new("clear_inventory", Admin, static _ => ClearInventory()),

        // Spawning
        new("add_mob", Admin, WithSpawnId(CreatureEntity.SpawnCreatureLPC)),
        new("add_char", Admin, WithSpawnId(CharacterEntity.SpawnCharacterLPC)),
        new("add_bot", Admin, static _ => BotsSystem.SpawnBot(Player.Transform.Position)),

        // Players
        new("kill", Admin, Kill),
        new("kill_all", Admin, static _ => ForEachPlayer(Kill)),
        new("kill_random", Admin, static _ => Kill(PlayerEntity.All[Random.Shared.Next(PlayerEntity.All.Count)])),
        new("suicide", Admin, static _ => Player.DamageSelf(LethalDamage)),
        new("god", Admin, static _ => Player.ChangeGodModeLPC(true)),
        new("heal", Admin, static _ => Player.HealPlayerLPC()),
        new("feed", Admin, static _ => (Player.stateData.thirst, Player.stateData.hunger) = (FullyFed, FullyFed)),
        new("visible", Admin, static _ => Player.BecomeVisibleLPC()),
        new("invisible", Admin, static _ => Player.BecomeInvisibleLPC()),
        new("turn_mob", Admin, TurnIntoCreature),
        new("show_nick", Admin, static _ => Player.SetVisibilityNickLabel()),

        // Movement
        new("fly_on", Admin, static _ => Player.ToggleFly()),
        new("fly_off", Admin, static _ => Player.ToggleFly()),
        new("set_walk_speed", Admin, WithInt(static value => SetMovement(ref Player.configData.walkSpeed, "walk speed", value))),
        new("set_fly_speed", Admin, WithInt(static value => SetMovement(ref Player.configData.flySpeed, "fly speed", value))),
        new("set_swim_speed", Admin, WithInt(static value => SetMovement(ref Player.configData.swimSpeed, "swim speed", value))),
        new("set_jump_height", Admin, WithInt(static value => SetMovement(ref Player.configData.jumpHeight, "jump height", value))),
        new("tp", Admin, TeleportSelf, ExactWords: 2),
        new("tptm", Admin, TeleportPlayerToPlayer, ExactWords: 3),
        new("tptp", Admin, TeleportPlayerToPoint, ExactWords: 3),
        new("top", Admin, static _ => TeleportToTop(), ExactWords: 1),

        // Time and weather
        new("set_time", Admin, SetTime, ChangesWorld: true),
        new("set_time_speed", Admin, SetTimeSpeed, ChangesWorld: true),
        new("pass_time", Admin, PassTime, ChangesWorld: true),
        new("day", Admin, static _ => SetTimeOfDay(Clock.SetToDay, "День"), ChangesWorld: true),
        new("night", Admin, static _ => SetTimeOfDay(Clock.SetToNight, "Ночь."), ChangesWorld: true),
        new("evening", Admin, static _ => SetTimeOfDay(Clock.SetToEvening, "Вечер."), ChangesWorld: true),
        new("morning", Admin, static _ => SetTimeOfDay(Clock.SetToMorning, "Утро."), ChangesWorld: true),
        new("set_weather", Admin, SetWeather, ExactWords: 3, ChangesWorld: true),
        new("spawn_lightning", Admin, SpawnLightning, ExactWords: 2),
        new("call_lightning", Admin, SpawnLightning, ExactWords: 2),

        // The world
        new("set_game_mode", Admin, SetGameMode, ChangesWorld: true),
        new("set_view_distance", Master, SetViewDistance),
        new("set_tick_add", Master, WithFlag(static value => TickSystemProvider.TickSystem!.CanAddTicks = value)),
        new("set_tick_update", Master, WithFlag(static value => TickSystemProvider.TickSystem!.CanUpdateTicks = value)),
        new("SaveWithoutRivers", Master, static _ => SessionManager.BlockRiversGeneration = WorldEntity.Instance!.blockRiversGeneration = true, ExactWords: 1),
        new("grow_trees", Master, static _ => GameTimeEventHandler.Instance!.GrowAllTrees()),
        new("grow_plants", Master, static _ => GameTimeEventHandler.Instance!.GrowAllPlants()),
        new("grow_all", Master, static _ => GameTimeEventHandler.Instance!.GrowAll()),

        // Moderation
        new("report", ConsoleRole.Player, Report),
        new("kick", Admin, Kick, IsModeration: true),
        new("kick_all", Admin, static _ => ForEachPlayer(Kick), IsModeration: true),
        new("mute", Admin, WithPlayer(static player => NetworkManager.LPC_MutePlayer(player.Nickname, true)), ExactWords: 2, IsModeration: true),
        new("unmute", Admin, WithPlayer(static player => NetworkManager.LPC_MutePlayer(player.Nickname, false)), ExactWords: 2, IsModeration: true),
        new("mute_all", Master, static _ => NetworkManager.MuteAll(), IsModeration: true),
        new("unmute_all", Master, static _ => NetworkManager.UnmuteAll(), IsModeration: true),
        new("ban", Master, Ban, ExactWords: 2, IsModeration: true),
        new("unban", Master, Unban, ExactWords: 2, IsModeration: true),
        new("add_admin", Master, WithPlayer(static player => NetworkManager.LPC_MakeAdmin(player.Nickname, true)), ExactWords: 2, IsModeration: true),
        new("remove_admin", Master, WithPlayer(static player => NetworkManager.LPC_MakeAdmin(player.Nickname, false)), ExactWords: 2, IsModeration: true),
    }.ToDictionary(static command => command.Name, StringComparer.OrdinalIgnoreCase);
}
