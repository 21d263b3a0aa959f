/*
 * Makes an engine, a rotor, an alarm and a blinker as loops, and a horn and a crash as single
 * sounds. The loops start from a signal of fixed length and place hits with MixAround, so tails at
 * the end run on at the start. Engine and Rotor then add noise cut to that same length, as a
 * longer layer would stretch the loop. Alarm is built from Horn.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>What drives: an engine that runs for ever, and its signals.</summary>
static class VehicleSounds
{
    public static readonly Recipe[] All =
    [
        Recipe.Loop("Vehicles/engine", -25, Engine),
        Recipe.Loop("Vehicles/rotor", -24, Rotor),
        new("Vehicles/horn", 1, -21, _ => Horn(0.55, 392, 494)) { Packed = true },
        Recipe.Loop("Vehicles/alarm", -24, _ => Alarm()),
        Recipe.Loop("Vehicles/signal", -30, Signals),
        new("Vehicles/crash", 3, -19, random => Materials.Metal.Touch(random, 1, 0.6, 0.1).Mix(Materials.Metal.Touch(random, 0.8, 0.9, 0.1), 0.04)
            .Mix(Materials.Glass.Touch(random, 0.6, 1.2, 0.1), 0.06, 0.5).Mix(Sources.Thud(70, 0.25))),
    ];

    /// <summary>Four beats a turn, each a little different, exactly so many in the loop.</summary>
    static Signal Engine(SeededRandom random)
    {
        // The product must be a multiple of four for the cylinder pattern to meet itself at the
        // seam: 4 times 46 is 184 beats, or 46 full turns. Both are doubles, so i / beats keeps
        // its fraction.
        const double length = 4, beats = 46;
        var engine = new Signal(length);
        double[] cylinders = [1, 0.82, 0.93, 0.76];
        for (int i = 0; i < length * beats; i++)
        {
            double force = cylinders[i % 4] * random.Range(0.92, 1.06);
            engine.MixAround(Sources.Thud(78, 0.06), i / beats, force);
            engine.MixAround(Sources.Grain(random.Vary(420, 0.1), 1.4, 0.025, random), i / beats, force * 0.7);
        }
        return engine.Mix(Sources.Pink(length + 0.5, random).BandPass(900, 0.7).Loop(0.5).Cut(length), 0, 0.12);
    }

    /// <summary>The beat of the blades over rushing air.</summary>
    static Signal Rotor(SeededRandom random)
    {
        // 44 beats fill the loop exactly; a product that is not whole would leave an uneven gap at
        // the seam.
        const double length = 4, beats = 11;
        var rotor = new Signal(length);
        for (int i = 0; i < length * beats; i++)
        {
            rotor.MixAround(Sources.Thud(62, 0.09), i / beats, random.Range(0.9, 1));
            rotor.MixAround(Sources.Grain(random.Vary(520, 0.05), 0.8, 0.05, random), i / beats, 0.8);
        }
        return rotor.Mix(Sources.Pink(length + 0.5, random).BandPass(1400, 0.7).Loop(0.5).Cut(length), 0, 0.2);
    }

    static Signal Horn(double seconds, params double[] notes)
    {
        var horn = new Signal(seconds);
        foreach (double note in notes)
        {
            for (int i = 1; i <= 9; i++)
                horn.Mix(Sources.Sine(seconds, note * i), 0, 0.5 / Math.Pow(i, 0.9));
        }
        // Two ramps multiply, 0.02 s in and 0.06 s out, so the level is half at 0.01 s and again
        // 0.03 s before the end; without them the edges would click.
        return horn.LowPass(2600).Shape(t => Math.Min(1, t / 0.02) * Math.Min(1, (seconds - t) / 0.06));
    }

    static Signal Alarm()
    {
        // Four horns at steps of 0.4 s fill the loop, and as each lasts 0.3 s, a rest of 0.1 s
        // follows it, even at the seam.
        var alarm = new Signal(1.6);
        for (int i = 0; i < 4; i++)
            alarm.MixAround(Horn(0.3, i % 2 == 0 ? 660 : 554), 0.4 * i, 0.8);
        return alarm;
    }

    static Signal Signals(SeededRandom random)
    {
        // The clicks sit 0.4 s apart, half the loop, so the ticking stays even when it repeats.
        var blinker = new Signal(0.8);
        return blinker.MixAround(UseSounds.Click(random, 1), 0.02).MixAround(UseSounds.Click(random, 0.82), 0.42);
    }
}
