namespace Tamberlyn.Game;

/// <summary>Remembers crafting stations, so that the guidance leads back to one that is out of reach of the block search.</summary>
public sealed partial class QuestSystem
{
    /// <summary>Beyond this distance, in blocks, it is quicker to make a new station than to walk back.</summary>
    const int MaxStationDistance = 128;

    /// <summary>Stations that the search has found in this session, such as those of a village. The world itself knows those that players have placed.</summary>
    readonly HashSet<Vector3Int> knownStations = [];

    static bool IsStation(int blockId) => BlockDataBase.Get(blockId) is { } block && Hub?.HasStationMenu(block) == true;

    Vector3Int? FindKnownStation(int[] ids, Vector3Int center)
    {
        if (!Array.Exists(ids, IsStation) || WorldEntity.Instance is not { } world)
            return null;
        var (closest, minDistance) = (default(Vector3Int?), MaxStationDistance * MaxStationDistance + 1);
        foreach (var cell in world.FindChangedCells(ids).Concat(knownStations.Where(cell => ids.Contains(world.GetExpectedBlock(cell)))))
            if (GetDistanceSquared(cell, center) is var distance && distance < minDistance)
                (closest, minDistance) = (cell, distance);
        return closest;
    }
}
