/*
 * Chooses where rivers start and drives their carving. Carve draws the river counts, collects low
 * starting points on all four borders, and then for each river takes the lowest one left on a
 * randomly chosen side. CarveRiver asks the worm generator for a path from there and cuts each
 * segment in one of two styles, chosen by useNewSmoothing. Everything works on the shared height
 * map, which must hold the terrain before Carve is called. Without river data Carve does nothing,
 * while CarveRiver and the searches for border points need that data.
 */
namespace Tamberlyn.World;

public interface IRiverCarver;

/// <summary>
/// Cuts the rivers of a world into its height map; the terrain later fills with water what lies below the water level.
/// A river starts at a low point on the world border and follows low ground towards the center.
/// </summary>
public sealed partial class GenericRiverCarver(RiverData? riverData, int waterLevel) : IRiverCarver
{
    const int SeedStep = 12345;
    readonly RiverData _riverData = riverData!;
    readonly int _waterLevel = waterLevel;
    /// <summary>
    /// Set by Carve, so Shuffle can't be used before it.
    /// </summary>
    SeededRandom _random = null!;

    /// <summary>
    /// Equal seeds repeat a world's rivers only while the order of random draws stays the same:
    /// first the two counts, then one shuffle per river. An additional draw in between changes what
    /// follows.
    /// </summary>
    public void Carve(int seed)
    {
        if (_riverData is null)
            return;
        _random = new SeededRandom(seed);
        var (rivers, perSide) = PickRiverCounts();
        var (lastX, lastZ) = (WorldConstants.WorldBlockSizeX - 1, WorldConstants.WorldBlockSizeZ - 1);
        // All sides are searched before the first cut, so the starting points reflect terrain
        // without rivers.
        List<(int, Vector2Int Point, int)>[] candidates =
        [
            FindSideLowestPointsZ(0, perSide),
            FindSideLowestPointsX(lastZ, perSide),
            FindSideLowestPointsZ(lastX, perSide),
            FindSideLowestPointsX(0, perSide),
        ];
        int[] sides = [0, 1, 2, 3];
        var center = new Vector2Int(WorldConstants.WorldBlockSizeX / 2, WorldConstants.WorldBlockSizeZ / 2);
        for (var river = 0; river < rivers; river++)
        {
            // Each river gets a fresh shuffle, so two in a row may start on the same side.
            Shuffle(sides);
            var side = candidates[sides[river % 4]];
            // A side without starting points left costs the river its turn and no other side steps
            // in, so the drawn count is an upper limit.
            if (side.Count > 0)
            {
                var origin = side[0].Point;
                side.RemoveAt(0);
                CarveRiver(seed, origin, center - origin, FindLowestComparer, PointToHigh);
            }
            // Gives each river a seed of its own, even after a skipped turn; overflow wraps
            // around.
            seed = unchecked(seed + SeedStep);
        }
    }

    public void CarveRiver(int seed, Vector2Int origin, Vector2Int direction, Comparison<Vector2Int> comparer, Predicate<Vector2Int> deathCheck)
    {
        var heading = new Vector3(direction.X, 0, direction.Y);
        var length = MathF.Sqrt(heading.X * heading.X + heading.Z * heading.Z);
        // The heading is scaled to length 1, or stays zero if the origin is the center itself.
        heading = length > 0.00001f ? new Vector3(heading.X / length, 0, heading.Z / length) : Vector3.Zero;
        foreach (var segment in _riverData.wormsData.Generate(seed, new Vector3Int(origin.X, 0, origin.Y), heading, comparer, deathCheck))
        {
            if (_riverData.useNewSmoothing)
                CarveRiverSegmentSmooth(segment);
            else
                CarveRiverSegment(segment);
        }
    }

    /// <summary>Splits the border at x into equal segments and returns the lowest point of each that is low enough for a river, lowest first.</summary>
    public List<(int Segment, Vector2Int Point, int Height)> FindSideLowestPointsZ(int x, int segmentsCount)
    {
        // Whole-number division: a border of 256 in 3 segments gives a width of 85, and the last
        // column belongs to none of them.
        var width = WorldConstants.WorldBlockSizeZ / segmentsCount;
        return SelectStartPoints(segmentsCount, segment => FindSegmentLowestPointZ(x, segment * width, (segment + 1) * width, width));
    }

    public List<(int Segment, Vector2Int Point, int Height)> FindSideLowestPointsX(int z, int segmentsCount)
    {
        var width = WorldConstants.WorldBlockSizeX / segmentsCount;
        return SelectStartPoints(segmentsCount, segment => FindSegmentLowestPointX(z, segment * width, (segment + 1) * width, width));
    }

    public static (Vector2Int Point, int Height) FindSegmentLowestPointZ(int x, int start, int end, int width)
    {
        var (z, height) = FindLowPoint(start, width, z => PerlinNoise.GetHeightMap(x, z));
        return (new Vector2Int(x, z), height);
    }

    public static (Vector2Int Point, int Height) FindSegmentLowestPointX(int z, int start, int end, int lenght)
    {
        var (x, height) = FindLowPoint(start, lenght, x => PerlinNoise.GetHeightMap(x, z));
        return (new Vector2Int(x, z), height);
    }

    public void Shuffle<T>(IList<T> list)
    {
        // Swaps a random element of the unsettled front part to its end, then shrinks that part. A
        // list of 4 takes three draws.
        for (var left = list.Count; left > 1;)
        {
            var chosen = _random.Next(0, left);
            left--;
            (list[chosen], list[left]) = (list[left], list[chosen]);
        }
    }

    /// <summary>
    /// Reads the heights at the time of the call, so cuts made by earlier rivers count as low
    /// ground.
    /// </summary>
    static int FindLowestComparer(Vector2Int a, Vector2Int b) =>
        PerlinNoise.GetHeightMap(a.X, a.Y).CompareTo(PerlinNoise.GetHeightMap(b.X, b.Y)) switch { < 0 => -1, > 0 => 1, _ => 0 };

    bool PointToHigh(Vector2Int point) => PerlinNoise.GetHeightMap(point.X, point.Y) >= _riverData.maxRiverPathingHeight + _waterLevel;

    (int Rivers, int PerSide) PickRiverCounts()
    {
        var (rivers, perSide) = WorldConstants.WorldChunkSizeX switch
        {
            16 => (_riverData.sideRiversInSmallWorld, _riverData.riversPerSideInSmallWorld),
            32 => (_riverData.sideRiversInMediumWorld, _riverData.riversPerSideInMediumWorld),
            _ => (_riverData.sideRiversInLargeWorld, _riverData.riversPerSideInLargeWorld),
        };
        // The + 1 lets the upper limit itself be drawn. At least one segment per side is needed
        // because the border length is divided by this number.
        return (_random.Next(rivers.X, rivers.Y + 1), Math.Max(_random.Next(perSide.X, perSide.Y + 1), 1));
    }

    /// <summary>
    /// The sort is stable, so equally low points keep their order along the border.
    /// </summary>
    List<(int, Vector2Int, int)> SelectStartPoints(int count, Func<int, (Vector2Int Point, int Height)> find) =>
        [.. Enumerable.Range(0, count)
            .Select(segment => (segment, find(segment).Point, find(segment).Height))
            .Where(candidate => candidate.Height <= _riverData.sideRiverHeightThreshold + _waterLevel)
            .OrderBy(candidate => candidate.Height)];

    /// <summary>Bisection search for a low point: ten steps, each towards the lower side.</summary>
    static (int Position, int Height) FindLowPoint(int start, int width, Func<int, int> heightAt)
    {
        // Looks a quarter of the width to both sides and moves to the lower one, or ahead on a
        // tie. With start 0 and width 64 it begins at 32 and compares 48 with 16; the moves of 16,
        // 8, 4, 2 and 1 keep it between 1 and 63. It samples rather than scans, so a lower column
        // elsewhere in the segment can be missed.
        var position = start + width / 2;
        var lowest = 0;
        for (var i = 0; i < 10; i++)
        {
            var quarter = width / 4;
            var (ahead, behind) = (heightAt(position + quarter), heightAt(position - quarter));
            position += ahead > behind ? -quarter : quarter;
            // Once the width is below 4, the quarter is 0 and both samples are the position
            // itself. The returned height is then that of the returned position, which ten steps
            // ensure for widths below 2048.
            lowest = Math.Min(ahead, behind);
            width /= 2;
        }
        return (position, lowest);
    }
}
