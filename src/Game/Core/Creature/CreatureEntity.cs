/*
 * Carries requests about a creature to the peer that decides them, and ties a pet to its owner. A
 * pet request goes to the master, which checks it and spawns the object with the sender as owner;
 * Spawned then links the creature to that player. Damage goes to the state authority, which lowers
 * the health and despawns the object.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The networked scene object of an active creature. The master spawns it.</summary>
public sealed partial class CreatureEntity : NetworkBehaviour
{
    const float MaxPetSpawnDistance = 32;

    public Creature creature = new();

    /// <summary>Asks the master for a pet that belongs to the local player.</summary>
    public static void SpawnPetLPC(int id, Vector3Int cell) => RPC_SpawnPet(NetworkManager.Instance?.Runner, id, cell);

    public void TakeDamageLPC(int damage) => RPC_TakeDamage(damage);

    public void DespawnLPC() => NetworkManager.RequestDestroyEvent(Object!, isSendToOwner: false);

    /// <summary>A pet's input authority is its owner.</summary>
    protected override void Spawned()
    {
        creature.Position = Transform.Position;
        if (creature.CreatureData is not { } data || PlayerEntity.GetPlayerByRef(Object!.InputAuthority) is not { } owner)
            return;
        // Must come before SetOwner, which reads it.
        creature.stats.isPet = true;
        creature.SetOwner(owner);
        owner.AddPet(data.Name, this);
    }

    protected override void Despawned()
    {
        // The rider must get off before the mount is gone.
        if (creature.usedAsMount)
            creature.masterPlayer.OrNull()?.Dismount();
    }

    [RemoteCall(To.Master, From = From.Anyone)]
    private static partial void RPC_SpawnPet(Runner? runner, int id, Vector3Int cell);

    [RemoteCall(To.StateAuthority, From = From.Anyone)]
    private partial void RPC_TakeDamage(int damage);

    static void OnRPC_SpawnPet(int id, Vector3Int cell, CallInfo call)
    {
        // Any peer can send this, so the id must belong to a pet item, the template must load, and
        // the sender needs a player within range of the cell. Otherwise the request is dropped
        // without an answer.
        if (GameDataBase.Instance.petsItemDataList.Find(pet => pet.creature?.id == id)?.creature is not { } data || Assets.Load<Template>(data.TemplatePath) is null
            || PlayerEntity.GetPlayerByRef(call.Sender) is not { } owner || Vector3.Distance(owner.Transform.Position, cell) > MaxPetSpawnDistance)
            return;
        // The owner's earlier pet of that name goes first, so the new one takes its place.
        owner.RemovePet(data.Name);
        NetworkManager.SpawnObject<CreatureEntity>(data.TemplatePath, cell, Quaternion.Identity, owner: call.Sender);
    }

    void OnRPC_TakeDamage(int damage)
    {
        // Zero or negative damage is ignored, so it cannot heal. A hit of 5 at 5 health leaves 0
        // and despawns it.
        if (damage > 0 && (creature.stats.health -= damage) <= 0)
            Runner!.Despawn(Object);
    }
}
