using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Pets and taming.</summary>
public sealed partial class PlayerEntity
{
    const int PetSpawnRadius = 3;

    /// <summary>At most one pet per kind, keyed by the creature's title. An entry may outlive its creature.</summary>
    public Dictionary<string, CreatureEntity> PetList => field ??= [];

    public bool HavePet(string key) => PetList.ContainsKey(key);

    public void AddPet(string key, CreatureEntity pet) => PetList[key] = pet;

    /// <summary>Also despawns the pet.</summary>
    public void RemovePet(string key)
    {
        if (PetList.Remove(key, out var pet) && pet.Exists())
            pet.DespawnLPC();
    }

    /// <summary>Spawns a pet beside the player. It replaces the previous one of its kind, unless that is being ridden.</summary>
    public void SpawnPet(int id, string key)
    {
        if (PetList.GetValueOrDefault(key).OrNull() is { creature.usedAsMount: true })
            return;
        RemovePet(key);
        CreatureEntity.SpawnPetLPC(id, GetSpawnPosition(Round(Transform.Position)));
    }

    public void TameCreatureLPC(CreatureEntity creature)
    {
        if (NetworkManager.IsReadyForRPC(this))
            RPC_TameCreature(creature);
    }

    /// <summary>A nearby cell whose ground is at about the origin's height, or else the origin.</summary>
    static Vector3Int GetSpawnPosition(Vector3Int origin)
    {
        for (var dx = -PetSpawnRadius; dx <= PetSpawnRadius; dx++)
            for (var dz = -PetSpawnRadius; dz <= PetSpawnRadius; dz++)
                if (dx * dx + dz * dz is >= 1 and <= PetSpawnRadius * PetSpawnRadius && origin + new Vector3Int(dx, 1, dz) is var cell && Math.Abs(GetHeightAt(cell) - origin.Y) <= 1)
                    return cell;
        return origin;
    }

    /// <summary>The Y of the highest solid block at most two cells above the point; 0 if there is none.</summary>
    static int GetHeightAt(Vector3Int point)
    {
        for (var y = point.Y + 2; y >= 1; y--)
            if (IsSolid(point with { Y = y }))
                return y;
        return 0;
    }

    [RemoteCall(To.All, From = From.Owner)]
    private partial void RPC_TameCreature(CreatureEntity? entity);

    void OnRPC_TameCreature(CreatureEntity? entity)
    {
        if (entity.OrNull()?.creature is not { isDead: false, creatureStats.isTamed: false, CreatureData: { canBeTamed: true } data } creature)
            return;
        creature.SetOwner(this);
        var position = creature.Position + Vector3.Transform(data.EffectPositionOffset, entity!.Transform.Rotation);
        if (EffectTemplates.Spawn(PlayerParticles.TamedPath, position) is not { } effect)
            return;
        effect.Transform.SetParent(entity.Transform);
        effect.Transform.LocalScale *= data.EffectSizeModifier;
    }
}
