/*
 * Describes weapon and trap sounds as recipes, each with a path, some figures and a function that
 * layers short signals. Building the table synthesises nothing: Workshop.Make runs the function
 * once per variant name with a new Dice(name), then masters and writes the result. Quiver and
 * Scrape each supply a layer for one recipe.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>Bows, traps, staffs and whatever flies from them.</summary>
static class WeaponSounds
{
    /// <summary>
    /// The layers of a recipe share one random source and are evaluated from left to right, so
    /// reordering them can change the later draws. Some filters move with t: the cut-off of
    /// gun_shot falls from 6350 at t = 0 to about 2557 at t = 0.025, so a bright crack turns dull.
    /// </summary>
    public static readonly Recipe[] All =
    [
        new("Weapons/bow_charge", 3, -30, random => UseSounds.Hinge(random, 0.38, 1.5).Mix(Materials.Cloth.Touch(random, 0.3, 1, 0.1), 0, 0.2)),
        new("Weapons/bow_shot", 3, -25, random => UseSounds.Twang(random, 155, 0.22).Mix(PlayerSounds.Swing(random, 0.22, 1.3), 0.01, 0.9)),
        new("Weapons/crossbow_charge", 3, -29, random => UseSounds.Click(random, 0.8).Mix(UseSounds.Hinge(random, 0.2, 1.7), 0.04).Mix(UseSounds.Click(random, 1), 0.26)),
        new("Weapons/crossbow_shot", 3, -24, random => Materials.Wood.Touch(random, 0.8, 1.2, 0.02).Mix(UseSounds.Twang(random, 120, 0.16)).Mix(PlayerSounds.Swing(random, 0.2, 1.5), 0.01)),
        new("Weapons/gun_shot", 3, -18, random => Sources.Pink(0.5, random).LowPass(t => 350 + 6000 * Math.Exp(-t / 0.025)).Decay(0.4, 0.001).Mix(Sources.Thud(95, 0.16)).Saturate(1.5)),
        new("Weapons/staff_charge", 2, -29, random => Sources.Sine(0.5, t => 330 + 500 * t + 12 * Math.Sin(60 * t)).Swell(0.8).Mix(UseSounds.Shimmer(random, 5, 0.08), 0, 0.3)),
        new("Weapons/staff_shot", 3, -25, random => PlayerSounds.Swing(random, 0.4, 0.9).Gain(1.4).Mix(UseSounds.Shimmer(random, 6, 0.035), 0, 0.6)),
        new("Weapons/arrow_hit", 4, -25, random => Materials.Wood.Touch(random, 0.9, 1.3, 0.02).Mix(Quiver(random), 0.01)),
        new("Weapons/magic_hit", 3, -24, random => Sources.Pink(0.4, random).LowPass(t => 400 + 3500 * Math.Exp(-t / 0.06)).Decay(0.35, 0.003).Mix(UseSounds.Shimmer(random, 7, 0.03), 0.02, 0.6)),
        new("Weapons/arrow_trap", 3, -24, random => Materials.Stone.Touch(random, 0.6, 0.9, 0.02).Mix(UseSounds.Twang(random, 130, 0.14), 0.01).Mix(PlayerSounds.Swing(random, 0.2, 1.5), 0.02)),
        new("Weapons/spike_trap", 3, -24, random => Scrape(random).Mix(Materials.Metal.Touch(random, 0.9, 1.6, 0.02), 0.08, 0.8)),
        new("Weapons/fishing_cast", 2, -28, random => PlayerSounds.Swing(random, 0.3, 1.4).Mix(PlayerSounds.Splash(random, 0.25, 4), 0.55, 0.35)),
        new("Weapons/fishing_bite", 2, -26, random => PlayerSounds.Splash(random, 0.35, 10).Mix(PlayerSounds.Bubbles(random, 5, 0.2))),
    ];

    /// <summary>The shaft trembles after it has struck.</summary>
    static Signal Quiver(SeededRandom random)
    {
        double hertz = random.Range(150, 190);
        // The factor swings between 0 and 1, 31 times per unit of t, and so never turns the wave
        // over. It starts at 0.5.
        return Sources.Sine(0.28, hertz).Shape(t => 0.5 + 0.5 * Math.Sin(2 * Math.PI * 31 * t)).Decay(0.28, 0.004).Gain(0.35);
    }

    /// <summary>
    /// The band climbs from 2600 to 4040 over the 0.16 of the noise; spike_trap lets its metal
    /// strike at 0.08, halfway up.
    /// </summary>
    static Signal Scrape(SeededRandom random) => Sources.White(0.16, random).BandPass(t => 2600 + 9000 * t, 3).Swell(0.7);
}
