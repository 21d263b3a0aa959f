namespace Tamberlyn.Game;

/// <summary>Streams chunks around the player, and keeps the creatures and villagers in them active.</summary>
public sealed partial class PlayerEntity
{
    readonly VisibleChunkSearch visibleChunks = new();
    Vector3Int? lastRequestedChunk;

    /// <summary>The origin of the chunk that the player is in.</summary>
    public Vector3Int lastPlayerChunkPosition;

    ChunkObserver observer => field ??= new(this);

    /// <summary>The player's view distance in chunks; -1 until it is known.</summary>
    public int netViewDistance => observer.ViewDistance;

    internal bool IsViewScanned => visibleChunks.IsComplete;

    /// <summary>Requests the chunks around the player and meshes for the visible ones. Called every frame for the local player.</summary>
    internal void UpdateChunkStreaming()
    {
        BuildChunk(isIgnorePositionChange: false);
        if (!observer.HasViewDistance)
            UpdateViewDistanceInfo();
        DoRaycasting();
    }

    /// <summary>Requests the surrounding chunks if the player has entered another chunk, or unconditionally if the flag is set.</summary>
    public void BuildChunk(bool isIgnorePositionChange)
    {
        var cell = Vector3Int.Truncate(Transform.Position);
        lastPlayerChunkPosition = ChunkUtil.GetChunkPositionByBlockPosition(cell);
        var chunk = new Vector3Int(cell.X / 16, cell.Y / 16, cell.Z / 16);
        isChangedPos = chunk != lastRequestedChunk || isIgnorePositionChange;
        if (!isChangedPos)
            return;
        lastRequestedChunk = chunk;
        WorldGeneration.RequestChunksAround(chunk);
    }

    /// <summary>The local player takes the distance from the settings.</summary>
    public void UpdateViewDistanceInfo()
    {
        if (IsMine)
            Master_UpdateViewDistance((int)SettingsManager.ViewDistance);
    }

    public void Master_UpdateViewDistance(int viewDistance) => observer.SetViewDistance(viewDistance);

    public void OnLeave_UpdateViewDistance() => observer.Leave();

    /// <summary>Called every frame on the master.</summary>
    internal void OnChunkPositionChange() => observer.Update();

    internal void RequestChunkMesh(Chunk chunk) => VisibleChunkSearch.RequestMesh(chunk, lastPlayerChunkPosition);

    void DoRaycasting()
    {
        if (chunkUpdateCamera.OrNull() is { } view)
            visibleChunks.Update(view, lastPlayerChunkPosition);
    }
}
