namespace Tamberlyn.Game;

/// <summary>How many creatures of the caves come to players who are underground, and where.</summary>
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
