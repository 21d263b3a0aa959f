namespace Tamberlyn.Game;

/// <summary>Movement assists: auto-jump, blocking jumps over fences, and edge protection while crouching.</summary>
public sealed partial class PlayerControllerSAP
{
    /// <summary>The highest step that triggers an auto-jump.</summary>
    const float HighestStep = 1.01f;

    /// <summary>Distances ahead of the player at which auto-jump probes for a step.</summary>
    static readonly float[] _DetectRanges = [0.09f, 0.15f];

    readonly List<BoxShapeStruct> cachedAutoJump = [];
    readonly List<BoxShapeStruct> cachedFeet = [];
    readonly BoxShape playerShape = new();

    /// <summary>Jumps when the player walks into a step that is too high to climb and has room above.</summary>
    void TryAutoJump()
    {
        if (!playerStateData.isGrounded || playerStateData.isSwim || velocity.Y < 0 || GetDirection() is not { } ahead)
            return;
        var place = Transform.Position;
        foreach (var range in _DetectRanges)
        {
            var step = FindHighest(place + ahead * range) - place.Y;
            if (step <= PhysicSap._HeightStepValue)
                continue;
            if (step <= HighestStep && IsFree(place with { Y = place.Y + step }, size.Y) && IsFree(place + ahead * range + new Vector3(0, step, 0), size.Y))
                Jump();
            return;
        }
    }

    /// <summary>Stops an airborne player at fences, which would be low enough to step onto at the top of a jump.</summary>
    void BlockFenceJump(ref Vector3 way)
    {
        if (playerStateData.isGrounded || GetDirection() is not { } ahead)
            return;
        var place = Transform.Position;
        Gather(cachedFeet, place + ahead * _DetectRanges[^1], size.Y);
        foreach (var box in cachedFeet)
            if (box.posCorner.Y + box.fullSize.Y > place.Y + 0.001f && PhysicSap.CalcCollision.BroadphaseAABBCheck(playerShape, box) && IsFence(box.blockPos))
                way = LimitJump(way, box.posCenter - place, isThinAlongX: box.fullSize.X < box.fullSize.Z);
    }

    /// <summary>Removes the component of the displacement that points into the fence.</summary>
    static Vector3 LimitJump(Vector3 way, Vector3 toFence, bool isThinAlongX)
    {
        if (isThinAlongX)
            return way.X * toFence.X > 0 ? way with { X = 0 } : way;
        return way.Z * toFence.Z > 0 ? way with { Z = 0 } : way;
    }

    /// <summary>Limits a crouching player's displacement so that it cannot walk off an edge, but can still slide along it.</summary>
    void StopCrouchMoveFall(Vector3 place, ref Vector3 way)
    {
        if (!playerStateData.isGrounded || playerStateData.isJumping || IsHeld(place + way))
            return;
        if (CanSneak(place + way with { Z = 0 }))
            way.Z = 0;
        else if (CanSneak(place + way with { X = 0 }))
            way.X = 0;
        else
            way = new Vector3(0, way.Y, 0);
    }

    bool CanSneak(Vector3 feet) => IsHeld(feet) && IsFree(feet, size.Y);

    bool IsHeld(Vector3 feet) => !IsFree(feet - new Vector3(0, 0.05f, 0), 0.04f);

    /// <summary>The normalized horizontal movement direction in world space, or null when idle.</summary>
    Vector3? GetDirection()
    {
        var way = Transform.Direction(velocity with { Y = 0 });
        return way.LengthSquared() > 1e-10f ? Vector3.Normalize(way) : null;
    }

    /// <summary>The top of the highest collider that overlaps the feet at this position, or the feet's Y if there is none.</summary>
    float FindHighest(Vector3 feet)
    {
        var top = feet.Y;
        Gather(cachedAutoJump, feet, 0.002f);
        foreach (var box in cachedAutoJump)
            if (PhysicSap.CalcCollision.BroadphaseAABBCheck(playerShape, box))
                top = MathF.Max(top, box.posCorner.Y + box.fullSize.Y);
        return top;
    }

    /// <summary>Whether a player of this height fits at the position.</summary>
    bool IsFree(Vector3 feet, float height)
    {
        Gather(cachedAutoJump, feet, height - 0.002f);
        foreach (var box in cachedAutoJump)
            if (PhysicSap.CalcCollision.BroadphaseAABBCheck(playerShape, box))
                return false;
        return true;
    }

    /// <summary>Collects the colliders around a box of the player's width, shrunk slightly so that touching is not overlapping.</summary>
    void Gather(List<BoxShapeStruct> boxes, Vector3 feet, float height)
    {
        const float skin = 0.001f;
        playerShape.posCorner = feet + new Vector3(skin - size.X / 2, skin, skin - size.Z / 2);
        playerShape.halfSize = new Vector3(size.X - skin * 2, height, size.Z - skin * 2);
        boxes.Clear();
        PhysicSap.CalcCollision.GetBoxShapeBlockColliders(boxes, playerShape, isAddDownCheck: true, isCalcPassable: false, defaultBlock: 7);
    }

    static bool IsFence(Vector3Int cell) =>
        BlockDataBase.Get(BlockProvider.GetIgnorePerlin(cell)) is { collider: BlockCollider.Fence or BlockCollider.Gate };
}
