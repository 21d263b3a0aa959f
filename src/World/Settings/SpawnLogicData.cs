namespace Tamberlyn.World;

/// <summary>Limits and distances for spawning cave creatures near underground players.</summary>
public sealed class SpawnLogicData
{
    public bool isSpawnOnlyInDarkestPlaces;
    public int perPlayerMaxCreatures;
    public int globalMaxCreatures;

    // In blocks from the player.
    public float spawnRadius;
    public float despawnRadius;
    public int minimalDepth;
}
