namespace Tamberlyn.Game;

/// <summary>Streams chunks around the player.</summary>
public sealed partial class LocalPlayer
{
    readonly VisibleChunkSearch visibleChunks = new();
    Vector3Int? lastRequestedChunk;

    /// <summary>Whether the player entered another chunk in this frame.</summary>
    bool isChangedPos;

    /// <summary>The origin of the chunk that the player is in.</summary>
    public Vector3Int lastPlayerChunkPosition;

    internal bool IsViewScanned => visibleChunks.IsComplete;

    public void UpdateViewDistanceInfo() => Entity.Master_UpdateViewDistance((int)SettingsManager.ViewDistance);

    /// <summary>Requests the chunks around the player and meshes for the visible ones. Called every frame.</summary>
    internal void UpdateChunkStreaming()
    {
        BuildChunk(isIgnorePositionChange: false);
        if (!Entity.observer.HasViewDistance)
            UpdateViewDistanceInfo();
        DoRaycasting();
    }

    /// <summary>Requests the surrounding chunks if the player has entered another chunk, or unconditionally if the flag is set.</summary>
    public void BuildChunk(bool isIgnorePositionChange)
    {
        var cell = Vector3Int.Truncate(Entity.Transform.Position);
        lastPlayerChunkPosition = ChunkUtil.GetChunkPositionByBlockPosition(cell);
        var chunk = new Vector3Int(cell.X / 16, cell.Y / 16, cell.Z / 16);
        isChangedPos = chunk != lastRequestedChunk || isIgnorePositionChange;
        if (!isChangedPos)
            return;
        lastRequestedChunk = chunk;
        WorldGeneration.RequestChunksAround(chunk);
    }

    internal void RequestChunkMesh(Chunk chunk) => VisibleChunkSearch.RequestMesh(chunk, lastPlayerChunkPosition);

    void DoRaycasting()
    {
        if (chunkUpdateCamera.OrNull() is { } view)
            visibleChunks.Update(view, lastPlayerChunkPosition);
    }
}
