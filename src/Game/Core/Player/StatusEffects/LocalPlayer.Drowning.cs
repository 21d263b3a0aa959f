using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    /// <summary>Drains air while the eyes are in water or lava, and then health.</summary>
    public sealed class Drowning
    {
        LocalPlayer player = null!;

        /// <summary>Time of the next change of air, or of the next damage.</summary>
        float underwaterTime;
        float soundLoseAirTime;

        DrowningConfig Config => player.Entity.configData.drowning;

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
                (state.air, underwaterTime) = (Config.absoluteAirValue, Time.Now);
            else if (underwaterTime > Time.Now)
                return;
            else if (isUnderwater && !player.IsEffectActive(ItemPotionData.PotionType.Respiration))
                LoseAir(state);
            else
                (state.air, underwaterTime) = (Math.Min(state.air + 1, Config.absoluteAirValue), Time.Now + Config.frequencyRestoreAir);
        }

        void LoseAir(PlayerStateData state)
        {
            state.air = Math.Max(state.air - Config.removeAirValue, 0);
            if (state.air > 0)
            {
                underwaterTime += Config.frequencyRemoveAir;
                if (TryStartInterval(ref soundLoseAirTime, Config.frequencySoundLoseAir))
                    SafeEvent.Raise(player.AirLost);
            }
            else if (TryStartInterval(ref underwaterTime, Config.frequencyRemoveHealth))
                player.Entity.DamageSelf(Config.damageWater, DamageSound.Water);
        }
    }
}
