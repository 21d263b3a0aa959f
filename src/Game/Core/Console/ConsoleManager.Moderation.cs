/*
 * Turns moderation commands into NetworkManager calls. MakeAdmin, Mute and Kick get a player who
 * is already looked up. Report and Ban take the raw words: Report for its optional third word, Ban
 * because its target may have left.
 */
namespace Tamberlyn.Game;

/// <summary>Reports, kicks and bans. The master checks the sender's rights again before it acts.</summary>
public static partial class ConsoleManager
{
    static void Report(string[] words)
    {
        // WithPlayer only builds a handler; calling it at once with the same words gives an
        // unknown nickname the usual answer.
        if (words.Length is 2 or 3)
            WithPlayer(player => NetworkManager.LPC_SendReport(Player.Nickname, player.Nickname, words.ElementAtOrDefault(2) ?? ""))(words);
    }

    static void MakeAdmin(PlayerEntity player)
    {
        NetworkManager.LPC_MakeAdmin(player.Nickname, true);
        Print(string.Format(LocalizationManager.GetLocalizeData().adminUntilLeaving, ForeignText.Isolate(player.Nickname)));
    }

    static void Mute(PlayerEntity player, bool value)
    {
        NetworkManager.LPC_MutePlayer(player.Nickname, value);
        Print($"{ForeignText.Isolate(player.Nickname)} has been {(value ? "muted" : "unmuted")}");
    }

    /// <summary>Skips whoever runs the command, and the master, with whom the session would end.</summary>
    static void Kick(PlayerEntity player)
    {
        if (player == Player || player.GetPlayer() == NetworkManager.Instance!.MasterClient)
            return;
        Print($"{ForeignText.Isolate(player.Nickname)} has been kicked");
        NetworkManager.KickPlayer(player.GetPlayer());
    }

    static void Ban(string[] words)
    {
        var player = PlayerEntity.GetPlayerByNick(words[1]);
        // Tries the players present, then the leavers, then the owners of active vehicles. If all
        // fail, nothing is sent.
        var userId = player?.Guid ?? NetworkManager.FindLeaver(words[1]) ?? WorldEntity.activeVehicles.Find(vehicle => vehicle.OwnerName == words[1] && !vehicle.IsOwnedBy(Player))?.OwnerId;
        // For an absent player the comparison is null != true, which holds, so a leaver can be
        // banned.
        if (player?.IsMine != true && userId is not null)
            NetworkManager.BanPlayer(player?.Nickname ?? words[1], userId);
    }
}
