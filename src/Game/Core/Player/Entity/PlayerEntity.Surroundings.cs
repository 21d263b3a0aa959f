namespace Tamberlyn.Game;

/// <summary>The local player's reactions to surrounding blocks: swimming, and waiting for the ground to generate.</summary>
public sealed partial class PlayerEntity
{
    const float StandingEyeHeight = 1.57f;
    const float CrouchedEyeHeight = 1.27f;

    /// <summary>At the surface the eyes rest this far above the water. The player keeps swimming until they are <see cref="MaxFloatingEyeHeight"/> above it.</summary>
    const float FloatingEyeHeight = 0.2f;
    const float MaxFloatingEyeHeight = 0.5f;

    /// <summary>How long to wait for the ground to generate.</summary>
    const float GroundTimeoutSeconds = 63;

    /// <summary>True while the ground under the player has not been generated.</summary>
    bool isTryToGetOutFromUnderground = true;
    float groundWaitSeconds;

    /// <summary>The player starts swimming when the eyes enter water or lava, and keeps swimming while floating at the surface.</summary>
    void UnderwaterPhysicsCheck()
    {
        var eyeHeight = stateData.isCrouched ? CrouchedEyeHeight : StandingEyeHeight;
        var eyes = Transform.Position + new Vector3(0, eyeHeight, 0);
        var isSubmerged = IsLiquid(eyes);
        var isFloating = !isSubmerged && stateData.isSwim && IsLiquid(eyes - new Vector3(0, MaxFloatingEyeHeight, 0));
        // Swimming against the shore makes the player jump out of the water.
        if (isFloating && controller is { isHasHorizontalCollisionBefore: true, playerMoveState: PlayerMoveState.Swim })
        {
            controller.ForceJump();
            isFloating = false;
        }
        if (controller.Exists())
            controller.floatingHeight = isFloating || isSubmerged && !IsLiquid(eyes + Vector3.UnitY) ? GetSurface(eyes, isSubmerged) + FloatingEyeHeight - eyeHeight : null;
        SetSwimming(isSubmerged || isFloating);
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
    static float GetSurface(Vector3 eyes, bool isSubmerged) => Vector3Int.CellOf(isSubmerged ? eyes : eyes - new Vector3(0, MaxFloatingEyeHeight, 0)).Y + 0.5f;

    static bool IsLiquid(Vector3 point) => BlockProvider.GetIgnorePerlin(Vector3Int.CellOf(point)) is BlockDataBase.WaterID or BlockDataBase.LavaID;

    /// <summary>Freezes the player until the chunks at and below its feet have been generated.</summary>
    void TryGetOutOfUndergroundFalling()
    {
        if (!isTryToGetOutFromUnderground || !controller.Exists())
            return;
        groundWaitSeconds += Time.Delta;
        var cell = Vector3Int.Truncate(Transform.Position);
        isTryToGetOutFromUnderground = groundWaitSeconds < GroundTimeoutSeconds && !(IsCompleted(cell) && (cell.Y < 3 || IsCompleted(cell + Vector3Int.Down * 3)));
        if (!_movementLocked)
            controller.Restrict(isTryToGetOutFromUnderground);
    }

    static bool IsCompleted(Vector3Int cell) => ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is { isWasOnceCompleted: true };
}
