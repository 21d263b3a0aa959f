namespace Tamberlyn.Game;

/// <summary>The fall, which is vertical only.</summary>
public sealed partial class DropEntity
{
    const float Gravity = -9.8f;

    /// <summary>Keeps a resting drop, whose bottom is exactly on a cell boundary, in the cell above that boundary.</summary>
    const float Skin = 0.001f;

    /// <summary>In blocks. Less than a cell, so that a fast drop cannot pass through a floor.</summary>
    const float MaxFallPerStep = 0.9f;

    /// <summary>In blocks. What a guest drops or breaks, and what comes down by itself, falls no farther, or it would reach somebody far below.</summary>
    const float MaxGuestFall = 16;

    /// <summary>In cells. Who walls up a tunnel must not lose what lies there to the ground far above.</summary>
    const int MaxLift = 3;

    float verticalVelocity;

    /// <summary>The center of the drop's bottom on this peer. <see cref="NetworkManager.NetworkPredicted.Position"/> stays where it was spawned.</summary>
    public Vector3 Location { get; private set; }

    /// <summary>Where to spawn it again. What a guest has dropped must not fall farther each time.</summary>
    Vector3 Origin => source == 0 ? Location : Position;

    static Vector3 LimitBounds(Vector3 position) => Vector3.Clamp(position, Vector3.Zero,
        new Vector3(WorldConstants.WorldBlockSizeX, WorldConstants.WorldBlockSizeY, WorldConstants.WorldBlockSizeZ) - Vector3.One);

    static bool IsSolid(Vector3Int cell) => LightGeneration.IsCollider(BlockProvider.Get(cell));

    void DoCustomPhysics(float deltaTime)
    {
        var cell = Vector3Int.CellOf(Location with { Y = Location.Y + Skin });
        if (ChunkProvider.SafeGet(cell.X, cell.Y, cell.Z) is not { isFilledBlockData: true })
            return;
        verticalVelocity += Gravity * deltaTime;
        var y = Location.Y + Math.Max(verticalVelocity * deltaTime, -MaxFallPerStep);
        var floor = cell.Y - 0.5f;
        if (IsSolid(cell))
            (y, verticalVelocity) = (CanLift(cell) ? floor + 1 : Location.Y, 0);
        else if (y <= floor && IsSolid(cell + Vector3Int.Down))
            (y, verticalVelocity) = (floor, 0);
        if (source != 0)
            y = Math.Max(y, Position.Y - MaxGuestFall);
        if (y != Location.Y)
            Transform.Position = Location = LimitBounds(Location with { Y = y });
    }

    static bool CanLift(Vector3Int cell)
    {
        for (var height = 1; height <= MaxLift; height++)
            if (!IsSolid(cell + Vector3Int.Up * height))
                return true;
        return false;
    }
}
