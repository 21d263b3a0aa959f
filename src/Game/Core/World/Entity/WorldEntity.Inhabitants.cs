namespace Tamberlyn.Game;

/// <summary>Chunks whose creatures and villagers have already been spawned, by chunk origin. Loaded from the save.</summary>
public sealed partial class WorldEntity
{
    public readonly HashSet<Vector3Int> creatureSpawnedChunksSaveSet = [];
    public readonly HashSet<Vector3Int> characterSpawnedChunksSaveSet = [];

    /// <summary>By chunk id.</summary>
    public readonly HashSet<int> agressiveCreatureSpawnedChunksSaveSet = [];

    /// <summary>Initializes a new chunk's spawn flags from the saved sets.</summary>
    internal void RestoreSpawnFlags(Chunk chunk)
    {
        chunk.isCreatureDataCreated = creatureSpawnedChunksSaveSet.Contains(chunk.position);
        chunk.isCreatureDataCreatedAgressive = agressiveCreatureSpawnedChunksSaveSet.Contains(chunk.id);
        chunk.isCharacterDataCreated = characterSpawnedChunksSaveSet.Contains(chunk.position);
    }
}
