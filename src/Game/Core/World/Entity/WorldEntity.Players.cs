namespace Tamberlyn.Game;

public sealed partial class WorldEntity
{
    /// <summary>Records of players that the host still waits for before it leaves.</summary>
    public static int awaitPlayerSaveCount;

    /// <summary>What the players call the world.</summary>
    public string name = "";

    /// <summary>Others can join.</summary>
    public bool online;

    /// <summary>The settings of the session have been read.</summary>
    public bool IsPropertiesLoaded;

    /// <summary>The players that are in the world now.</summary>
    public readonly List<PlayerEntity> playerEntityList = [];

    /// <summary>Takes a player out of the world and keeps its record.</summary>
    public void SavePlayer(PlayerEntity player, bool isSendRemote) => playerEntityList.Remove(player);
}
