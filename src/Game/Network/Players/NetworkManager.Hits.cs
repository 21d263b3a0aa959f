using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Which hits a peer accepts from another player. Whoever simulates a body decides what happens to it: the master for creatures, villagers and
/// bots, each peer for its own player. So a guest sends only its own attacks, which are no harder and no faster than what it holds allows.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>Added to the attacker's reach: what a sprinter and a running creature cover while their positions are on the way.</summary>
    const float LagTolerance = 5;

    /// <summary>A creature is hit at its nose or tail, this far from its position.</summary>
    const float MaxBodyRadius = 3;

    /// <summary>For hits from a mount, which is faster than anyone on foot.</summary>
    const float MaxRidingHitDistance = 16;

    /// <summary>Of a power-up.</summary>
    const float MaxDamageFactor = 1.5f;

    /// <summary>A guest pushes no harder than its weapon. Explosions, which do, come from the master.</summary>
    public static float LimitForce(CallInfo call, float force) =>
        Math.Clamp(force, 0, IsFromMaster(call) ? Agent.MaxSpeed : PlayerEntity.GetPlayerByRef(call.Sender) is { } attacker ? attacker.GetHitForce(attacker.hand.Data) : 0);

    /// <summary>Whether the caller can have hit the player, or may kill them by a console command. A guest's attack can't use another name.</summary>
    public static bool CanHaveHitPlayer(CallInfo call, PlayerEntity victim, string attackerName, int damage, bool isIgnoreArmor, PlayerEntity.DamagerSource damagerSource)
    {
        if (IsFromMaster(call) || call.Sender == victim.GetPlayer())
            return true;
        if (isIgnoreArmor)
            return IsSenderNamed(call, attackerName) && MayRun(call, "kill");
        return WorldEntity.Instance is { modeData.noPvP: false } && !victim.IsInsideAdventureArea && damagerSource == PlayerEntity.DamagerSource.Player
            && IsSenderNamed(call, attackerName) && FindActor(call.Sender) is { } attacker && CanHit(attacker, victim.Transform.Position, damage, bodyRadius: 0)
            // The others get the health from the victim's peer.
            && (!victim.IsMine || CanAttackAgain(attacker));
    }

    /// <summary>Whether the caller can have hit a creature, villager or bot at the position. Call it once for each hit.</summary>
    public static bool CanHaveHitAgent(CallInfo call, Vector3 position, int damage) => IsFromMaster(call)
        || FindActor(call.Sender) is { } attacker && CanHit(attacker, position, damage, MaxBodyRadius)
            && CanAttackAgain(attacker, maxVictims: attacker.hand.Data is ItemWeaponData { hitRadius: > 0 } ? 10 : 1);

    static bool CanHit(PlayerEntity attacker, Vector3 position, int damage, float bodyRadius) =>
        attacker.CanHit(position, attacker.IsMounted ? MaxRidingHitDistance : attacker.VisibleReach + bodyRadius + LagTolerance)
        && damage <= MaxDamageFactor * (((attacker.hand.Data as ItemWeaponData)?.hitDamage ?? attacker.configData.baseDamage) + GetMaxDamageBonus(attacker));

    /// <summary>Whether the caller can have shot from the position like this.</summary>
    static bool CanHaveShot(CallInfo call, Vector3 position, float speed, int damage, ItemWeaponData ammo, float force) =>
        FindActor(call.Sender) is { hand.Data: ItemRangedData weapon } shooter && shooter.CanReach(position, MaxShotDistance)
        && weapon.ammo.Contains(ammo) && speed <= weapon.firePower && force <= weapon.hitForce
        // A gem counts twice.
        && damage <= weapon.hitDamage + ammo.hitDamage + 2 * GetMaxDamageBonus(shooter) && CanAttackAgain(shooter);

    /// <summary>What a gem in the weapon and a potion can add.</summary>
    static int GetMaxDamageBonus(PlayerEntity attacker) => (attacker.hand.IsEnchanted ? CraftDataBase.Instance.MaxEnchantment : 0)
        + (int)ItemDataBase.dataBase.Max(static item => item is ItemPotionData { potionType: ItemPotionData.PotionType.Power } potion ? potion.effectValue : 0);

    /// <summary>Whether the weapon can be ready. In creative play each click is an attack.</summary>
    static bool CanAttackAgain(PlayerEntity attacker, int maxVictims = 1) =>
        attacker.IsCreativePlay || Instance!.GetPeer(attacker.GetPlayer()).Attacks.TryTake((int)(1000 * PlayerEntity.GetHitDelay(attacker.hand.Data)) / maxVictims);

    static bool IsFromMaster(CallInfo call) => call.IsLocal || call.Sender == call.Runner?.MasterPlayer;
}
