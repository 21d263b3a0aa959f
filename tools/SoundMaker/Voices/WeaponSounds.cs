namespace Tamberlyn.SoundMaker;

/// <summary>Bows, traps, staffs and whatever flies from them.</summary>
static class WeaponSounds
{
    public static readonly Recipe[] All =
    [
        new("Weapons/bow_charge", 3, -30, dice => UseSounds.Hinge(dice, 0.38, 1.5).Mix(Materials.Cloth.Touch(dice, 0.3, 1, 0.1), 0, 0.2)),
        new("Weapons/bow_shot", 3, -25, dice => UseSounds.Twang(dice, 155, 0.22).Mix(PlayerSounds.Swing(dice, 0.22, 1.3), 0.01, 0.9)),
        new("Weapons/crossbow_charge", 3, -29, dice => UseSounds.Click(dice, 0.8).Mix(UseSounds.Hinge(dice, 0.2, 1.7), 0.04).Mix(UseSounds.Click(dice, 1), 0.26)),
        new("Weapons/crossbow_shot", 3, -24, dice => Materials.Wood.Touch(dice, 0.8, 1.2, 0.02).Mix(UseSounds.Twang(dice, 120, 0.16)).Mix(PlayerSounds.Swing(dice, 0.2, 1.5), 0.01)),
        new("Weapons/gun_shot", 3, -18, dice => Sources.Pink(0.5, dice).LowPass(t => 350 + 6000 * Math.Exp(-t / 0.025)).Decay(0.4, 0.001).Mix(Sources.Thud(95, 0.16)).Saturate(1.5)),
        new("Weapons/staff_charge", 2, -29, dice => Sources.Sine(0.5, t => 330 + 500 * t + 12 * Math.Sin(60 * t)).Swell(0.8).Mix(UseSounds.Shimmer(dice, 5, 0.08), 0, 0.3)),
        new("Weapons/staff_shot", 3, -25, dice => PlayerSounds.Swing(dice, 0.4, 0.9).Gain(1.4).Mix(UseSounds.Shimmer(dice, 6, 0.035), 0, 0.6)),
        new("Weapons/arrow_hit", 4, -25, dice => Materials.Wood.Touch(dice, 0.9, 1.3, 0.02).Mix(Quiver(dice), 0.01)),
        new("Weapons/magic_hit", 3, -24, dice => Sources.Pink(0.4, dice).LowPass(t => 400 + 3500 * Math.Exp(-t / 0.06)).Decay(0.35, 0.003).Mix(UseSounds.Shimmer(dice, 7, 0.03), 0.02, 0.6)),
        new("Weapons/arrow_trap", 3, -24, dice => Materials.Stone.Touch(dice, 0.6, 0.9, 0.02).Mix(UseSounds.Twang(dice, 130, 0.14), 0.01).Mix(PlayerSounds.Swing(dice, 0.2, 1.5), 0.02)),
        new("Weapons/spike_trap", 3, -24, dice => Scrape(dice).Mix(Materials.Metal.Touch(dice, 0.9, 1.6, 0.02), 0.08, 0.8)),
        new("Weapons/fishing_cast", 2, -28, dice => PlayerSounds.Swing(dice, 0.3, 1.4).Mix(PlayerSounds.Splash(dice, 0.25, 4), 0.55, 0.35)),
        new("Weapons/fishing_bite", 2, -26, dice => PlayerSounds.Splash(dice, 0.35, 10).Mix(PlayerSounds.Bubbles(dice, 5, 0.2))),
    ];

    /// <summary>The shaft trembles after it has struck.</summary>
    static Signal Quiver(Dice dice)
    {
        double hertz = dice.Range(150, 190);
        return Sources.Sine(0.28, hertz).Shape(t => 0.5 + 0.5 * Math.Sin(2 * Math.PI * 31 * t)).Decay(0.28, 0.004).Gain(0.35);
    }

    static Signal Scrape(Dice dice) => Sources.White(0.16, dice).BandPass(t => 2600 + 9000 * t, 3).Swell(0.7);
}
