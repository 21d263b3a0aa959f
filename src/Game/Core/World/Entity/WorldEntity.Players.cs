namespace Tamberlyn.Game;

public sealed partial class WorldEntity
{
    /// <summary>Number of player saves that the host is still waiting for before it leaves.</summary>
    public static int awaitPlayerSaveCount;

    /// <summary>The world's display name.</summary>
    public string name = "";

    /// <summary>Other players can join.</summary>
    public bool online;

    /// <summary>The settings of the session have been read.</summary>
    public bool IsPropertiesLoaded;

    /// <summary>The players that are in the world now.</summary>
    public readonly List<PlayerEntity> playerEntityList = [];

    /// <summary>A household keeps the records of more people than can play at once.</summary>
    const int RecordsPerPlace = 4;

    internal readonly PlayerRecords playerRecords = new(RecordsPerPlace * SessionLobby.MaxPlayersPerAddress);

    /// <inheritdoc cref="PlayerRecords"/>
    public IReadOnlyDictionary<string, PlayerSave> playerSaveDictionary => playerRecords.All;

    /// <summary>Replaces the player's record. One without an id is dropped, and one without containers keeps the stored ones.</summary>
    public void AddPlayerSave(PlayerSave save)
    {
        if (!string.IsNullOrEmpty(save.id))
            playerRecords.Store(!save.HasInventories && playerSaveDictionary.TryGetValue(save.id, out var older) ? save.FillFrom(older) : save);
    }

    public void SaveLocally(LocalPlayer player) => AddPlayerSave(player.GenerateSaveData());

    /// <summary>Stores a record that a client has sent.</summary>
    public void SaveRemotePlayer(PlayerSave? player)
    {
        if (player is null)
            Log.D(isDebug, "Received player is null!");
        else
            AddPlayerSave(player);
    }

    /// <summary>Call when a player's object becomes active.</summary>
    public void OnEnterPlayerSave(PlayerEntity player)
    {
        if (player.IsMine)
            SaveLocally(player.Local);
        playerEntityList.Add(player);
    }

    /// <summary>Takes a player out of the world's list, and stores the record if it is the local player.</summary>
    public void SavePlayer(PlayerEntity player, bool isSendRemote)
    {
        if (player.IsMine)
        {
            SaveLocally(player.Local);
            if (isSendRemote)
                NetworkManager.ActionReceivePlayerSaveOriginalRequest();
        }
        playerEntityList.Remove(player);
    }

    public PlayerSave? GetHostPlayerSave() => playerSaveDictionary.GetValueOrDefault(SessionManager.UserId);
}
