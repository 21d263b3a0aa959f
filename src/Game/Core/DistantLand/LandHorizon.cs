namespace Tamberlyn.Game;

/// <summary>
/// Finds land that is hidden behind nearer hills. Where a block in the ground was changed, only the ground below it hides anything, because a tunnel
/// may lead through the hill or into a cave.
/// </summary>
sealed class LandHorizon
{
    /// <summary>How far the eye can move, in blocks, before <see cref="Update"/> looks around again.</summary>
    public const float MaxMove = 2;

    const double UpdateSeconds = 2;

    const int CellSize = 4;

    /// <summary>A power of two.</summary>
    const int Directions = 512;

    /// <summary>In blocks. Nearer ground is left out, because its direction changes much with the eye's position.</summary>
    const float MinDistance = 8, MaxDistance = 700;

    /// <summary>The ground counts as this much lower, which makes up for movements of the eye and for coarse models.</summary>
    const float HeightMargin = 1.5f;

    /// <summary>Caves are at least this deep, in blocks. A hole that leads so far down may open one, and the land around it hides nothing there.</summary>
    const int MinCaveDepth = 8, CaveRadius = 48;

    static readonly float[] distances = [.. CreateDistances()];

    readonly int size;
    readonly Func<int, int, byte> getHeight;
    readonly Func<int, int, bool> isShown;

    /// <summary>The lowest ground in each cell and the cells around it.</summary>
    readonly byte[] heights;

    /// <summary>For each direction, the steepest slope from the eye to any ground up to each distance.</summary>
    readonly float[] slopes = new float[Directions * distances.Length];

    /// <summary>A little above the eye, so that it may jump.</summary>
    Vector3 center = new(float.NaN);
    double nextUpdate;

    /// <param name="worldSize">In blocks.</param>
    /// <param name="getHeight">Returns the highest ground cell of a column.</param>
    /// <param name="isShown">Whether the surface of a column is shown.</param>
    public LandHorizon(int worldSize, Func<int, int, byte> getHeight, Func<int, int, bool> isShown)
    {
        (this.getHeight, this.isShown) = (getHeight, isShown);
        size = worldSize / CellSize;
        heights = new byte[size * size];
        Array.Fill(heights, byte.MaxValue);
        for (var x = 0; x < size; x++)
            for (var z = 0; z < size; z++)
            {
                var lowest = byte.MaxValue;
                for (var i = 0; i < CellSize * CellSize; i++)
                    lowest = Math.Min(lowest, getHeight(x * CellSize + i / CellSize, z * CellSize + i % CellSize));
                Lower(x, z, lowest);
            }
    }

    /// <summary>Only the ground below a changed cell still hides something.</summary>
    public void OnBlockChanged(Vector3Int cell)
    {
        if (cell.Y > heights[cell.X / CellSize * size + cell.Z / CellSize])
            return;
        var isDeep = cell.Y <= getHeight(cell.X, cell.Z) - MinCaveDepth;
        Lower(cell.X / CellSize, cell.Z / CellSize, (byte)Math.Max(cell.Y - 1, 0), isDeep ? CaveRadius / CellSize : 1);
        center.X = float.NaN;
    }

    /// <summary>Looks around again if the eye has moved, and now and then for new chunks. Otherwise returns false, and the results stay the same.</summary>
    /// <param name="eye">The position of the camera.</param>
    /// <param name="chunkRange">Up to this distance, only chunks that are shown hide something. Behind it, the distant land itself does.</param>
    public bool Update(Vector3 eye, float chunkRange)
    {
        if (Time.Now < nextUpdate && Vector2.Distance(new(eye.X, eye.Z), new(center.X, center.Z)) < MaxMove && eye.Y < center.Y && eye.Y > center.Y - 2 * MaxMove)
            return false;
        center = eye + Vector3.UnitY;
        nextUpdate = Time.Now + UpdateSeconds;
        var isUnderground = GetGround(center.X, center.Z) > eye.Y || IsInside(eye) && getHeight((int)eye.X, (int)eye.Z) > eye.Y;
        for (var direction = 0; direction < Directions; direction++)
        {
            var (sin, cos) = MathF.SinCos(direction * MathF.Tau / Directions);
            var steepest = float.NegativeInfinity;
            for (var i = 0; i < distances.Length; i++)
            {
                var (x, z) = (center.X + cos * distances[i], center.Z + sin * distances[i]);
                var ground = GetGround(x, z);
                var slope = (ground + 0.5f - HeightMargin - center.Y) / distances[i];
                if (slope > steepest && !isUnderground && (distances[i] >= chunkRange || isShown((int)x, (int)z)))
                    steepest = slope;
                slopes[direction * distances.Length + i] = steepest;
            }
        }
        return true;
    }

    /// <summary>True if no part of the box can be seen over the ground before it.</summary>
    public bool IsHidden(in Bounds box)
    {
        var (min, max) = (new Vector2(box.Min.X - center.X, box.Min.Z - center.Z), new Vector2(box.Max.X - center.X, box.Max.Z - center.Z));
        var distance = Vector2.Clamp(Vector2.Zero, min, max).Length();
        var last = Array.BinarySearch(distances, distance);
        last = (last < 0 ? ~last : last) - 1;
        if (last < 0)
            return false;
        var height = box.Max.Y - center.Y;
        var slope = height / (height > 0 ? distance : Vector2.Max(Vector2.Abs(min), Vector2.Abs(max)).Length());
        var middle = (min + max) / 2;
        var halfAngle = MathF.Asin(Math.Min((max - min).Length() / 2 / middle.Length(), 1));
        var angle = MathF.Atan2(middle.Y, middle.X);
        const float StepsPerRadian = Directions / MathF.Tau;
        var end = (int)MathF.Ceiling((angle + halfAngle) * StepsPerRadian);
        for (var direction = (int)MathF.Floor((angle - halfAngle) * StepsPerRadian); direction <= end; direction++)
            if (slopes[(direction & Directions - 1) * distances.Length + last] < slope)
                return false;
        return true;
    }

    static IEnumerable<float> CreateDistances()
    {
        for (var distance = MinDistance; distance < MaxDistance; distance += Math.Max(CellSize, distance / 32))
            yield return distance;
    }

    int GetGround(float x, float z)
    {
        var (column, row) = ((int)MathF.Floor(x / CellSize), (int)MathF.Floor(z / CellSize));
        return (uint)column < (uint)size && (uint)row < (uint)size ? heights[column * size + row] : 0;
    }

    bool IsInside(Vector3 position) => position is { X: >= 0, Z: >= 0 } && Math.Max(position.X, position.Z) < size * CellSize;

    void Lower(int column, int row, byte height, int radius = 1)
    {
        for (var x = Math.Max(column - radius, 0); x <= Math.Min(column + radius, size - 1); x++)
            for (var z = Math.Max(row - radius, 0); z <= Math.Min(row + radius, size - 1); z++)
                heights[x * size + z] = Math.Min(heights[x * size + z], height);
    }
}
