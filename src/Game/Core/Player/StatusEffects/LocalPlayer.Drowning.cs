using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    /// <summary>Drains air while the eyes are in water or lava, and then health.</summary>
    public sealed class Drowning
    {
        /// <summary>The time that players get to notice the warning and to turn around.</summary>
        const float ReactionSeconds = 2;

        LocalPlayer player = null!;

        /// <summary>Time of the next change of air, or of the next damage.</summary>
        float underwaterTime;
        float soundLoseAirTime;

        DrowningConfig Config => player.Entity.configData.drowning;

        /// <summary>Whether the air had become just enough for the way up, in this dive.</summary>
        public bool MustSurface { get; private set; }

        /// <summary>Until the first damage.</summary>
        float SecondsOfAir => underwaterTime - Time.Now + (MathF.Ceiling((float)player.Entity.stateData.air / Config.removeAirValue) - 1) * Config.frequencyRemoveAir;

        public void Set(LocalPlayer player) => (this.player, underwaterTime) = (player, Time.Now);

        public void UnderwaterCheck()
        {
            if (player.Entity.isNetDied)
            {
                MustSurface = false;
                return;
            }
            var state = player.Entity.stateData;
            var isUnderwater = PlayerEntity.IsLiquid(player.Entity.EyePosition);
            if (isUnderwater != state.isUnderwater)
                underwaterTime = Time.Now;
            state.isUnderwater = isUnderwater;
            var canBreathe = !isUnderwater || player.IsEffectActive(ItemPotionData.PotionType.Respiration);
            WarnInTime(canBreathe || !player.Entity.IsVulnerable);
            if (!player.Entity.IsVulnerable)
                (state.air, underwaterTime) = (Config.absoluteAirValue, Time.Now);
            else if (underwaterTime > Time.Now)
                return;
            else if (!canBreathe)
                LoseAir(state);
            else
                (state.air, underwaterTime) = (Math.Min(state.air + 1, Config.absoluteAirValue), Time.Now + Config.frequencyRestoreAir);
        }

        /// <summary>Divers sink much faster than they rise, so the way back takes more air than they would guess.</summary>
        void WarnInTime(bool isSafe)
        {
            var hasWarned = MustSurface;
            MustSurface = !isSafe && (hasWarned || SecondsOfAir < GetDepth() / player.controller.RiseSpeed + ReactionSeconds);
            if (!MustSurface || hasWarned)
                return;
            var (text, keys) = (LocalizationManager.GetLocalizeData().swimUpNow, Keys.Instance);
            player.playerInterface.privateMessageView.SendPrivateMessage(keys.touchControls || !keys.up.IsBound ? text : $"{text} [{keys.up.DisplayName}]");
            AudioManager.Existing.OrNull()?.PlaySoundError();
        }

        /// <summary>From the eyes to the surface above them, also through what is in the way.</summary>
        float GetDepth()
        {
            var eyes = player.Entity.EyePosition;
            var cell = Vector3Int.CellOf(eyes);
            var surface = cell.Y;
            for (; !BlockUtil.IsOutsideWorld(cell) && (IsLiquid(cell) || LightGeneration.IsCollider(BlockProvider.GetIgnorePerlin(cell))); cell += Vector3Int.Up)
                if (IsLiquid(cell))
                    surface = cell.Y;
            return surface + 0.5f - eyes.Y;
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
                player.Entity.DamageSelf(Config.damageWater, DeathCause.Water, DamageSound.Water);
        }
    }
}
