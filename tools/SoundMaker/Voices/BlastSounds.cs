/*
 * Builds explosions, fireworks, thunder and a tornado from filtered noise whose cut-off mostly
 * falls or drifts with time, with low tones and scattered grains mixed in. Mix and Saturate work
 * on the signal they are called on, so layers added after Saturate stay undistorted. The single
 * blasts pass through Room.Around near the end, while the tornado is closed into a loop instead.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>Explosions, fireworks and thunder: loud, but without a sharp edge.</summary>
static class BlastSounds
{
    public static readonly Recipe[] All =
    [
        new("World/explosion", 4, -13, random => Explosion(random, 1)) { Packed = true },
        new("World/vehicle_explosion", 2, -13, random => Explosion(random, 0.85)
            .Mix(Materials.Metal.Touch(random, 1, 0.5, 0.2), 0.12, 0.3).Mix(Materials.Metal.Touch(random, 0.8, 0.8, 0.2), 0.45, 0.2)) { Packed = true },
        new("World/firework_launch", 3, -22, Launch) { Packed = true },
        new("World/firework_burst", 4, -17, Burst) { Packed = true },
        new("World/thunder", 4, -16, Thunder) { Packed = true },
        Recipe.Loop("World/tornado", -20, Tornado),
    ];

    static Signal Explosion(SeededRandom random, double pitch)
    {
        double length = random.Range(1.9, 2.4);
        // The cut-off falls from 4330 hertz at the start to about 1675 after 0.13 seconds and
        // settles at 130, so a bright crack turns into a rumble.
        Signal blast = Sources.Pink(length, random).LowPass(t => pitch * (130 + 4200 * Math.Exp(-t / 0.13))).Decay(length, 0.004).Gain(1.6);
        blast.Mix(Sources.Sine(0.9, t => pitch * (38 + 62 * Math.Exp(-t / 0.09))).Decay(0.9, 0.004), 0, 1.1);
        blast.Saturate(1.8);
        for (int i = 0; i < 26; i++)
        {
            double share = random.Next();
            // Debris thins out: a share of 0 lands at 0.2 seconds with gain 0.22, a share near 1
            // at 1.3 seconds with almost none.
            blast.Mix(Sources.Grain(random.Pitch(400, 2400), 2, random.Range(0.015, 0.05), random), 0.2 + 1.1 * share, 0.22 * (1 - share));
        }
        return Room.Around(blast, 0.5, 3.2);
    }

    static Signal Launch(SeededRandom random)
    {
        double length = random.Range(0.9, 1.1), low = random.Range(900, 1200);
        return Sources.White(length, random).BandPass(t => 900 + 2600 * t, 1.1).Swell(0.2).Gain(0.9)
            .Mix(Sources.Sine(length, t => low + 900 * t + 22 * Math.Sin(90 * t)).Swell(0.35), 0.05, 0.2)
            .Mix(Sources.Thud(110, 0.12), 0, 0.7);
    }

    static Signal Burst(SeededRandom random)
    {
        Signal burst = Sources.Pink(0.9, random).LowPass(t => 300 + 5000 * Math.Exp(-t / 0.05)).Decay(0.7, 0.002).Gain(1.5).Mix(Sources.Thud(70, 0.35));
        burst.Saturate(1.4);
        for (int i = 0; i < 70; i++)
        {
            // The latest spark comes at 1.25 seconds, which keeps the factor 1.3 - at below above
            // zero.
            double at = 0.15 + 1.1 * Math.Pow(random.Next(), 1.3);
            burst.Mix(Sources.Grain(random.Pitch(2200, 6500), 3, 0.012, random), at, random.Range(0.05, 0.35) * (1.3 - at));
        }
        return Room.Around(burst, 0.4, 4);
    }

    /// <summary>The near end of the lightning cracks first; the rest rolls in behind it.</summary>
    static Signal Thunder(SeededRandom random)
    {
        var thunder = new Signal(4.6);
        int claps = random.Count(5, 8);
        for (int i = 0; i < claps; i++)
        {
            // The first clap is fixed at 0 so that thunder starts at once. Distance follows from
            // delay: at 2.4 seconds far is 1, which lowers the starting cut-off from 2850 to 250
            // hertz, softens the attack and cuts the gain from 1.2 to 0.5.
            double at = i == 0 ? 0 : random.Range(0.05, 2.4), far = at / 2.4;
            double length = random.Range(0.7, 1.8);
            Signal clap = Sources.Pink(length, random).LowPass(t => 90 + (2600 * (1 - far) + 160) * Math.Exp(-t / (0.07 + 0.2 * far))).Decay(length, 0.006 + 0.15 * far);
            thunder.Mix(clap, at, 1.2 - 0.7 * far);
        }
        Signal roll = AmbienceSounds.Gusts(random, 4.4, 60, 210, 6).Swell(0.25);
        return Room.Around(thunder.Mix(roll, 0.1, 1.3).Saturate(1.3), 0.5, 4).HighPass(32);
    }

    static Signal Tornado(SeededRandom random)
    {
        Signal roar = AmbienceSounds.Gusts(random, 14, 130, 480, 2.2);
        Func<double, double> pitch = Sources.Drift(0.8, random);
        // Both layers last 14 seconds, so the whistle covers the whole roar before Loop joins the
        // ends.
        return roar.Mix(Sources.Pink(14, random).BandPass(t => 260 + 260 * pitch(t), 5), 0, 0.7).Loop(2);
    }
}
