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

    /// <summary>The latest record of every player who has been in the world, by user id.</summary>
    public readonly Dictionary<string, PlayerSave> playerSaveDictionary = [];

    /// <summary>Replaces the player's record. One without an id is dropped, and one without containers keeps the stored ones.</summary>
    public void AddPlayerSave(PlayerSave save)
    {
        if (!string.IsNullOrEmpty(save.id))
            playerSaveDictionary[save.id] = !save.HasInventories && playerSaveDictionary.TryGetValue(save.id, out var older) ? save.FillFrom(older) : save;
    }

    /// <summary>Whether another player who has been in the world has that nickname, or one that looks like it.</summary>
    internal bool IsReserved(string nickname, string userId) =>
        playerSaveDictionary.Values.Any(record => record.id != userId && record.nickname is { Length: > 0 } known && NicknameRules.LooksLike(known, nickname));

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
