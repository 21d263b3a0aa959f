/*
 * Tracks the player's air and turns its absence into damage. UnderwaterCheck picks one course per
 * call: refill at once when invulnerable, wait, lose air through LoseAir, or regain one point. One
 * timer, underwaterTime, paces loss, recovery and damage, so the course just taken sets the wait
 * for the next.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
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

        PlayerEntity playerEntity = null!;

        /// <summary>Time of the next change of air, or of the next damage.</summary>
        float underwaterTime;
        float soundLoseAirTime;

        /// <summary>
        /// Starting at now matters if the state is already underwater at the first check: the reset
        /// on entry is then skipped, and LoseAir would catch up from zero, draining air on every
        /// call.
        /// </summary>
        public void Set(PlayerEntity player) => (playerEntity, underwaterTime) = (player, Time.Now);

        public void UnderwaterCheck()
        {
            if (playerEntity.isNetDied)
                return;
            var state = playerEntity.stateData;
            var isUnderwater = IsLiquid(playerEntity.EyePosition);
            // On entry, drops any wait left from regaining air, so the first loss comes at once.
            // It needs the old flag, which the next statement overwrites.
            if (isUnderwater && !state.isUnderwater)
                underwaterTime = Time.Now;
            state.isUnderwater = isUnderwater;
            if (!playerEntity.IsVulnerable)
                (state.air, underwaterTime) = (absoluteAirValue, Time.Now);
            else if (underwaterTime > Time.Now)
                return;
            else if (isUnderwater && !playerEntity.IsEffectActive(ItemPotionData.PotionType.Respiration))
                LoseAir(state);
            else
                (state.air, underwaterTime) = (Math.Min(state.air + 1, absoluteAirValue), Time.Now + frequencyRestoreAir);
        }

        void LoseAir(PlayerStateData state)
        {
            state.air = Math.Max(state.air - removeAirValue, 0);
            if (state.air > 0)
            {
                // Advances from the due time, so late frames don't slow the loss: due at 10, run
                // at 10.3 with interval 1, next at 11.
                underwaterTime += frequencyRemoveAir;
                if (TryStartInterval(ref soundLoseAirTime, frequencySoundLoseAir))
                    SafeEvent.Raise(playerEntity.AirLost);
            }
            else if (TryStartInterval(ref underwaterTime, frequencyRemoveHealth))
                playerEntity.DamageSelf(damageWater, DamageSound.Water);
        }
    }
}
