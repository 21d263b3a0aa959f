using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    /// <summary>Drains air while the eyes are in water or lava, and then health. The frequencies are intervals in seconds.</summary>
    public sealed class Drowning
    {
        public int absoluteAirValue = PlayerStateData.Full;
        public int removeAirValue;
        public int damageWater;
        public float frequencyRemoveAir;
        public float frequencyRemoveHealth;
        public float frequencyRestoreAir;
        public float frequencySoundLoseAir;

        LocalPlayer player = null!;

        /// <summary>Time of the next change of air, or of the next damage.</summary>
        float underwaterTime;
        float soundLoseAirTime;

        public void Set(LocalPlayer player) => (this.player, underwaterTime) = (player, Time.Now);

        public void UnderwaterCheck()
        {
            if (player.Entity.isNetDied)
                return;
            var state = player.Entity.stateData;
            var isUnderwater = PlayerEntity.IsLiquid(player.Entity.EyePosition);
            if (isUnderwater && !state.isUnderwater)
                underwaterTime = Time.Now;
            state.isUnderwater = isUnderwater;
            if (!player.Entity.IsVulnerable)
                (state.air, underwaterTime) = (absoluteAirValue, Time.Now);
            else if (underwaterTime > Time.Now)
                return;
            else if (isUnderwater && !player.IsEffectActive(ItemPotionData.PotionType.Respiration))
                LoseAir(state);
            else
                (state.air, underwaterTime) = (Math.Min(state.air + 1, absoluteAirValue), Time.Now + frequencyRestoreAir);
        }

        void LoseAir(PlayerStateData state)
        {
            state.air = Math.Max(state.air - removeAirValue, 0);
            if (state.air > 0)
            {
                underwaterTime += frequencyRemoveAir;
                if (TryStartInterval(ref soundLoseAirTime, frequencySoundLoseAir))
                    SafeEvent.Raise(player.AirLost);
            }
            else if (TryStartInterval(ref underwaterTime, frequencyRemoveHealth))
                player.Entity.DamageSelf(damageWater, DamageSound.Water);
        }
    }
}
