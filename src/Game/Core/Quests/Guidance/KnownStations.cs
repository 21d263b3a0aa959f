namespace Tamberlyn.Game;

/// <summary>Remembers crafting stations, so that the guidance leads back to one that is out of reach of the block search.</summary>
sealed class KnownStations
{
    /// <summary>Beyond this distance, in blocks, it is quicker to make a new station than to walk back.</summary>
    const int MaxStationDistance = 128;

    /// <summary>Stations that the search has found in this session, such as those of a village. The world itself knows those that players have placed.</summary>
    readonly HashSet<Vector3Int> found = [];

    public static bool IsStation(int blockId) => BlockDataBase.Get(blockId) is { } block && QuestSystem.Hub?.HasStationMenu(block) == true;

    public void Add(Vector3Int cell) => found.Add(cell);

    public Vector3Int? FindClosest(int[] ids, Vector3Int center)
    {
        if (!Array.Exists(ids, IsStation) || WorldEntity.Instance is not { } world)
            return null;
        var (closest, minDistance) = (default(Vector3Int?), MaxStationDistance * MaxStationDistance + 1);
        foreach (var cell in world.Edits.FindChangedCells(ids).Concat(found.Where(cell => ids.Contains(world.Edits.GetExpectedBlock(cell)))))
            if ((cell - center).LengthSquared is var distance && distance < minDistance)
                (closest, minDistance) = (cell, distance);
        return closest;
    }
}
