/*
 * Owns the local player's status effects and lowers hunger and thirst over time. InitStatusEffects
 * must run before UpdateStatusEffects, because it hands each effect the player it works on.
 * Regeneration is set up here too, but UpdateStatusEffects does not step it. Hunger and thirst
 * have separate end times, both handled by TryStartInterval.
 */
namespace Tamberlyn.Game;

/// <summary>Hunger, thirst and the status effects.</summary>
public sealed partial class LocalPlayer
{
    float updateStatsHungerTime;
    float updateStatsThirstTime;

    /// <summary>Raised when an air bubble should be heard.</summary>
    event Action? AirLost;

    public readonly Regeneration regeneration = new();

    readonly Drowning drowning = new();

    readonly FiredByFire firedByFire = new();

    readonly DamagedByLava lavaDamage = new();

    public readonly SlowedByWeb slowedByWeb = new();

    bool CanReceiveEffectDamage => !Entity.isNetDied && Entity.IsVulnerable;

    void InitStatusEffects()
    {
        regeneration.Set(this);
        drowning.Set(this);
        firedByFire.Set(this);
        lavaDamage.Set(this);
        slowedByWeb.Set(Entity);
        Moved += BreakDraggingSelfLPC;
    }

    void UpdateStatusEffects()
    {
        drowning.UnderwaterCheck();
        firedByFire.UpdateFiredByFire();
        lavaDamage.Update();
        slowedByWeb.Update();
        potionEffects.Update();
    }

    void UpdateStats()
    {
        if (WorldEntity.Instance is not { modeData: var mode })
            return;
        // Set before the check for death and god mode, so the view follows the mode in those
        // states too.
        playerInterface.playerStatsView.SceneObject.SetActive(mode.noCreative);
        if (Entity.isNetDied || Entity.isGodMode)
            return;
        // The interval restarts even at zero hunger; the last test only keeps the value from going
        // negative.
        if (!mode.noHunger && TryStartInterval(ref updateStatsHungerTime, Entity.configData.HungerTime) && Entity.stateData.hunger > 0)
            Entity.stateData.hunger--;
        if (!mode.noThirst && TryStartInterval(ref updateStatsThirstTime, Entity.configData.ThirstTime) && Entity.stateData.thirst > 0)
            Entity.stateData.thirst--;
    }

    /// <summary>If the end time has passed, moves it one interval ahead of now and returns true.</summary>
    static bool TryStartInterval(ref float endTime, float seconds)
    {
        if (endTime >= Time.Now)
            return false;
        // Counts from now, not from the old end, so missed intervals are dropped: with end 10, now
        // 19 and 4 seconds, the next end is 23 and one point is lost, not three.
        endTime = Time.Now + seconds;
        return true;
    }

    /// <summary>Standing in water quenches thirst.</summary>
    void ThirstWaterEffect()
    {
        if (!Entity.isGodMode && WorldEntity.Instance is { modeData.noThirst: false } && Entity.stateData.thirst < PlayerStateData.Full && Entity.GetBlockAtEyes(-1) == BlockDataBase.WaterID)
            Entity.stateData.thirst++;
    }
}
