namespace Tamberlyn.Game;

/// <summary>Finds doorways: gaps in the walls that players have built, one block wide and two high, into which a door fits.</summary>
static class DoorwayFinder
{
    const int MaxHeightDifference = 8;

    /// <summary>The lower cell of the nearest doorway in a square around the center, or null if there is none.</summary>
    public static Vector3Int? FindNearest(Vector3Int center, int radius)
    {
        if (WorldEntity.Instance is not { } world)
            return null;
        var (nearest, minDistance) = (default(Vector3Int?), int.MaxValue);
        var reach = new Vector3Int(radius, MaxHeightDifference, radius);
        var area = new CellBox(center - reach, center + reach);
        // Every doorway has a placed block beside its lower or its upper cell. There are far fewer of them than cells.
        foreach (var placed in world.Edits.FindPlacedCells(new(area.Min - Vector3Int.One, area.Max + Vector3Int.One)))
            foreach (var side in FaceUtil.SideOffsets)
                for (var height = 0; height < 2; height++)
                {
                    var cell = placed + side + Vector3Int.Down * height;
                    if ((cell - center).LengthSquared is var distance && distance < minDistance && area.Contains(cell) && IsDoorway(cell))
                        (nearest, minDistance) = (cell, distance);
                }
        return nearest;
    }

    public static bool IsDoorway(Vector3Int cell) =>
        IsSolid(cell + Vector3Int.Down) && IsReplaceable(cell) && IsReplaceable(cell + Vector3Int.Up)
        && (IsGapInWall(cell, Vector3Int.Left, Vector3Int.Forward) || IsGapInWall(cell, Vector3Int.Forward, Vector3Int.Left));

    /// <param name="across">The direction of the wall.</param>
    /// <param name="through">The direction in which the gap leads.</param>
    static bool IsGapInWall(Vector3Int cell, Vector3Int across, Vector3Int through) =>
        IsBetweenWalls(cell, across) && HasRoom(cell + through) && HasRoom(cell - through)
        // The middle of a corridor or of a narrow room is no doorway, but its end is.
        && !(IsBetweenWalls(cell + through, across) && IsBetweenWalls(cell - through, across))
        // Trees and rocks stand close to each other as well.
        && (IsBuilt(cell + across) || IsBuilt(cell - across));

    static bool IsBetweenWalls(Vector3Int cell, Vector3Int across) => IsWall(cell + across) && IsWall(cell - across);

    static bool IsWall(Vector3Int cell) => IsSolid(cell) && IsSolid(cell + Vector3Int.Up);

    static bool HasRoom(Vector3Int cell) => !IsSolid(cell) && !IsSolid(cell + Vector3Int.Up);

    static bool IsBuilt(Vector3Int cell) => WorldEntity.Instance is { } world && (world.Edits.IsPlaced(cell) || world.Edits.IsPlaced(cell + Vector3Int.Up));

    static bool IsSolid(Vector3Int cell) => !BlockUtil.IsOutsideWorld(cell) && LightGeneration.IsCollider(BlockProvider.Get(cell));

    static bool IsReplaceable(Vector3Int cell) => !BlockUtil.IsOutsideWorld(cell) && BlockPlacement.IsReplaceable(BlockProvider.Get(cell));
}
