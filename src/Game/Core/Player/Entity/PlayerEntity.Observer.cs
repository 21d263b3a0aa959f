namespace Tamberlyn.Game;

/// <summary>
/// Registers the player as an observer of every chunk within view distance. A chunk's creatures and villagers are activated
/// when it gains its first observer and deactivated when it loses its last.
/// </summary>
public sealed partial class PlayerEntity
{
    const int NoViewDistance = -1;

    /// <summary>The chunk that the player was in at the last check.</summary>
    Vector3Int _playerObservePosition;

    /// <summary>Center of the chunks that currently count the player as an observer.</summary>
    Vector3Int _playerOldObservePosition;

    /// <summary>Radius of those chunks. A player who joins above the world is not counted until it comes down.</summary>
    int observedViewDistance = NoViewDistance;

    /// <summary>The player's view distance in chunks; -1 until it is known.</summary>
    public int netViewDistance = NoViewDistance;

    /// <summary>The local player takes the distance from the settings.</summary>
    public void UpdateViewDistanceInfo()
    {
        if (IsMine)
            Master_UpdateViewDistance((int)SettingsManager.ViewDistance);
    }

    public void Master_UpdateViewDistance(int viewDistance)
    {
        netViewDistance = viewDistance;
        UpdateChunkObserversForCreaturesAndCharacters();
    }

    /// <summary>Removes a leaving player from all observer counts.</summary>
    public void OnLeave_UpdateViewDistance()
    {
        ForEachChunkInRange(_playerOldObservePosition, observedViewDistance, TryDeactivateCreaturesAndCharacters);
        netViewDistance = observedViewDistance = NoViewDistance;
    }

    /// <summary>Called every frame on the master.</summary>
    internal void OnChunkPositionChange()
    {
        var chunk = FindObservedChunk();
        if (chunk == _playerObservePosition)
            return;
        _playerObservePosition = chunk;
        UpdateChunkObserversForCreaturesAndCharacters();
    }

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
        ForEachChunkInRange(center, netViewDistance, TryActivateCreaturesAndCharacters);
        ForEachChunkInRange(_playerOldObservePosition, observedViewDistance, TryDeactivateCreaturesAndCharacters);
        (_playerOldObservePosition, observedViewDistance) = (center, netViewDistance);
        if (!IsMine && NetworkManager.IsMasterClient)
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
        chunk.DeactivateCreatures();
        chunk.DeactivateCharacters();
    }

    Vector3Int FindObservedChunk()
    {
        var cell = Vector3Int.Truncate(Transform.Position);
        return new Vector3Int(cell.X / 16, cell.Y / 16, cell.Z / 16);
    }
}
