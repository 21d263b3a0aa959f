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

    /// <summary>Takes a player out of the world and keeps its record.</summary>
    public void SavePlayer(PlayerEntity player, bool isSendRemote) => playerEntityList.Remove(player);
}
