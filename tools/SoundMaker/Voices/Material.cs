namespace Tamberlyn.SoundMaker;

/// <summary>The weight behind a contact: a low tone that falls as it fades.</summary>
sealed record Weight(double Hertz, double Decay, double Gain);

/// <summary>The ringing of the body itself: modes at these ratios above a base pitch, higher ones fading sooner.</summary>
sealed record Body(double Hertz, double[] Ratios, double Decay, double Gain);

/// <summary>The brush of the whole surface: a burst of noise within a band.</summary>
sealed record Brush(double Low, double High, double Decay, double Gain);

/// <summary>Loose pieces that shift: so many short clicks between two pitches; regular ones creak as packed snow does.</summary>
sealed record Grit(int Count, double Low, double High, double Q, double Decay, double Gain, bool Regular = false);

/// <summary>Air that is pressed under water.</summary>
sealed record Bubbles(int Count, double Low, double High, double Gain);

/// <summary>What something is made of, as far as it can be heard. Every sound of a block is built from these few numbers.</summary>
sealed record Material(string Name)
{
    public Weight? Weight { get; init; }
    public Body? Body { get; init; }
    public Brush? Brush { get; init; }
    public Grit? Grit { get; init; }
    public Bubbles? Bubbles { get; init; }

    /// <summary>How many pieces fall when it breaks, and how much higher than the whole they ring.</summary>
    public int Pieces { get; init; } = 5;
    public double PieceRise { get; init; } = 1.3;

    /// <summary>Nothing above this frequency is let through, to keep noisy materials soft.</summary>
    public double Top { get; init; } = 7200;

    /// <summary>Higher or lower than others when steps, hits and breaks are levelled, in decibels.</summary>
    public double Level { get; init; }

    /// <summary>One touch. Strength opens the bright parts, pitch shifts the ringing ones, spread is the time over which loose pieces settle.</summary>
    public Signal Touch(SeededRandom random, double strength, double pitch, double spread)
    {
        var touch = new Signal(0);
        if (Weight is { } w)
            touch.Mix(Sources.Thud(random.Vary(w.Hertz, 0.06) * Math.Sqrt(pitch), w.Decay), 0, w.Gain * strength);
        if (Body is { } body)
            touch.Mix(Ring(body, random, strength, pitch));
        if (Brush is { } brush)
            touch.Mix(Sources.White(brush.Decay, random).Decay(brush.Decay, 0.0025)
                .LowPass(brush.High * (0.6 + 0.4 * strength)).HighPass(brush.Low), 0, brush.Gain * strength);
        if (Grit is { } grit)
            touch.Mix(Settle(grit, random, spread), 0, strength);
        for (int i = 0; i < (Bubbles?.Count ?? 0); i++)
        {
            double hertz = random.Pitch(Bubbles!.Low, Bubbles.High);
            double decay = Math.Clamp(24 / hertz, 0.02, 0.09) * random.Range(0.8, 1.5);
            touch.Mix(Sources.Bubble(hertz, decay, random.Range(0.1, 0.7)), spread * random.Next(),
                Bubbles.Gain * random.Range(0.3, 1) * Math.Sqrt(Bubbles.Low / hertz));
        }
        return touch;
    }

    static Signal Ring(Body body, SeededRandom random, double strength, double pitch)
    {
        double hertz = random.Vary(body.Hertz, 0.05) * pitch;
        return Sources.Strike(body.Ratios.Select((ratio, i) =>
        {
            // A soft touch hardly wakes the upper modes.
            double woken = Math.Pow(0.4 + 0.58 * strength, i * 0.6);
            return new Mode(hertz * random.Vary(ratio, 0.025), body.Decay * random.Range(0.75, 1.2) / Math.Sqrt(ratio),
                body.Gain * strength * woken * random.Range(0.6, 1));
        }));
    }

    static Signal Settle(Grit grit, SeededRandom random, double spread)
    {
        var all = new Signal(0);
        int count = Math.Max(3, (int)(grit.Count * spread / 0.07));
        for (int i = 0; i < count; i++)
        {
            double share = grit.Regular ? (i + random.Range(-0.3, 0.3) + 0.5) / count : Math.Pow(random.Next(), 1.4);
            double hertz = random.Pitch(grit.Low, grit.High);
            double gain = grit.Gain * random.Range(0.25, 1) * (1 - 0.7 * share);
            all.Mix(Sources.Grain(hertz, grit.Q, random.Vary(grit.Decay, 0.4), random), Math.Max(0, spread * share), gain);
        }
        return all;
    }
}
