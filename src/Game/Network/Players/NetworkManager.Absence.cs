using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>A guest without a player object can't be seen, and can't be named in a command. The master lets nobody stay that way.</summary>
public sealed partial class NetworkManager
{
    /// <summary>A slow machine on a slow connection needs minutes to load a large world.</summary>
    const float MaxLoadingSeconds = 15 * 60;

    /// <summary>Only a modified guest is without its object after it had one, because leaving ends the connection.</summary>
    const float MaxAbsentSeconds = 10;

    void KickAbsentPlayers()
    {
        if (!isMaster || Runner is not { HasConnections: true } runner)
            return;
        foreach (var player in runner.ActivePlayers)
        {
            if (player == LocalPlayer)
                continue;
            var (peer, isPresent) = (GetPeer(player), PlayerEntity.GetPlayerByRef(player) is not null);
            if (isPresent)
                CountPlayingTime(player, peer);
            peer.AbsentSeconds = isPresent ? 0 : peer.AbsentSeconds + Time.UnscaledDelta;
            if (peer.AbsentSeconds > (peer.HasEntered ? MaxAbsentSeconds : MaxLoadingSeconds))
                DisconnectAfterGrace(player, DisconnectReasonManager.ReasonCode.SlowLoading);
        }
    }

    static void CountPlayingTime(PlayerRef player, PeerState peer)
    {
        if (!peer.HasEntered)
            peer.PlayedSeconds = WorldEntity.Instance?.playerRecords.GetPlayedSeconds(GetUserId(player)) ?? 0;
        peer.PlayedSeconds += Time.UnscaledDelta;
    }
}
