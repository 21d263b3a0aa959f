namespace Tamberlyn.SoundMaker;

/// <summary>One way in which a struck body rings; the decay is the time to a thousandth.</summary>
readonly record struct Mode(double Hertz, double Decay, double Gain);

/// <summary>The raw sounds from which everything else is made.</summary>
static class Sources
{
    public static Signal White(double seconds, SeededRandom random)
    {
        var signal = new Signal(seconds);
        for (int i = 0; i < signal.Samples.Length; i++)
            signal.Samples[i] = (float)random.Range(-1, 1);
        return signal;
    }

    /// <summary>Noise that falls by 3 dB an octave: wind, water and breath.</summary>
    public static Signal Pink(double seconds, SeededRandom random)
    {
        var signal = new Signal(seconds);
        double a = 0, b = 0, c = 0;
        for (int i = 0; i < signal.Samples.Length; i++)
        {
            double white = random.Range(-1, 1);
            a = 0.99765 * a + white * 0.0990460;
            b = 0.96300 * b + white * 0.2965164;
            c = 0.57000 * c + white * 1.0526913;
            signal.Samples[i] = (float)((a + b + c + white * 0.1848) * 0.3);
        }
        return signal;
    }

    /// <summary>A curve that wanders between 0 and 1, about so many times a second.</summary>
    public static Func<double, double> Drift(double perSecond, SeededRandom random)
    {
        double[] points = Enumerable.Range(0, 256).Select(_ => random.Next()).ToArray();
        return t =>
        {
            double at = t * perSecond;
            int whole = (int)at;
            double share = at - whole;
            share = share * share * (3 - 2 * share);
            return points[whole & 255] * (1 - share) + points[(whole + 1) & 255] * share;
        };
    }

    public static Signal Sine(double seconds, Func<double, double> hertz)
    {
        var signal = new Signal(seconds);
        double phase = 0;
        for (int i = 0; i < signal.Samples.Length; i++)
        {
            signal.Samples[i] = (float)Math.Sin(phase);
            phase += 2 * Math.PI * hertz((double)i / Signal.Rate) / Signal.Rate;
        }
        return signal;
    }

    public static Signal Sine(double seconds, double hertz) => Sine(seconds, _ => hertz);

    /// <summary>A struck body: every mode starts at rest, so the blow itself makes no click.</summary>
    /// <param name="longest">Nothing rings on after so many seconds.</param>
    public static Signal Strike(IEnumerable<Mode> modes, double longest = 20)
    {
        var signal = new Signal(0);
        foreach (Mode mode in modes.Where(m => m.Hertz < Signal.Rate * 0.45))
        {
            var ring = new Signal(Math.Min(mode.Decay, longest));
            double step = 2 * Math.PI * mode.Hertz / Signal.Rate;
            double fall = Math.Exp(-6.9 / (mode.Decay * Signal.Rate));
            double turn = 2 * fall * Math.Cos(step);
            double now = 0, next = Math.Sin(step) * fall;
            for (int i = 0; i < ring.Samples.Length; i++)
            {
                ring.Samples[i] = (float)now;
                (now, next) = (next, turn * next - fall * fall * now);
            }
            signal.Mix(ring, 0, mode.Gain);
        }
        return signal;
    }

    /// <summary>A weight that lands: a low tone that falls as it fades.</summary>
    public static Signal Thud(double hertz, double decay) =>
        Sine(decay, t => hertz * (1 + 0.8 * Math.Exp(-t / 0.012))).Decay(decay, 0.002);

    /// <summary>A short rustle or click around one frequency.</summary>
    public static Signal Grain(double hertz, double q, double decay, SeededRandom random) =>
        White(decay, random).Decay(decay, 0.0006).BandPass(hertz, q);

    /// <summary>A bubble of air, which rings higher as it nears the surface.</summary>
    public static Signal Bubble(double hertz, double decay, double rise) =>
        Sine(decay, t => hertz * (1 + rise * t / decay)).Decay(decay, 0.003);
}
