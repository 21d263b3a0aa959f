namespace Tamberlyn.Game;

/// <summary>Asks friends for the changes that were queued while the player was absent.</summary>
public sealed partial class LocalPlayer
{
    bool isFriendsSynced;

    void SyncFriendsOnce()
    {
        if (isFriendsSynced)
            return;
        isFriendsSynced = true;
        PlayerSocialManager.Existing?.SyncFriends();
    }
}
