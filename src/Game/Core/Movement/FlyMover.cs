/*
 * Move turns the stored flight direction or the target into heading and velocity, then DoPhysics
 * limits that velocity against blocks and applies it. The two share state only through the
 * moveable. As there is no gravity, Move sets the vertical velocity directly from
 * FlightDirection.Y.
 */
namespace Tamberlyn.Game;

/// <summary>Flying movement, without gravity.</summary>
public sealed class FlyMover : IMover
{
    public void Move(IMoveable moveable)
    {
        var direction = Vector3.Zero;
        if (moveable.IsCanMove && moveable.IsByDirection)
            direction = Steering.Normalize(moveable.FlightDirection);
        else if (moveable.IsCanMove)
            moveable.FlightDirection = direction = Steering.DirectionTo(moveable.Position, moveable.TargetPoint);
        Steering.SetHeading(moveable, direction, faceDirection: true);
        Steering.Accelerate(moveable);
        // Comes last so that it decides the vertical velocity: a FlightDirection.Y of 5 with a
        // FlySpeed of 3 gives 3.
        moveable.MoveVelocity = moveable.MoveVelocity with { Y = Math.Clamp(moveable.FlightDirection.Y, -moveable.FlySpeed, moveable.FlySpeed) };
    }

    public void DoPhysics(IMoveable moveable)
    {
        // A jump writes the vertical velocity, so it has to come before the clamp, or that step
        // could pass through a ceiling.
        MovePhysics.TryAutoJump(moveable);
        MovePhysics.CalculateCollisionY(moveable);
        Steering.ApplyMovement(moveable, moveable.FlySpeed);
    }

    /// <summary>A fleeing entity flies directly away from the target, and climbs while it is low.</summary>
    public Vector3 CorrectDirectionForTarget(IMoveable moveable)
    {
        if (!moveable.IsScaryTarget)
            return moveable.TargetPoint;
        // With a preferred height of 4, the entity climbs while below 6; from there on the
        // returned point is level with it.
        var climb = GetCurrentHeight(moveable) < 1.5f * moveable.PrefferableHeight ? moveable.FlySpeed : 0;
        return moveable.Position + Steering.Normalize(moveable.Position - moveable.TargetPoint) with { Y = climb };
    }

    public bool IsStablePosition(Vector3Int pos) => true;

    public bool IsDangerBlock(Vector3Int pos) =>
        BlockProvider.Get(pos.X, pos.Y, pos.Z) is BlockDataBase.WaterID or BlockDataBase.LavaID or BlockDataBase.FireID;

    /// <summary>Height above the terrain or the water surface, whichever is higher.</summary>
    public static float GetCurrentHeight(IMoveable moveable)
    {
        // A cell at Y 40 over terrain at 30 and water at 32 gives 8. Below the surface the result
        // is negative.
        var cell = Vector3Int.CellOf(moveable.Position);
        return cell.Y - Math.Max(PerlinNoise.GetHeightMap(cell.X, cell.Z), PerlinNoise.WaterLevel);
    }
}
