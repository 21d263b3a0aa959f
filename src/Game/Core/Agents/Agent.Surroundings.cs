namespace Tamberlyn.Game;

/// <summary>Queries about the blocks around the agent, and the switch between walking and swimming.</summary>
public abstract partial class Agent
{
    /// <summary>Keeps rounding errors from putting the feet into the ground.</summary>
    const float FootClearance = 0.02f;

    /// <summary>A swimmer must rise this far out of the water before it counts as walking.</summary>
    const float SwimHysteresis = 0.33f;

    const float DrownAfterWaterSeconds = 1;
    const float RayStep = 0.5f;

    /// <summary>A land agent heads for the shore until this time: while it swims, and for a moment afterwards.</summary>
    public float drownTime;

    /// <summary>The cell of its feet.</summary>
    public Vector3Int Cell => Vector3Int.CellOf(Position + Vector3.UnitY * FootClearance);

    public Vector3 Center => Position + Vector3.UnitY * Size.Y;

    public bool IsInWater => IsWater(Cell);

    public bool IsAboveWater => IsWater(Cell + Vector3Int.Down);

    public bool IsInAir => BlockUtil.IsAir(GetBlock(Cell + Vector3Int.Down));

    public bool IsDrowning => drownTime > Time.Now;

    /// <summary>Blocks below the world's water level.</summary>
    public float GetCurrentDepth() => PerlinNoise.WaterLevel - Cell.Y;

    /// <summary>Blocks above the generated terrain or the water level, whichever is higher.</summary>
    public float GetCurrentHeight() => FlyMover.GetCurrentHeight(this);

    /// <summary>Sea plants stand in water.</summary>
    public static bool IsWater(Vector3Int cell) => GetBlock(cell) is var id && (id == BlockDataBase.WaterID || BlockDataBase.Get(id) is { type: BlockType.SeaPlant });

    public static ushort GetBlock(Vector3Int cell) => BlockProvider.Get(cell.X, cell.Y, cell.Z);

    /// <summary>Whether no solid block lies on the line between two points.</summary>
    public static bool IsLineFree(Vector3 from, Vector3 to)
    {
        var steps = (int)MathF.Ceiling(Vector3.Distance(from, to) / RayStep);
        for (var i = 1; i <= steps; i++)
            if (MovePhysics.IsBlocked(Vector3Int.CellOf(Vector3.Lerp(from, to, (float)i / steps))))
                return false;
        return true;
    }

    /// <summary>Whether a block or the world's edge lies ahead within the length.</summary>
    public bool WayRaycast(Vector3 direction, float length)
    {
        var end = Center + Steering.Normalize(direction) * length;
        return end with { Y = 0 } != ClampToWorld(end with { Y = 0 }) || !IsLineFree(Center, end);
    }

    /// <summary>The first block below that is not air, or the empty id if there is none within the distance.</summary>
    public ushort GetSurfaceBlock(int maxDistance)
    {
        var cell = Cell;
        for (var depth = 1; depth <= maxDistance; depth++)
            if (GetBlock(cell with { Y = cell.Y - depth }) is var id && !BlockUtil.IsAir(id))
                return id;
        return BlockDataBase.EmptyID;
    }

    /// <summary>Starts to swim when the middle of the body is under water, and to walk when it has left it. A flier is left alone.</summary>
    public void UpdateSwimState()
    {
        if (moveState == MoveState.Fly)
            return;
        var center = Center;
        var cell = Vector3Int.CellOf(center);
        if (IsWater(cell))
        {
            if (moveState == MoveState.Walk && IsOnGroundLife && !IsDrowning && specialUpdateMode == SpecialUpdateMode.HighPrioUpdate)
                BlockUtil.SpawnBlockParticles((byte)BlockDataBase.WaterID, cell, Position);
            moveState = MoveState.Swim;
        }
        else if (moveState == MoveState.Swim && !(IsOnGroundLife && IsWater(Vector3Int.CellOf(center - Vector3.UnitY * SwimHysteresis))))
            (moveState, worldVelocity) = (MoveState.Walk, default);
        if (moveState == MoveState.Swim && IsOnGroundLife)
            drownTime = Time.Now + DrownAfterWaterSeconds;
    }
}
