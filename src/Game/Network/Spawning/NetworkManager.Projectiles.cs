using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Requests for projectiles.</summary>
public sealed partial class NetworkManager
{
    /// <summary>How far from its player a client may start a projectile, in blocks. A trap can be at the end of a long wire.</summary>
    const float MaxShotDistance = 16;
    const float MaxTrapDistance = 256;

    const float MaxProjectileSpeed = 200;
    const float MaxProjectileForce = 100;
    const int MaxProjectilesPerSecond = 40;

    [RemoteCall(To.Master, From = From.Anyone)]
    public static partial void RPC_ServerSpawnProjectile(Runner? runner, Vector3 position, Quaternion rotation, float speed, int damage, int ammoId, float force,
        int durability, int enchantment, bool hideOnImpact, bool hasOwner);

    static void OnRPC_ServerSpawnProjectile(Vector3 position, Quaternion rotation, float speed, int damage, int ammoId, float force,
        int durability, int enchantment, bool hideOnImpact, bool hasOwner, CallInfo call)
    {
        if (ItemDataBase.Get(ammoId) is not ItemWeaponData || speed is not (> 0 and <= MaxProjectileSpeed) || force is not (>= 0 and <= MaxProjectileForce)
            || damage < 0 || damage > MaxHitDamage || enchantment is < 0 or > ushort.MaxValue
            || rotation.Length() is not (> 0.99f and < 1.01f) || !float.IsFinite(position.LengthSquared()))
            return;
        if (call.Sender != call.Runner?.MasterPlayer
            && !(IsSenderNear(call, position, hasOwner ? MaxShotDistance : MaxTrapDistance) && Instance!.GetPeer(call.Sender).Projectiles.TryTake(MaxProjectilesPerSecond)))
            return;
        SpawnObject<ProjectileEntity>(ProjectileEntity.Path, position, rotation, spawned =>
        {
            var projectile = spawned.Get<ProjectileEntity>()!;
            (projectile.Position, projectile.Rotation, projectile.Speed, projectile.Damage, projectile.Force) = (position, rotation, speed, damage, force);
            (projectile.AmmoId, projectile.Durability, projectile.Enchantment) = (ammoId, durability, enchantment);
            (projectile.HideOnImpact, projectile.HasOwner) = (hideOnImpact, hasOwner);
        }, call.Sender);
    }
}
