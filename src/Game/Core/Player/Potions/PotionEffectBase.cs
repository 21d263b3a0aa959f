namespace Tamberlyn.Game;

/// <summary>A timed effect on one player. Effects without a start or end action are only read by the rules that they change.</summary>
public class PotionEffectBase(ItemPotionData.PotionType type)
{
    public readonly ItemPotionData.PotionType potionType = type;

    float effectStartTime;
    float effectEndTime;
    bool isEndPending;

    /// <summary>The strength; 0 after the end.</summary>
    public float effectValue { get; private set; }

    public bool IsActive => Time.Now < effectEndTime;

    /// <summary>Starts the effect, replacing a running one. Times are in seconds.</summary>
    public void ActivatePotion(PlayerEntity player, float remainingTime, float maxDuration, float value)
    {
        (effectValue, effectStartTime, effectEndTime, isEndPending) = (value, Time.Now + remainingTime - maxDuration, Time.Now + remainingTime, true);
        StartOfEffect(player);
    }

    public void Update(PlayerEntity player)
    {
        if (!isEndPending || IsActive)
            return;
        (effectValue, isEndPending) = (0, false);
        EndOfEffect(player);
    }

    public PotionSave Save() => new()
    {
        potionType = potionType, effect = effectValue,
        remainingTime = IsActive ? effectEndTime - Time.Now : 0,
        maximumTime = IsActive ? effectEndTime - effectStartTime : 0,
    };

    protected virtual void StartOfEffect(PlayerEntity player) { }

    protected virtual void EndOfEffect(PlayerEntity player) { }
}

sealed class HealPotion() : PotionEffectBase(ItemPotionData.PotionType.Health)
{
    protected override void StartOfEffect(PlayerEntity player) => player.HealPlayerLPC((int)effectValue);
}

sealed class DefensePotion() : PotionEffectBase(ItemPotionData.PotionType.Defence)
{
    protected override void StartOfEffect(PlayerEntity player) => player.UpdateArmor();

    protected override void EndOfEffect(PlayerEntity player) => player.UpdateArmor();
}

sealed class LevitationPotion() : PotionEffectBase(ItemPotionData.PotionType.Levitation)
{
    protected override void StartOfEffect(PlayerEntity player)
    {
        if (!player.ForceDisableFly)
            player.SetMoveStateFly();
    }

    protected override void EndOfEffect(PlayerEntity player) => player.StopForbiddenFlight();
}
