namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    [Flags]
    public enum HealingMod : short { Nothing = 0, InBed = 1, SomethingElse = 2, EveryThing = 3 }

    /// <summary>In fixed steps, heals a player who is fed and hurts one who is starving. Times are in seconds.</summary>
    public sealed class Regeneration
    {
        public float afterHitDelay;
        public float updateFrequency = 1;

        /// <summary>Health per step.</summary>
        public int basicRegenPerSecond;
        public int bedHealingMultiplier = 1;
        public int minHunger;
        public int minThirst;
        public int zeroHungerDamage;
        public int zeroThirstDamage;

        LocalPlayer player = null!;
        HealingMod _healingMods;
        float hitTime;
        float nextUpdateTime;

        public int RegenPerSecond => basicRegenPerSecond * (_healingMods.HasFlag(HealingMod.InBed) ? bedHealingMultiplier : 1);

        public void Set(LocalPlayer player) => (this.player, nextUpdateTime) = (player, Time.Now);

        public void ApplyHealingModes(HealingMod flags) => _healingMods |= flags;

        public void RemoveHealingModes(HealingMod flags) => _healingMods &= ~flags;

        /// <summary>Stops healing for <see cref="afterHitDelay"/>.</summary>
        public void Pause() => hitTime = Time.Now + afterHitDelay;

        public void TryRegenerate()
        {
            if (!player.CanReceiveEffectDamage)
            {
                // Time spent dead or invulnerable is not caught up: it would heal or starve the player within a few frames.
                nextUpdateTime = Time.Now;
                return;
            }
            if (nextUpdateTime >= Time.Now)
                return;
            nextUpdateTime += updateFrequency;
            var state = player.Entity.stateData;
            if (hitTime < Time.Now && state.health < player.Entity.configData.maxHealth && state.hunger >= minHunger && state.thirst >= minThirst)
            {
                state.health = Math.Min(state.health + RegenPerSecond, player.Entity.configData.maxHealth);
                player.Entity.LPC_SyncHealth();
            }
            if (state.hunger == 0 || state.thirst == 0)
                player.Entity.DamageSelf((state.hunger == 0 ? zeroHungerDamage : 0) + (state.thirst == 0 ? zeroThirstDamage : 0));
        }
    }
}
