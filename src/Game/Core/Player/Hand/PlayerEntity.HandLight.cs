namespace Tamberlyn.Game;

/// <summary>Lights the surroundings with what the local player and those nearby hold.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>In blocks. A torch doesn't reach further.</summary>
    const float MaxHandLightDistance = 32;

    /// <summary>Every step with a light remeshes chunks, so a crowd with torches lights up only in part.</summary>
    const int MaxHandLights = 4;

    HandLight handLight => field ??= new();

    public void UpdateCurrentLightedChunk(bool isLightBlockInHands, int handsItemId)
    {
        // One block above the feet, so that the light is never inside a stair or slab.
        if (isLightBlockInHands)
            handLight.MoveTo(Vector3Int.CellOf(Transform.Position + Vector3.UnitY), handsItemId);
    }

    public void UpdatePreviousLightedChunk() => handLight.Remove();

    void UpdateRemoteHandLight()
    {
        var isLit = hand.Data is BlockData { light: not 0 } && !isNetDied && Instance is { } local && CanReach(local.Transform.Position, MaxHandLightDistance);
        if (!isLit)
            handLight.Remove();
        else if (handLight.IsOn || LightGeneration.HandLightCount < MaxHandLights)
            UpdateCurrentLightedChunk(true, hand.Id);
    }
}
