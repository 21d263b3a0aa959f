namespace Tamberlyn.Game;

/// <summary>A glowing block in the local player's hand lights the cells around.</summary>
public sealed partial class PlayerEntity
{
    static readonly LightGeneration.UpdateBlockLight handLight = new();

    /// <summary>Where the light is carried: high enough not to sink into a step.</summary>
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

    /// <summary>Brings the light to where the player is now. Costs nothing until the player enters another cell or takes another block.</summary>
    public void UpdateCurrentLightedChunk(bool isLightBlockInHands, int handsItemId)
    {
        var cell = HandLightCell;
        if (!isLightBlockInHands || lightInHandUpdatedPrevTime && cell == previousPos && handsItemId == previousHandsItemId)
            return;
        (previousPos, previousHandsItemId, lightInHandUpdatedPrevTime) = (cell, handsItemId, true);
        ShowLight(handLight.ExecuteAsHandLight(cell, handsItemId));
    }

    /// <summary>Takes the light away from where it was last.</summary>
    public void UpdatePreviousLightedChunk()
    {
        if (!lightInHandUpdatedPrevTime)
            return;
        lightInHandUpdatedPrevTime = false;
        ShowLight(handLight.ExecuteAsHandLight(previousPos, BlockDataBase.AirID));
    }

    static void ShowLight(List<Chunk> changed)
    {
        foreach (var chunk in changed)
        {
            WorldGeneration.MeshLit(chunk);
            chunk.isTempLightPass1 = false;
        }
    }
}
