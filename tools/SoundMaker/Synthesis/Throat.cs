namespace Tamberlyn.SoundMaker;

/// <summary>A call as an animal or a person makes it: a buzzing source shaped by throat and mouth.</summary>
sealed record Throat
{
    /// <summary>In hertz, evenly spaced over the call.</summary>
    public double[] Pitch { get; init; } = [150];

    /// <summary>Opening of the mouth over the call; 1 is at rest, more raises the resonances.</summary>
    public double[] Mouth { get; init; } = [1];

    /// <summary>Resonances at rest.</summary>
    public double[] Formants { get; init; } = [500, 1500, 2500];

    public double Seconds { get; init; } = 0.5;

    /// <summary>0 is a clear tone, 1 a growl.</summary>
    public double Rough { get; init; } = 0.1;

    /// <summary>Share of plain breath; 1 is a hiss.</summary>
    public double Breath { get; init; } = 0.1;

    /// <summary>Bleating: so many times a second, so deep.</summary>
    public double FlutterRate { get; init; } = 6;
    public double Flutter { get; init; }

    /// <summary>Where the call is loudest, as a share of its length.</summary>
    public double Attack { get; init; } = 0.25;

    public Signal Call(SeededRandom random)
    {
        double length = random.Vary(Seconds, 0.08);
        double tune = random.Range(0.94, 1.06);
        Signal source = Buzz(random, length, tune);
        Signal breath = Sources.Pink(length, random).HighPass(300);
        source.Gain(1 - Breath).Mix(breath, 0, Breath * 0.9);

        var call = source.Copy().LowPass(Formants[0] * 1.2).Gain(0.25);
        for (int i = 0; i < Formants.Length; i++)
        {
            double rest = Formants[i] * random.Range(0.97, 1.03);
            // The lips move the lower resonances more than the upper ones.
            double reach = 1 - 0.25 * i;
            call.Mix(source.Copy().BandPass(t => rest * (1 + (Along(Mouth, t / length) - 1) * reach), 5 + 1.5 * i), 0, 1.3 / (1 + 0.55 * i));
        }
        return call.Shape(t => Force(t / length)).Peak(1).Saturate(0.5 + 1.3 * Rough);
    }

    Signal Buzz(SeededRandom random, double length, double tune)
    {
        var source = new Signal(length);
        Func<double, double> wander = Sources.Drift(38, random), slow = Sources.Drift(7, random);
        double phase = 0, weak = 1, last = 0;
        bool second = false;
        for (int i = 0; i < source.Samples.Length; i++)
        {
            double t = (double)i / Signal.Rate;
            double flutter = Flutter * Math.Sin(2 * Math.PI * FlutterRate * t);
            double hertz = Along(Pitch, t / length) * tune
                * (1 + Rough * 0.35 * (wander(t) - 0.5) + 0.03 * (slow(t) - 0.5) + 0.06 * flutter);
            phase += hertz / Signal.Rate;
            if (phase >= 1)
            {
                phase -= 1;
                // A rough voice stumbles: every other pulse is weak, and none is quite like the last.
                second = !second;
                weak = 1 - Rough * (second ? 0.55 : 0) - Rough * random.Range(0, 0.4);
            }
            double pulse = Glottis(phase) * weak * (1 - 0.6 * Flutter * (0.5 - 0.5 * Math.Sin(2 * Math.PI * FlutterRate * t)));
            // The sound is the change of the air stream, not the stream.
            source.Samples[i] = (float)((pulse - last) * Signal.Rate / hertz * 0.25);
            last = pulse;
        }
        return source;
    }

    /// <summary>The cords part slowly and clap shut, and it is the clap that sounds.</summary>
    static double Glottis(double phase)
    {
        double open = phase < 0.45 ? Math.Sin(Math.PI / 2 * phase / 0.45)
            : phase < 0.58 ? Math.Cos(Math.PI / 2 * (phase - 0.45) / 0.13)
            : 0;
        return open * open;
    }

    /// <summary>Lungs push at once, hold, and give out.</summary>
    double Force(double share)
    {
        double rise = Math.Clamp(share / Attack, 0, 1), fall = Math.Clamp((1 - share) / 0.45, 0, 1);
        return Math.Sin(Math.PI / 2 * rise) * fall * fall * (3 - 2 * fall);
    }

    /// <summary>Interpolates between evenly spaced points. A share of 0 is the first one, 1 the last.</summary>
    public static double Along(double[] points, double share)
    {
        double at = Math.Clamp(share, 0, 1) * (points.Length - 1);
        int from = Math.Min((int)at, points.Length - 1);
        int to = Math.Min(from + 1, points.Length - 1);
        double part = at - from;
        part = part * part * (3 - 2 * part);
        return points[from] + (points[to] - points[from]) * part;
    }
}
