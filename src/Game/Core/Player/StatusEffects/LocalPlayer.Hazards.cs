namespace Tamberlyn.Game;

/// <summary>The effects of blocks that the body is in. The frequencies are intervals in seconds.</summary>
public sealed partial class LocalPlayer
{
    public sealed class FiredByFire
    {
        public int fireDamage;
        public float fireDamageFrequency;

        LocalPlayer player = null!;
        float fireDamageTime;

        public void Set(LocalPlayer player) => this.player = player;

        /// <summary>True only in a frame in which fire has dealt damage.</summary>
        public bool IsDiedFromFire() => fireDamageTime == Time.Now + fireDamageFrequency;

        public void UpdateFiredByFire()
        {
            if (!player.CanReceiveEffectDamage || !player.Entity.IsBodyIn(BlockDataBase.FireID) && player.Entity.GetBlockAtEyes(1) != BlockDataBase.FireID)
                return;
            if (TryStartInterval(ref fireDamageTime, fireDamageFrequency))
                player.Entity.DamageSelf(fireDamage);
        }
    }

    public sealed class DamagedByLava
    {
        public int lavaDamage;
        public float lavaDamageFrequency;

        LocalPlayer player = null!;
        float lavaDamageTime;

        public void Set(LocalPlayer player) => this.player = player;

        /// <summary>True only in a frame in which lava has dealt damage.</summary>
        public bool IsDiedFromLava() => lavaDamageTime == Time.Now + lavaDamageFrequency;

        public void Update()
        {
            if (player.CanReceiveEffectDamage && player.Entity.IsBodyIn(BlockDataBase.LavaID) && TryStartInterval(ref lavaDamageTime, lavaDamageFrequency))
                player.Entity.DamageSelf(lavaDamage);
        }
    }

    public sealed class SlowedByWeb
    {
        public bool ignoreWeb;

        /// <summary>Percentage of the horizontal speed that a web removes.</summary>
        public int slowStrength;

        PlayerEntity player = null!;

        public bool isInWeb { get; private set; }

        public void Set(PlayerEntity player) => this.player = player;

        public void Update() => isInWeb = !ignoreWeb && player is { isNetDied: false, isGodMode: false } && player.IsBodyIn(BlockDataBase.Instance.spiderWeb.id);
    }
}
