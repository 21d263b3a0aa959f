using System.Diagnostics.CodeAnalysis;

namespace Tamberlyn.Game;

/// <summary>Melee attacks. The attacker computes the damage and sends it through the victim's damage call.</summary>
public sealed partial class PlayerEntity
{
    public static bool TryGetCreature(SceneObject? target, [NotNullWhen(true)] out CreatureEntity? creature) => TryGetEntity(target, out creature);

    public static bool TryGetCharacter(SceneObject? target, [NotNullWhen(true)] out CharacterEntity? character) => TryGetEntity(target, out character);

    /// <summary>Only the object itself is searched, because a mount is a child of its rider.</summary>
    public static bool TryGetPlayer(SceneObject? target, [NotNullWhen(true)] out PlayerEntity? player) => (player = target.OrNull()?.Get<PlayerEntity>()) is not null;

    /// <summary>Enchantment counts double on tools.</summary>
    public static int GetEnchantmentEffect(Slot? slot) => slot is SlotItem item ? item.enchantment * (item.baseData is ItemData { type: ItemType.Tool } ? 2 : 1) : 0;

    public float GetHitForce() => HandData is ItemWeaponData weapon ? weapon.hitForce : configData.defaultKickForce;

    /// <summary>The damage of one attack. Every call also heals the player by the vampirism share.</summary>
    public int GetDamageWeapon()
    {
        var weaponDamage = HandData is ItemWeaponData weapon ? weapon.hitDamage + GetEnchantmentEffect(HandSlot) : configData.baseDamage;
        var damage = (int)(DamageCoefficient * (weaponDamage + GetEffectValue(ItemPotionData.PotionType.Power)));
        if (VampirismCoefficient != 0)
            HealPlayerLPC((int)(VampirismCoefficient * damage));
        return damage;
    }

    static bool TryGetEntity<T>(SceneObject? target, [NotNullWhen(true)] out T? entity) where T : Component => (entity = target.OrNull()?.GetInParents<T>()) is not null;

    /// <summary>Set by power-ups.</summary>
    public float MiningCoefficient { get; set; } = 1;

    public float DamageCoefficient { get; set; } = 1;

    /// <summary>The share of dealt damage that heals the player.</summary>
    public float VampirismCoefficient { get; set; }
}
