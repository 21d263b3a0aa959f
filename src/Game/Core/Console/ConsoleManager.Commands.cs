/*
 * Maps each console name to the handler that runs it and to the rules that decide who may run it,
 * where, and from what source. A handler receives the split line with the name at index 0, so
 * words[1] is the first argument. Entries that need a number, flag, spawn id or player wrap their
 * handler in a With... adapter, which turns the words into that value first; the others read the
 * words themselves or ignore them. The entries hold no state of their own: handlers act on the
 * local player, the clock, the network and the world when they are called.
 */
using static Tamberlyn.Game.ConsoleRole;

namespace Tamberlyn.Game;

/// <summary>The command table. A new command is one entry here; the chat and the rights checks read the same table.</summary>
public static partial class ConsoleManager
{
    /// <summary>
    /// Lookup ignores case, which lets the lower-cased name of a typed line find SaveWithoutRivers.
    /// Two names that differ in case alone would make ToDictionary throw while the class
    /// initializes, and the whole console would fail with it. The adapters run at that moment too,
    /// before any world need exist, so game objects belong inside the lambdas. An entry without
    /// flags counts as a cheat, accepts any number of words and is open to scripts. ExactWords
    /// includes the name: tptp has 3, so "100,90,100" must be one word. Report spells out
    /// ConsoleRole.Player because plain Player means the class's own member here.
    /// </summary>
    internal static readonly IReadOnlyDictionary<string, ConsoleCommand> Commands = new ConsoleCommand[]
    {
        // Information
        new("help", Admin, static _ => ShowHelp(), IsHarmless: true),
        new("get_position", Admin, static _ => PrintPosition(), IsHarmless: true),
        new("players_list", Admin, static _ => ForEachPlayer(static player => Print(player.Nickname)), IsHarmless: true),
        new("device", Master, static _ => ShowDevice(), IsHarmless: true),

        // Reserved names without an effect
        new("show_modules", Master, static _ => { }, IsHarmless: true),
        new("enable_commands", Master, static _ => { }, IsHarmless: true),
        new("vibration", Admin, static _ => { }, IsHarmless: true),

        // Currencies, experience and items
        new("add_gold", Admin, static words => AddCurrency(CurrencyType.Gold, words[1]), Example: "100"),
        new("add_diamond", Admin, static words => AddCurrency(CurrencyType.Diamonds, words[1]), Example: "100"),
        new("add_key", Admin, static words => AddCurrency(CurrencyType.Keys, words[1]), Example: "1"),
        new("add_exp", Admin, WithInt(static amount => Local.AddExpirience(amount)), Example: "100"),
        new("add_lvl", Admin, WithInt(AddLevels), Example: "1"),
        new("add_level", Admin, WithInt(AddLevels), Example: "1", ExactWords: 2),
        new("add_item", Admin, static words => Give(words, isItem: true, Local.Inventory), Example: "521 1"),
        new("add_item_hand", Admin, static words => Give(words, isItem: true, Local.QuickBar), Example: "521 1"),
        new("add_block", Admin, static words => Give(words, isItem: false, Local.Inventory), Example: "188 1"),
        new("add_block_hand", Admin, static words => Give(words, isItem: false, Local.QuickBar), Example: "188 1"),
        new("repair", Admin, static _ => Repair()),
        new("clear_inventory", Admin, static _ => ClearInventory()),

        // Spawning
        new("add_mob", Admin, WithSpawnId(CreatureEntity.SpawnCreatureLPC), Example: "1", ConcernsOthers: true),
        new("add_char", Admin, WithSpawnId(CharacterEntity.SpawnCharacterLPC), Example: "1", ConcernsOthers: true),
        new("add_bot", Admin, static _ => BotsSystem.SpawnBot(Player.Transform.Position), ConcernsOthers: true),

        // Players
        new("kill", Admin, Kill, Example: "player_1", ConcernsOthers: true),
        new("kill_all", Admin, static _ => ForEachPlayer(Kill), ConcernsOthers: true),
        new("kill_random", Admin, static _ => KillRandom(), ConcernsOthers: true),
        new("suicide", Admin, static _ => Player.DamageSelf(LethalDamage)),
        new("god", Admin, static _ => ToggleGodMode(), ConcernsOthers: true),
        new("heal", Admin, static _ => Local.HealPlayerLPC()),
        new("feed", Admin, static _ => (Player.stateData.thirst, Player.stateData.hunger) = (FullyFed, FullyFed)),
        new("visible", Admin, static _ => Player.BecomeVisibleLPC(), ConcernsOthers: true),
        new("invisible", Admin, static _ => Player.BecomeInvisibleLPC(), ConcernsOthers: true),
        new("turn_mob", Admin, TurnIntoCreature, Example: "1", ConcernsOthers: true),
        new("show_nick", Admin, static _ => Local.SetVisibilityNickLabel(), IsHarmless: true),

        // Movement
        new("fly_on", Admin, static _ => Local.ToggleFly()),
        new("fly_off", Admin, static _ => Local.ToggleFly()),
        new("set_walk_speed", Admin, WithInt(static value => SetMovement(ref Player.configData.walkSpeed, "walk speed", value)), Example: "10"),
        new("set_fly_speed", Admin, WithInt(static value => SetMovement(ref Player.configData.flySpeed, "fly speed", value)), Example: "10"),
        new("set_swim_speed", Admin, WithInt(static value => SetMovement(ref Player.configData.swimSpeed, "swim speed", value)), Example: "10"),
        new("set_jump_height", Admin, WithInt(static value => SetMovement(ref Player.configData.jumpHeight, "jump height", value)), Example: "10"),
        new("tp", Admin, TeleportSelf, Example: "player_1", ExactWords: 2, ConcernsOthers: true),
        new("tptm", Admin, TeleportPlayerToPlayer, Example: "player_1 player_2", ExactWords: 3, ConcernsOthers: true),
        new("tptp", Admin, TeleportPlayerToPoint, Example: "player_1 100,90,100", ExactWords: 3, ConcernsOthers: true),
        new("top", Admin, static _ => TeleportToTop(), ExactWords: 1, ConcernsOthers: true),

        // Time and weather
        new("set_time", Admin, SetTime, Example: "0.5", ChangesWorld: true),
        new("set_time_speed", Admin, SetTimeSpeed, Example: "1.0", ChangesWorld: true),
        new("pass_time", Admin, PassTime, Example: "1", ChangesWorld: true),
        new("day", Admin, static _ => SetTimeOfDay(Clock.SetToDay, static texts => texts.nowDay), ChangesWorld: true),
        new("night", Admin, static _ => SetTimeOfDay(Clock.SetToNight, static texts => texts.nowNight), ChangesWorld: true),
        new("evening", Admin, static _ => SetTimeOfDay(Clock.SetToEvening, static texts => texts.nowEvening), ChangesWorld: true),
        new("morning", Admin, static _ => SetTimeOfDay(Clock.SetToMorning, static texts => texts.nowMorning), ChangesWorld: true),
        new("set_weather", Admin, SetWeather, Example: "general rain", ExactWords: 3, ChangesWorld: true),
        new("spawn_lightning", Admin, SpawnLightning, Example: "100,100", ExactWords: 2),
        new("call_lightning", Admin, SpawnLightning, Example: "100,100", ExactWords: 2),

        // The world
        new("set_game_mode", Admin, SetGameMode, Example: "0", ChangesWorld: true),
        new("set_view_distance", Master, SetViewDistance, Example: "8", IsHarmless: true, IsTypedOnly: true),
        new("set_tick_add", Master, WithFlag(static value => TickSystemProvider.TickSystem!.CanAddTicks = value), Example: "1"),
        new("set_tick_update", Master, WithFlag(static value => TickSystemProvider.TickSystem!.CanUpdateTicks = value), Example: "1"),
        new("SaveWithoutRivers", Master, static _ => SessionManager.BlockRiversGeneration = WorldEntity.Instance!.blockRiversGeneration = true, ExactWords: 1, IsTypedOnly: true),
        new("grow_trees", Master, static _ => GameTimeEventHandler.Instance!.GrowAllTrees(), ChangesWorld: true),
        new("grow_plants", Master, static _ => GameTimeEventHandler.Instance!.GrowAllPlants(), ChangesWorld: true),
        new("grow_all", Master, static _ => GameTimeEventHandler.Instance!.GrowAll(), ChangesWorld: true),

        // Moderation
        new("report", ConsoleRole.Player, Report, Example: "player_1 spam", IsHarmless: true),
        new("kick", Admin, WithPlayer(Kick), Example: "player_1", IsModeration: true),
        new("kick_all", Admin, static _ => ForEachPlayer(Kick), IsModeration: true),
        new("mute", Admin, WithPlayer(static player => Mute(player, true)), Example: "player_1", ExactWords: 2, IsModeration: true, IsTypedOnly: true),
        new("unmute", Admin, WithPlayer(static player => Mute(player, false)), Example: "player_1", ExactWords: 2, IsModeration: true, IsTypedOnly: true),
        new("mute_all", Master, static _ => NetworkManager.MuteAll(), IsModeration: true, IsTypedOnly: true),
        new("unmute_all", Master, static _ => NetworkManager.UnmuteAll(), IsModeration: true, IsTypedOnly: true),
        new("ban", Master, Ban, Example: "player_1", ExactWords: 2, IsModeration: true),
        new("unban", Master, static words => NetworkManager.UnbanPlayer(words[1]), Example: "player_1", ExactWords: 2, IsModeration: true),
        new("add_admin", Master, WithPlayer(MakeAdmin), Example: "player_1", ExactWords: 2, IsModeration: true, IsTypedOnly: true),
        new("remove_admin", Master, WithPlayer(static player => NetworkManager.LPC_MakeAdmin(player.Nickname, false)), Example: "player_1", ExactWords: 2, IsModeration: true, IsTypedOnly: true),
    }.ToDictionary(static command => command.Name, StringComparer.OrdinalIgnoreCase);
}
