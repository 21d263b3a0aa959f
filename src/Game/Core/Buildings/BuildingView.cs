namespace Tamberlyn.Game;

/// <summary>
/// Keeps a camera on a building that is being positioned. Where trees, hills or other buildings hide it, the camera moves higher, nearer or to the side,
/// and it never stays inside blocks.
/// </summary>
sealed class BuildingView
{
    /// <summary>A detour from the view that was asked for: angles in degrees, and the share of the distance that is left.</summary>
    /// <param name="Cost">The share of the building that must come into view to make up for the detour.</param>
    readonly record struct Detour(float Pitch, float Yaw, float Distance, float Cost);

    const float SearchInterval = 0.25f, MaxPitch = 85;

    /// <summary>The share of the remaining way that the camera moves per second, and what a new detour must be better by.</summary>
    const float DetourSpeed = 5, TargetSpeed = 12, MinGain = 0.1f;

    /// <summary>From the camera to the nearest block, at least.</summary>
    const float Clearance = 0.6f;

    /// <summary>Cheapest first.</summary>
    static readonly Detour[] detours =
    [
        .. from pitch in (float[])[0, 15, 30, 45]
           from distance in (float[])[1, 0.8f, 0.6f, 0.4f]
           from yaw in (float[])[0, -35, 35, -70, 70]
           let detour = new Detour(pitch, yaw, distance, pitch * 0.003f + (1 - distance) * 0.4f + Math.Abs(yaw) * 0.005f)
           orderby detour.Cost
           select detour,
    ];

    readonly BlockUtil.BlockWalker walker = new();
    readonly Vector3[] samples = new Vector3[9];
    Detour current, goal;
    Vector3 target;
    CellBox building;
    float nextSearch;
    bool isPlaced;

    /// <summary>The next view is taken at once instead of smoothly.</summary>
    public void Reset() => isPlaced = false;

    /// <param name="bounds">The cells of the building.</param>
    /// <param name="wantedTarget">The camera looks at it from the distance.</param>
    /// <param name="direction">The direction in which the camera is to look.</param>
    public void Place(Camera camera, CellBox bounds, Vector3 wantedTarget, Vector3 direction, float distance)
    {
        var pitch = MathF.Atan2(-direction.Y, new Vector2(direction.X, direction.Z).Length()) * Angles.ToDegrees;
        var yaw = MathF.Atan2(direction.X, direction.Z) * Angles.ToDegrees;
        target = isPlaced ? Vector3.Lerp(target, wantedTarget, GetStep(TargetSpeed)) : wantedTarget;
        if (!isPlaced || building != bounds || Time.UnscaledNow >= nextSearch)
            Search();
        current = isPlaced ? Approach(current, goal, GetStep(DetourSpeed)) : goal;
        if (isPlaced && IsBlocked(GetPosition(current)))
        {
            // The way to the free view leads through blocks, so it is cut short.
            Search();
            current = goal;
        }
        isPlaced = true;
        var position = GetPosition(current);
        // With no free view at all, the sky above is left.
        while (IsBlocked(position))
            position.Y++;
        camera.Transform.SetPositionAndRotation(position, position == GetPosition(current) ? GetRotation(current) : Angles.LookRotation(target - position, Vector3.UnitY));

        void Search()
        {
            (building, nextSearch) = (bounds, Time.UnscaledNow + SearchInterval);
            FillSamples();
            var best = Rate(goal) + MinGain;
            foreach (var detour in detours)
            {
                if (1 - detour.Cost <= best)
                    break;
                if (Rate(detour) is var rating && rating > best)
                    (best, goal) = (rating, detour);
            }
        }

        // The visible share of the building, less the cost.
        float Rate(Detour detour) => GetPosition(detour) is var position && detour.Distance > 0 && !IsBlocked(position) ? GetVisibleShare(position) - detour.Cost : -1;

        Vector3 GetPosition(Detour detour) => target - Vector3.Transform(Vector3.UnitZ, GetRotation(detour)) * distance * detour.Distance;

        Quaternion GetRotation(Detour detour) => Angles.FromEuler(Math.Min(pitch + detour.Pitch, Math.Max(pitch, MaxPitch)), yaw + detour.Yaw, 0);
    }

    static float GetStep(float speed) => 1 - MathF.Exp(-speed * Time.UnscaledDelta);

    static Detour Approach(Detour from, Detour to, float step) =>
        new(float.Lerp(from.Pitch, to.Pitch, step), float.Lerp(from.Yaw, to.Yaw, step), float.Lerp(from.Distance, to.Distance, step), to.Cost);

    /// <summary>Chooses the middle of the building, and points near its upper and lower corners.</summary>
    void FillSamples()
    {
        var (center, half) = ((Vector3)(building.Min + building.Max) / 2, (Vector3)building.Size * 0.4f);
        samples[8] = center;
        for (var corner = 0; corner < 8; corner++)
            samples[corner] = center + half * new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner >> 2) * 2 - 1);
    }

    float GetVisibleShare(Vector3 position)
    {
        var visible = 0;
        foreach (var sample in samples)
            if (IsVisible(position, sample))
                visible++;
        return (float)visible / samples.Length;
    }

    /// <summary>Whatever stands inside the building's bounds gives way to it.</summary>
    bool IsVisible(Vector3 from, Vector3 sample)
    {
        var distance = Vector3.Distance(from, sample);
        walker.Init(from, (sample - from) / distance, isExact: true);
        while (walker.MakeStep() is var cell && walker.minMagnitude < distance && !building.Contains(cell))
            if (IsObstacle(cell))
                return false;
        return true;
    }

    static bool IsBlocked(Vector3 position)
    {
        for (var corner = 0; corner < 8; corner++)
            if (IsObstacle(Vector3Int.CellOf(position + new Vector3((corner & 1) * 2 - 1, (corner & 2) - 1, (corner >> 2) * 2 - 1) * Clearance)))
                return true;
        return false;
    }

    static bool IsObstacle(Vector3Int cell) => cell.Y < 0 || !BlockUtil.IsOutsideWorld(cell) && BlockProvider.GetIgnorePerlin(cell) is var id && !BlockUtil.IsAir(id)
        && BlockDataBase.Get(id) is { passability: BlockPassability.NotPassable };
}
