namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    [Flags]
    public enum HealingMod : short { Nothing = 0, InBed = 1, SomethingElse = 2, EveryThing = 3 }

    /// <summary>In fixed steps, heals a player who is fed and hurts one who is starving. Times are in seconds.</summary>
    public sealed class Regeneration
    {
        LocalPlayer player = null!;
        HealingMod _healingMods;
        float hitTime;
        float nextUpdateTime;

        RegenerationConfig Config => player.Entity.configData.regeneration;

        public int RegenPerSecond => Config.basicRegenPerSecond * (_healingMods.HasFlag(HealingMod.InBed) ? Config.bedHealingMultiplier : 1);

        public void Set(LocalPlayer player) => (this.player, nextUpdateTime) = (player, Time.Now);

        public void ApplyHealingModes(HealingMod flags) => _healingMods |= flags;

        public void RemoveHealingModes(HealingMod flags) => _healingMods &= ~flags;

        /// <summary>Stops healing for <see cref="RegenerationConfig.afterHitDelay"/>.</summary>
        public void Pause() => hitTime = Time.Now + Config.afterHitDelay;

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
            nextUpdateTime += Config.updateFrequency;
            var state = player.Entity.stateData;
            if (hitTime < Time.Now && state.health < player.Entity.configData.maxHealth && state.hunger >= Config.minHunger && state.thirst >= Config.minThirst)
            {
                state.health = Math.Min(state.health + RegenPerSecond, player.Entity.configData.maxHealth);
                player.Entity.LPC_SyncHealth();
            }
            if (state.hunger == 0 || state.thirst == 0)
                player.Entity.DamageSelf((state.hunger == 0 ? Config.zeroHungerDamage : 0) + (state.thirst == 0 ? Config.zeroThirstDamage : 0),
                    state.thirst == 0 ? PlayerEntity.DeathCause.Thirst : PlayerEntity.DeathCause.Hunger);
        }
    }
}
