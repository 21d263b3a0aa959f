namespace Tamberlyn.Game;

/// <summary>What the blocks around have the local player do: swim, or wait for the ground.</summary>
public sealed partial class PlayerEntity
{
    const float EyesStanding = 1.57f;
    const float EyesCrouched = 1.27f;

    /// <summary>So long the ground may take to come, in seconds.</summary>
    const float LongestWait = 63;

    /// <summary>The ground under the player isn't there yet.</summary>
    bool isTryToGetOutFromUnderground = true;
    float waitedForGround;

    /// <summary>Eyes in water or lava make a swimmer.</summary>
    void UnderwaterPhysicsCheck()
    {
        var eyes = Vector3Int.CellOf(Transform.Position + new Vector3(0, stateData.isCrouched ? EyesCrouched : EyesStanding, 0));
        var isInLiquid = BlockProvider.GetIgnorePerlin(eyes) is BlockDataBase.WaterID or BlockDataBase.LavaID;
        if (isInLiquid == stateData.isSwim)
            return;
        stateData.isSwim = isInLiquid;
        if (isInLiquid)
            SetCrouched(false);
        // Who swims against a shore gets out of the water with it; others stay at the surface.
        else if (controller is { isHasHorizontalCollisionBefore: true, playerMoveState: PlayerMoveState.Swim })
            controller.ForceJump();
        if (controller is { playerMoveState: not PlayerMoveState.Fly })
            SetMoveState(isInLiquid ? PlayerMoveState.Swim : PlayerMoveState.Walk);
    }

    /// <summary>Holds the player until the ground at its feet and below has been generated.</summary>
    void TryGetOutOfUndergroundFalling()
    {
        if (!isTryToGetOutFromUnderground || !controller.Exists())
            return;
        waitedForGround += Time.Delta;
        var cell = Vector3Int.Truncate(Transform.Position);
        isTryToGetOutFromUnderground = waitedForGround < LongestWait && !(IsCompleted(cell) && (cell.Y < 3 || IsCompleted(cell + Vector3Int.Down * 3)));
        if (!_movementLocked)
            controller.Restrict(isTryToGetOutFromUnderground);
    }

    static bool IsCompleted(Vector3Int cell) => ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isWasOnceCompleted: true };
}
