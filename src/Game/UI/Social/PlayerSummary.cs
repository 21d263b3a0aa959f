namespace Tamberlyn.Game;

/// <summary>What the social screens show of another player. It stays valid after that player has left.</summary>
public sealed record PlayerSummary(string Nickname, string Guid)
{
    public bool IsFriend { get; init; }

    /// <summary>The player has sent a friend request that is not answered yet.</summary>
    public bool IsCandidate { get; init; }

    public bool IsBlocked { get; init; }

    /// <summary>This peer doesn't play the player's voice.</summary>
    public bool IsMuted { get; init; }

    /// <summary>A bot is listed like a stranger, but nothing can be done about it.</summary>
    public bool IsBot { get; init; }

    /// <summary>The player waits for an answer to a friend request.</summary>
    public bool IsWaiting => IsCandidate && !IsBlocked;

    public bool IsStranger => !IsFriend && !IsCandidate && !IsBlocked;

    /// <summary>Null once the player has left.</summary>
    public PlayerEntity? Entity => PlayerEntity.All.FirstOrDefault(player => !player.IsMine && player.Guid == Guid);

    public static PlayerSummary Of(PlayerEntity player)
    {
        var social = PlayerSocialManager.Instance;
        return new(player.Nickname, player.Guid)
        {
            IsFriend = social.IsFriend(player), IsCandidate = social.IsCandidate(player), IsBlocked = social.IsBlocked(player),
            IsMuted = NetworkManager.IsPlayerMuted(player.Nickname),
        };
    }

    /// <summary>Everyone in the session except the local player, followed by the bots.</summary>
    public static IEnumerable<PlayerSummary> GetPresent() => PlayerEntity.All.Where(static player => !player.IsMine && !player.PermaInvisible).Select(Of)
        .Concat(BotsSystem.activeControllers.Where(static bot => bot.HasIdentity).Select(static bot => new PlayerSummary(bot.memory.name, "") { IsBot = true }));

    /// <summary>If the player has sent a request, that is accepted instead.</summary>
    public void SendFriendRequest()
    {
        if (IsWaiting)
            PlayerSocialManager.Instance.AcceptFriend(Guid);
        else if (Entity is { } player)
            PlayerSocialManager.SendFriendRequestLPC(player);
        else
            return;
        PlayerInterface.Notify(texts => IsWaiting ? string.Format(texts.friendAdded, ForeignText.Isolate(Nickname)) : texts.friendRequestSent);
    }
}
