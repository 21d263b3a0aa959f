namespace Tamberlyn.Game;

/// <summary>The local player's reactions to surrounding blocks: swimming, and waiting for the ground to generate.</summary>
public sealed partial class PlayerEntity
{
    const float EyesStanding = 1.57f;
    const float EyesCrouched = 1.27f;

    /// <summary>At the surface the eyes rest this far above the water. The player keeps swimming until they are <see cref="DepthAfloat"/> above it.</summary>
    const float EyesAfloat = 0.2f;
    const float DepthAfloat = 0.5f;

    /// <summary>How long to wait for the ground to generate.</summary>
    const float LongestWait = 63;

    /// <summary>True while the ground under the player has not been generated.</summary>
    bool isTryToGetOutFromUnderground = true;
    float waitedForGround;

    /// <summary>The player starts swimming when the eyes enter water or lava, and keeps swimming while floating at the surface.</summary>
    void UnderwaterPhysicsCheck()
    {
        var eyeHeight = stateData.isCrouched ? EyesCrouched : EyesStanding;
        var eyes = Transform.Position + new Vector3(0, eyeHeight, 0);
        var isUnder = IsLiquid(eyes);
        var isAfloat = !isUnder && stateData.isSwim && IsLiquid(eyes - new Vector3(0, DepthAfloat, 0));
        // Swimming against the shore makes the player jump out of the water.
        if (isAfloat && controller is { isHasHorizontalCollisionBefore: true, playerMoveState: PlayerMoveState.Swim })
        {
            controller.ForceJump();
            isAfloat = false;
        }
        if (controller.Exists())
            controller.floatingHeight = isAfloat || isUnder && !IsLiquid(eyes + Vector3.UnitY) ? GetSurface(eyes, isUnder) + EyesAfloat - eyeHeight : null;
        SetSwimming(isUnder || isAfloat);
    }

    void SetSwimming(bool value)
    {
        if (stateData.isSwim == value)
            return;
        stateData.isSwim = value;
        if (value)
            SetCrouched(false);
        if (controller is { playerMoveState: not PlayerMoveState.Fly })
            SetMoveState(value ? PlayerMoveState.Swim : PlayerMoveState.Walk);
    }

    /// <summary>The Y of the liquid surface near the eyes.</summary>
    static float GetSurface(Vector3 eyes, bool isUnder) => Vector3Int.CellOf(isUnder ? eyes : eyes - new Vector3(0, DepthAfloat, 0)).Y + 0.5f;

    static bool IsLiquid(Vector3 point) => BlockProvider.GetIgnorePerlin(Vector3Int.CellOf(point)) is BlockDataBase.WaterID or BlockDataBase.LavaID;

    /// <summary>Freezes the player until the chunks at and below its feet have been generated.</summary>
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
