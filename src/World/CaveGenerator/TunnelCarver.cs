namespace Tamberlyn.World;

/// <summary>
/// Carves a tunnel along the line from a chunk's node to a point on its face; the neighbor carves the other half. Subclasses define
/// the tunnel's offset from that line. Instances are immutable, because both halves may be carved concurrently.
/// </summary>
public abstract class TunnelCarver(int radius, int seed) : ITunnelCarver
{
    static readonly CaveData.CaveExtraBlock[] noBlocks = [];
    readonly CaveData data = CaveCells.Data;

    public void Carve(Vector3Int nodePosition, Vector3Int tunnelPoint, Chunk chunk)
    {
        if (nodePosition == CaveCells.None || tunnelPoint == CaveCells.None)
            return;
        var random = new SeededRandom(seed);
        var delta = nodePosition - tunnelPoint;
        var (x, y, z) = (Math.Abs(delta.X), Math.Abs(delta.Y), Math.Abs(delta.Z));
        var axis = x > z && x > y ? 0 : y > x && y > z ? 1 : 2;
        var total = MathF.Sqrt(delta.LengthSquared);
        foreach (var position in CaveUtility.Bresenham3D(nodePosition, tunnelPoint))
        {
            var cell = position.ToV3Int();
            var fromNode = nodePosition - cell;
            var noise = GetNoise(chunk.position + cell);
            var offset = GetOffset(new Step(MathF.Sqrt(fromNode.LengthSquared), total, delta.Y, noise));
            CarveSegment(chunk, cell, axis, InterpolateRadiusByNoise(noise), offset, random);
        }
    }

    /// <summary>The tunnel's offset from the straight line at this step, in blocks.</summary>
    protected abstract int GetOffset(Step step);

    protected static int Round(float value) => (int)MathF.Round(value);

    /// <summary>A point along the tunnel.</summary>
    /// <param name="Distance">Distance from the node, in blocks.</param>
    /// <param name="HeightDelta">How far the node lies above the point on the face.</param>
    protected readonly record struct Step(float Distance, float Length, float HeightDelta, float Noise)
    {
        /// <summary>0 at the node, 1 at the face.</summary>
        public float Progress => Length > 0 ? Distance / Length : 0;

        /// <summary>Progress measured from the nearer end, 0 to 0.5.</summary>
        public float ProgressFromNearestEnd => Progress < 0.5f ? Progress : 1 - Progress;
    }

    /// <summary>The tunnel is wider where the cave noise is higher.</summary>
    int InterpolateRadiusByNoise(float noise)
    {
        var noiseRadius = Math.Clamp(noise, 0, 1) * ((float)data.maxTunnelRadius - data.minTunnelRadius) + data.minTunnelRadius;
        return Round((noiseRadius - radius) * Math.Clamp(data.noiseRadiusFactor, 0, 1) + radius);
    }

    /// <summary>Carves a disc perpendicular to the tunnel's main axis.</summary>
    void CarveSegment(Chunk chunk, Vector3Int center, int axis, int width, int offset, SeededRandom random)
    {
        var (inner, outer) = ((width - 0.5f) * (width - 0.5f), (width + 0.5f) * (width + 0.5f));
        for (var u = -width; u <= width; u++)
            for (var v = -width; v <= width; v++)
            {
                var cell = center + axis switch
                {
                    0 => new Vector3Int(0, offset + u, offset + v),
                    1 => new Vector3Int(offset + u, 0, offset + v),
                    _ => new Vector3Int(offset + u, offset + v, 0),
                };
                float distanceSquared = u * u + v * v;
                if (!CaveCells.IsInside(cell) || outer < distanceSquared)
                    continue;
                var isFloor = axis == 0 && u == -width || axis == 2 && v == -width;
                if (distanceSquared >= inner && TryDecorateWall(chunk, cell, isFloor, random))
                    continue;
                var worldY = chunk.position.Y + center.Y + axis switch { 0 => u, 1 => 0, _ => v };
                CaveCells.Write(chunk, cell, CaveCells.GenerateEnvironment(worldY));
            }
    }

    /// <summary>Returns true if the cell must not be carved: it was decorated or is left unchanged.</summary>
    bool TryDecorateWall(Chunk chunk, Vector3Int cell, bool isFloor, SeededRandom random)
    {
        var floor = isFloor ? data.spawnOnTunnelFloor : noBlocks;
        if (data.spawnOnTunnelWalls.Length + floor.Length == 0 || random.Next(0, 100) > data.generalDensity * data.tunnelDensityModifier)
            return false;
        if (chunk.blocks![CaveCells.IndexOf(cell)] == BlockDataBase.Instance.stone.id)
            CaveCells.Write(chunk, cell, CaveCells.GenerateExtraBlock(data.spawnOnTunnelWalls, floor, chunk.position.Y + cell.Y <= data.lavaLevel, random));
        return true;
    }

    /// <summary>The end of a neighbor's tunnel is one cell outside the chunk, and so may be outside the world.</summary>
    static float GetNoise(Vector3Int position) => ChunkUtil.IsOutsideWorld(position) ? 0.5f : PerlinNoise.FbmCave(position.X, position.Y, position.Z);
}

public sealed class StraightTunnelCarver(int radius, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetOffset(Step step) => 0;
}

/// <summary>A tunnel that follows a sine wave.</summary>
public sealed class HarmonicTunnelCarver(int radius, int period, float liftCoef, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetOffset(Step step) => Round(liftCoef * step.Length * StableMath.Sin(step.Progress * MathF.PI * period));
}

/// <summary>A tunnel that is offset by the cave noise.</summary>
public sealed class NoiseTunnelCarver(int radius, float liftCoef, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetOffset(Step step) => Round(step.ProgressFromNearestEnd * liftCoef * (2 * step.Noise - 1));
}

/// <summary>A tunnel with a single bend, which grows with the height difference.</summary>
public sealed class RoundedTunnelCarver(int radius, float liftCoef, int seed) : TunnelCarver(radius, seed)
{
    protected override int GetOffset(Step step) => Round(step.ProgressFromNearestEnd * 2 * step.HeightDelta * liftCoef);
}
