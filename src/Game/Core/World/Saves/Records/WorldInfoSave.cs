namespace Tamberlyn.Game;

/// <summary>A world's ".inf" record: what the world list shows and generation needs. Field names, order and types are part of the file format.</summary>
[Serializable]
public sealed class WorldInfoSave
{
    public string name = "";
    public int seed;
    public int playerCount;
    public bool pvp;
    public byte size;
    public byte mode;

    /// <summary>An index into <see cref="WorldData.biomeList"/>.</summary>
    public byte biome;
    public byte weather;
    public bool blockRiversGeneration;
    public byte type;
    public byte difficulty;
    public bool online;
    public bool generateTrees;
    public bool generatePlants;
    public bool generateAnimals;
    public bool generateCharacters;
    public bool generateStructures;
    public bool generateCaves;
    public bool generateOres;
    public bool generateWater;

    // Only templates fill the spawn and time fields.
    public int spawnX;
    public int spawnY;
    public int spawnZ;
    public int dayTime;
    public int dayPassed;
    public bool isAlwaysSpawnAtSpecificPosition;

    /// <summary>Empty for the player's own pack.</summary>
    public string texturePack = "";

    /// <summary>In a global online world, each player keeps their own record on their machine.</summary>
    public bool enableGlobalSaves = true;
    public bool spawnBots;

    /// <summary>Whether a world can be generated from these settings.</summary>
    public bool IsValid => name is not null && playerCount >= 0 && biome < WorldData.Instance!.biomeList.Count
        && Enum.IsDefined((WorldSize)size) && Enum.IsDefined((WorldMode)mode) && Enum.IsDefined((WorldType)type) && Enum.IsDefined((WorldDifficulty)difficulty);
}
