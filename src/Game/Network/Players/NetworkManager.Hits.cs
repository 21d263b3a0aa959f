using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// Which hits a peer accepts from another player. The master may send any: it simulates creatures, villagers, projectiles, explosions and the
/// weather. The peer that causes a melee hit decides its damage, so the receiver only checks that the attacker can have dealt it.
/// </summary>
public sealed partial class NetworkManager
{
    /// <summary>Added to the attacker's reach: what a sprinter and a running creature cover while their positions are on the way.</summary>
    const float LagTolerance = 5;

    /// <summary>A creature is hit at its nose or tail, this far from its position.</summary>
    const float MaxBodyRadius = 3;

    /// <summary>For hits by a vehicle or a mount, which are faster than anyone on foot.</summary>
    const float MaxRidingHitDistance = 16;

    /// <summary>Every peer within 32 blocks of a burning agent sends its damage.</summary>
    const float MaxBurningDistance = 48;

    /// <summary>In cells, along each axis.</summary>
    const int MaxTrapOffset = 2;

    /// <summary>Leaves room for a gem, a potion, a power-up and the fall of a mount.</summary>
    const int MaxHitPerWeaponDamage = 3;

    static int MaxHitDamage => MaxHitPerWeaponDamage * ItemDataBase.dataBase.Max(static item => (item as ItemWeaponData)?.hitDamage ?? 0);

    static float MaxHitForce => ItemDataBase.dataBase.Max(static item => (item as ItemWeaponData)?.hitForce ?? 0);

    /// <summary>A guest pushes no harder than the strongest weapon. Explosions, which do, come from the master.</summary>
    public static float LimitForce(CallInfo call, float force) => Math.Clamp(force, 0, call.IsLocal || call.Sender == call.Runner?.MasterPlayer ? Agent.MaxSpeed : MaxHitForce);

    /// <summary>Whether the caller can have hit a creature, villager or bot at the position.</summary>
    public static bool CanHaveHitAgent(CallInfo call, Vector3 position, int damage) => CanHaveHit(call, position, damage) || IsTrapHit(position, damage)
        || damage is >= 0 and <= AgentBurning.MaxDamage && IsSenderNear(call, position, MaxBurningDistance);

    /// <summary>Whether the caller can have hit the player, or may kill them by a console command. A guest's attack can't use another name.</summary>
    public static bool CanHaveHitPlayer(CallInfo call, PlayerEntity victim, string attackerName, int damage, bool isIgnoreArmor, PlayerEntity.DamagerSource damagerSource)
    {
        if (call.IsLocal || call.Sender == victim.GetPlayer() || call.Sender == call.Runner?.MasterPlayer)
            return true;
        if (isIgnoreArmor)
            return IsSenderNamed(call, attackerName) && MayRun(call, "kill");
        return WorldEntity.Instance is { modeData.noPvP: false } && !victim.IsInsideAdventureArea && damagerSource switch
        {
            PlayerEntity.DamagerSource.Player => IsSenderNamed(call, attackerName) && CanHaveHit(call, victim.Transform.Position, damage),
            PlayerEntity.DamagerSource.Trap => attackerName == MechanismsSystem.TrapName && IsTrapHit(victim.Transform.Position, damage),
            _ => false,
        };
    }

    /// <summary>Whether the caller can have hit or pushed something at the position, by a melee attack or with a vehicle.</summary>
    public static bool CanHaveHit(CallInfo call, Vector3 position, int damage = 0) =>
        call.IsLocal || call.Sender == call.Runner?.MasterPlayer || damage >= 0 && damage <= MaxHitDamage
        && PlayerEntity.GetPlayerByRef(call.Sender) is { } attacker && Vector3.Distance(attacker.Transform.Position, position) <= GetMaxHitDistance(attacker);

    static float GetMaxHitDistance(PlayerEntity attacker) =>
        attacker.IsInVehicle || attacker.IsMounted ? MaxRidingHitDistance : attacker.VisibleReach + MaxBodyRadius + LagTolerance;

    /// <summary>Wires can set off a spike trap from any distance. The victim may have moved on before the hit arrives.</summary>
    static bool IsTrapHit(Vector3 victim, int damage)
    {
        if (damage < 0 || damage > BlockDataBase.Instance.spikeTrap.spikeTrapData?.damage)
            return false;
        var center = Vector3Int.CellOf(victim);
        foreach (var cell in new CellBox(center - Vector3Int.One * MaxTrapOffset, center + new Vector3Int(MaxTrapOffset, 1, MaxTrapOffset)))
            if (BlockProvider.Get(cell) == BlockDataBase.SpikeTrapID)
                return true;
        return false;
    }
}
