/*
 * Lets any peer ask the master for a projectile. The handler works out which source the shot
 * counts against, checks the ammo, the sender's right to fire it and the remaining room, and only
 * then spawns the entity. A request that fails a check is dropped without a reply.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Requests for projectiles.</summary>
public sealed partial class NetworkManager
{
    /// <summary>How far from its player a client may start a projectile, in blocks.</summary>
    const float MaxShotDistance = 16;

    /// <summary>The slowest shot has 18. The flight divides by the speed.</summary>
    const float MinProjectileSpeed = 10;
    const float MaxProjectileSpeed = 200;
    const float MaxProjectileForce = 100;

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Frequent)]
    public static partial void RPC_ServerSpawnProjectile(Runner? runner, Vector3 position, Quaternion rotation, [InRange(MinProjectileSpeed, MaxProjectileSpeed)] float speed, int damage, int ammoId, [InRange(0, MaxProjectileForce)] float force,
        [InRange(-1, ushort.MaxValue)] int durability, int enchantment, bool hideOnImpact, bool hasOwner);

    static void OnRPC_ServerSpawnProjectile(Vector3 position, Quaternion rotation, float speed, int damage, int ammoId, float force,
        int durability, int enchantment, bool hideOnImpact, bool hasOwner, CallInfo call)
    {
        var source = hasOwner ? GetAddress(call) : DropEntity.FindNaturalSource(position);
        // The master skips CanHaveShot, while a client's request without an owner is refused
        // outright. TryMakeRoom comes last, so a request refused by the earlier checks never
        // reaches it.
        if (ItemDataBase.Get(ammoId) is not ItemWeaponData ammo || !(IsFromMaster(call) || hasOwner && CanHaveShot(call, position, speed, damage, ammo, force))
            || !ProjectileEntity.TryMakeRoom(source, position, isTrap: !hasOwner))
            return;
        // The callback sets the state before other peers receive the object; the sender gets input
        // authority even if hasOwner is false.
        SpawnObject<ProjectileEntity>(ProjectileEntity.Path, position, rotation, spawned =>
        {
            var projectile = spawned.Get<ProjectileEntity>()!;
            (projectile.Position, projectile.Rotation, projectile.Speed, projectile.Damage, projectile.Force) = (position, rotation, speed, damage, force);
            (projectile.AmmoId, projectile.Durability, projectile.Enchantment) = (ammoId, durability, enchantment);
            (projectile.HideOnImpact, projectile.HasOwner, projectile.source) = (hideOnImpact, hasOwner, source);
        }, call.Sender);
    }
}
