using System.Globalization;

namespace Tamberlyn.SoundMaker;

/// <summary>A piece of music as it is written down: chords by the bar, and parts that play over them.</summary>
sealed class Score(SeededRandom random, double tempo, int beats, int bars)
{
    readonly Scene scene = new(bars * beats * 60 / tempo);
    readonly List<Chord>[] harmony = new List<Chord>[bars];
    readonly double beat = 60 / tempo;

    /// <summary>Delays every second half-beat by this share of it.</summary>
    public double Swing { get; init; }

    /// <summary>Sets the chords from a bar on. Bars are parted by |, chords within a bar share it evenly.</summary>
    public Score Chords(int from, string chords)
    {
        foreach (string bar in chords.Split('|'))
            harmony[from++] = bar.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(name => new Chord(name)).ToList();
        return this;
    }

    /// <summary>Plays written notes. Each is a name with its length in beats (E5:1.5); the length holds until another is given, and - is a rest. A note may last for several bars.</summary>
    public Score Melody(int from, Instrument instrument, string notes, double gain = 1, double side = 0, int lift = 0)
    {
        double length = 1, at = 0;
        foreach (string bar in notes.Split('|'))
        {
            foreach (string note in bar.Split(default(char[]), StringSplitOptions.RemoveEmptyEntries))
            {
                string[] parts = note.Split(':');
                if (parts.Length > 1)
                    length = double.Parse(parts[1], CultureInfo.InvariantCulture);
                if (parts[0] != "-")
                {
                    // A phrase of four bars leans toward its middle.
                    double lean = 0.86 + 0.14 * Math.Sin(Math.PI * (at / beats % 4) / 4);
                    Play(instrument, Pitch.Read(parts[0]) + lift, from, at, length, 0.8 * lean, gain, side);
                }
                at += length;
            }
            if (Math.Abs(at - Math.Round(at / beats) * beats) > 0.001)
                throw new FormatException($"The bar \"{bar.Trim()}\" ends {at % beats} beats into the next.");
        }
        return this;
    }

    /// <summary>Strikes notes slowly from the first to the last and lets them all ring, as an ending.</summary>
    public Score Roll(int from, Instrument instrument, string notes, double length, double gain = 1, double side = 0)
    {
        string[] names = notes.Split(' ');
        for (int i = 0; i < names.Length; i++)
            Play(instrument, Pitch.Read(names[i]), from, i * 0.25, length - i * 0.25, 0.7, gain, side);
        return this;
    }

    /// <summary>Breaks each chord into single notes: one digit for each half-beat, counted from the bass up; a dot lets the last ones ring.</summary>
    public Score Broken(int from, int to, Instrument instrument, string pattern, double gain = 1, double side = 0)
    {
        for (int bar = from; bar < to; bar++)
        {
            List<Chord> chords = harmony[bar];
            double share = (double)beats / chords.Count;
            for (int i = 0; i < pattern.Length; i++)
            {
                if (pattern[i] == '.')
                    continue;
                double at = i * 0.5;
                int which = Math.Min(chords.Count - 1, (int)(at / share));
                int[] ladder = chords[which].Spread;
                double ring = Math.Max(0.5, (which + 1) * share - at);
                Play(instrument, ladder[Math.Min(pattern[i] - '0', ladder.Length - 1)], bar, at, ring, at % 2 == 0 ? 0.68 : 0.56, gain, side);
            }
        }
        return this;
    }

    /// <summary>Holds each chord, with a different player on each side.</summary>
    public Score Held(int from, int to, Instrument instrument, double gain = 1)
    {
        for (int bar = from; bar < to; bar++)
        {
            // A chord that goes on is not struck again.
            if (bar > from && Same(bar, bar - 1))
                continue;
            int until = bar + 1;
            while (until < to && Same(until, bar))
                until++;
            double share = (double)beats / harmony[bar].Count;
            for (int i = 0; i < harmony[bar].Count; i++)
            {
                double length = harmony[bar].Count == 1 ? (until - bar) * beats : share;
                foreach (int pitch in harmony[bar][i].Close)
                {
                    Play(instrument, pitch, bar, i * share, length, 0.7, gain, -0.75);
                    Play(instrument, pitch, bar, i * share, length, 0.7, gain, 0.75);
                }
            }
        }
        return this;
    }

    /// <summary>Plays the lowest note of each chord in these lengths, over and over.</summary>
    public Score Low(int from, int to, Instrument instrument, double[] lengths, double gain = 1)
    {
        for (int bar = from; bar < to; bar++)
        {
            double at = 0;
            foreach (double length in lengths)
            {
                Chord chord = harmony[bar][Math.Min(harmony[bar].Count - 1, (int)(at * harmony[bar].Count / beats))];
                Play(instrument, chord.Bass, bar, at, length, at == 0 ? 0.75 : 0.6, gain, 0);
                at += length;
            }
        }
        return this;
    }

    /// <summary>Beats a rhythm: one digit for each half-beat gives its force, a dot is silent.</summary>
    public Score Beat(int from, int to, Instrument instrument, string pattern, int pitch = 69, double gain = 1, double side = 0)
    {
        for (int bar = from; bar < to; bar++)
        {
            for (int i = 0; i < pattern.Length; i++)
            {
                if (pattern[i] != '.')
                    Play(instrument, pitch, bar, i * 0.5, 0.5, (pattern[i] - '0') / 9.0, gain, side);
            }
        }
        return this;
    }

    /// <summary>Sets the players in a hall. What still sounds at the end is heard at the start, so every piece can go round.</summary>
    public Signal[] Finish(double hall, double seconds, double top = 4200) => scene.Hall(hall, seconds, top, 1.1).Channels;

    bool Same(int bar, int other) => harmony[bar].Count == 1 && harmony[other].Count == 1 && harmony[bar][0].Close.SequenceEqual(harmony[other][0].Close);

    void Play(Instrument instrument, int pitch, int bar, double at, double length, double force, double gain, double side)
    {
        if (at % 1 == 0.5)
            at += 0.5 * Swing;
        // Hands are never exactly on the beat nor equally strong.
        double start = (bar * beats + at) * beat + random.Range(0, 0.014);
        Signal note = instrument(Pitch.Hertz(pitch), length * beat, Math.Clamp(random.Vary(force, 0.07), 0.05, 1), random);
        scene.Set(note, start, side, gain);
    }
}
