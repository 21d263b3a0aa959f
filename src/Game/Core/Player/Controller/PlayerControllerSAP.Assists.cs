namespace Tamberlyn.Game;

/// <summary>What spares players keys and falls: steps are jumped, fences hold, and who sneaks stays on the edge.</summary>
public sealed partial class PlayerControllerSAP
{
    /// <summary>The highest step that a jump is started for.</summary>
    const float HighestStep = 1.01f;

    /// <summary>How far ahead of the player a step is looked for.</summary>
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

    /// <summary>At the top of a jump a fence would be low enough to step on.</summary>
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

    /// <summary>Takes the part of the way that leads into the fence.</summary>
    static Vector3 LimitJump(Vector3 way, Vector3 toFence, bool isThinAlongX)
    {
        if (isThinAlongX)
            return way.X * toFence.X > 0 ? way with { X = 0 } : way;
        return way.Z * toFence.Z > 0 ? way with { Z = 0 } : way;
    }

    /// <summary>Shortens the way of a crouched player so that some ground stays under the feet; along an edge it goes on.</summary>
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

    /// <summary>Where the player is heading along the ground.</summary>
    Vector3? GetDirection()
    {
        var way = Transform.Direction(velocity with { Y = 0 });
        return way.LengthSquared() > 1e-10f ? Vector3.Normalize(way) : null;
    }

    /// <summary>The top of what a player at this place would stand in, up to the height of the feet of one who stands on it.</summary>
    float FindHighest(Vector3 feet)
    {
        var top = feet.Y;
        Gather(cachedAutoJump, feet, 0.002f);
        foreach (var box in cachedAutoJump)
            if (PhysicSap.CalcCollision.BroadphaseAABBCheck(playerShape, box))
                top = MathF.Max(top, box.posCorner.Y + box.fullSize.Y);
        return top;
    }

    /// <summary>A player of that height has room there.</summary>
    bool IsFree(Vector3 feet, float height)
    {
        Gather(cachedAutoJump, feet, height - 0.002f);
        foreach (var box in cachedAutoJump)
            if (PhysicSap.CalcCollision.BroadphaseAABBCheck(playerShape, box))
                return false;
        return true;
    }

    /// <summary>Collects what is around a box of the player's width, kept a little off what it touches.</summary>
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
