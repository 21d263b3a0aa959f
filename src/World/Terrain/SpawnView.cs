namespace Tamberlyn.World;

/// <summary>Rates what a new player would see of the land: a foreground to walk into, water behind it, and a mountain in the distance.</summary>
static class SpawnView
{
    const int Step = 8, ForegroundEnd = 40, MaxDistance = 112;

    /// <summary>Slopes from the eye, as height by distance: trees hide what is lower, and what is higher does not fit into the view.</summary>
    const float TreeSlope = 0.12f, TopOfView = 0.42f;

    /// <summary>The middle of the view and points to both sides of it, in degrees.</summary>
    static readonly int[] rays = [-36, -18, 0, 18, 36];

    public static Vector2 ToDirection(float yaw) => new(MathF.Sin(yaw * Angles.ToRadians), MathF.Cos(yaw * Angles.ToRadians));

    /// <summary>Whether the column has the biome's own surface block, where plants grow.</summary>
    public static bool IsUsualGround(int x, int z) =>
        !BlockUtil.IsOutsideWorld(x, z) && PerlinNoise.GetHeightMap(x, z) is var height
        && BlockProvider.GenerateGround(height, height, x, z) == GenerationSettings.Current!.biome.surfaceBlock?.id;

    public static float ScoreLandscape(Vector3Int ground, float yaw)
    {
        var (foreground, peak, walls, openRays, water, meadow, emptiness) = (TreeSlope, 0f, 0f, 0, 0, 0, 0);
        foreach (var angle in rays)
        {
            var direction = ToDirection(yaw + angle);
            var horizon = -1f;
            for (var distance = Step; distance <= MaxDistance; distance += Step)
            {
                var (x, z) = (ground.X + (int)(direction.X * distance), ground.Z + (int)(direction.Y * distance));
                if (BlockUtil.IsOutsideWorld(x, z))
                {
                    // Behind the border there is only haze.
                    emptiness += MaxDistance - distance + Step;
                    break;
                }
                var surface = VillageSystem.GetSurface(x, z);
                var slope = (Math.Max(surface, PerlinNoise.WaterLevel) - ground.Y - 2) / (float)distance;
                if (distance == Step)
                    meadow += IsMeadow(ground, direction) ? 1 : 0;
                else if (surface < PerlinNoise.WaterLevel && slope > horizon)
                    water++;
                horizon = Math.Max(horizon, slope);
                if (distance <= ForegroundEnd)
                    foreground = Math.Max(foreground, slope);
            }
            peak = Math.Max(peak, horizon);
            walls += Math.Max(horizon - TopOfView, 0);
            openRays += horizon < TreeSlope ? 1 : 0;
        }
        // At +z the sun sets, and the morning light falls on what is in view.
        return 240 * Math.Clamp(Math.Min(peak, TopOfView) - foreground, 0, 0.3f) - 150 * walls - 0.5f * emptiness - MeasureBanks(ground, yaw)
            + 12 * Math.Min(water, 12) + 10 * Math.Min(openRays, 2) + 14 * meadow + 60 * Math.Max(ToDirection(yaw).Y, 0);
    }

    /// <summary>The share of the view that is hidden by earth right in front of the player.</summary>
    static float MeasureBanks(Vector3Int ground, float yaw)
    {
        const int MaxBankDistance = 10;
        var hidden = 0f;
        for (var angle = -48; angle <= 48; angle += 16)
        {
            var direction = ToDirection(yaw + angle);
            for (var distance = 2; distance <= MaxBankDistance; distance++)
                if (VillageSystem.GetSurface(ground.X + (int)MathF.Round(direction.X * distance), ground.Z + (int)MathF.Round(direction.Y * distance)) > ground.Y)
                {
                    hidden += 3 * (MaxBankDistance + 2 - distance);
                    break;
                }
        }
        return hidden;
    }

    /// <summary>Whether the first steps in the direction lead over the biome's usual ground and not upwards.</summary>
    static bool IsMeadow(Vector3Int ground, Vector2 direction)
    {
        for (var distance = 2; distance <= Step; distance += 2)
        {
            var (x, z) = (ground.X + (int)(direction.X * distance), ground.Z + (int)(direction.Y * distance));
            if (!IsUsualGround(x, z) || VillageSystem.GetSurface(x, z) - ground.Y is > 0 or < -1)
                return false;
        }
        return true;
    }
}
