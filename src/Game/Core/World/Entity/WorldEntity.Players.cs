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

    /// <summary>A household, or a network behind one address, keeps the records of more people than can play at once.</summary>
    const int RecordsPerPlace = 40;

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

    /// <summary>Stores the record if it is the local player's.</summary>
    public void OnEnterPlayerSave(PlayerEntity player)
    {
        if (player.IsMine)
            SaveLocally(player.Local);
    }

    /// <inheritdoc cref="OnEnterPlayerSave"/>
    public void SavePlayer(PlayerEntity player, bool isSendRemote)
    {
        OnEnterPlayerSave(player);
        if (player.IsMine && isSendRemote)
            NetworkManager.ActionReceivePlayerSaveOriginalRequest();
    }

    public PlayerSave? GetHostPlayerSave() => playerSaveDictionary.GetValueOrDefault(SessionManager.UserId);
}
