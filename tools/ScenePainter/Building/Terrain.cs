using Tamberlyn.Tools.ScenePainter.World;

namespace Tamberlyn.Tools.ScenePainter.Building;

/// <summary>The ground of a scene.</summary>
sealed record Terrain
{
    public string Top { get; init; } = "dirtGrassGreen";
    public string Soil { get; init; } = "dirt";
    public string Rock { get; init; } = "stone";
    public string Shore { get; init; } = "sand";
    public string? Liquid { get; init; } = "water";
    public int WaterLevel { get; init; } = 20;

    /// <summary>The height of the ground for each column.</summary>
    public required Func<int, int, float> Shape { get; init; }

    /// <summary>A building site: even ground that passes gently into the land around it.</summary>
    public (int X, int Z, int Width, int Depth, int Height)? Site { get; init; }

    /// <summary>From this height on the ground is bare rock, and from the next on it has snow.</summary>
    public int BareFrom { get; init; } = 1000;
    public int SnowFrom { get; init; } = 1000;

    public void Fill(Grid grid)
    {
        for (int x = 0; x < grid.Width; x++)
        for (int z = 0; z < grid.Depth; z++)
        {
            int height = Math.Clamp((int)HeightAt(x, z), 1, grid.Height - 2);
            for (int y = 0; y < height; y++) grid.Set(x, y, z, y < height - 4 ? Rock : Soil);
            int edge = height + (int)(Noise.Cell(x, z, 3) * 3);
            grid.Set(x, height - 1, z, edge >= SnowFrom ? "snow" : edge >= BareFrom ? Rock : height <= WaterLevel ? Shore : Top);
            if (Liquid is null) continue;
            for (int y = height; y < WaterLevel; y++) grid.Set(x, y, z, Liquid);
        }
    }

    float HeightAt(int x, int z)
    {
        float wild = Shape(x, z);
        if (Site is not { } site) return wild;
        float dx = Math.Max(Math.Max(site.X - x, x - site.X - site.Width + 1), 0), dz = Math.Max(Math.Max(site.Z - z, z - site.Z - site.Depth + 1), 0);
        float way = Math.Min(MathF.Sqrt(dx * dx + dz * dz) / 18, 1);
        return site.Height + (wild - site.Height) * way * way * (3 - 2 * way);
    }
}
