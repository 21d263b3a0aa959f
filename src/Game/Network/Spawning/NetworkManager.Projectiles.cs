using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Requests for projectiles.</summary>
public sealed partial class NetworkManager
{
    /// <summary>How far from its player a client may start a projectile, in blocks.</summary>
    const float MaxShotDistance = 16;
    const float MaxTrapDistance = 256;

    /// <summary>The slowest shot has 18. The flight divides by the speed.</summary>
    const float MinProjectileSpeed = 10;
    const float MaxProjectileSpeed = 200;
    const float MaxProjectileForce = 100;

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent)]
    public static partial void RPC_ServerSpawnProjectile(Runner? runner, Vector3 position, Quaternion rotation, [InRange(MinProjectileSpeed, MaxProjectileSpeed)] float speed, int damage, int ammoId, [InRange(0, MaxProjectileForce)] float force,
        [InRange(-1, ushort.MaxValue)] int durability, int enchantment, bool hideOnImpact, bool hasOwner);

    /// <summary>Whether the sender can have triggered a trap there. The trap can be at the end of a long wire.</summary>
    internal static bool AllowsDevice(CallInfo call, Vector3 position) => call.IsLocal || IsSenderNear(call, position, MaxTrapDistance) && AllowsEffect(call);

    static void OnRPC_ServerSpawnProjectile(Vector3 position, Quaternion rotation, float speed, int damage, int ammoId, float force,
        int durability, int enchantment, bool hideOnImpact, bool hasOwner, CallInfo call)
    {
        if (ItemDataBase.Get(ammoId) is not ItemWeaponData ammo
            || !(IsFromMaster(call) || (hasOwner ? CanHaveShot(call, position, speed, damage, ammo, force) : AllowsDevice(call, position))))
            return;
        if (hasOwner)
            Spawn();
        else
            // The trap may have been placed just before.
            RunInWorldOrder(call, () =>
            {
                if (IsTrapShot(position, speed, damage, ammoId, force))
                    Spawn();
            });

        void Spawn() => SpawnObject<ProjectileEntity>(ProjectileEntity.Path, position, rotation, spawned =>
        {
            var projectile = spawned.Get<ProjectileEntity>()!;
            (projectile.Position, projectile.Rotation, projectile.Speed, projectile.Damage, projectile.Force) = (position, rotation, speed, damage, force);
            (projectile.AmmoId, projectile.Durability, projectile.Enchantment) = (ammoId, durability, enchantment);
            (projectile.HideOnImpact, projectile.HasOwner) = (hideOnImpact, hasOwner);
        }, call.Sender);
    }

    /// <summary>Whether an arrow trap beside the position shoots like this. Otherwise a shot without a shooter could hit anybody from afar.</summary>
    static bool IsTrapShot(Vector3 position, float speed, int damage, int ammoId, float force)
    {
        if (BlockDataBase.Instance.arrowTrap.arrowTrapData is not { } trap || speed > trap.speed || damage > trap.damage || ammoId != trap.ammoID + ItemDataBase.FirstId || force > trap.kickForce)
            return false;
        var center = Vector3Int.CellOf(position);
        foreach (var cell in new CellBox(center - Vector3Int.One, center + Vector3Int.One))
            if (WorldEntity.Instance?.GetExpectedBlock(cell) == BlockDataBase.ArrowTrapID)
                return true;
        return false;
    }
}
