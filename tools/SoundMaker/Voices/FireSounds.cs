namespace Tamberlyn.SoundMaker;

/// <summary>What burns, as loops for the sources that stand in the world.</summary>
static class FireSounds
{
    const double Length = 9;

    public static readonly Recipe[] All =
    [
        Recipe.Loop("World/fire", -24, dice => Burn(dice, 1, 17, 1)),
        Recipe.Loop("World/bonfire", -26, dice => Burn(dice, 0.7, 12, 0.85)),
        Recipe.Loop("World/torch", -32, dice => Burn(dice, 0.8, 4, 1.5)),
        Recipe.Loop("World/vehicle_burning", -24, dice => Burn(dice, 1.4, 6, 0.75)),
        Recipe.Loop("World/fuse", -26, Fuse),
        Recipe.Loop("World/lava", -27, Lava),
        new("World/ignite", 2, -25, dice => Materials.Stone.Touch(dice, 0.6, 1.8, 0.03)
            .Mix(Sources.Pink(0.5, dice).LowPass(t => 500 + 3500 * t).Swell(0.3), 0.05, 0.8)),
        new("World/extinguish", 2, -25, dice => Sources.White(0.7, dice).HighPass(1500).LowPass(t => 7000 - 6500 * t).Decay(0.8, 0.02)),
    ];

    static Signal Burn(Dice dice, double roar, double crackles, double pitch)
    {
        Signal fire = AmbienceSounds.Gusts(dice, Length + 1.5, 180 * pitch, 720 * pitch, 5).Loop(1.5).Gain(roar * 0.55);
        for (int i = 0; i < crackles * Length; i++)
        {
            // Sap snaps in small groups.
            double at = dice.Range(0, Length), loud = Math.Pow(dice.Next(), 3);
            for (int snap = 0; snap < dice.Count(1, 3); snap++)
                fire.MixAround(Sources.Grain(dice.Pitch(900, 4200) * pitch, 1.8, dice.Range(0.004, 0.014), dice), at + 0.018 * snap * dice.Next(), 0.07 + 0.75 * loud);
        }
        return fire;
    }

    static Signal Fuse(Dice dice)
    {
        Func<double, double> spit = Sources.Drift(26, dice);
        Signal fuse = Sources.White(4.5, dice).HighPass(2200).LowPass(7500).Shape(t => 0.4 + 0.6 * spit(t)).Loop(0.5).Gain(0.35);
        for (int i = 0; i < 90; i++)
            fuse.MixAround(Sources.Grain(dice.Pitch(2500, 6000), 2, 0.008, dice), dice.Range(0, 4), dice.Range(0.1, 0.6));
        return fuse;
    }

    static Signal Lava(Dice dice)
    {
        Signal lava = AmbienceSounds.Gusts(dice, Length + 1.5, 70, 220, 1.2).Loop(1.5);
        for (int i = 0; i < 26; i++)
        {
            double hertz = dice.Pitch(85, 260);
            lava.MixAround(Sources.Bubble(hertz, dice.Range(0.09, 0.22), 0.8).Mix(Sources.Grain(hertz * 5, 1, 0.04, dice), 0.07, 0.35).LowPass(1800), dice.Range(0, Length), dice.Range(0.1, 0.5));
        }
        return lava;
    }
}
