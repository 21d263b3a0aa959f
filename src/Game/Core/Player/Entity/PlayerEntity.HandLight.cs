namespace Tamberlyn.Game;

/// <summary>Dynamic light from a light-emitting block in the local player's hand.</summary>
public sealed partial class PlayerEntity
{
    LightGeneration.UpdateBlockLight handLight => field ??= new();

    /// <summary>One block above the feet, so that the light is never inside a stair or slab.</summary>
    Vector3Int HandLightCell => Vector3Int.CellOf(Transform.Position + Vector3.UnitY);

    Vector3Int previousPos;
    int previousHandsItemId;
    bool lightInHandUpdatedPrevTime;

    public bool IsLightBlockInHands(out int blockId)
    {
        var block = playerInterface.OrNull()?.quickbarView.OrNull()?.GetActiveEntry()?.slot?.baseData as BlockData;
        blockId = block?.id ?? 0;
        return block is { light: not 0 };
    }

    /// <summary>Moves the light to the player's cell. Does nothing unless the cell or the held block has changed.</summary>
    public void UpdateCurrentLightedChunk(bool isLightBlockInHands, int handsItemId)
    {
        var cell = HandLightCell;
        if (!isLightBlockInHands || lightInHandUpdatedPrevTime && cell == previousPos && handsItemId == previousHandsItemId)
            return;
        (previousPos, previousHandsItemId, lightInHandUpdatedPrevTime) = (cell, handsItemId, true);
        RemeshLitChunks(handLight.ExecuteAsHandLight(cell, handsItemId));
    }

    /// <summary>Removes the light from its last position.</summary>
    public void UpdatePreviousLightedChunk()
    {
        if (!lightInHandUpdatedPrevTime)
            return;
        lightInHandUpdatedPrevTime = false;
        RemeshLitChunks(handLight.ExecuteAsHandLight(previousPos, BlockDataBase.AirID));
    }

    static void RemeshLitChunks(List<Chunk> changed)
    {
        foreach (var chunk in changed)
        {
            WorldGeneration.RemeshAfterLightChange(chunk);
            chunk.isTempLightPass1 = false;
        }
    }
}
