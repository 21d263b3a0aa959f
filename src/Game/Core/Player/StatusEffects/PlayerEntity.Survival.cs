namespace Tamberlyn.Game;

/// <summary>Hunger, thirst and the status effects of the local player. The effects are part of the config, which holds their tuning.</summary>
public sealed partial class PlayerEntity
{
    public readonly InvoluntaryMoved involuntaryMoved = new();

    float updateStatsHungerTime;
    float updateStatsThirstTime;

    /// <summary>Raised on the owner when an air bubble should be heard.</summary>
    public event Action? AirLost;

    public Regeneration regeneration => configData.regeneration;

    public Drowning drowning => configData.drowning;

    public FiredByFire firedByFire => configData.firedByFire;

    public DamagedByLava lavaDamage => configData.lavaDamage;

    public SlowedByWeb slowedByWeb => configData.slowedByWeb;

    bool CanReceiveEffectDamage => !isNetDied && IsVulnerable;

    protected override void OnStart()
    {
        regeneration.Set(this);
        drowning.Set(this);
        firedByFire.Set(this);
        lavaDamage.Set(this);
        slowedByWeb.Set(this);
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
        playerInterface.OrNull()?.playerStatsView.SceneObject.SetActive(mode.noCreative);
        if (isNetDied || isGodMode)
            return;
        if (!mode.noHunger && TryStartInterval(ref updateStatsHungerTime, configData.HungerTime) && stateData.hunger > 0)
            stateData.hunger--;
        if (!mode.noThirst && TryStartInterval(ref updateStatsThirstTime, configData.ThirstTime) && stateData.thirst > 0)
            stateData.thirst--;
    }

    /// <summary>If the end time has passed, moves it one interval ahead of now and returns true.</summary>
    static bool TryStartInterval(ref float endTime, float seconds)
    {
        if (endTime >= Time.Now)
            return false;
        endTime = Time.Now + seconds;
        return true;
    }

    /// <summary>Standing in water quenches thirst.</summary>
    void ThirstWaterEffect()
    {
        if (!isGodMode && WorldEntity.Instance is { modeData.noThirst: false } && stateData.thirst < PlayerStateData.Full && GetBlockAtEyes(-1) == BlockDataBase.WaterID)
            stateData.thirst++;
    }
}
