namespace Tamberlyn.Game;

/// <summary>Holds a camera at a distance from a pivot, and pulls it in where blocks are in between.</summary>
sealed class ThirdPersonArm
{
    const float defaultMaxDistance = 10.5f;
    const float fixedOffsetDistance = -0.1f;

    // Added to the distance in proportion to how far the arm extends: for the front view, and over the shoulder.
    const float defaultDynamicOffsetDistance = -4.8f;
    const float shooterDynamicOffsetDistance = 0.15f;

    const float shooterViewDistanceMinMultiplier = 0.15f;
    const float shooterViewDistanceMaxMultiplier = 1;
    const float _zoomStep = 0.02f;

    /// <summary>Half the size of the square of four rays around the arm.</summary>
    const float cameraColliderSize = 0.1f;
    const int MaxCells = 23;

    /// <summary>From a player in a bed or chair to the camera, and how steeply it looks down.</summary>
    const float RestingDistance = 3.5f, RestingSlope = 0.6f;

    const float TightNearPlane = 0.05f;
    const float OpenNearPlane = 0.2f;

    /// <summary>How far the corners of the open near plane reach from the camera, at a wide field of view.</summary>
    const float NearPlaneReach = 0.5f;

    /// <summary>Right, up and forward of the look direction.</summary>
    static readonly Vector3 shooterDirOffset = Vector3.Normalize(new(0.14f, 0.02f, -0.28f));
    static readonly Vector3 chaseDirection = Vector3.Normalize(new(0, 0.06f, -1));

    readonly BlockUtil.BlockWalker walker = new();
    float shooterViewDistanceMultiplier = 0.19f;

    /// <summary>From the pivot to the camera, as last placed.</summary>
    public float Distance { get; private set; }

    /// <summary>Positive steps move the over-the-shoulder camera away.</summary>
    public void Zoom(float steps) =>
        shooterViewDistanceMultiplier = Math.Clamp(shooterViewDistanceMultiplier + steps * _zoomStep, shooterViewDistanceMinMultiplier, shooterViewDistanceMaxMultiplier);

    /// <param name="isChasing">Follows a vehicle from behind and slightly above.</param>
    public void Place(Camera camera, Vector3 pivot, Transform look, bool isFront, float extraLength, bool isChasing = false)
    {
        var direction = isFront ? look.Forward : look.TransformDirection(isChasing ? chaseDirection : shooterDirOffset);
        var maxDistance = isFront ? defaultMaxDistance : defaultMaxDistance * shooterViewDistanceMultiplier + extraLength;
        var dynamicOffset = isFront ? defaultDynamicOffsetDistance : shooterDynamicOffsetDistance;
        var free = GetFreeDistance(pivot, direction, look);
        var reached = Math.Min(free, maxDistance);
        // The dynamic offset can be positive, and must not push the camera into the block that stopped the rays.
        Distance = Math.Max(Math.Min(reached + reached / maxDistance * dynamicOffset, free) + fixedOffsetDistance, 0);
        var position = pivot + direction * Distance;
        camera.Transform.SetPositionAndRotation(position, isFront ? look.Rotation * Angles.FromEuler(0, 180, 0) : look.Rotation);
        if (!camera.IsOrthographic)
            camera.NearPlane = Distance < maxDistance - 0.1f || IsNearBlock(position) ? TightNearPlane : OpenNearPlane;
    }

    /// <summary>Looks down at a player in a bed or chair, from the front unless there is more room behind. Most beds stand beside a wall, and who lies there cannot turn around.</summary>
    public void PlaceResting(Camera camera, Vector3 pivot, Transform look)
    {
        var (front, back) = (Vector3.Normalize(look.Forward + Vector3.UnitY * RestingSlope), Vector3.Normalize(-look.Forward + Vector3.UnitY * RestingSlope));
        var (frontDistance, backDistance) = (GetRestingDistance(front), GetRestingDistance(back));
        var direction = frontDistance >= backDistance ? front : back;
        Distance = Math.Max(frontDistance, backDistance);
        camera.Transform.SetPositionAndRotation(pivot + direction * Distance, Angles.LookRotation(-direction, Vector3.UnitY));
        camera.NearPlane = TightNearPlane;

        float GetRestingDistance(Vector3 side) => Math.Max(Math.Min(GetFreeDistance(pivot, side, look), RestingDistance) + fixedOffsetDistance, 0);
    }

    float GetFreeDistance(Vector3 pivot, Vector3 direction, Transform look)
    {
        var (up, right) = (look.Up * cameraColliderSize, look.Right * cameraColliderSize);
        var distance = float.MaxValue;
        foreach (var offset in (ReadOnlySpan<Vector3>)[up + right, up - right, right - up, -up - right])
            distance = Math.Min(distance, Raycast(pivot + offset, direction));
        return distance;
    }

    /// <summary>The distance to the first obstacle, or to the last cell that was searched.</summary>
    float Raycast(Vector3 origin, Vector3 direction)
    {
        walker.Init(origin, direction, isExact: true);
        for (var i = 0; i < MaxCells; i++)
            if (IsObstacle(walker.MakeStep()))
                break;
        return walker.minMagnitude;
    }

    static bool IsNearBlock(Vector3 position)
    {
        for (var corner = 0; corner < 8; corner++)
            if (IsObstacle(Vector3Int.CellOf(position + new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner >> 2) * 2 - 1) * NearPlaneReach)))
                return true;
        return false;
    }

    /// <summary>The world's sides and floor count; plants and liquids do not.</summary>
    static bool IsObstacle(Vector3Int cell) => BlockUtil.IsOutsideWorld(cell with { Y = Math.Min(cell.Y, 0) })
        || BlockProvider.GetIgnorePerlin(cell) is var id && !BlockUtil.IsAir(id) && BlockDataBase.Get(id) is { passability: BlockPassability.NotPassable };
}
