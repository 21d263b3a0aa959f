/*
 * Turns a pitch, a length and a force into a Signal, with one method for each voice, all shaped
 * like Instrument so that a Score can take any of them. Piano, Guitar, Kalimba, Celesta and Bass
 * give Sources.Strike a list of modes, then shape and scale what comes back; Flute stacks sines,
 * and Strings reads a wave table. The random source is shared with the caller, so one more draw in
 * a voice changes the notes that follow.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>Plays one note for so many seconds; force goes from 0 to 1.</summary>
delegate Signal Instrument(double hertz, double seconds, double force, SeededRandom random);

/// <summary>The soft voices that the music is played on.</summary>
static class Instruments
{
    /// <summary>A piano with felt between hammers and strings: round, close, a little uneven.</summary>
    public static Signal Piano(double hertz, double seconds, double force, SeededRandom random)
    {
        // High notes ring shorter: 8 at 220 Hz, about 5.5 at 440 Hz. Stiffness grows with pitch.
        double ring = 8 * Math.Pow(220 / hertz, 0.55), stiff = 0.0003 * hertz / 260;
        var modes = new List<Mode>();
        for (int i = 1; i <= 12; i++)
        {
            // Stiffness pushes the upper partials sharp: at 260 Hz the twelfth lies about 2
            // percent above twelve times the pitch.
            double partial = hertz * i * Math.Sqrt(1 + stiff * i * i);
            // Higher partials are weaker, but force slows their fall, so a hard note is brighter.
            // The sine dips near the seventh partial, and 0.35 keeps it from vanishing.
            double loud = Math.Pow(i, -1.15) * Math.Exp(-(i - 1) * (0.62 - 0.3 * force) * Math.Pow(hertz / 330, 0.6)) * (0.35 + Math.Abs(Math.Sin(Math.PI * i / 7.3)));
            // Two strings, never quite in tune; the first part of the sound fades quickly, the rest lingers.
            modes.Add(new(partial, ring / (1 + 0.4 * i), loud * 0.5));
            // At 440 Hz this string is about 0.26 Hz higher, which gives a slow beating.
            modes.Add(new(partial * 1.0006, ring / (1 + 0.25 * i) * 0.35, loud * 0.6));
        }
        // The extra half second leaves room for the release of 0.45. The noise is scaled by force
        // here and again in the last gain, so it grows with the square of force.
        return Sources.Strike(modes, seconds + 0.5)
            .Mix(Sources.White(0.05, random).Decay(0.05, 0.004).LowPass(500 + 700 * force), 0, 0.22 * force)
            .Fade(0.004, 0)
            .Release(seconds, 0.45)
            .Gain(0.5 * force);
    }

    /// <summary>A guitar with soft strings, plucked with the thumb.</summary>
    public static Signal Guitar(double hertz, double seconds, double force, SeededRandom random)
    {
        // The plucking place decides which partials are missing: at 0.25 the sine below is zero
        // for the 4th, 8th, 12th and 16th.
        double ring = 4.2 * Math.Pow(200 / hertz, 0.5), place = random.Range(0.2, 0.26);
        // Select is lazy, so the loudness draws happen while the modes are being read. Reading
        // them twice would give different values and use up more of the random source.
        IEnumerable<Mode> modes = Enumerable.Range(1, 16).Select(i => new Mode(
            hertz * i * (1 + 0.00004 * i * i),
            ring / (1 + 0.32 * (i - 1)),
            Math.Abs(Math.Sin(Math.PI * i * place)) * Math.Pow(i, -1.45 + 0.4 * force) * random.Range(0.85, 1)));
        return Sources.Strike(modes, seconds + 0.4)
            .Mix(Sources.Grain(1500, 0.8, 0.018, random), 0, 0.12 * force)
            // The wooden box answers in its own low notes.
            .Boost(105, 2.5, 1.5).Boost(220, 2.5, 1.3)
            .Fade(0.0015, 0).Release(seconds, 0.35).Gain(0.6 * force);
    }

    /// <summary>Iron tongues on a small wooden board, played with the thumbs.</summary>
    public static Signal Kalimba(double hertz, double seconds, double force, SeededRandom random)
    {
        // The note's length does not enter: a tongue rings until it fades by itself. The mode near
        // 185 Hz stays put whatever the pitch, like the knock of the board.
        double ring = 2.2 * Math.Pow(440 / hertz, 0.4);
        return Sources.Strike(
            [
                new(hertz, ring, 0.9),
                new(hertz * 1.003, ring * 0.7, 0.2),
                new(hertz * 2.01, ring * 0.3, 0.1),
                new(hertz * 5.9, ring * 0.09, 0.12 * force),
                new(hertz * 9.3, ring * 0.04, 0.05 * force),
                new(random.Vary(185, 0.05), 0.09, 0.25),
            ])
            .Mix(Sources.Grain(1900, 1.2, 0.009, random), 0, 0.16 * force)
            .Gain(0.55 * force);
    }

    /// <summary>Small steel plates over wooden boxes.</summary>
    public static Signal Celesta(double hertz, double seconds, double force, SeededRandom random)
    {
        // As with the kalimba, pitch alone sets the ring: 3 at 520 Hz, about 2.4 an octave higher.
        // The partials at 2.76 and 5.4 are no whole multiples, which gives the metal colour.
        double ring = 3 * Math.Pow(520 / hertz, 0.35);
        return Sources.Strike(
            [new(hertz, ring, 0.8), new(hertz * 1.0015, ring * 0.8, 0.25), new(hertz * 2.76, ring * 0.25, 0.09), new(hertz * 4.0, ring * 0.18, 0.1 * force), new(hertz * 5.4, ring * 0.07, 0.05)])
            .Fade(0.002, 0).Gain(0.5 * force);
    }

    /// <summary>A wooden flute: almost a pure tone, some breath, and a slow tremble on long notes.</summary>
    public static Signal Flute(double hertz, double seconds, double force, SeededRandom random)
    {
        // The 0.12 extra matches the release below, which begins 0.04 before the note's end and
        // takes 0.16.
        double length = seconds + 0.12, speed = random.Range(4.6, 5.2);
        // Starts 1.2 percent flat and slides up within a few hundredths of a second. The tremble
        // waits 0.25 seconds and is full at 0.95, then moves 440 Hz by about 2 Hz either way. The
        // overtones multiply this same curve and so stay in tune with it.
        double Bend(double t) => hertz * (1 - 0.012 * Math.Exp(-t / 0.035) + 0.0045 * Math.Clamp((t - 0.25) / 0.7, 0, 1) * Math.Sin(2 * Math.PI * speed * t));
        Signal tone = Sources.Sine(length, Bend)
            .Mix(Sources.Sine(length, t => 2 * Bend(t)), 0, 0.16 + 0.14 * force)
            .Mix(Sources.Sine(length, t => 3 * Bend(t)), 0, 0.07 * force)
            .Mix(Sources.Pink(length, random).BandPass(hertz, 2.5).HighPass(400), 0, 0.22);
        // A rise of 75 milliseconds, times a slow arch from 0.8 up to 1 and back.
        return tone.Shape(t => Math.Min(1, t / 0.075) * (0.8 + 0.2 * Math.Sin(Math.PI * Math.Min(1, t / length))))
            .Release(seconds - 0.04, 0.16).Gain(0.42 * force);
    }

    /// <summary>Many quiet strings that swell and leave together.</summary>
    public static Signal Strings(double hertz, double seconds, double force, SeededRandom random)
    {
        // Short notes swell for 45 percent of their length, so a note of 2 seconds is full after
        // 0.9; long ones stop at 1.3.
        double rise = Math.Min(1.3, seconds * 0.45), length = seconds + 1.6;
        var table = new float[2048];
        // Keeps partials at or under 3600 Hz, at least one and at most 14: 440 Hz gets 8. One
        // period is computed once and read by all four players.
        int highest = (int)Math.Clamp(3600 / hertz, 1, 14);
        for (int i = 1; i <= highest; i++)
        {
            double loud = Math.Pow(i, -1.25) * Math.Exp(-hertz * i / 1500);
            for (int k = 0; k < table.Length; k++)
                table[k] += (float)(loud * Math.Sin(2 * Math.PI * i * k / table.Length));
        }

        var strings = new Signal(length);
        for (int player = 0; player < 4; player++)
        {
            // Each player is up to 7 cents off and starts elsewhere in the wave, so the four do
            // not merge into one.
            double tune = Math.Pow(2, random.Range(-7, 7) / 1200), phase = random.Range(0, table.Length);
            Func<double, double> sway = Sources.Drift(2.5, random);
            double pitch = hertz;
            for (int i = 0; i < strings.Samples.Length; i++)
            {
                // The sway is slow, so every 64th sample is enough. Sample 0 counts too, so the
                // tuning applies from the start.
                if (i % 64 == 0)
                    pitch = hertz * tune * (1 + 0.004 * (sway((double)i / Signal.Rate) - 0.5));
                phase += pitch * table.Length / Signal.Rate;
                // One subtraction is enough while a step is shorter than the table. The mask 2047
                // below fits only a table of 2048, so change both together.
                phase -= phase >= table.Length ? table.Length : 0;
                strings.Samples[i] += table[(int)phase & 2047];
            }
        }
        // The squared sine starts at zero, reaches half at the middle of the rise, and levels off
        // without a corner.
        return strings.Shape(t => Math.Pow(Math.Sin(Math.PI / 2 * Math.Min(1, t / rise)), 2)).Release(seconds, 1.6).Gain(0.11 * force);
    }

    /// <summary>A large string, plucked softly.</summary>
    public static Signal Bass(double hertz, double seconds, double force, SeededRandom random) => Sources.Strike(
        [new(hertz, 3.2, 1), new(hertz * 2.001, 1.7, 0.42), new(hertz * 3.004, 0.9, 0.2), new(hertz * 4.01, 0.5, 0.08)], seconds + 0.3)
        .Mix(Sources.Grain(420, 1, 0.03, random), 0, 0.15 * force)
        .Fade(0.006, 0).Release(seconds, 0.25).Gain(0.62 * force);

    /// <summary>Seeds in a gourd.</summary>
    public static Signal Shaker(double hertz, double seconds, double force, SeededRandom random) =>
        Sources.White(0.09, random).BandPass(5600, 1.1).Swell(0.35).Gain(0.4 * force);

    /// <summary>A fingertip on a wooden box.</summary>
    public static Signal Tap(double hertz, double seconds, double force, SeededRandom random) =>
        Materials.Wood.Touch(random, 0.35 + 0.4 * force, hertz / 440, 0.02).LowPass(2600).Gain(0.5 * force);
}
