using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

/// <summary>
/// Melee attacks. The attacker computes the damage and sends it through the victim's damage call. The other peers ignore a hit with more than
/// <see cref="NetworkManager.CanHaveHitPlayer"/> and <see cref="NetworkManager.CanHaveHitAgent"/> allow.
/// </summary>
public sealed partial class PlayerActions
{
    const float autoAttackDelay = 0.3f;

    readonly Collider[] overlapCache = new Collider[64];
    float autoAttackTimer;

    /// <summary>Multiplies block damage. Power-ups set it, like the next two.</summary>
    public float MiningCoefficient { get; set; } = 1;

    public float DamageCoefficient { get; set; } = 1;

    /// <summary>The share of dealt damage that heals the player.</summary>
    public float VampirismCoefficient { get; set; }

    /// <summary>Enchantment counts double on tools.</summary>
    static int GetEnchantmentEffect(Slot? slot) => slot is SlotItem item ? item.enchantment * (item.baseData is ItemData { type: ItemType.Tool } ? 2 : 1) : 0;

    /// <summary>The damage of one attack. Every call also heals the player by the vampirism share.</summary>
    int GetDamageWeapon()
    {
        var weaponDamage = player.HandData is ItemWeaponData weapon ? weapon.hitDamage + GetEnchantmentEffect(player.HandSlot) : Entity.configData.baseDamage;
        var damage = (int)(DamageCoefficient * (weaponDamage + player.GetEffectValue(ItemPotionData.PotionType.Power)));
        if (VampirismCoefficient != 0)
            player.HealPlayerLPC((int)(VampirismCoefficient * damage));
        return damage;
    }

    /// <summary>The radius of an area attack; 0 for a single target.</summary>
    float GetHitRadius() => player.HandData is ItemWeaponData weapon ? weapon.hitRadius : 0;

    /// <summary>Attacks the entity that was hit, or swings at nothing. Never damages blocks.</summary>
    public void HitEntity(HitInfo hitInfo)
    {
        if (Time.Now <= _lastHit || hitInfo.isUseOnly)
            return;
        if (!hitInfo.isHitEntity)
            Entity.Audio_Attack();
        else if (TryLockInteraction(Interaction.Fighting))
            ActionHitEntity(hitInfo);
        AnimateHitWithCd();
    }

    /// <summary>Returns whether it struck anyone.</summary>
    bool ActionHitEntity(HitInfo hitInfo)
    {
        var isStruck = false;
        if (GetHitRadius() is > 0 and var radius)
        {
            var count = Physics.OverlapSphere(hitInfo.hit.Point, radius, overlapCache);
            var aimedAt = hitInfo.isHitEntity ? FindTarget(hitInfo.hit.Collider) : null;
            // Copied first, because a kill removes colliders and an entity may have several.
            foreach (var target in overlapCache.Take(count).Select(FindTarget).Distinct().ToArray())
                if (target == aimedAt || target is not CreatureEntity { creature: var creature } || !creature.IsOwnedBy(Entity))
                    isStruck |= AttackSingleEntity(target);
        }
        else
            isStruck = AttackSingleEntity(FindTarget(hitInfo.hit.Collider));
        if (!WorldEntity.IsInsideAdventureAreaClient(Vector3.Round(hitInfo.hit.Point, MidpointRounding.ToNegativeInfinity)))
            TryDamageItemInHand(hitInfo);
        return isStruck;
    }

    bool AttackSingleEntity(Component? target)
    {
        if (!target.Exists() || target is VehicleEntity)
            return false;
        var offset = target.Transform.Position - Entity.Transform.Position;
        var direction = (MathF.Atan2(offset.X, offset.Z) * Angles.ToDegrees + 360) % 360;
        var (damage, force) = (GetDamageWeapon(), Entity.GetHitForce(player.HandData));
        switch (target)
        {
            case PlayerEntity victim:
                var wasAlive = victim.stateData.health > 0;
                victim.TakeDamagePlayerLPC(Entity.Nickname, WorldEntity.Instance is { modeData.noPvP: true } ? 0 : damage, direction, force, damagerSource: DamagerSource.Player);
                if (wasAlive && victim.stateData.health < 1)
                    player.AddExpirience(victim.GetExpirienceForKill());
                break;
            case AgentEntity agent:
                // The master grants the experience for a kill.
                agent.TakeDamageForceLPC(damage, direction, force);
                break;
            case BotController bot:
                bot.TakeDamageForceCharacterLPC(damage, direction, force, true);
                break;
        }
        Entity.Audio_Attack();
        return true;
    }

    /// <summary>With the setting on, attacks dangerous entities under the crosshair without any input.</summary>
    internal void UpdateAutoAttack()
    {
        if (!SettingsManager.AutoAttackCache || autoAttackTimer >= Time.Now || !player.inputEnable || Entity.stateData.IsDead || Camera.Main is not { } view)
            return;
        autoAttackTimer = Time.Now + autoAttackDelay;
        var hitInfo = GetHitInfo(view.CenterRay);
        if (hitInfo.isHitEntity && IsAutoAttackTarget(FindTarget(hitInfo.hit.Collider)))
            HitEntity(hitInfo);
    }

    /// <summary>Spares a creature that the food in hand would tame.</summary>
    bool IsAutoAttackTarget(Component? target)
    {
        var isDangerous = target is CreatureEntity { creature: var creature } && creature.IsDangerous()
            && !(player.HandData is ItemFoodData food && creature.CreatureData.CanBeTamedWith(food));
        // Aiming at a trader to trade must not start a fight.
        return isDangerous || target is CharacterEntity { character: var villager } && villager.IsDangerous()
            && (villager.data.tradeDatabase is null || villager.visualState == CharacterState.Mad);
    }
}
