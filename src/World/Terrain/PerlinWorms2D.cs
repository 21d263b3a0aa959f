namespace Tamberlyn.World;

/// <summary>
/// A branching line that wanders over the plane, made of straight segments. Each segment carries a value, such as the width of a river,
/// at both of its ends.
/// </summary>
public sealed class PerlinWorms2D
{
    public enum DeadEndInterpolationTarget : byte { Zero, MinValue, MaxValue }

    const int _PRECISION = 1000;

    // Percent chance that a branch continues, and its decrease per depth level. The decrease must be positive, or the worm never ends.
    public float nodeBranchingProbability;
    public float nodeBranchingProbabilityDecrease;

    public float minSegmentLenght;
    public float maxSegmentLenght;
    public float segmentLenghtInterpolationParam;

    public int maxBranchCount;

    // Percent chance of one more branch, and how it changes.
    public float additionBranchChance;
    public float branchChanceChangePerDepth;
    public float branchChanceChangePerBranch;

    public int minTurnDegree;
    public int maxTurnDegree;
    public float turnDegreeInterpolationParam;

    public float minSegmentData;
    public float maxSegmentData;
    public float segmentDataInterpolationParam;

    /// <summary>Damps the change of the value along a segment: 0 no damping, 1 constant.</summary>
    public float segmentDataDampen;

    /// <summary>How near the value comes to its target where a branch ends.</summary>
    public float deadEndDataDampen;
    public DeadEndInterpolationTarget dampenDeadEndTo;
    public float dataChangePerDepth;

    /// <summary>Number of directions sampled on each side before a turn.</summary>
    public int comparerSampleSize;

    /// <summary>How strongly a turn follows the best sampled direction, 0 to 1.</summary>
    public float comparerInterpolationParam;

    SeededRandom random = null!;
    Comparison<Vector2Int> _wayComparer = null!;
    Predicate<Vector2Int> _deathCheck = null!;

    /// <summary>y is 0 throughout.</summary>
    public readonly record struct WormSegment(Vector3Int start, Vector3Int end, float startSegmentData, float endSegmentData, int depth, bool isDeadEnd);

    /// <param name="wayComparer">Returns 1 if the second position is better.</param>
    /// <param name="deathCheck">Returns true for positions at which a branch ends.</param>
    public List<WormSegment> Generate(int seed, Vector3Int origin, Vector3 startDirection, Comparison<Vector2Int>? wayComparer = null, Predicate<Vector2Int>? deathCheck = null)
    {
        random = new SeededRandom(seed);
        _wayComparer = wayComparer ?? (static (_, _) => 0);
        _deathCheck = deathCheck ?? (static _ => false);
        var segments = new List<WormSegment>();
        GenerateSegments(origin, startDirection, maxSegmentData, 0, segments);
        return segments;
    }

    public static bool IsOutOfWorld(Vector3Int point) => ChunkUtil.IsOutsideWorld(point);

    /// <summary>A curve through the value at x = 0, bent towards a below and b above.</summary>
    public static float MinusOneToOneInterpolation(float a, float v, float b, float x) => (b - a) * x + x * (x * ((a - 2 * v + b) * 0.5f)) + v;

    void GenerateSegments(Vector3Int start, Vector3 oldDirection, float segmentDataStart, int depth, List<WormSegment> segments)
    {
        var count = PickBranchCount(depth);
        // The angle that each side has already turned by; 0 is not a side.
        Span<int> turned = stackalloc int[3];
        var side = 0;
        for (var branch = 0; branch < count; branch++)
        {
            var survival = random.Next(0, 100);
            var length = MinusOneToOneInterpolation(minSegmentLenght, RandomWholeNumber(minSegmentLenght, maxSegmentLenght), maxSegmentLenght, segmentLenghtInterpolationParam);
            var preferred = FindBestAngle(start, oldDirection, length, side);
            var randomAngle = random.Next(minTurnDegree, maxTurnDegree);
            var firstSide = random.Next(1, 3);
            side = side == 0 ? firstSide : 3 - side;
            if (turned[side] == maxTurnDegree)
                continue;
            var turn = Round(MinusOneToOneInterpolation(minTurnDegree, randomAngle, maxTurnDegree, turnDegreeInterpolationParam));
            var targetAngle = Math.Min((side == 1 ? -turn : turn) + turned[side], maxTurnDegree);
            var angle = Round((preferred - targetAngle) * Math.Clamp(comparerInterpolationParam, 0, 1) + targetAngle);
            turned[side] = angle;
            var direction = RotateY(oldDirection, angle);

            var value = Math.Clamp(dataChangePerDepth * depth + RandomWholeNumber(minSegmentData, maxSegmentData), minSegmentData, maxSegmentData);
            var data = (1 - segmentDataDampen) * (MinusOneToOneInterpolation(minSegmentData, value, maxSegmentData, segmentDataInterpolationParam) - segmentDataStart) + segmentDataStart;
            var end = GetEndPoint(start, direction, length);
            var isDeadEnd = survival > nodeBranchingProbability - nodeBranchingProbabilityDecrease * depth
                || !IsOutOfWorld(end) && _deathCheck(new Vector2Int(end.X, end.Z));
            if (isDeadEnd)
                data = DampenDeadEnd(data);
            segments.Add(new WormSegment(start, end, segmentDataStart, data, depth, isDeadEnd));
            if (!isDeadEnd && !IsOutOfWorld(end))
                GenerateSegments(end, direction, data, depth + 1, segments);
        }
    }

    int PickBranchCount(int depth)
    {
        for (var added = 0; ; added++)
        {
            var chance = additionBranchChance + branchChanceChangePerDepth * depth + branchChanceChangePerBranch * added;
            if (chance < random.Next(0, 100))
                return added + 1;
            if (added + 2 >= maxBranchCount)
                return added + 2;
        }
    }

    /// <summary>The angle towards the best sampled position; 0 if none is better than the first sample.</summary>
    int FindBestAngle(Vector3Int start, Vector3 oldDirection, float length, int side)
    {
        var (samples, first, step) = side == 0
            ? (2 * comparerSampleSize, -maxTurnDegree, 2 * maxTurnDegree / Math.Max(2 * comparerSampleSize - 1, 1))
            : (comparerSampleSize, side == 2 ? -maxTurnDegree : 0, comparerSampleSize > 1 ? maxTurnDegree / (comparerSampleSize - 1) : 0);
        var best = Vector2Int.Zero;
        var bestAngle = 0;
        for (var i = 0; i < samples; i++)
        {
            var angle = first + i * step;
            var position = GetEndPoint(start, RotateY(oldDirection, angle), length);
            if (IsOutOfWorld(position))
                continue;
            var column = new Vector2Int(position.X, position.Z);
            if (best == Vector2Int.Zero)
                best = column;
            else if (_wayComparer(best, column) == 1)
                (best, bestAngle) = (column, angle);
        }
        return bestAngle;
    }

    float DampenDeadEnd(float data)
    {
        float? target = dampenDeadEndTo switch
        {
            DeadEndInterpolationTarget.Zero => 0,
            DeadEndInterpolationTarget.MinValue => minSegmentData,
            DeadEndInterpolationTarget.MaxValue => maxSegmentData,
            _ => null,
        };
        return target is { } value ? data + (value - data) * Math.Clamp(deadEndDataDampen, 0, 1) : 0;
    }

    float RandomWholeNumber(float min, float max) => random.Next(Round(min * _PRECISION), Round(max * _PRECISION)) / _PRECISION;

    static Vector3Int GetEndPoint(Vector3Int start, Vector3 direction, float length) => Vector3Int.Round(length * direction + start);

    /// <summary>Rotates about the vertical axis; 90 degrees map +z to +x.</summary>
    static Vector3 RotateY(Vector3 direction, int degrees)
    {
        var (sin, cos) = (StableMath.Sin(degrees * MathF.PI / 180), StableMath.Cos(degrees * MathF.PI / 180));
        return new Vector3(direction.X * cos + direction.Z * sin, direction.Y, direction.Z * cos - direction.X * sin);
    }

    static int Round(float value) => (int)MathF.Round(value);
}
