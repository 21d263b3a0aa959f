/*
 * Builds fire, fuse and lava as loops, plus two short sounds for lighting and putting out. Burn,
 * Fuse and Lava share one plan: make a noise bed longer than needed, let Loop fold the surplus
 * away, then scatter grains or bubbles with MixAround, which changes the bed in place. Looping has
 * to come first, because the random times are drawn over the folded length.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>What burns, as loops for the sources that stand in the world.</summary>
static class FireSounds
{
    const double Length = 9;

    public static readonly Recipe[] All =
    [
        Recipe.Loop("World/fire", -24, random => Burn(random, 1, 17, 1)),
        Recipe.Loop("World/bonfire", -26, random => Burn(random, 0.7, 12, 0.85)),
        Recipe.Loop("World/torch", -32, random => Burn(random, 0.8, 4, 1.5)),
        Recipe.Loop("World/vehicle_burning", -24, random => Burn(random, 1.4, 6, 0.75)),
        Recipe.Loop("World/fuse", -26, Fuse),
        Recipe.Loop("World/lava", -27, Lava),
        new("World/ignite", 2, -25, random => Materials.Stone.Touch(random, 0.6, 1.8, 0.03)
            .Mix(Sources.Pink(0.5, random).LowPass(t => 500 + 3500 * t).Swell(0.3), 0.05, 0.8)),
        new("World/extinguish", 2, -25, random => Sources.White(0.7, random).HighPass(1500).LowPass(t => 7000 - 6500 * t).Decay(0.8, 0.02)),
    ];

    static Signal Burn(SeededRandom random, double roar, double crackles, double pitch)
    {
        Signal fire = AmbienceSounds.Gusts(random, Length + 1.5, 180 * pitch, 720 * pitch, 5).Loop(1.5).Gain(roar * 0.55);
        // Crackles is a rate per second, so 17 gives 153 groups over the 9 s.
        for (int i = 0; i < crackles * Length; i++)
        {
            // Sap snaps in small groups.
            double at = random.Range(0, Length), loud = Math.Pow(random.Next(), 3);
            // The cube makes loud groups rare: a draw of 0.5 gives 0.125 and a gain near 0.16, a
            // draw of 0.9 a gain near 0.62.
            for (int snap = 0; snap < random.Count(1, 3); snap++)
                fire.MixAround(Sources.Grain(random.Pitch(900, 4200) * pitch, 1.8, random.Range(0.004, 0.014), random), at + 0.018 * snap * random.Next(), 0.07 + 0.75 * loud);
        }
        return fire;
    }

    static Signal Fuse(SeededRandom random)
    {
        Func<double, double> spit = Sources.Drift(26, random);
        // 4.5 s less the fold of 0.5 s leaves the 4 s over which the grains below are spread, so
        // these numbers change together.
        Signal fuse = Sources.White(4.5, random).HighPass(2200).LowPass(7500).Shape(t => 0.4 + 0.6 * spit(t)).Loop(0.5).Gain(0.35);
        for (int i = 0; i < 90; i++)
            fuse.MixAround(Sources.Grain(random.Pitch(2500, 6000), 2, 0.008, random), random.Range(0, 4), random.Range(0.1, 0.6));
        return fuse;
    }

    static Signal Lava(SeededRandom random)
    {
        Signal lava = AmbienceSounds.Gusts(random, Length + 1.5, 70, 220, 1.2).Loop(1.5);
        for (int i = 0; i < 26; i++)
        {
            // One pitch serves both the bubble and its pop; five times 260 Hz is 1300 Hz, still
            // under the filter at 1800 Hz.
            double hertz = random.Pitch(85, 260);
            lava.MixAround(Sources.Bubble(hertz, random.Range(0.09, 0.22), 0.8).Mix(Sources.Grain(hertz * 5, 1, 0.04, random), 0.07, 0.35).LowPass(1800), random.Range(0, Length), random.Range(0.1, 0.5));
        }
        return lava;
    }
}
