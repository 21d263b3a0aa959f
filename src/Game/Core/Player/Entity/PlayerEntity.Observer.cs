namespace Tamberlyn.Game;

/// <summary>
/// Counts the player in every chunk that lies in view. Where the first player comes into range, creatures and villagers come to life;
/// where the last one leaves, they rest.
/// </summary>
public sealed partial class PlayerEntity
{
    const int NoView = -1;

    /// <summary>The chunk in which the player was at the last look.</summary>
    Vector3Int _playerObservePosition;

    /// <summary>The middle of the chunks that the player is counted in.</summary>
    Vector3Int _playerOldObservePosition;

    /// <summary>How far they reach; a player who joins above the world isn't counted before coming down.</summary>
    int countedViewDistance = NoView;

    /// <summary>How far the player sees, in chunks; -1 before that is known.</summary>
    public int netViewDistance = NoView;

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

    /// <summary>Takes a player who leaves out of all counts.</summary>
    public void OnLeave_UpdateViewDistance()
    {
        Count(_playerOldObservePosition, countedViewDistance, TryDeactivateCreaturesAndCharacters);
        netViewDistance = countedViewDistance = NoView;
    }

    /// <summary>Every frame on the master.</summary>
    internal void OnChunkPositionChange()
    {
        var chunk = FindObservedChunk();
        if (chunk == _playerObservePosition)
            return;
        _playerObservePosition = chunk;
        UpdateChunkObserversForCreaturesAndCharacters();
    }

    /// <summary>Counts the new view before it takes back the old one, so that nothing that stays in view is switched off and on.</summary>
    void UpdateChunkObserversForCreaturesAndCharacters()
    {
        var center = FindObservedChunk();
        if (ChunkUtil.IsOutsideWorldDiv16(center))
        {
            // The old view stays counted around its own middle until the player is back.
            Log.Error($"Soft error, center:{center} not valid chunk pos");
            return;
        }
        Count(center, netViewDistance, TryActivateCreaturesAndCharacters);
        Count(_playerOldObservePosition, countedViewDistance, TryDeactivateCreaturesAndCharacters);
        (_playerOldObservePosition, countedViewDistance) = (center, netViewDistance);
    }

    static void Count(Vector3Int center, int viewDistance, Action<Chunk> change)
    {
        if (viewDistance == NoView || ChunkProvider.Chunks is null)
            return;
        foreach (var (step, _) in ChunkSphere.Within(viewDistance))
            if (!ChunkUtil.IsOutsideWorldDiv16(center + step))
                change(ChunkUtil.GetChunkByWorldPosition((center + step) * 16)!);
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
