namespace Tamberlyn.Game;

/// <summary>
/// Registers a player as an observer of every chunk within view distance. A chunk's creatures and villagers are activated
/// when it gains its first observer and deactivated when it loses its last.
/// </summary>
public sealed class ChunkObserver(PlayerEntity player)
{
    const int NoViewDistance = -1;

    /// <summary>The chunk that the player was in at the last check.</summary>
    Vector3Int _playerObservePosition;

    /// <summary>Center of the chunks that currently count the player as an observer.</summary>
    Vector3Int _playerOldObservePosition;

    /// <summary>Radius of those chunks. A player who joins above the world is not counted until it comes down.</summary>
    int observedViewDistance = NoViewDistance;

    /// <summary>In chunks; -1 until it is known.</summary>
    public int ViewDistance { get; private set; } = NoViewDistance;

    public bool HasViewDistance => ViewDistance != NoViewDistance;

    public void SetViewDistance(int value)
    {
        ViewDistance = value;
        UpdateChunkObserversForCreaturesAndCharacters();
    }

    /// <summary>Follows the player into another chunk.</summary>
    public void Update()
    {
        var chunk = FindObservedChunk();
        if (chunk == _playerObservePosition)
            return;
        _playerObservePosition = chunk;
        UpdateChunkObserversForCreaturesAndCharacters();
    }

    /// <summary>Removes the player from all observer counts.</summary>
    public void Leave()
    {
        ForEachChunkInRange(_playerOldObservePosition, observedViewDistance, TryDeactivateCreaturesAndCharacters);
        ViewDistance = observedViewDistance = NoViewDistance;
    }

    /// <summary>Call it on a new master. The last one has populated the land around the player, where beasts would now appear once more.</summary>
    internal void MarkPopulated() => ForEachChunkInRange(FindObservedChunk(), WorldGeneration.EntityRadius, static chunk => chunk.isCreatureDataCreated = chunk.isCreatureDataCreatedAgressive = true);

    /// <summary>Adds the new range before removing the old one, so that chunks in both are not deactivated and reactivated.</summary>
    void UpdateChunkObserversForCreaturesAndCharacters()
    {
        var center = FindObservedChunk();
        if (ChunkUtil.IsOutsideWorldDiv16(center))
        {
            // Keep the old range registered until the player is back inside the world.
            Log.Error($"Soft error, center:{center} not valid chunk pos");
            return;
        }
        ForEachChunkInRange(center, ViewDistance, TryActivateCreaturesAndCharacters);
        ForEachChunkInRange(_playerOldObservePosition, observedViewDistance, TryDeactivateCreaturesAndCharacters);
        (_playerOldObservePosition, observedViewDistance) = (center, ViewDistance);
        if (!player.IsMine && NetworkManager.IsMasterClient)
            ForEachChunkInRange(center, WorldGeneration.EntityRadius, WorldGeneration.PopulateForGuest);
    }

    static void ForEachChunkInRange(Vector3Int center, int viewDistance, Action<Chunk> action)
    {
        if (viewDistance == NoViewDistance || ChunkProvider.Chunks is null)
            return;
        foreach (var (step, _) in ChunkSphere.Within(Math.Min(viewDistance, ChunkSphere.MaxObservedRadius)))
            if (!ChunkUtil.IsOutsideWorldDiv16(center + step))
                action(ChunkUtil.GetChunkByWorldPosition((center + step) * 16)!);
    }

    static void TryActivateCreaturesAndCharacters(Chunk chunk)
    {
        if (chunk.observersCount++ != 0 || !NetworkManager.IsMasterClient)
            return;
        chunk.ActivateCreatures();
        chunk.ActivateCharacters();
    }

    static void TryDeactivateCreaturesAndCharacters(Chunk chunk)
    {
        if (--chunk.observersCount != 0)
            return;
        chunk.isWasLeft = true;
        chunk.DeactivateCreatures();
        chunk.DeactivateCharacters();
    }

    Vector3Int FindObservedChunk()
    {
        var cell = Vector3Int.Truncate(player.Transform.Position);
        return new Vector3Int(cell.X / 16, cell.Y / 16, cell.Z / 16);
    }
}
