/*
 * Offers the local player's potion effects to other code and leaves the work to a PotionEffects
 * object.
 */
using static Tamberlyn.Game.ItemPotionData;

namespace Tamberlyn.Game;

public sealed partial class LocalPlayer
{
    /// <summary>
    /// Created on first use, because an initializer could not pass this.
    /// </summary>
    PotionEffects potionEffects => field ??= new(this);

    public bool IsEffectActive(PotionType type) => potionEffects[type].IsActive;

    /// <summary>
    /// The cast drops the fraction, so 2.9 reads as 2; an inactive effect gives 0.
    /// </summary>
    public int GetEffectValue(PotionType type) => (int)potionEffects[type].effectValue;

    public void AddEffect(ItemPotionData potion) => AddEffect(potion.potionType, potion.effectTime, potion.effectTime, potion.effectValue);

    public void AddEffect(PotionType type, float remainingTime, float maxDuration, float effect) => potionEffects.Add(type, remainingTime, maxDuration, effect);

    PotionSave[] SavePotionEffects() => potionEffects.Save();
}
