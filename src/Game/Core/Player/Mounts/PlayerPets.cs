namespace Tamberlyn.Game;

/// <summary>A player's pets, at most one per kind.</summary>
public sealed class PlayerPets
{
    const int PetSpawnRadius = 3;

    /// <summary>A new pet stands about this many blocks before its owner's eyes.</summary>
    const float PetDistance = 2;

    /// <summary>Keyed by the creature's title. An entry may outlive its creature.</summary>
    public Dictionary<string, CreatureEntity> PetList { get; } = [];

    /// <summary>Also despawns the pet.</summary>
    public void Remove(string key)
    {
        if (PetList.Remove(key, out var pet) && pet.Exists())
            pet.DespawnLPC();
    }

    /// <summary>Called on the master when the owner leaves. Nobody could drive pets away there, and those of all visitors would add up.</summary>
    internal void LeaveAdventureArea()
    {
        foreach (var (key, pet) in PetList.ToArray())
            if (pet.Exists() && WorldEntity.IsInsideAdventureArea(pet.creature.Position))
                Remove(key);
    }

    /// <summary>Spawns a pet where its owner sees it. It replaces the previous one of its kind, unless that is being ridden.</summary>
    public void Spawn(int id, string key, Vector3Int owner, Vector3 facing)
    {
        if (PetList.GetValueOrDefault(key).OrNull() is { creature.usedAsMount: true })
            return;
        Remove(key);
        CreatureEntity.SpawnPetLPC(id, GetSpawnPosition(owner, owner + facing * PetDistance));
    }

    /// <summary>A dry cell to stand in beside the owner's; null if there is none, as over water.</summary>
    /// <param name="isSuitable">What else the cell must fulfil.</param>
    public static Vector3Int? FindGroundBeside(Vector3Int owner, Predicate<Vector3Int>? isSuitable = null)
    {
        foreach (var cell in CellBox.Around(owner - new Vector3Int(PetSpawnRadius, 1, PetSpawnRadius), owner + new Vector3Int(PetSpawnRadius, 1, PetSpawnRadius)))
            if ((cell.X, cell.Z) != (owner.X, owner.Z) && BodyPlacement.CanStandIn(cell) && isSuitable?.Invoke(cell) != false)
                return cell;
        return null;
    }

    /// <summary>Of the nearby cells whose ground is at about the origin's height, the closest to the preferred position; or else the origin.</summary>
    static Vector3Int GetSpawnPosition(Vector3Int origin, Vector3 preferred)
    {
        var (nearest, minDistance) = (origin, float.MaxValue);
        for (var dx = -PetSpawnRadius; dx <= PetSpawnRadius; dx++)
            for (var dz = -PetSpawnRadius; dz <= PetSpawnRadius; dz++)
            {
                var cell = origin + new Vector3Int(dx, 1, dz);
                var distance = Vector3.DistanceSquared(cell, preferred);
                if (dx * dx + dz * dz is >= 1 and <= PetSpawnRadius * PetSpawnRadius && distance < minDistance && Math.Abs(GetHeightAt(cell) - origin.Y) <= 1)
                    (nearest, minDistance) = (cell, distance);
            }
        return nearest;
    }

    /// <summary>The Y of the highest solid block at most two cells above the point; 0 if there is none.</summary>
    static int GetHeightAt(Vector3Int point)
    {
        for (var y = point.Y + 2; y >= 1; y--)
            if (PlayerEntity.IsSolid(point with { Y = y }))
                return y;
        return 0;
    }
}
