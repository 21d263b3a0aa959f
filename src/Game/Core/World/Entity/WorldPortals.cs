using System.Collections.Concurrent;

namespace Tamberlyn.Game;

/// <summary>The portal blocks that this peer knows, and where they lead.</summary>
public sealed class WorldPortals(BlockEdits edits)
{
    /// <summary>A portal closer than this to the origin is not a destination.</summary>
    const float minPortalDistance = 16;

    /// <summary>How many portal blocks one search looks at. A hostile world can have millions, and whoever stands in one searches in each frame.</summary>
    const int MaxSearched = 1000;

    /// <summary>From a portal to a player who enters or leaves it, as the other peers see them.</summary>
    const float MaxPortalDistance = 4;

    /// <summary>In seconds. Whoever has gone through a portal may arrive after somebody has removed it.</summary>
    const float MaxPassage = 5;

    // How far from a portal the arrival cell may be.
    const int teleportationHorizontalOffset = 1;
    const int teleportationVerticalOffset = 1;

    /// <summary>Used as a set. Generation workers add to it.</summary>
    public readonly ConcurrentDictionary<Vector3Int, bool> PortalsSet = [];

    readonly Queue<(Vector3Int Cell, float End)> removed = [];

    public bool AddPortal(Vector3Int position) => PortalsSet.TryAdd(position, true);

    public bool RemovePortal(Vector3Int position)
    {
        while (removed.TryPeek(out var oldest) && oldest.End < Time.Now)
            removed.Dequeue();
        removed.Enqueue((position, Time.Now + MaxPassage));
        return PortalsSet.TryRemove(position, out _);
    }

    /// <summary>Picks a random cell with room to stand next to another portal, and to go back. False if there is none.</summary>
    public bool GetRandomSuitablePortal(Vector3Int origin, out Vector3Int position)
    {
        var candidates = new List<Vector3Int>();
        var reach = new Vector3Int(teleportationHorizontalOffset, teleportationVerticalOffset, teleportationHorizontalOffset);
        foreach (var (portal, _) in PortalsSet.Skip(Random.Shared.Next(Math.Max(PortalsSet.Count - MaxSearched, 0) + 1)).Take(MaxSearched))
        {
            if (!IsPortal(portal) || (portal - origin).LengthSquared < minPortalDistance * minPortalDistance)
                continue;
            foreach (var cell in new CellBox(portal - reach, portal + reach))
                if (CanArriveAt(cell) && CanStepBack(cell, portal))
                    candidates.Add(cell);
        }
        position = candidates.Count > 0 ? candidates[Random.Shared.Next(candidates.Count)] : default;
        return candidates.Count > 0;
    }

    /// <summary>Whether a player can have gone through a portal from one position to the other.</summary>
    internal bool ConnectsByPortal(Vector3 from, Vector3 to) => IsNearPortal(from) && IsNearPortal(to);

    bool IsNearPortal(Vector3 position) => PortalsSet.Any(portal => Vector3.Distance(portal.Key, position) <= MaxPortalDistance && IsPortal(portal.Key))
        || removed.Any(portal => Time.Now < portal.End && Vector3.Distance(portal.Cell, position) <= MaxPortalDistance);

    /// <summary>There must be ground and room, and no lava or fire beside or above, which would reach whoever arrives.</summary>
    bool CanArriveAt(Vector3Int cell) =>
        Is(cell, BlockPassability.Passable) && Is(cell + Vector3Int.Up, BlockPassability.Passable) && Is(cell + Vector3Int.Down, BlockPassability.NotPassable)
        && !new CellBox(cell - new Vector3Int(1, 0, 1), cell + new Vector3Int(1, 2, 1)).Any(near => edits.GetExpectedBlock(near) is BlockDataBase.LavaID or BlockDataBase.FireID);

    /// <summary>The portal is right beside the cell, and high enough for a body. Anybody can build portals, also in closed rooms.</summary>
    bool CanStepBack(Vector3Int cell, Vector3Int portal) =>
        ((cell - portal) with { Y = 0 }).LengthSquared == 1 && portal + (cell.Y < portal.Y ? Vector3Int.Down : Vector3Int.Up) is var other && (IsPortal(other) || Is(other, BlockPassability.Passable));

    bool Is(Vector3Int cell, BlockPassability passability) =>
        !BlockUtil.IsOutsideWorld(cell) && !IsPortal(cell) && BlockDataBase.Get(edits.GetExpectedBlock(cell))?.passability == passability;

    /// <summary>Also for a portal that nobody has been near since the world was opened.</summary>
    bool IsPortal(Vector3Int cell) => edits.GetExpectedBlock(cell) == BlockDataBase.PortalID;
}
