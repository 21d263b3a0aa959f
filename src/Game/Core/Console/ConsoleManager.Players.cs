/*
 * Resolves the players and places named in a console line, then kills, transforms or moves those
 * players. Both ways to choose a victim end in Kill(PlayerEntity), which picks the local or the
 * networked damage call. Most teleports end in Teleport, which checks the world's bounds and
 * prints the answer; TeleportPlayerToPlayer calls NetworkManager itself.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>The commands that kill, transform and move players.</summary>
public static partial class ConsoleManager
{
    internal const int LethalDamage = 999;
    const int FullyFed = 100;

    /// <summary>A copy, because a command may remove players. A dedicated server's own player is not in the game.</summary>
    static PlayerEntity[] PlayersInGame => [.. PlayerEntity.All.Where(static player => !player.PermaInvisible)];

    static void ForEachPlayer(Action<PlayerEntity> action) => Array.ForEach(PlayersInGame, action);

    static void PrintNotInGame(string nick) => Print($"{ForeignText.Isolate(nick)} isn't in the game");

    /// <summary>
    /// Rounds to whole numbers in the current culture's format, so 12.6 is shown as 13.
    /// </summary>
    static void PrintPosition()
    {
        var position = Player.Transform.Position;
        Print($"x : {position.X:N0}, y : {position.Y:N0}, z : {position.Z:N0}");
    }

    /// <summary>
    /// One word kills whoever runs the command, two words the named player. Longer lines are only
    /// logged, with no answer in the chat.
    /// </summary>
    static void Kill(string[] words)
    {
        if (words.Length > 2)
            Log.Info("incorrect /kill usage");
        else if ((words.Length == 1 ? Player : PlayerEntity.GetPlayerByNick(words[1])) is { } victim)
            Kill(victim);
        else
            PrintNotInGame(words[1]);
    }

    static void KillRandom()
    {
        // The property builds a new array on each read, so it is read once: the length and the
        // index then refer to the same players. An empty array has no element to pick.
        if (PlayersInGame is { Length: > 0 } players)
            Kill(players[Random.Shared.Next(players.Length)]);
    }

    static void Kill(PlayerEntity victim)
    {
        Print($"Kill {ForeignText.Isolate(victim.Nickname)}");
        if (victim.IsMine)
            victim.DamageSelf(LethalDamage);
        else
            victim.TakeDamagePlayerLPC(Player.Nickname, LethalDamage, direction: 0, force: 0, isIgnoreArmor: true, isIgnoreAdventureArea: true);
    }

    static void TurnIntoCreature(string[] words)
    {
        if (words.Length is not (2 or 3))
            return;
        // Without a third word, the sender is transformed. An unknown nickname, an id outside 0 to
        // 255 and an id without a creature all give the same answer.
        var player = words.Length == 2 ? Player : PlayerEntity.GetPlayerByNick(words[2]);
        if (player is null || !TryParseByte(words[1], out var id) || CreatureDataBase.Get(id) is null)
            WrongFormat();
        else
            NetworkManager.TurnPlayerInto(player, id);
    }

    static void ToggleGodMode()
    {
        var isGod = !Player.isGodMode;
        Player.ChangeGodModeLPC(isGod);
        Print($"God mode is {(isGod ? "on" : "off")}");
    }

    /// <summary>
    /// Takes the setting by reference, so the caller decides which field is written.
    /// </summary>
    static void SetMovement(ref float setting, string name, int value)
    {
        setting = value;
        Print($"Set {name} to {value}");
    }

    static void TeleportSelf(string[] words)
    {
        // Coordinates are tried first, so a nickname such as "1,2,3" would be read as a point.
        // They must contain no spaces, since the line was already split at them.
        if (TryParseVector3(words[1], out var point))
            Teleport(Player, point);
        else if (PlayerEntity.GetPlayerByNick(words[1]) is { } destination)
            Teleport(Player, destination.Transform.Position);
    }

    static void TeleportPlayerToPlayer(string[] words)
    {
        if (PlayerEntity.GetPlayerByNick(words[1]) is not { } player || PlayerEntity.GetPlayerByNick(words[2]) is not { } destination || player == destination)
            return;
        Print($"Teleported {words[1]} to {words[2]}");
        NetworkManager.TeleportPlayer(player, destination.Transform.Position);
    }

    static void TeleportPlayerToPoint(string[] words)
    {
        if (PlayerEntity.GetPlayerByNick(words[1]) is { } player && TryParseVector3(words[2], out var point))
            Teleport(player, point);
    }

    /// <summary>
    /// Takes the middle of the world in x and z; a height of 128 would give y 126.
    /// </summary>
    static void TeleportToTop() =>
        Teleport(Player, new Vector3Int(WorldConstants.WorldBlockSizeX / 2, WorldConstants.WorldBlockSizeY - 2, WorldConstants.WorldBlockSizeZ / 2));

    /// <summary>Ignores a position outside the world.</summary>
    static void Teleport(PlayerEntity player, Vector3 position)
    {
        // Only the check uses the whole cell; the exact position, with its fractions, is what is
        // sent.
        if (BlockUtil.IsOutsideWorld(Vector3Int.CellOf(position)))
            return;
        Print(string.Create(CultureInfo.InvariantCulture, $"Teleported {ForeignText.Isolate(player.Nickname)} to ({position.X:0.##}, {position.Y:0.##}, {position.Z:0.##})"));
        NetworkManager.TeleportPlayer(player, position);
    }
}
