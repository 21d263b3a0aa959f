namespace Tamberlyn.Game;

/// <summary>
/// The local user's friends, incoming requests and blocked players, as sets of user ids that are saved with every change.
/// The other player is told about a change at every meeting, because only the session server says who they are, and it could invent them.
/// </summary>
public sealed class PlayerSocialManager : BehaviourSingleton<PlayerSocialManager>
{
    /// <summary>Identities cost nothing, so one player could send any number of requests. The oldest and the newest half of these stay.</summary>
    const int MaxRequests = 100;

    HashSet<string> _friends = [];

    /// <summary>Oldest first.</summary>
    List<string> _friendRequests = [];
    HashSet<string> _blocked = [];
    HashSet<string> _toSyncRemovedFriends = [];
    HashSet<string> _toSyncAddedFriends = [];

    /// <summary>Players whom the local user has asked. Only they can announce an acceptance, which may come in a later session.</summary>
    HashSet<string> _sentRequests = [];

    /// <summary>Friends who no longer want to be, as far as this session says. They stay in the saved list.</summary>
    readonly HashSet<string> formerFriends = [];

    /// <summary>Raised after any list has changed.</summary>
    public event Action? Changed;

    internal static string FilePath => Path.Combine(App.PersistentPath, "SocialData.soc");

    public bool IsFriend(string guid) => _friends.Contains(guid) && !formerFriends.Contains(guid);

    public bool IsFriend(PlayerEntity player) => IsFriend(player.Guid);

    public bool IsCandidate(PlayerEntity player) => _friendRequests.Contains(player.Guid);

    /// <summary>A hostile session server may have given a stranger, whom the local user then blocked, the user's own id.</summary>
    public bool IsBlocked(PlayerEntity player) => !player.IsMine && _blocked.Contains(player.Guid);

    public void AddFriend(string guid) => SaveIf(_friendRequests.Remove(guid) | _friends.Add(guid) | _toSyncRemovedFriends.Remove(guid) | _sentRequests.Remove(guid) | formerFriends.Remove(guid));

    /// <summary>Ignored unless the local user has asked that player.</summary>
    public bool OnRequestAccepted(string guid)
    {
        if (!_sentRequests.Contains(guid))
            return false;
        AddFriend(guid);
        return true;
    }

    /// <summary>The other player has ended the friendship.</summary>
    public void OnFriendLost(string guid)
    {
        if (_friends.Contains(guid) && formerFriends.Add(guid))
            SafeEvent.Raise(Changed);
    }

    public void RemoveFriend(string guid) => SaveIf(_friends.Remove(guid) | _toSyncAddedFriends.Remove(guid));

    public void Block(string guid) => SaveIf(_blocked.Add(guid));

    public void Unblock(string guid) => SaveIf(_blocked.Remove(guid));

    /// <summary>Returns whether the request is new and welcome.</summary>
    public bool AddRequest(string guid)
    {
        if (IsFriend(guid) || _blocked.Contains(guid) || _friendRequests.Contains(guid))
            return false;
        if (_friendRequests.Count >= MaxRequests)
            _friendRequests.RemoveAt(MaxRequests / 2);
        _friendRequests.Add(guid);
        return SaveIf(true);
    }

    public void RemoveRequest(string guid) => SaveIf(_friendRequests.Remove(guid));

    /// <summary>Keeps the queued announcements.</summary>
    public void ClearAll()
    {
        (_friends, _friendRequests, _blocked, _sentRequests) = ([], [], [], []);
        SaveIf(true);
    }

    public static void SendFriendRequestLPC(PlayerEntity target)
    {
        if (PlayerEntity.Instance is not { } local || target == local)
            return;
        Instance.SaveIf(Instance._sentRequests.Add(target.Guid));
        target.RPC_ReceiveFriendRequest(local.Guid);
    }

    /// <summary>Accepts a request, and tells its sender now or at the next meeting.</summary>
    public void AcceptFriend(string guid)
    {
        QueueForAddingFriend(guid);
        AddFriend(guid);
        AnnounceIfPresent(guid);
    }

    /// <summary>Ends a friendship, and tells the other player now or at the next meeting.</summary>
    public void DeleteFriend(string guid)
    {
        QueueForDeletingFriend(guid);
        RemoveFriend(guid);
        AnnounceIfPresent(guid);
    }

    /// <summary>Exchanges the changes with every player in a new session.</summary>
    public void SyncFriends()
    {
        formerFriends.Clear();
        foreach (var player in PlayerEntity.All.Where(static player => !player.IsMine))
        {
            FriendTest(player);
            player.RPC_SendFriendTestRequest();
        }
    }

    /// <summary>Announces the change that concerns this player.</summary>
    public void FriendTest(PlayerEntity player)
    {
        if (PlayerEntity.Instance is not { } local)
            return;
        if (_toSyncRemovedFriends.Contains(player.Guid))
            player.RPC_RemoveFriend(local.Guid);
        if (_toSyncAddedFriends.Contains(player.Guid))
            player.RPC_AddFriend(local.Guid);
    }

    public void Load()
    {
        var save = SafeFile.Load(FilePath, RecordFile.Decode<SocialSave>, out var damagedFile) ?? new SocialSave();
        if (damagedFile is not null)
            DamagedFileDialog.Show(damagedFile);
        (_friends, _friendRequests, _blocked) = ([.. save.friendsSave ?? []], [.. save.friendRequestsSave ?? []], [.. save.blockedSave ?? []]);
        (_toSyncRemovedFriends, _toSyncAddedFriends) = ([.. save.delFriendSave ?? []], [.. save.addFriendSave ?? []]);
        _sentRequests = [.. save.sentRequestsSave ?? []];
    }

    public void Save()
    {
        try
        {
            SafeFile.Write(FilePath, RecordFile.Encode(new SocialSave
            {
                friendsSave = [.. _friends], friendRequestsSave = [.. _friendRequests], blockedSave = [.. _blocked],
                delFriendSave = [.. _toSyncRemovedFriends], addFriendSave = [.. _toSyncAddedFriends], sentRequestsSave = [.. _sentRequests],
            }), keepBackup: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The friends list could not be saved: {error.Message}");
        }
    }

    protected override void Initialize()
    {
        Scenes.MakePersistent(SceneObject);
        Load();
    }

    void QueueForAddingFriend(string guid) => _toSyncAddedFriends.Add(guid);

    void QueueForDeletingFriend(string guid) => _toSyncRemovedFriends.Add(guid);

    void AnnounceIfPresent(string guid)
    {
        if (PlayerEntity.All.FirstOrDefault(player => player.Guid == guid) is { } player)
            FriendTest(player);
    }

    bool SaveIf(bool isChanged)
    {
        if (!isChanged)
            return false;
        Save();
        SafeEvent.Raise(Changed);
        return true;
    }
}
