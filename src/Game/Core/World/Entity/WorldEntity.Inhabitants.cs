namespace Tamberlyn.Game;

/// <summary>Which chunks have had their inhabitants, by the origin of the chunk; from the save.</summary>
public sealed partial class WorldEntity
{
    public readonly HashSet<Vector3Int> creatureSpawnedChunksSaveSet = [];
    public readonly HashSet<Vector3Int> characterSpawnedChunksSaveSet = [];

    /// <summary>By chunk id.</summary>
    public readonly HashSet<int> agressiveCreatureSpawnedChunksSaveSet = [];

    /// <summary>Tells a new chunk what the save knows of its inhabitants.</summary>
    internal void MarkSavedInhabitants(Chunk chunk)
    {
        chunk.isCreatureDataCreated = creatureSpawnedChunksSaveSet.Contains(chunk.position);
        chunk.isCreatureDataCreatedAgressive = agressiveCreatureSpawnedChunksSaveSet.Contains(chunk.id);
        chunk.isCharacterDataCreated = characterSpawnedChunksSaveSet.Contains(chunk.position);
    }
}
