namespace Tamberlyn.Game;

/// <summary>
/// Carves a tunnel along the line from a chunk's node to a point on its face; the neighbour carves the other half. Subclasses define
/// the tunnel's offset from that line. Instances are immutable, because both halves may be carved concurrently.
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

    /// <summary>The tunnel's offset from the straight line at this step, in blocks.</summary>
    protected abstract int GetLift(Step step);

    protected static int Round(float value) => (int)MathF.Round(value);

    /// <summary>A point along the tunnel.</summary>
    /// <param name="Carved">Distance from the node, in blocks.</param>
    /// <param name="HeightDelta">How far the node lies above the point on the face.</param>
    protected readonly record struct Step(float Carved, float Total, float HeightDelta, float Noise)
    {
        /// <summary>0 at the node, 1 at the face.</summary>
        public float Part => Total > 0 ? Carved / Total : 0;

        /// <summary>Progress measured from the nearer end, 0 to 0.5.</summary>
        public float FromEnd => Part < 0.5f ? Part : 1 - Part;
    }

    /// <summary>The tunnel is wider where the cave noise is higher.</summary>
    int InterpolateRadiusByNoise(float noise)
    {
        var wanted = Math.Clamp(noise, 0, 1) * ((float)data.maxTunnelRadius - data.minTunnelRadius) + data.minTunnelRadius;
        return Round((wanted - radius) * Math.Clamp(data.noiseRadiusFactor, 0, 1) + radius);
    }

    /// <summary>Carves a disc perpendicular to the tunnel's main axis.</summary>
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

    /// <summary>Returns true if the cell must not be carved: it was decorated or is left unchanged.</summary>
    bool TryDressWall(Chunk chunk, Vector3Int cell, bool isFloor, SeededRandom random)
    {
        var floor = isFloor ? data.spawnOnTunnelFloor : nothing;
        if (data.spawnOnTunnelWalls.Length + floor.Length == 0 || random.Next(0, 100) > data.generalDensity * data.tunnelDensityModifier)
            return false;
        if (chunk.blocks![CaveCells.IndexOf(cell)] == BlockDataBase.Instance.stone.id)
            CaveCells.Write(chunk, cell, CaveCells.GenerateExtraBlock(data.spawnOnTunnelWalls, floor, chunk.position.Y + cell.Y <= data.lavaLevel, random));
        return true;
    }

    /// <summary>The end of a neighbour's tunnel is one cell outside the chunk, and so may be outside the world.</summary>
    static float GetNoise(Vector3Int place) => ChunkUtil.IsOutsideWorld(place) ? 0.5f : PerlinNoise.FbmCave(place.X, place.Y, place.Z);
}

public sealed class StraightTunnelCarver(int radius, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetLift(Step step) => 0;
}

/// <summary>A tunnel that follows a sine wave.</summary>
public sealed class HarmonicTunnelCarver(int radius, int period, float liftCoef, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetLift(Step step) => Round(liftCoef * step.Total * StableMath.Sin(step.Part * MathF.PI * period));
}

/// <summary>A tunnel that is offset by the cave noise.</summary>
public sealed class NoiseTunnelCarver(int radius, float liftCoef, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetLift(Step step) => Round(step.FromEnd * liftCoef * (2 * step.Noise - 1));
}

/// <summary>A tunnel with a single bend, which grows with the height difference.</summary>
public sealed class RoundedTunnelCarver(int radius, float liftCoef, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetLift(Step step) => Round(step.FromEnd * 2 * step.HeightDelta * liftCoef);
}
