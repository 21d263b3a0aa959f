namespace Tamberlyn.Game;

/// <summary>Swims in all directions. Land creatures float up instead.</summary>
public sealed class SwimMover : IMover
{
    /// <summary>How long after a stroke the entity still counts as swimming.</summary>
    const float Stroke = 0.5f;

    public void Move(IMoveable moveable)
    {
        var direction = Vector3.Zero;
        if (moveable.IsCanMove)
            moveable.SwimDirection = direction = moveable.IsByDirection
                ? Steering.Normalize(moveable.SwimDirection)
                : Steering.Towards(moveable.Position, moveable.TargetPoint);
        Steering.Head(moveable, direction, isTurning: true);
        Steering.Follow(moveable);
        if (moveable.IsOnGroundLife)
        {
            moveable.MoveVelocity = moveable.MoveVelocity with { Y = MathF.Max(moveable.MoveVelocity.Y, MovePhysics.SwimMaxY) };
            return;
        }
        moveable.SwimTime = Time.Now + Stroke;
        moveable.MoveVelocity = moveable.MoveVelocity with { Y = Math.Clamp(moveable.SwimDirection.Y, -moveable.SwimSpeed, moveable.SwimSpeed) };
    }

    public void DoPhysics(IMoveable moveable)
    {
        UpdateVerticalVelocity(moveable);
        Steering.Advance(moveable, moveable.SwimSpeed);
    }

    /// <summary>Follows the target's depth, or flees downwards.</summary>
    public Vector3 CorrectDirectionForTarget(IMoveable moveable)
    {
        var (place, target) = (moveable.Position, moveable.TargetPoint);
        if (moveable.IsScaryTarget)
            return place + Steering.Normalize(place - target) with { Y = -moveable.SwimSpeed };
        var depth = MathF.Round(target.Y) - (MathF.Round(place.Y) - 1);
        return place + Steering.Normalize(target - place) with { Y = MathF.Sign(depth) * moveable.SwimSpeed };
    }

    public bool IsStablePosition(Vector3Int pos) => true;

    public bool IsDangerBlock(Vector3Int pos) => BlockProvider.Get(pos.X, pos.Y, pos.Z) is BlockDataBase.LavaID or BlockDataBase.FireID;

    static void UpdateVerticalVelocity(IMoveable moveable)
    {
        if (!moveable.IsCanMove)
        {
            moveable.MoveVelocity = moveable.WorldVelocity with { Y = 0 };
            return;
        }
        var speed = moveable.MoveVelocity.Y;
        var pull = MovePhysics.SwimGravity * Time.PhysicsDelta;
        speed = speed < -MovePhysics.SwimMaxY ? speed - pull : MathF.Max(speed + pull, -MovePhysics.SwimMaxY);
        moveable.MoveVelocity = moveable.MoveVelocity with { Y = speed };
        Steering.SlowRise(moveable);
        MovePhysics.CalculateCollisionY(moveable);
    }
}
