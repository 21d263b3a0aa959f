/*
 * Owns the local player's effect objects and hands them the player whenever they start, update or
 * end.
 */
using static Tamberlyn.Game.ItemPotionData;

namespace Tamberlyn.Game;

/// <summary>The potion effects on the local player, one per type.</summary>
public sealed class PotionEffects(LocalPlayer player)
{
    readonly Dictionary<PotionType, PotionEffectBase> effects = new PotionEffectBase[]
    {
        new DefensePotion(), new LevitationPotion(), new HealPotion(), new SpeedPotion(), new RespitationPotion(), new PowerPotion(),
    }.ToDictionary(static effect => effect.potionType);

    public PotionEffectBase this[PotionType type] => effects[type];

    /// <summary>
    /// Remaining and full time are separate so that a restored effect keeps its progress: with 30
    /// of 60 seconds left, it counts as started 30 seconds ago and shows half.
    /// </summary>
    public void Add(PotionType type, float remainingTime, float maxDuration, float effect) => effects[type].ActivatePotion(player, remainingTime, maxDuration, effect);

    public PotionSave[] Save() => [.. effects.Values.Select(static effect => effect.Save())];

    public void Load(PotionSave[] saves)
    {
        foreach (var save in saves)
            Add(save.potionType, save.remainingTime, save.maximumTime, save.effect);
    }

    /// <summary>
    /// Effects run out by the clock, but their end actions happen only in this call.
    /// </summary>
    public void Update()
    {
        foreach (var effect in effects.Values)
            effect.Update(player);
    }
}
