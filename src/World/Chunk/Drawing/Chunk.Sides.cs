namespace Tamberlyn.World;

/// <summary>Back-face culling per chunk: which face directions can be visible from the player's position.</summary>
public sealed partial class Chunk
{
    const int AllSides = 63;

    /// <summary>Of <see cref="IsNear"/>, in blocks along each axis.</summary>
    const int NearDistance = 32;

    /// <summary>Faces to draw: bit 1 &lt;&lt; side.</summary>
    public int pendingRenderSides;

    /// <summary>The value of <see cref="pendingRenderSides"/> when the last mesh was built.</summary>
    public int renderedSides;
    public bool isShouldRenderNewSides;

    /// <summary>Whether it was near the player when its last mesh was built.</summary>
    internal bool wasNear;

    /// <summary>The last mesh lacks models that it would have near the player, because all chunks together have too many.</summary>
    internal bool lacksModels;

    public void UpdateInfoSidesToDraw(Vector3Int playerChunkPosition, bool isSetBool)
    {
        var old = pendingRenderSides;
        pendingRenderSides = WorldData.Instance is { isUseRenderSides: true } ? GetSidesFacing(playerChunkPosition) : AllSides;
        if (isSetBool && pendingRenderSides != old)
            isShouldRenderNewSides = true;
    }

    internal bool IsNear(Vector3Int playerChunkPosition) => new CellBox(position - Vector3Int.One * NearDistance, position + Vector3Int.One * NearDistance).Contains(playerChunkPosition);

    int GetSidesFacing(Vector3Int player) =>
        (player.X - 16 <= position.X ? 1 : 0)
        | (player.X + 16 >= position.X ? 2 : 0)
        | (player.Y - 16 <= position.Y ? 4 : 0)
        | (player.Y + 16 >= position.Y ? 8 : 0)
        | (player.Z - 16 <= position.Z ? 16 : 0)
        | (player.Z + 16 >= position.Z ? 32 : 0);
}
