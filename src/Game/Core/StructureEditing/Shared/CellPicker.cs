namespace Tamberlyn.Game;

/// <summary>Finds what a ray hits in an editor: a block, the floor, or a wall of the grid from its inner side.</summary>
static class CellPicker
{
    const float MaxDistance = 1000;

    /// <summary>From scene coordinates to coordinates in which a cell spans from its own position to the next one.</summary>
    static readonly Vector3 cornerOffset = new(0.5f, 0, 0.5f);

    /// <summary>The center of a cell in the scene.</summary>
    public static Vector3 ToPos(Vector3Int cell) => cell + Vector3.UnitY / 2;

    /// <summary>The cells in front of and behind the face that the ray hits first, or null if it hits nothing.</summary>
    /// <param name="isBlock">Which cells stop the ray.</param>
    public static (Vector3Int Front, Vector3Int Behind)? Pick(Ray ray, Vector3Int gridSize, Func<Vector3Int, bool> isBlock)
    {
        var (origin, direction, grid) = (ray.Origin + cornerOffset, Vector3.Normalize(ray.Direction), CellBox.OfSize(gridSize));
        var position = new Vector3(MathF.Floor(origin.X), MathF.Floor(origin.Y), MathF.Floor(origin.Z));
        // The distance along the ray to the next cell boundary on each axis.
        var next = Vector3.Zero;
        for (var axis = 0; axis < 3; axis++)
            next[axis] = direction[axis] == 0 ? float.PositiveInfinity : (position[axis] + (direction[axis] > 0 ? 1 : 0) - origin[axis]) / direction[axis];
        while (true)
        {
            var axis = next.X <= next.Y && next.X <= next.Z ? 0 : next.Y <= next.Z ? 1 : 2;
            if (!(next[axis] < MaxDistance))
                return null;
            var front = Vector3Int.Round(position);
            position[axis] += MathF.Sign(direction[axis]);
            next[axis] += 1 / MathF.Abs(direction[axis]);
            var behind = Vector3Int.Round(position);
            // The grid has no ceiling.
            if (isBlock(behind) || grid.Contains(front) && !grid.Contains(behind) && behind.Y <= front.Y)
                return (front, behind);
        }
    }
}
