namespace Tamberlyn.SoundMaker;

/// <summary>A call that is nearly a pure tone: birds, bats and dolphins.</summary>
sealed record Whistle
{
    /// <summary>In hertz, evenly spaced over the call.</summary>
    public double[] Pitch { get; init; } = [2000];

    public double Seconds { get; init; } = 0.2;

    /// <summary>Trill: so many times a second, by this share of the pitch.</summary>
    public double TrillRate { get; init; } = 30;
    public double Trill { get; init; }

    /// <summary>Share of the octave above.</summary>
    public double Edge { get; init; } = 0.12;

    public Signal Call(SeededRandom random)
    {
        double length = random.Vary(Seconds, 0.1), tune = random.Range(0.95, 1.05);
        double Hertz(double t) => tune * Throat.Along(Pitch, t / length) * (1 + Trill * Math.Sin(2 * Math.PI * TrillRate * t));
        return Sources.Sine(length, Hertz)
            .Mix(Sources.Sine(length, t => 2 * Hertz(t)), 0, Edge)
            .Mix(Sources.Pink(length, random).BandPass(Hertz, 3), 0, 0.12)
            .Swell(0.35);
    }
}
