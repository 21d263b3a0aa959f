/*
 * Keeps one lasting effect object per potion type, which is restarted rather than replaced, and
 * passes activation, updates, saving and loading on to it.
 */
using static Tamberlyn.Game.ItemPotionData;

namespace Tamberlyn.Game;

/// <summary>The player's potion effects, one per type.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>
    /// Keyed by the type each effect reports; two effects of one type would throw here.
    /// </summary>
    readonly Dictionary<PotionType, PotionEffectBase> potionEffects = new PotionEffectBase[]
    {
        new DefensePotion(), new LevitationPotion(), new HealPotion(), new SpeedPotion(), new RespitationPotion(), new PowerPotion(),
    }.ToDictionary(static effect => effect.potionType);

    public bool IsEffectActive(PotionType type) => potionEffects[type].IsActive;

    public int GetEffectValue(PotionType type) => (int)potionEffects[type].effectValue;

    /// <summary>
    /// A fresh potion has all its time left, so remaining and maximum time are equal.
    /// </summary>
    public void AddEffect(ItemPotionData potion) => AddEffect(potion.potionType, potion.effectTime, potion.effectTime, potion.effectValue);

    public void AddEffect(PotionType type, float remainingTime, float maxDuration, float effect) => potionEffects[type].ActivatePotion(this, remainingTime, maxDuration, effect);

    public PotionSave[] SavePotionEffects() => [.. potionEffects.Values.Select(static effect => effect.Save())];

    void LoadPotionEffects(PotionSave[] saves)
    {
        // Skips null, expired and unknown entries. One check of the sum covers three numbers,
        // since a NaN or infinity in any of them makes it non-finite.
        foreach (var save in saves)
            if (save is { remainingTime: > 0 } && potionEffects.ContainsKey(save.potionType) && float.IsFinite(save.remainingTime + save.maximumTime + save.effect))
                AddEffect(save.potionType, save.remainingTime, save.maximumTime, save.effect);
    }

    void UpdatePotionEffects()
    {
        foreach (var effect in potionEffects.Values)
            effect.Update(this);
    }
}
