/*
 * Keeps one light in the world's block light at the cell where its holder stands. MoveTo places it
 * and Remove takes it away, and both remesh the chunks that the light update returns. The last
 * cell and block id are remembered for both.
 */
namespace Tamberlyn.Game;

/// <summary>The dynamic light from a light-emitting block in a player's hand.</summary>
public sealed class HandLight
{
    readonly LightGeneration.UpdateBlockLight update = new();
    Vector3Int previousPos;
    int previousHandsItemId;
    bool lightInHandUpdatedPrevTime;

    public bool IsOn => lightInHandUpdatedPrevTime;

    /// <summary>Does nothing unless the cell or the held block has changed.</summary>
    public void MoveTo(Vector3Int cell, int heldBlockId)
    {
        // After Remove the flag is false, so the same cell and block light up again.
        if (lightInHandUpdatedPrevTime && cell == previousPos && heldBlockId == previousHandsItemId)
            return;
        (previousPos, previousHandsItemId, lightInHandUpdatedPrevTime) = (cell, heldBlockId, true);
        RemeshLitChunks(update.ExecuteAsHandLight(cell, heldBlockId));
    }

    public void Remove()
    {
        if (!lightInHandUpdatedPrevTime)
            return;
        lightInHandUpdatedPrevTime = false;
        // Puts air at the last lit cell, so previousPos must still hold it.
        RemeshLitChunks(update.ExecuteAsHandLight(previousPos, BlockDataBase.AirID));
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
