namespace Tamberlyn.Game;

/// <summary>
/// A tunnel that follows the straight line from a chunk's node to a point on its face; the neighbour digs the other half from its side.
/// The kinds differ in how the tunnel leaves the line on its way. Both halves may be dug at the same time, so nothing here changes.
/// </summary>
public abstract class TunnelCarver(int radius, int seed) : ITunnelCarver
{
    static readonly CaveData.CaveExtraBlock[] nothing = [];
    readonly CaveData data = CaveCells.Data;

    public void Carve(Vector3Int nodePosition, Vector3Int tunnelPoint, Chunk chunk)
    {
        if (nodePosition == CaveCells.None || tunnelPoint == CaveCells.None)
            return;
        var random = new SeededRandom(seed);
        var way = nodePosition - tunnelPoint;
        var (x, y, z) = (Math.Abs(way.X), Math.Abs(way.Y), Math.Abs(way.Z));
        var axis = x > z && x > y ? 0 : y > x && y > z ? 1 : 2;
        var total = MathF.Sqrt(way.LengthSquared);
        foreach (var place in CaveUtility.Bresenham3D(nodePosition, tunnelPoint))
        {
            var cell = place.ToV3Int();
            var gone = nodePosition - cell;
            var noise = GetNoise(chunk.position + cell);
            var lift = GetLift(new Step(MathF.Sqrt(gone.LengthSquared), total, way.Y, noise));
            CarveSegment(chunk, cell, axis, InterpolateRadiusByNoise(noise), lift, random);
        }
    }

    /// <summary>How far the tunnel is off its line at a step.</summary>
    protected abstract int GetLift(Step step);

    protected static int Round(float value) => (int)MathF.Round(value);

    /// <summary>Where a tunnel is on its way.</summary>
    /// <param name="Carved">Blocks from its node.</param>
    /// <param name="HeightDelta">How far the node lies above the point on the face.</param>
    protected readonly record struct Step(float Carved, float Total, float HeightDelta, float Noise)
    {
        /// <summary>0 at the node, 1 at the face.</summary>
        public float Part => Total > 0 ? Carved / Total : 0;

        /// <summary>The way to the nearer end, 0 to one half.</summary>
        public float FromEnd => Part < 0.5f ? Part : 1 - Part;
    }

    /// <summary>Wide where caves are likely.</summary>
    int InterpolateRadiusByNoise(float noise)
    {
        var wanted = Math.Clamp(noise, 0, 1) * ((float)data.maxTunnelRadius - data.minTunnelRadius) + data.minTunnelRadius;
        return Round((wanted - radius) * Math.Clamp(data.noiseRadiusFactor, 0, 1) + radius);
    }

    /// <summary>Digs a disc across the tunnel's main direction.</summary>
    void CarveSegment(Chunk chunk, Vector3Int center, int axis, int width, int lift, SeededRandom random)
    {
        var (inner, outer) = ((width - 0.5f) * (width - 0.5f), (width + 0.5f) * (width + 0.5f));
        for (var u = -width; u <= width; u++)
            for (var v = -width; v <= width; v++)
            {
                var cell = center + axis switch
                {
                    0 => new Vector3Int(0, lift + u, lift + v),
                    1 => new Vector3Int(lift + u, 0, lift + v),
                    _ => new Vector3Int(lift + u, lift + v, 0),
                };
                float square = u * u + v * v;
                if (!CaveCells.IsInside(cell) || outer < square)
                    continue;
                var isFloor = axis == 0 && u == -width || axis == 2 && v == -width;
                if (square >= inner && TryDressWall(chunk, cell, isFloor, random))
                    continue;
                var worldY = chunk.position.Y + center.Y + axis switch { 0 => u, 1 => 0, _ => v };
                CaveCells.Write(chunk, cell, CaveCells.GenerateEnvironment(worldY));
            }
    }

    /// <summary>True when the rock stays, as ore or as it is.</summary>
    bool TryDressWall(Chunk chunk, Vector3Int cell, bool isFloor, SeededRandom random)
    {
        var floor = isFloor ? data.spawnOnTunnelFloor : nothing;
        if (data.spawnOnTunnelWalls.Length + floor.Length == 0 || random.Next(0, 100) > data.generalDensity * data.tunnelDensityModifier)
            return false;
        if (chunk.blocks![CaveCells.IndexOf(cell)] == BlockDataBase.Instance.stone.id)
            CaveCells.Write(chunk, cell, CaveCells.GenerateExtraBlock(data.spawnOnTunnelWalls, floor, chunk.position.Y + cell.Y <= data.lavaLevel, random));
        return true;
    }

    /// <summary>The far end of a borrowed tunnel lies one cell outside its chunk, maybe outside the world.</summary>
    static float GetNoise(Vector3Int place) => ChunkUtil.IsOutsideWorld(place) ? 0.5f : PerlinNoise.FbmCave(place.X, place.Y, place.Z);
}

public sealed class StraightTunnelCarver(int radius, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetLift(Step step) => 0;
}

/// <summary>Swings like a wave.</summary>
public sealed class HarmonicTunnelCarver(int radius, int period, float liftCoef, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetLift(Step step) => Round(liftCoef * step.Total * StableMath.Sin(step.Part * MathF.PI * period));
}

/// <summary>Follows the noise that the caves come from.</summary>
public sealed class NoiseTunnelCarver(int radius, float liftCoef, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetLift(Step step) => Round(step.FromEnd * liftCoef * (2 * step.Noise - 1));
}

/// <summary>Bends once, the more the steeper it is.</summary>
public sealed class RoundedTunnelCarver(int radius, float liftCoef, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetLift(Step step) => Round(step.FromEnd * 2 * step.HeightDelta * liftCoef);
}
