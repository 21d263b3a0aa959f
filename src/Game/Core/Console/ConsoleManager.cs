using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Runs console commands on this peer. Lines come from command blocks and drives; their output goes to the log.</summary>
public static partial class ConsoleManager
{
    const int LethalDamage = 999;

    /// <summary>Handlers by lower-case name. Each receives the words of the line, starting with the name.</summary>
    static readonly Dictionary<string, Action<string[]>> Commands = new()
    {
        ["day"] = static _ => Clock.SetToDay(),
        ["night"] = static _ => Clock.SetToNight(),
        ["evening"] = static _ => Clock.SetToEvening(),
        ["morning"] = static _ => Clock.SetToMorning(),
        ["pass_time"] = PassTime,
        ["set_weather"] = SetWeather,
        ["spawn_lightning"] = SpawnLightning,
        ["call_lightning"] = SpawnLightning,
        ["tp"] = Teleport,
        ["god"] = static _ => Player.ChangeGodModeLPC(!Player.isGodMode),
        ["heal"] = static _ => Player.HealPlayerLPC(),
        ["suicide"] = static _ => Player.DamageSelf(LethalDamage),
        ["kill"] = static words => WithPlayer(words, static victim => victim.TakeDamagePlayerLPC(Player.Nickname, LethalDamage, 0, 0, isIgnoreArmor: true, isIgnoreAdventureArea: true)),
        ["add_exp"] = static words => Player.AddExpirience(int.Parse(words[1], CultureInfo.InvariantCulture)),
        ["visible"] = static _ => Player.BecomeVisibleLPC(),
        ["invisible"] = static _ => Player.BecomeInvisibleLPC(),
        ["turn_mob"] = static words => Player.TurnIntoLPC(byte.Parse(words[1], CultureInfo.InvariantCulture)),
        ["set_tick_add"] = static words => SetFlag(words, static value => TickSystemProvider.TickSystem!.CanAddTicks = value),
        ["set_tick_update"] = static words => SetFlag(words, static value => TickSystemProvider.TickSystem!.CanUpdateTicks = value),
        ["grow_trees"] = static _ => GameTimeEventHandler.Instance!.GrowAllTrees(),
        ["grow_plants"] = static _ => GameTimeEventHandler.Instance!.GrowAllPlants(),
        ["show_nick"] = static _ => PlayerEntity.Instance!.SetVisibilityNickLabel(),
        ["mute_all"] = static _ => NetworkManager.MuteAll(),
        ["unmute_all"] = static _ => NetworkManager.UnmuteAll(),
        ["grow_all"] = static _ => GameTimeEventHandler.Instance!.GrowAll(),
        ["kick"] = static words => WithPlayer(words, static player => NetworkManager.KickPlayer(player.GetPlayer())),
        ["ban"] = static words => WithPlayer(words, static player => NetworkManager.BanPlayer(player.Nickname, player.Guid)),
        ["unban"] = static words => NetworkManager.UnbanPlayer(words[1]),
        ["mute"] = static words => NetworkManager.LPC_MutePlayer(words[1], true),
        ["unmute"] = static words => NetworkManager.LPC_MutePlayer(words[1], false),
        ["add_admin"] = static words => NetworkManager.LPC_MakeAdmin(words[1], true),
        ["remove_admin"] = static words => NetworkManager.LPC_MakeAdmin(words[1], false),
        ["report"] = static words => NetworkManager.LPC_SendReport(PlayerEntity.Instance!.Nickname, words[1], string.Join(' ', words[2..])),
    };

    static PlayerEntity Player => PlayerEntity.Instance!;

    static LightDayNight Clock => LightDayNight.Instance!;

    /// <summary>Runs one line. It is ignored if the command is unknown or <see cref="ConsoleRights"/> refuses it.</summary>
    public static void OnEnterCommand(string command, bool isScript)
    {
        Log.Info(command);
        var words = SplitWords(command);
        if (words.Length == 0 || NetworkManager.Instance is not { } hub)
            return;
        var role = hub.GetConsoleRole(hub.LocalPlayer);
        if (!ConsoleRights.CanRun(words[0], role, isScript) || !isScript && SessionManager.IsGlobalOnlineWorld)
            return;
        words[0] = words[0].ToLowerInvariant();
        try
        {
            Commands.GetValueOrDefault(words[0])?.Invoke(words);
        }
        catch (Exception error)
        {
            Log.Warning(error.ToString());
            Print($"{words[0]} {LocalizationManager.GetLocalizeData().error}");
        }
    }

    internal static string[] SplitWords(string line) => line.Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries);

    static void Print(string line) => Log.Info(line);

    static bool TryParseInt(string text, out int value) => int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value);

    static bool TryParseVector3(string text, out Vector3Int point)
    {
        point = default;
        if (text.Split(',', StringSplitOptions.RemoveEmptyEntries) is not [var first, var second, var third]
            || !TryParseInt(first, out var x) || !TryParseInt(second, out var y) || !TryParseInt(third, out var z))
            return false;
        point = new Vector3Int(x, y, z);
        return true;
    }

    /// <summary>Runs the action for the other player that the first argument names.</summary>
    static void WithPlayer(string[] words, Action<PlayerEntity> action)
    {
        if (PlayerEntity.GetPlayerByNick(words[1]) is { IsMine: false } player)
            action(player);
    }

    static void SetFlag(string[] words, Action<bool> set)
    {
        if (words is [_, "0" or "1", ..])
            set(words[1] == "1");
        else
            Print($"Wrong format: {words[0]} [0/1]");
    }

    static void PassTime(string[] words)
    {
        if (TryParseInt(words[1], out var hours))
            Clock.PassTime(hours);
        else
            Print("Wrong format: pass_time time_in_hours");
    }

    static void Teleport(string[] words)
    {
        if (words.Length != 2 || !TryParseVector3(words[1], out var point) || BlockUtil.IsOutsideWorld(point))
            return;
        Print($"Teleported {SessionManager.Nickname} to {point}");
        PlayerEntity.Instance!.TeleportPlayerLPC(point);
    }
}
