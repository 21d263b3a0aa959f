/*
 * Holds the recipes for interface feedback as functions that build a signal from a random source
 * when called. Melody and Coins carry much of it: they start from an empty signal, mix in struck
 * notes at growing offsets and put a room around the sum. Larger sounds, such as the chest reward,
 * layer those phrases with touches of a material. Steps are half-steps from the A of 440 Hz.
 */
using static Tamberlyn.SoundMaker.Mallets;

namespace Tamberlyn.SoundMaker;

/// <summary>What buttons, counters, rewards and notices play. All are tuned to one scale, so that they agree with each other and the music.</summary>
static class InterfaceSounds
{
    public static readonly Recipe[] All =
    [
        new("Interface/click", 1, -27, Click),
        new("Interface/success", 1, -24, _ => Melody(0.085, 0.55, Marimba, 3, 7, 10)),
        new("Interface/error", 1, -25, _ => Melody(0.13, 0.32, Marimba, -14, -17).LowPass(1400)),
        new("Interface/purchase", 1, -23, Purchase),
        new("Interface/equip", 1, -27, Equip),
        new("Interface/tip", 1, -26, _ => Melody(0.09, 0.6, Marimba, 10, 15)),
        new("Interface/gold", 1, -24, random => Coins(random, 4, 2300, 3300)),
        new("Interface/diamonds", 1, -25, _ => Melody(0.055, 0.8, Bell, 22, 27, 34)),
        new("Interface/keys", 1, -25, random => Coins(random, 7, 3100, 5600)),
        new("Interface/chest_reward", 1, -21, ChestReward),
        new("Interface/craft", 1, -23, Craft),
        new("Interface/cant_place", 1, -25, random => Melody(0.09, 0.2, Marimba, -9, -10).Mix(Materials.Wood.Touch(random, 0.7, 0.8, 0.02)).LowPass(1800)),
        new("Interface/building_complete", 1, -21, _ => Melody(0.12, 1.2, Bell, 3, 7, 10, 15).Mix(Melody(0.12, 0.9, Marimba, -9, -5, -2, 3))),
        new("Interface/quest_complete", 1, -22, _ => Melody(0.11, 1, Bell, 10, 7, 12, 15).Mix(Marimba(Note(-9), 0.8), 0.33)),
        new("Interface/level_up", 1, -20, LevelUp),
        new("Interface/break_wood", 1, -22, random => Snap(random, Materials.Wood, 1.7)),
        new("Interface/break_iron", 1, -22, random => Snap(random, Materials.Metal, 1.6)),
        new("Interface/break_bone", 1, -22, random => Snap(random, Materials.Stone, 1.9)),
    ];

    /// <summary>A fingertip on a wooden key.</summary>
    static Signal Click(SeededRandom random) => Marimba(Note(3), 0.09)
        .Mix(Sources.Grain(2400, 1.2, 0.012, random), 0, 0.5)
        .Mix(Sources.Thud(190, 0.04), 0, 0.4);

    /// <summary>
    /// The last note rings 1.3 times as long and at gain 1 instead of 0.8, which closes the phrase:
    /// success starts notes at 0, 0.085 and 0.17 s, and the last decays over 0.715 s.
    /// </summary>
    static Signal Melody(double gap, double decay, Func<double, double, Signal> voice, params int[] steps)
    {
        var melody = new Signal(0);
        for (int i = 0; i < steps.Length; i++)
            melody.Mix(voice(Note(steps[i]), decay * (i == steps.Length - 1 ? 1.3 : 1)), gap * i, i == steps.Length - 1 ? 1 : 0.8);
        return Room.Around(melody, 0.25, 1.6);
    }

    static Signal Coins(SeededRandom random, int count, double low, double high)
    {
        var coins = new Signal(0);
        // The jitter of up to 0.02 s is less than the gap of 0.045 s, so coins keep their order;
        // 0.88 to the power i brings a seventh coin down to about 0.46 of its drawn gain.
        for (int i = 0; i < count; i++)
            coins.Mix(Coin(random.Pitch(low, high), random.Range(0.2, 0.42)), 0.045 * i + random.Range(0, 0.02), random.Range(0.4, 1) * Math.Pow(0.88, i));
        return Room.Around(coins, 0.2).LowPass(9000);
    }

    static Signal Purchase(SeededRandom random) => Coins(random, 3, 2200, 3000).Gain(0.7).Mix(Melody(0.08, 0.9, Bell, 15, 22), 0.07);

    /// <summary>
    /// The band climbs from 900 Hz to 1700 Hz in 0.16 s, and the cloth lands at 0.1 s, before the
    /// sweep has ended.
    /// </summary>
    static Signal Equip(SeededRandom random) => Sources.Pink(0.16, random).Swell(0.35).BandPass(t => 900 + 5000 * t, 0.9)
        .Mix(Materials.Cloth.Touch(random, 0.6, 1.1, 0.05), 0.1, 0.7);

    static Signal ChestReward(SeededRandom random)
    {
        Signal lid = Materials.Wood.Touch(random, 0.8, 0.8, 0.05).Gain(0.6);
        lid.Mix(Melody(0.07, 1.3, Bell, 3, 7, 10, 15, 19, 22), 0.1);
        // Six notes 0.07 s apart from 0.1 s put the last at 0.45 s, where this glitter begins.
        // Dividing by 16.0 keeps the fraction, and as i stops at 13 the gain falls to about 0.017
        // without reaching zero.
        for (int i = 0; i < 14; i++)
            lid.Mix(Bell(Note(27 + random.Pick([0, 4, 7, 9, 12])), 0.5), 0.45 + 0.05 * i + random.Range(0, 0.03), 0.09 * (1 - i / 16.0));
        return lid;
    }

    static Signal Craft(SeededRandom random) => Materials.Wood.Touch(random, 0.8, 1.1, 0.03)
        .Mix(Materials.Wood.Touch(random, 1, 1.35, 0.03), 0.12)
        .Mix(Melody(0.07, 0.6, Marimba, 10, 15), 0.24, 0.8);

    static Signal LevelUp(SeededRandom random)
    {
        // The marimba gap is twice the bell gap, so its three notes fall on the first, third and
        // fifth bells.
        Signal rise = Melody(0.095, 1.5, Bell, -2, 3, 7, 10, 15, 19).Mix(Melody(0.19, 1.1, Marimba, -14, -9, -2), 0, 0.8);
        for (int i = 0; i < 10; i++)
            rise.Mix(Bell(Note(27 + random.Pick([0, 4, 7, 12])), 0.6), 0.55 + 0.06 * i, 0.07 * (1 - i / 12.0));
        return rise;
    }

    /// <summary>A tool that gives way in the hand.</summary>
    static Signal Snap(SeededRandom random, Material material, double pitch)
    {
        Signal snap = material.Touch(random, 1, pitch, 0.03).Mix(Sources.Grain(2100, 0.9, 0.02, random), 0, 0.8);
        // Strength falls from 0.45 to 0.21 over the four rounds; a seventh round would take it
        // below zero.
        for (int i = 0; i < 4; i++)
            snap.Mix(material.Touch(random, 0.45 - 0.08 * i, pitch * random.Range(1.1, 1.6), 0.03), 0.07 + 0.06 * i + random.Range(0, 0.02));
        return Room.Around(snap, 0.2);
    }
}
