namespace Tamberlyn.Game;

/// <summary>The effects of blocks that the body is in. The frequencies are intervals in seconds.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>Whether the cell of the eyes or the one below holds the block.</summary>
    bool IsBodyIn(int blockId) => GetBlockAtEyes() == blockId || GetBlockAtEyes(-1) == blockId;

    public sealed class FiredByFire
    {
        public int fireDamage;
        public float fireDamageFrequency;

        PlayerEntity playerEntity = null!;
        float fireDamageTime;

        public void Set(PlayerEntity player) => playerEntity = player;

        /// <summary>True only in a frame in which fire has dealt damage.</summary>
        public bool IsDiedFromFire() => fireDamageTime == Time.Now + fireDamageFrequency;

        public void UpdateFiredByFire()
        {
            if (!playerEntity.CanReceiveEffectDamage || !playerEntity.IsBodyIn(BlockDataBase.FireID) && playerEntity.GetBlockAtEyes(1) != BlockDataBase.FireID)
                return;
            if (TryStartInterval(ref fireDamageTime, fireDamageFrequency))
                playerEntity.DamageSelf(fireDamage);
        }
    }

    public sealed class DamagedByLava
    {
        public int lavaDamage;
        public float lavaDamageFrequency;

        PlayerEntity playerEntity = null!;
        float lavaDamageTime;

        public void Set(PlayerEntity player) => playerEntity = player;

        /// <summary>True only in a frame in which lava has dealt damage.</summary>
        public bool IsDiedFromLava() => lavaDamageTime == Time.Now + lavaDamageFrequency;

        public void Update()
        {
            if (playerEntity.CanReceiveEffectDamage && playerEntity.IsBodyIn(BlockDataBase.LavaID) && TryStartInterval(ref lavaDamageTime, lavaDamageFrequency))
                playerEntity.DamageSelf(lavaDamage);
        }
    }

    public sealed class SlowedByWeb
    {
        public bool ignoreWeb;

        /// <summary>Percentage of the horizontal speed that a web removes.</summary>
        public int slowStrength;

        PlayerEntity playerEntity = null!;

        public bool isInWeb { get; private set; }

        public void Set(PlayerEntity player) => playerEntity = player;

        public void Update() => isInWeb = !ignoreWeb && playerEntity is { isNetDied: false, isGodMode: false } && playerEntity.IsBodyIn(BlockDataBase.Instance.spiderWeb.id);
    }
}
