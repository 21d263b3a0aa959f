namespace Tamberlyn.Game;

/// <summary>
/// A world's ".dat" record: everything that generation does not give. Field names, order and types are part of the file format.
/// Each byte array is a serialized stream of its own; <see cref="WorldState"/> has their types.
/// </summary>
[Serializable]
public sealed class WorldSave
{
    // See PairArray.
    public object[]? blocks;
    public object[]? rotations;
    public object[]? hiddenMap;

    public byte[]? players;
    public byte[]? creatures;
    public byte[]? characters;
    public byte[]? charactersCustomization;
    public byte[]? spawnedCreaturesChunks;
    public byte[]? spawnedAgressiveCreaturesChunks;
    public byte[]? spawnedCharacterChunks;
    public byte[]? chests;
    public byte[]? gameHourTimeEvent;
    public byte[]? gameMinuteTimeEvent;
    public byte[]? vehicles;

    /// <summary>The fraction of the day, times 255.</summary>
    public byte dayTime;
    public byte daysPassed;

    // The fixed spawn position; all zero for none.
    public int spawnX;
    public int spawnY;
    public int spawnZ;

    public byte[]? banList;
    public byte[]? commandBlocks;
    public string[]? addons;
    public string[]? inittedAddons;

    /// <summary>-1 for none.</summary>
    public int questId = -1;

    /// <summary>The template that the world is based on, if any.</summary>
    public string? snapshotName;
    public bool enableQuestTutorialPointers;

    /// <summary>The user id of the player who hosted the world when it was saved. Older saves lack it.</summary>
    public string? hostId;

    /// <summary>The host's <see cref="Session.Identity.Seal"/> of <see cref="players"/>. Older saves lack it.</summary>
    public byte[]? playersSeal;
}
