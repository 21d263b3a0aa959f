using static Tamberlyn.Game.ItemPotionData;

namespace Tamberlyn.Game;

/// <summary>
/// A timed effect on the local player. The player's frame ends it, on the game clock. Effects without a start or end action are only
/// read by the rules that they change.
/// </summary>
public abstract class PotionEffectBase(PotionType type)
{
    // The part of the indicator's height that the liquid in its bottle takes.
    const float MinFill = 0.175f;
    const float FillRange = 0.705f;

    public readonly PotionType potionType = type;

    float effectStartTime;
    float effectEndTime;
    bool isEndPending;

    /// <summary>The strength; 0 after the end.</summary>
    public float effectValue { get => IsActive ? field : 0; private set; }

    public bool IsActive => Time.Now < effectEndTime;

    public float GetRemainingTimeFlat() => IsActive ? effectEndTime - Time.Now : 0;

    public float GetEffectMaxTime() => IsActive ? effectEndTime - effectStartTime : 0;

    public float GetRemainingTimePercent() => GetEffectMaxTime() is > 0 and var duration ? Math.Min(GetRemainingTimeFlat() / duration, 1) : 0;

    public float GetMappedTimePercent() => GetRemainingTimePercent() * FillRange + MinFill;

    /// <summary>Starts the effect, replacing a running one. Times are in seconds.</summary>
    public void ActivatePotion(LocalPlayer player, float remainingTime, float maxDuration, float value)
    {
        (effectValue, effectStartTime, effectEndTime, isEndPending) = (value, Time.Now + remainingTime - maxDuration, Time.Now + remainingTime, true);
        StartOfEffect(player, value);
        if (IsActive)
            GetUI(player)?.Activate(potionType);
    }

    public void Update(LocalPlayer player)
    {
        if (IsActive)
            GetUI(player)?.SetFill(potionType, GetMappedTimePercent());
        else if (isEndPending)
            CallEndOfEffect(player);
    }

    public PotionSave Save() => new() { potionType = potionType, effect = effectValue, remainingTime = GetRemainingTimeFlat(), maximumTime = GetEffectMaxTime() };

    protected virtual void StartOfEffect(LocalPlayer player, float value) { }

    protected virtual void EndOfEffect(LocalPlayer player) { }

    void CallEndOfEffect(LocalPlayer player)
    {
        isEndPending = false;
        EndOfEffect(player);
        GetUI(player)?.Deactivate(potionType);
    }

    static PotionUI? GetUI(LocalPlayer player) => player.playerInterface.potionUI;
}

sealed class HealPotion() : PotionEffectBase(PotionType.Health)
{
    protected override void StartOfEffect(LocalPlayer player, float value) => player.HealPlayerLPC((int)value);
}

sealed class DefensePotion() : PotionEffectBase(PotionType.Defence)
{
    protected override void StartOfEffect(LocalPlayer player, float value) => player.UpdateArmor();

    protected override void EndOfEffect(LocalPlayer player) => player.UpdateArmor();
}

sealed class LevitationPotion() : PotionEffectBase(PotionType.Levitation)
{
    protected override void StartOfEffect(LocalPlayer player, float value) => player.playerInterface.mainView.SetFlyButtonVisibleForced(true);

    protected override void EndOfEffect(LocalPlayer player) => player.StopForbiddenFlight();
}

sealed class SpeedPotion() : PotionEffectBase(PotionType.Speed);

sealed class RespitationPotion() : PotionEffectBase(PotionType.Respiration);

sealed class PowerPotion() : PotionEffectBase(PotionType.Power);
