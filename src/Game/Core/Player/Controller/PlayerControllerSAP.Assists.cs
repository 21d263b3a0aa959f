namespace Tamberlyn.Game;

/// <summary>Movement assists: auto-jump, blocking jumps over fences, and edge protection while crouching.</summary>
public sealed partial class PlayerControllerSAP
{
    /// <summary>The highest step that triggers an auto-jump.</summary>
    const float MaxAutoJumpHeight = 1.01f;

    /// <summary>Distances ahead of the player at which auto-jump probes for a step.</summary>
    static readonly float[] _DetectRanges = [0.09f, 0.15f];

    readonly List<BoxShapeStruct> cachedAutoJump = [];
    readonly List<BoxShapeStruct> cachedFeet = [];
    readonly BoxShape playerShape = new();

    /// <summary>Jumps when the player walks into a step that is too high to climb and has room above.</summary>
    void TryAutoJump()
    {
        if (!playerStateData.isGrounded || playerStateData.isSwim || velocity.Y < 0 || GetDirection() is not { } direction)
            return;
        var position = Transform.Position;
        foreach (var range in _DetectRanges)
        {
            var step = FindObstacleTop(position + direction * range) - position.Y;
            if (step <= PhysicSap._HeightStepValue)
                continue;
            if (step <= MaxAutoJumpHeight && HasRoomAt(position with { Y = position.Y + step }, size.Y) && HasRoomAt(position + direction * range + new Vector3(0, step, 0), size.Y))
                Jump();
            return;
        }
    }

    /// <summary>
    /// How high to jump out of water or lava to get onto a ledge one block above its surface, or 0 if there is none ahead. A normal jump ends
    /// below it, which would make every such lava lake a death trap.
    /// </summary>
    float GetRiseOutOfLiquid()
    {
        const float margin = 0.1f, maxSurfaceHeight = 1.6f;
        if (!isHasHorizontalCollisionBefore)
            return 0;
        var position = Transform.Position;
        var cell = Vector3Int.CellOf(position);
        if (!PlayerEntity.IsLiquid(cell))
            return 0;
        var surface = cell.Y + (PlayerEntity.IsLiquid(cell + Vector3Int.Up) ? 1.5f : 0.5f);
        var ahead = position + _DetectRanges[^1] * new Vector3(GetSign(calc.isHitLeft, calc.isHitRight), 0, GetSign(calc.isHitBack, calc.isHitForward));
        var ledge = surface + 1;
        return surface - position.Y <= maxSurfaceHeight
            && !HasRoomAt(ahead with { Y = surface }, size.Y) && HasRoomAt(ahead with { Y = ledge }, size.Y) && HasRoomAt(position with { Y = ledge }, size.Y)
            ? ledge + margin - position.Y
            : 0;

        static int GetSign(bool isNegative, bool isPositive) => (isPositive ? 1 : 0) - (isNegative ? 1 : 0);
    }

    /// <summary>Stops an airborne player at fences, which would be low enough to step onto at the top of a jump.</summary>
    void BlockFenceJump(ref Vector3 displacement)
    {
        if (playerStateData.isGrounded || GetDirection() is not { } direction)
            return;
        var position = Transform.Position;
        CollectColliders(cachedFeet, position + direction * _DetectRanges[^1], size.Y);
        foreach (var box in cachedFeet)
            if (box.posCorner.Y + box.fullSize.Y > position.Y + 0.001f && PhysicSap.CalcCollision.BroadphaseAABBCheck(playerShape, box) && IsFence(box.blockPos))
                displacement = LimitJump(displacement, box.posCenter - position, isThinAlongX: box.fullSize.X < box.fullSize.Z);
    }

    /// <summary>Removes the component of the displacement that points into the fence.</summary>
    static Vector3 LimitJump(Vector3 displacement, Vector3 toFence, bool isThinAlongX)
    {
        if (isThinAlongX)
            return displacement.X * toFence.X > 0 ? displacement with { X = 0 } : displacement;
        return displacement.Z * toFence.Z > 0 ? displacement with { Z = 0 } : displacement;
    }

    /// <summary>Limits a crouching player's displacement so that it cannot walk off an edge, but can still slide along it.</summary>
    void StopCrouchMoveFall(Vector3 position, ref Vector3 displacement)
    {
        if (!playerStateData.isGrounded || playerStateData.isJumping || HasGroundBelow(position + displacement))
            return;
        if (CanCrouchTo(position + displacement with { Z = 0 }))
            displacement.Z = 0;
        else if (CanCrouchTo(position + displacement with { X = 0 }))
            displacement.X = 0;
        else
            displacement = new Vector3(0, displacement.Y, 0);
    }

    bool CanCrouchTo(Vector3 feet) => HasGroundBelow(feet) && HasRoomAt(feet, size.Y);

    bool HasGroundBelow(Vector3 feet) => !HasRoomAt(feet - new Vector3(0, 0.05f, 0), 0.04f);

    /// <summary>The normalized horizontal movement direction in world space, or null when idle.</summary>
    Vector3? GetDirection()
    {
        var displacement = Transform.TransformDirection(velocity with { Y = 0 });
        return displacement.LengthSquared() > 1e-10f ? Vector3.Normalize(displacement) : null;
    }

    /// <summary>The top of the highest collider that overlaps the feet at this position, or the feet's Y if there is none.</summary>
    float FindObstacleTop(Vector3 feet)
    {
        var top = feet.Y;
        CollectColliders(cachedAutoJump, feet, 0.002f);
        foreach (var box in cachedAutoJump)
            if (PhysicSap.CalcCollision.IsIntersectColliderBlock(playerShape, box))
                top = MathF.Max(top, box.posCorner.Y + box.fullSize.Y);
        return top;
    }

    /// <summary>Whether a player of this height fits at the position.</summary>
    internal bool HasRoomAt(Vector3 feet, float height)
    {
        CollectColliders(cachedAutoJump, feet, height - 0.002f);
        foreach (var box in cachedAutoJump)
            if (PhysicSap.CalcCollision.IsIntersectColliderBlock(playerShape, box))
                return false;
        return true;
    }

    /// <summary>Collects the colliders around a box of the player's width, shrunk slightly so that touching is not overlapping.</summary>
    void CollectColliders(List<BoxShapeStruct> boxes, Vector3 feet, float height)
    {
        const float skin = 0.001f;
        playerShape.Set(feet + new Vector3(0, skin + height / 2, 0), new Vector3(size.X - skin * 2, height, size.Z - skin * 2));
        playerShape.InitPosCorner();
        boxes.Clear();
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(boxes, playerShape, isAddDownCheck: true, isCalcPassable: false, defaultBlock: 7);
    }

    static bool IsFence(Vector3Int cell) =>
        BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is { collider: BlockCollider.Fence or BlockCollider.Gate };
}
