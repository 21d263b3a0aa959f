namespace Tamberlyn.Game;

/// <summary>Lights the surroundings with what the local player holds.</summary>
public sealed partial class PlayerEntity
{
    HandLight handLight => field ??= new();

    public bool IsLightBlockInHands(out int blockId)
    {
        var block = playerInterface.OrNull()?.quickbarView.OrNull()?.GetActiveEntry()?.slot?.baseData as BlockData;
        blockId = block?.id ?? 0;
        return block is { light: not 0 };
    }

    public void UpdateCurrentLightedChunk(bool isLightBlockInHands, int handsItemId)
    {
        // One block above the feet, so that the light is never inside a stair or slab.
        if (isLightBlockInHands)
            handLight.MoveTo(Vector3Int.CellOf(Transform.Position + Vector3.UnitY), handsItemId);
    }

    public void UpdatePreviousLightedChunk() => handLight.Remove();
}
