/*
 * Hurts the local player in fire or lava and tracks whether they are in a web. Set must run before
 * the update methods, which use the player unchecked. Fire and lava test nearby cells on every
 * call, then let their own end time decide whether DamageSelf is due. The web class only refreshes
 * a flag.
 */
using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

/// <summary>The effects of blocks that the body is in.</summary>
public sealed partial class LocalPlayer
{
    public sealed class FiredByFire
    {
        LocalPlayer player = null!;
        float fireDamageTime;

        FireConfig Config => player.Entity.configData.firedByFire;

        public void Set(LocalPlayer player) => this.player = player;

        public void UpdateFiredByFire()
        {
            // Since && binds tighter than ||, fire counts in three cells: at the eyes, one below
            // and one above.
            if (!player.CanReceiveEffectDamage || !player.Entity.IsBodyIn(BlockDataBase.FireID) && player.Entity.GetBlockAtEyes(1) != BlockDataBase.FireID)
                return;
            if (TryStartInterval(ref fireDamageTime, Config.fireDamageFrequency))
                player.Entity.DamageSelf(Config.fireDamage, DeathCause.Fire);
        }
    }

    public sealed class DamagedByLava
    {
        LocalPlayer player = null!;
        float lavaDamageTime;

        LavaConfig Config => player.Entity.configData.lavaDamage;

        public void Set(LocalPlayer player) => this.player = player;

        public void Update()
        {
            // The interval comes last because testing it also restarts it. In this order a player
            // shielded by water keeps the timer unspent and is hurt on the first check after the
            // water is gone.
            if (player.CanReceiveEffectDamage && player.Entity.IsBodyIn(BlockDataBase.LavaID) && !IsBesideWater() && TryStartInterval(ref lavaDamageTime, Config.lavaDamageFrequency))
                player.Entity.DamageSelf(Config.lavaDamage, DeathCause.Lava);
        }

        /// <summary>Lava beside water is about to turn to stone. A guest hears of that late, and would die meanwhile although they have poured water in time.</summary>
        bool IsBesideWater()
        {
            var feet = player.Entity.StandingCell;
            return Array.Exists(FaceUtil.DirectionFaces, side => IsWater(feet + side) || IsWater(feet + Vector3Int.Up + side));

            static bool IsWater(Vector3Int cell) => BlockProvider.GetIgnorePerlin(cell) == BlockDataBase.WaterID;
        }
    }

    public sealed class SlowedByWeb
    {
        PlayerEntity player = null!;

        public bool isInWeb { get; private set; }

        public void Set(PlayerEntity player) => this.player = player;

        /// <summary>
        /// Recomputed on every call, so death, god mode or leaving the web clears the flag at the
        /// next update.
        /// </summary>
        public void Update() => isInWeb = !player.configData.slowedByWeb.ignoreWeb && player is { isNetDied: false, isGodMode: false } && player.IsBodyIn(BlockDataBase.Instance.spiderWeb.id);
    }
}
