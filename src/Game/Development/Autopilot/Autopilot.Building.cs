using System.Collections;
using static Tamberlyn.Game.DriveArguments;

namespace Tamberlyn.Game;

/// <summary>Building a small hut, and going in and out through doors.</summary>
sealed partial class Autopilot
{
    /// <summary>From the middle of the room to its corners, and to the walls.</summary>
    const int RoomRadius = 1, WallRadius = RoomRadius + 1;
    const int WallHeight = 2;
    const int SiteSearchRadius = 14;
    const int SiteSearchHeight = 4;

    /// <summary>How far a doorway or door may be, in blocks.</summary>
    const int DoorSearchRadius = 64;

    /// <summary>The doorway is in the middle of the front wall, and the step from which the roof is laid stands behind the back wall.</summary>
    static readonly Vector3Int doorway = new(0, 0, -WallRadius), step = new(0, 0, WallRadius + 1);

    /// <summary>Builds a closed hut with a room of 3 x 3 blocks and a doorway, on the most level ground near the player.</summary>
    /// <param name="kinds">What to build with. The first ones are used up first.</param>
    public IEnumerator BuildHut(IReadOnlyList<BaseData> kinds)
    {
        var (walls, roof) = (GetWalls().ToArray(), GetSquare(WallHeight).OrderByDescending(static cell => (cell - step).LengthSquared).ToArray());
        var needed = walls.Length + roof.Length + 1;
        while (Count(kinds) < needed)
            yield return Craft([.. kinds.Where(static kind => !IsNatural(kind))], needed - Count(kinds));
        var center = FindSite();
        foreach (var offset in Enumerable.Range(0, WallHeight + 1).Reverse().SelectMany(static y => GetSquare(y)).Where(offset => BlockUtil.IsNotAir(BlockProvider.Get(center + offset))))
            yield return Remove(center + offset);
        foreach (var offset in walls)
            yield return PlaceAt(kinds, center + offset);
        yield return PlaceAt(kinds, center + step);
        foreach (var offset in roof)
            yield return PlaceAt(kinds, center + offset);
        yield return Remove(center + step);
    }

    /// <summary>Goes through the nearest door into the room behind it, and closes the door.</summary>
    public IEnumerator GoInside()
    {
        var door = FindNear(DoorSearchRadius, static cell => IsDoor(cell) && IsDoor(cell + Vector3Int.Up) && IsEntrance(cell))
            ?? throw new DriveException($"there is no house near {PlayerCell}");
        var inside = door + sides.First(side => side.Y == 0 && IsRoofed(door + side));
        var room = inside + inside - door;
        yield return WalkTo(Terrain.IsFree(room) ? room : inside);
        if (Terrain.IsOpenDoor(door))
            yield return ToggleDoor(door);
    }

    IEnumerator ToggleDoor(Vector3Int cell)
    {
        const int MaxClicks = 5;
        var isOpen = Terrain.IsOpenDoor(cell);
        // Somebody may stand in it for a while.
        for (var click = 1; click <= MaxClicks && Terrain.IsOpenDoor(cell) == isOpen; click++)
        {
            yield return UseAt(cell);
            yield return WaitUntil(() => Terrain.IsOpenDoor(cell) != isOpen, 2, click == MaxClicks ? $"the door at {cell} did not move" : null);
        }
    }

    static bool IsDoor(Vector3Int cell) => BlockProvider.Get(cell) == BlockDataBase.DoorID;

    static bool IsEntrance(Vector3Int cell) => sides.Any(side => side.Y == 0 && IsRoofed(cell + side));

    static bool IsRoofed(Vector3Int cell) => Terrain.IsFree(cell) && Terrain.IsFree(cell + Vector3Int.Up) && Terrain.IsBuilt(cell + Vector3Int.Up * 2);

    /// <summary>The nearest cell for which the condition holds.</summary>
    static Vector3Int? FindNear(int radius, Func<Vector3Int, bool> condition)
    {
        var center = PlayerCell;
        return GetSquare(0, radius).OrderBy(static offset => offset.LengthSquared)
            .SelectMany(offset => Enumerable.Range(-SiteSearchHeight * 2, SiteSearchHeight * 4 + 1).Select(y => center + offset + Vector3Int.Up * y))
            .Where(static cell => !BlockUtil.IsOutsideWorld(cell)).Select(static cell => (Vector3Int?)cell).FirstOrDefault(cell => condition(cell!.Value));
    }

    static IEnumerable<Vector3Int> GetSquare(int y, int radius = WallRadius) =>
        from x in Enumerable.Range(-radius, 2 * radius + 1) from z in Enumerable.Range(-radius, 2 * radius + 1) select new Vector3Int(x, y, z);

    static IEnumerable<Vector3Int> GetWalls() => Enumerable.Range(0, WallHeight).SelectMany(static y => GetSquare(y))
        .Where(static cell => Math.Max(Math.Abs(cell.X), Math.Abs(cell.Z)) == WallRadius && cell with { Y = 0 } != doorway);

    /// <summary>The middle of the place where the least has to be cleared away.</summary>
    static Vector3Int FindSite()
    {
        var center = PlayerCell;
        var sites = from offset in GetSquare(0, SiteSearchRadius)
                    from y in Enumerable.Range(-SiteSearchHeight, 2 * SiteSearchHeight + 1)
                    let site = center + offset + Vector3Int.Up * y
                    let effort = GetSiteEffort(site)
                    where float.IsFinite(effort)
                    select (Site: site, Effort: effort + 0.3f * MathF.Sqrt(offset.LengthSquared));
        return sites.ToArray() is { Length: > 0 } found ? found.MinBy(static entry => entry.Effort).Site : throw new DriveException($"there is no place for a hut near {center}");
    }

    static float GetSiteEffort(Vector3Int site)
    {
        var effort = 0f;
        // The ground before the door and behind the house counts too.
        foreach (var offset in GetSquare(0, WallRadius + 1))
        {
            if (!Terrain.CarriesPlayer(site + offset + Vector3Int.Down))
                return float.PositiveInfinity;
            for (var y = 0; y <= WallHeight; y++)
                if (!Terrain.IsFree(site + offset + Vector3Int.Up * y))
                    effort += GetDigSeconds(site + offset + Vector3Int.Up * y);
            if (!float.IsFinite(effort))
                return effort;
        }
        return effort;
    }

    IEnumerator Remove(Vector3Int cell)
    {
        yield return WalkTo(feet => CanMineFrom(feet, cell), [cell], $"{Terrain.GetBlock(cell)?.Name} at {cell}");
        yield return Break(cell);
    }

    IEnumerator PlaceAt(IReadOnlyList<BaseData> kinds, Vector3Int cell) =>
        PlaceAt(kinds.FirstOrDefault(static kind => Count(kind) > 0) ?? throw new DriveException($"the player has no {kinds[^1].Name} left"), cell);
}
