namespace Tamberlyn.Game;

/// <summary>What the blocks around have the local player do: swim, or wait for the ground.</summary>
public sealed partial class PlayerEntity
{
    const float EyesStanding = 1.57f;
    const float EyesCrouched = 1.27f;

    /// <summary>Swimmers at the surface hold their eyes so far above the water, and can be lifted so far out of it.</summary>
    const float EyesAfloat = 0.2f;
    const float DepthAfloat = 0.5f;

    /// <summary>So long the ground may take to come, in seconds.</summary>
    const float LongestWait = 63;

    /// <summary>The ground under the player isn't there yet.</summary>
    bool isTryToGetOutFromUnderground = true;
    float waitedForGround;

    /// <summary>Eyes in water or lava make a swimmer, who stays one with the head out of it.</summary>
    void UnderwaterPhysicsCheck()
    {
        var eyeHeight = stateData.isCrouched ? EyesCrouched : EyesStanding;
        var eyes = Transform.Position + new Vector3(0, eyeHeight, 0);
        var isUnder = IsLiquid(eyes);
        var isAfloat = !isUnder && stateData.isSwim && IsLiquid(eyes - new Vector3(0, DepthAfloat, 0));
        // Who swims against a shore gets out of the water with it.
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

    /// <summary>The height of the water's surface, which the eyes are close to.</summary>
    static float GetSurface(Vector3 eyes, bool isUnder) => Vector3Int.CellOf(isUnder ? eyes : eyes - new Vector3(0, DepthAfloat, 0)).Y + 0.5f;

    static bool IsLiquid(Vector3 point) => BlockProvider.GetIgnorePerlin(Vector3Int.CellOf(point)) is BlockDataBase.WaterID or BlockDataBase.LavaID;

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
