/*
 * Runs feeding on all peers in the same order, so that they agree on who tamed a creature first.
 * LocalPlayer queues the offered food and sends RPC_TameCreature; the handler takes that food back
 * out, then refunds it or heals or tames the creature.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Pets and taming.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>In blocks. Generous, because both may be moving.</summary>
    const float MaxTameDistance = 16;

    /// <summary>The share of a pet's health that one piece of food restores.</summary>
    const float HealedShare = 0.25f;

    internal readonly PlayerPets pets = new();

    public Dictionary<string, CreatureEntity> PetList => pets.PetList;

    /// <summary>
    /// Overwrites an entry without despawning the old pet, unlike RemovePet.
    /// </summary>
    public void AddPet(string key, CreatureEntity pet) => PetList[key] = pet;

    public void RemovePet(string key) => pets.Remove(key);

    /// <summary>Feeds a creature: tames a wild one, heals the player's own.</summary>
    [RemoteCall(To.AllInOrder, From = From.Owner, Rate = Rate.Action)]
    internal partial void RPC_TameCreature(CreatureEntity? entity);

    void OnRPC_TameCreature(CreatureEntity? entity, CallInfo call)
    {
        // Taken before any check: each call must use up one queue entry, or later refunds would
        // return the wrong food.
        var food = Local?.TakeOfferedFood();
        if (entity.OrNull()?.creature is not { CreatureData: { canBeTamed: true } data } creature || !creature.AcceptsFoodFrom(this)
            || !CanHit(creature.Position, MaxTameDistance))
        {
            if (!IsCreativePlay)
                Local?.Actions.GiveBack(food);
            return;
        }
        // Tested before taming changes the owner. With 40 maximum health, one piece heals 10.
        if (creature.CanBeHealedBy(this))
            entity!.Heal(creature.MaxHealth * HealedShare);
        if (creature.CanBeTamedBy(this))
        {
            creature.SetOwner(this);
            // Each peer runs this handler, so only the master sends the new state.
            if (Runner!.IsMaster)
                entity!.SendToAll();
            if (IsMine && data.canBeMounted && !Keys.Instance.touchControls)
                PlayerInterface.Notify(static texts => string.Format(texts.rideHint, Keys.Instance.mount.DisplayName));
        }
        var position = creature.Position + Vector3.Transform(data.EffectPositionOffset, entity!.Transform.Rotation);
        if (EffectTemplates.Spawn(PlayerParticles.TamedPath, position) is not { } effect)
            return;
        effect.Transform.SetParent(entity.Transform);
        effect.Transform.LocalScale *= data.EffectSizeModifier;
    }
}
