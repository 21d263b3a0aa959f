using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Who a player entity belongs to.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>The input authority at the time of the spawn; a client could give it up later.</summary>
    PlayerRef owner;

    /// <summary>Unique in the session, because the master assigns it. Empty on the others until its assignment arrives: a player could ask for anybody's.</summary>
    public string Nickname { get; private set; } = "";

    /// <summary>The player's persistent user id.</summary>
    public string Guid => NetworkManager.GetUserId(GetPlayer());

    /// <summary>The nickname that the player asks for. It is only read at the spawn.</summary>
    [Networked(Capacity = NicknameRules.MaxLength)] private partial string NetworkNickname { get; set; }

    [Networked(Capacity = NicknameRules.MaxLength, MasterOnly = true)] private partial string AssignedNickname { get; set; }

    public PlayerRef GetPlayer() => owner;

    /// <summary>Whether this is the player with that user id. Older saves have no ids, so the owners of their creatures and vehicles are found by nickname.</summary>
    public bool Is(string? userId, string? nickname) => string.IsNullOrEmpty(userId) ? Nickname == nickname : Guid == userId;

    /// <summary>Sets the state that the other peers need at the spawn.</summary>
    internal static void PrepareSpawn(NetworkObject spawned) => spawned.Get<PlayerEntity>()?.NetworkNickname = NicknameRules.Clean(PlayerSaveUtil.GetPlayerNick());

    /// <summary>
    /// Appends a number if another player in the world has the nickname, because saves and commands identify players by it, or one that looks like it,
    /// because players do too. The names of absent players stay reserved: their saved pets and vehicles would go to whoever takes the name.
    /// </summary>
    string GetUnusedNickname(string nick)
    {
        const int MaxNumberLength = 3;
        if (nick.Length == 0)
            nick = "Player";
        // The player's own entity from before a reconnection may still be there.
        var present = spawnedPlayers.Where(other => other.Guid != Guid).Select(static other => NicknameRules.GetSkeleton(other.Nickname)).ToHashSet();
        var (unused, stem) = (nick, NetworkString.Truncate(nick, NicknameRules.MaxLength - MaxNumberLength));
        // Whoever got a number at an earlier visit keeps it, or somebody else could take it, with the pets and vehicles.
        if (WorldEntity.Instance?.playerRecords.All.GetValueOrDefault(Guid)?.nickname is { } known && known.Length > stem.Length
            && known.StartsWith(stem, StringComparison.Ordinal) && known.Skip(stem.Length).All(char.IsAsciiDigit) && !IsTaken(known))
            return known;
        for (var number = 2; IsTaken(unused); number++)
            unused = $"{stem}{number}";
        return unused;

        bool IsTaken(string name)
        {
            var skeleton = NicknameRules.GetSkeleton(name);
            return present.Contains(skeleton) || owner != Runner!.LocalPlayer && WorldEntity.Instance?.playerRecords.IsReserved(skeleton, Guid) == true;
        }
    }

    /// <summary>Adds the entity to <see cref="All"/>. A player has one entity, so the master despawns any other that it spawns.</summary>
    bool TryRegister()
    {
        owner = Object!.InputAuthority;
        var peer = NetworkManager.Instance?.GetPeer(owner) ?? new PeerState();
        // An honest player leaves with its object. Whoever kept returning as a new one would be there for moments only, in which nobody can name it in a command.
        if (peer.HasEntered && GetPlayerByRef(owner) is null)
            Runner!.Kick(owner);
        if (owner.IsNone || spawnedPlayers.Exists(other => other.owner == owner && other.Runner == Runner))
        {
            SceneObject.SetActive(false);
            // Deferred, because the object's other behaviours have yet to spawn.
            if (Runner!.IsMaster)
                NetworkManager.AddNetworkStageCallback(() => Runner?.Despawn(Object));
            return false;
        }
        Nickname = NicknameRules.Clean(string.IsNullOrEmpty(AssignedNickname) && (HasInputAuthority || Runner!.IsMaster) ? NetworkNickname : AssignedNickname);
        if (Runner!.IsMaster)
            AssignedNickname = Nickname = peer.Nickname ??= GetUnusedNickname(Nickname);
        spawnedPlayers.Add(this);
        body = peer.Body;
        return true;
    }

    /// <summary>On a new master: the last one may have hidden players, or left them without a nickname.</summary>
    internal void ResetIdentity()
    {
        NetworkPermaInvisible = false;
        AssignedNickname = Nickname = NetworkManager.Instance!.GetPeer(owner).Nickname = GetUnusedNickname(NicknameRules.Clean(NetworkNickname));
    }

    void OnAssignedNicknameChanged(string previous, string current) => Nickname = NicknameRules.Clean(current);
}
