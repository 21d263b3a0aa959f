/*
 * Builds the localized line about a death from the victim's nickname, the killer's name and the
 * cause, for the death screen among others.
 */
namespace Tamberlyn.Game;

public sealed partial class PlayerEntity
{
    /// <summary>Saves and calls hold the number, so new causes go to the end.</summary>
    public enum DeathCause : byte { Water, Thirst, Hunger, Fire, Lava, Fall, Death, Poison, Murder }

    /// <summary>The chat line about a player's death.</summary>
    public static string FormDeathMessage(string victim, string killer, DeathCause deathCause)
    {
        var texts = LocalizationManager.GetLocalizeData();
        victim = ForeignText.Isolate(victim);
        // Murder alone names the killer, who fills {0} while the victim fills {1}; for other
        // causes the killer argument is ignored.
        if (deathCause is DeathCause.Murder)
            return string.Format(texts.kill, ForeignText.Isolate(killer), victim);
        // Death, like a number outside the enum, ends at the general text.
        var cause = deathCause switch
        {
            DeathCause.Water => texts.diedFromWater,
            DeathCause.Thirst => texts.diedFromThirst,
            DeathCause.Hunger => texts.diedFromHunger,
            DeathCause.Fire => texts.diedFromFire,
            DeathCause.Lava => texts.diedFromLava,
            DeathCause.Fall => texts.diedFromFalling,
            DeathCause.Poison => texts.diedFromPoison,
            _ => texts.died,
        };
        return $"{victim} {cause}";
    }
}
