namespace Tamberlyn.Game;

/// <summary>The chunk that the player is in, and the streaming that follows it.</summary>
public sealed partial class PlayerEntity
{
    Vector3Int? builtChunk;

    /// <summary>The origin of the chunk that the player is in.</summary>
    public Vector3Int lastPlayerChunkPosition;

    /// <summary>Keeps the world there around the player and before its eyes. Every frame, for the local player.</summary>
    internal void FollowChunks()
    {
        BuildChunk(isIgnorePositionChange: false);
        if (netViewDistance == NoView)
            UpdateViewDistanceInfo();
        DoRaycasting();
    }

    /// <summary>Has the chunks around brought up when the player has entered another one, or in any case.</summary>
    public void BuildChunk(bool isIgnorePositionChange)
    {
        var cell = Vector3Int.Truncate(Transform.Position);
        lastPlayerChunkPosition = ChunkUtil.GetChunkPositionByBlockPosition(cell);
        var chunk = new Vector3Int(cell.X / 16, cell.Y / 16, cell.Z / 16);
        if (chunk == builtChunk && !isIgnorePositionChange)
            return;
        builtChunk = chunk;
        WorldGeneration.RequestChunksAround(chunk);
    }
}
