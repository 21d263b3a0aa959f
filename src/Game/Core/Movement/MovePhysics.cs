namespace Tamberlyn.Game;

/// <summary>
/// Block collision for creatures, villagers and bots, cheaper than the player's: it samples points of the bounding box and treats
/// each cell as empty or solid. Every method covers one physics step; movers combine them.
/// </summary>
public static class MovePhysics
{
    public const float Gravity = -9.8f;
    public const float SwimMaxY = 2;
    public const float SwimGravity = -4.9f;
    public const float AccelerationSpeedRation = 2;

    /// <summary>Distance kept between an entity and a block.</summary>
    const float SkinWidth = 0.0002f;

    /// <summary>A body that moves less than this in a physics step is stopped.</summary>
    const float MinSlide = 0.001f;

    /// <summary>Deceleration of the external velocity on the ground, in blocks per second squared.</summary>
    const float Friction = 8;

    /// <summary>Number of sample points above the head that must be free for a jump.</summary>
    const int MinFreeHeadPoints = 4;

    const float AutoJumpDistance = 0.8f;

    /// <summary>The side of the bounding box to sample.</summary>
    [Flags]
    public enum Side { Left = 1, Right = 2, Down = 4, Up = 8, Back = 16, Forward = 32 }

    static readonly List<Vector3> points = [];

    [ModuleInitializer]
    internal static void ResetOnWorldEnd() => WorldLifetime.Ended += points.Clear;

    /// <summary>Sample points on one side of the bounding box, relative to its center and at most one block apart.</summary>
    /// <param name="size">Half extents of the bounding box.</param>
    public static void GetPossibleCollisionPoints(List<Vector3> cachedPoints, Vector3 size, Side dir)
    {
        cachedPoints.Clear();
        var (countX, countY, countZ) = (Count(size.X), Count(size.Y), Count(size.Z));
        for (var y = 0; y <= countY; y++)
            for (var x = 0; x <= countX; x++)
                for (var z = 0; z <= countZ; z++)
                {
                    var point = size * new Vector3(2f * x / countX - 1, 2f * y / countY - 1, 2f * z / countZ - 1);
                    var sides = (point.X < 0 ? Side.Left : Side.Right) | (point.Z < 0 ? Side.Back : Side.Forward)
                        | (point.Y < 0 ? Side.Down : point.Y > 0 ? Side.Up : 0);
                    if ((sides & dir) != 0)
                        cachedPoints.Add(point);
                }

        static int Count(float halfExtent) => Math.Max((int)MathF.Ceiling(halfExtent * 2 - 0.001f), 1);
    }

    /// <summary>
    /// Whether the cell holds an impassable block, other than an open door, gate or hatch. A thin slab that lies on a solid block leaves its
    /// cell free, or those who walk over paving would hover above it.
    /// </summary>
    public static bool IsBlocked(Vector3Int cell) => BlockProvider.GetData(cell.X, cell.Y, cell.Z) is { passability: BlockPassability.NotPassable } block && block.collider switch
    {
        BlockCollider.Eight => !IsBlocked(cell + Vector3Int.Down),
        BlockCollider.Door or BlockCollider.Gate or BlockCollider.Hatch => !CellState.IsOpen(BlockProvider.GetRotationWXYZ(cell.X, cell.Y, cell.Z)),
        _ => true,
    };

    /// <summary>
    /// Whether the cell is above a fence, a thin wall, a closed gate or a piece of furniture. Nobody who walks gets over those, also from a
    /// step beside them.
    /// </summary>
    public static bool IsAboveBarrier(Vector3Int cell) =>
        BlockProvider.GetData(cell.X, cell.Y - 1, cell.Z) is { collider: BlockCollider.Fence or BlockCollider.Wall or BlockCollider.Gate or BlockCollider.Chair }
            or { collider: BlockCollider.Block, shape: BlockShape.Custom, category: InventoryCategory.Furniture }
            or { collider: BlockCollider.Block, shape: BlockShape.Custom, isInteractive: true }
        && IsBlocked(cell + Vector3Int.Down);

    static bool IsInWay(Vector3Int cell, bool isFlying) => IsBlocked(cell) || !isFlying && IsAboveBarrier(cell);

    /// <summary>Limits the vertical velocity so that the next step ends at the floor or ceiling, and updates the grounded state.</summary>
    public static void CalculateCollisionY(IMoveable moveable)
    {
        var speed = moveable.MoveVelocity.Y + moveable.WorldVelocity.Y;
        var step = speed * Time.PhysicsDelta;
        if (!ClampDisplacementY(moveable.Position, moveable.Size, ref step, moveable.IsGrounded))
        {
            moveable.IsGrounded = false;
            return;
        }
        if (speed <= 0)
            Land(moveable);
        moveable.MoveVelocity = moveable.MoveVelocity with { Y = step / Time.PhysicsDelta - moveable.WorldVelocity.Y };
    }

    /// <summary>Clamps a vertical displacement against blocks. Returns true on a collision.</summary>
    /// <param name="isGrounded">The entity is grounded, so touching the floor counts as a collision.</param>
    internal static bool ClampDisplacementY(Vector3 feet, Vector3 size, ref float step, bool isGrounded)
    {
        var displacement = isGrounded && step <= 0 ? step - SkinWidth : step;
        var boxCenter = feet.Y + size.Y + displacement;
        var isHit = false;
        GetPossibleCollisionPoints(points, size, displacement > 0 ? Side.Up : Side.Down);
        foreach (var point in points)
        {
            var cell = Vector3Int.CellOf(new Vector3(feet.X + point.X, boxCenter + point.Y, feet.Z + point.Z));
            if (!IsBlocked(cell))
                continue;
            isHit = true;
            var end = cell.Y - feet.Y;
            step = displacement > 0 ? MathF.Min(step, end - 0.5f - SkinWidth - size.Y * 2) : MathF.Max(step, end + 0.5f);
        }
        return isHit;
    }

    /// <summary>Horizontal displacement of the next physics step, in blocks.</summary>
    public static Vector3 TranslateVelocityXZ(IMoveable moveable, float moveSpeed)
    {
        var displacement = Vector3.Transform(moveable.MoveVelocity, Angles.FromEuler(0, moveable.RotationY, 0)) * moveSpeed;
        if (moveable.IsAccelerated)
            displacement *= AccelerationSpeedRation;
        displacement += moveable.WorldVelocity;
        return new Vector3(displacement.X, 0, displacement.Z) * Time.PhysicsDelta;
    }

    /// <summary>Clamps the displacement against blocks, X then Z, and applies ground friction to the external velocity.</summary>
    public static Vector3 CalculateCollisionXZ(IMoveable moveable, Vector3 displacement)
    {
        var isFlying = moveable.MoveState == MoveState.Fly;
        var wanted = displacement;
        displacement = ClampDisplacementXZ(moveable.Position, moveable.Size, wanted, isFlying);
        if (FindWayAroundCorner(moveable, wanted, displacement) is { } sideways)
            displacement = ClampDisplacementXZ(moveable.Position, moveable.Size, sideways, isFlying);
        if (moveable.IsGrounded)
            moveable.WorldVelocity = moveable.WorldVelocity with
            {
                X = MoveTowards(moveable.WorldVelocity.X, 0, Friction * Time.PhysicsDelta),
                Z = MoveTowards(moveable.WorldVelocity.Z, 0, Friction * Time.PhysicsDelta),
            };
        return displacement;
    }

    /// <summary>
    /// A body whose shoulder is stopped by the edge of a doorway moves towards the middle of its cell instead. Without this, a crowd at a gate
    /// would push each other off the line on which they fit through.
    /// </summary>
    /// <returns>Null if the body is not stopped, or if the whole cell ahead is blocked.</returns>
    static Vector3? FindWayAroundCorner(IMoveable moveable, Vector3 wanted, Vector3 actual)
    {
        var (ahead, side) = MathF.Abs(wanted.X) > MathF.Abs(wanted.Z) ? (0, 2) : (2, 0);
        var speed = MathF.Abs(wanted[ahead]);
        if (speed < MinSlide || MathF.Abs(actual[ahead]) >= MinSlide)
            return null;
        var feet = Vector3Int.CellOf(moveable.Position + Vector3.UnitY * SkinWidth);
        var step = MathF.Sign(wanted[ahead]);
        var next = feet + (ahead == 0 ? new Vector3Int(step, 0, 0) : new Vector3Int(0, 0, step));
        if (!CharacterPathFinding.IsCanPass(next, moveable))
            return null;
        var result = Vector3.Zero;
        result[side] = Math.Clamp((side == 0 ? feet.X : feet.Z) - moveable.Position[side], -speed, speed);
        return result;
    }

    internal static Vector3 ClampDisplacementXZ(Vector3 feet, Vector3 size, Vector3 displacement, bool isFlying = false)
    {
        var boxCenter = feet + new Vector3(0, size.Y + SkinWidth, 0);
        if (displacement.X != 0)
            displacement.X = ClampAlongAxis(size, boxCenter, displacement.X, 0, displacement.X < 0 ? Side.Left : Side.Right, isFlying);
        if (displacement.Z != 0)
            displacement.Z = ClampAlongAxis(size, boxCenter + new Vector3(displacement.X, 0, 0), displacement.Z, 2, displacement.Z < 0 ? Side.Back : Side.Forward, isFlying);
        return displacement;
    }

    /// <summary>Jumps when a step of one block is ahead and there is room above it.</summary>
    public static void TryAutoJump(IMoveable moveable)
    {
        if (moveable.IsGrounded && moveable.MoveVelocity != Vector3.Zero
            && IsStepAhead(moveable.Position, moveable.Size, Vector3.Transform(Vector3.Normalize(moveable.MoveVelocity), Angles.FromEuler(0, moveable.RotationY, 0))))
            Jump(moveable);
    }

    internal static bool IsStepAhead(Vector3 feet, Vector3 size, Vector3 direction)
    {
        GetPossibleCollisionPoints(points, size, Side.Up);
        var head = feet + new Vector3(0, 2 + SkinWidth, 0);
        var free = 0;
        foreach (var point in points)
            if (!IsBlocked(Vector3Int.CellOf(head + point)))
                free++;
        if (free < MinFreeHeadPoints)
            return false;
        GetPossibleCollisionPoints(points, size, Side.Down);
        // In a corner between two steps, what is diagonally ahead can be two blocks high.
        return IsStep(direction, out var isWall) || isWall && IsStep(direction with { X = 0 }, out _) && IsStep(direction with { Z = 0 }, out _);

        bool IsStep(Vector3 direction, out bool isWall)
        {
            isWall = false;
            var ahead = feet + new Vector3(direction.X * AutoJumpDistance, size.Y + SkinWidth, direction.Z * AutoJumpDistance);
            foreach (var point in points)
            {
                var cell = Vector3Int.CellOf(ahead + point);
                if (!IsBlocked(cell))
                    continue;
                if (!IsInWay(cell + Vector3Int.Up, isFlying: false) && !IsBlocked(cell + Vector3Int.Up * 2))
                    return true;
                isWall = true;
            }
            return false;
        }
    }

    /// <summary>The jump's apex is half of <see cref="IMoveable.JumpHeight"/>.</summary>
    public static void Jump(IMoveable moveable)
    {
        if (moveable.IsJumping || !moveable.IsGrounded)
            return;
        moveable.MoveVelocity = moveable.MoveVelocity with { Y = MathF.Sqrt(-moveable.JumpHeight * Gravity) };
        moveable.IsJumping = true;
        moveable.IsGrounded = false;
    }

    /// <summary>Clamps the position to the world bounds.</summary>
    public static void LimitBounds(IMoveable moveable)
    {
        var max = new Vector3(WorldConstants.WorldBlockSizeX - 1, WorldConstants.WorldBlockSizeY - 1, WorldConstants.WorldBlockSizeZ - 1);
        var inside = Vector3.Clamp(moveable.Position, Vector3.Zero, max);
        if (inside != moveable.Position)
            moveable.Position = inside;
    }

    internal static float MoveTowards(float value, float target, float max) => value + Math.Clamp(target - value, -max, max);

    static void Land(IMoveable moveable)
    {
        if (!moveable.IsGrounded)
            moveable.WorldVelocity = moveable.WorldVelocity with { Y = 0 };
        moveable.IsGrounded = true;
        moveable.IsJumping = false;
    }

    static float ClampAlongAxis(Vector3 size, Vector3 boxCenter, float displacement, int axis, Side side, bool isFlying)
    {
        GetPossibleCollisionPoints(points, size, side);
        foreach (var point in points)
        {
            var from = boxCenter + point;
            // Skip points that are already inside a block, so that a stuck entity can get out.
            if (IsInWay(Vector3Int.CellOf(from), isFlying))
                continue;
            var to = from;
            to[axis] += displacement;
            var cell = Vector3Int.CellOf(to);
            if (!IsInWay(cell, isFlying))
                continue;
            float center = axis == 0 ? cell.X : cell.Z;
            displacement = displacement > 0 ? MathF.Max(center - 0.5f - SkinWidth - from[axis], 0) : MathF.Min(center + 0.5f + SkinWidth - from[axis], 0);
        }
        return displacement;
    }
}
