namespace Tamberlyn.SoundMaker;

/// <summary>A stretch of mono sound. Its operations change it in place and return it, so that a recipe reads as one chain.</summary>
sealed class Signal(int length)
{
    public const int Rate = 44100;

    public float[] Samples = new float[length];

    public Signal(double seconds) : this((int)(seconds * Rate)) { }

    public double Seconds => (double)Samples.Length / Rate;

    /// <summary>Lays another sound over this one, which grows to hold it.</summary>
    public Signal Mix(Signal other, double at = 0, double gain = 1)
    {
        int start = (int)(at * Rate);
        if (start + other.Samples.Length > Samples.Length)
            Array.Resize(ref Samples, start + other.Samples.Length);
        for (int i = 0; i < other.Samples.Length; i++)
            Samples[start + i] += (float)(other.Samples[i] * gain);
        return this;
    }

    /// <summary>Lays another sound over this one; what passes the end goes on at the start, so that the result loops.</summary>
    public Signal MixAround(Signal other, double at, double gain = 1)
    {
        int start = (int)(at * Rate);
        for (int i = 0; i < other.Samples.Length; i++)
            Samples[(start + i) % Samples.Length] += (float)(other.Samples[i] * gain);
        return this;
    }

    public Signal Copy()
    {
        var copy = new Signal(Samples.Length);
        Samples.CopyTo(copy.Samples, 0);
        return copy;
    }

    public Signal Gain(double gain)
    {
        for (int i = 0; i < Samples.Length; i++)
            Samples[i] = (float)(Samples[i] * gain);
        return this;
    }

    /// <summary>Multiplies by a curve over the time in seconds.</summary>
    public Signal Shape(Func<double, double> curve)
    {
        for (int i = 0; i < Samples.Length; i++)
            Samples[i] = (float)(Samples[i] * curve((double)i / Rate));
        return this;
    }

    /// <summary>A quick rise, then a fall to a thousandth within the given time.</summary>
    public Signal Decay(double seconds, double attack = 0.001) =>
        Shape(t => Math.Min(1, t / attack) * Math.Exp(-6.9 * t / seconds));

    /// <summary>Rises and falls once, as breath and wind do.</summary>
    public Signal Swell(double peakAt = 0.4)
    {
        double whole = Seconds;
        return Shape(t =>
        {
            double x = t / whole;
            double half = x < peakAt ? x / peakAt : (1 - x) / (1 - peakAt);
            return half * half * (3 - 2 * half);
        });
    }

    public Signal LowPass(double hertz, double q = 0.707) => LowPass(_ => hertz, q);

    public Signal HighPass(double hertz, double q = 0.707)
    {
        var filter = new StateFilter(hertz, q);
        for (int i = 0; i < Samples.Length; i++)
        {
            filter.Feed(Samples[i]);
            Samples[i] = (float)filter.High;
        }
        return this;
    }

    public Signal BandPass(double hertz, double q) => BandPass(_ => hertz, q);

    public Signal LowPass(Func<double, double> hertz, double q = 0.707) => Sweep(hertz, q, false);

    public Signal BandPass(Func<double, double> hertz, double q) => Sweep(hertz, q, true);

    /// <summary>Lifts or lowers the part around one frequency.</summary>
    public Signal Boost(double hertz, double q, double gain)
    {
        var filter = new StateFilter(hertz, q);
        for (int i = 0; i < Samples.Length; i++)
        {
            filter.Feed(Samples[i]);
            Samples[i] = (float)(Samples[i] + (gain - 1) * filter.Band);
        }
        return this;
    }

    /// <summary>Rounds off peaks, which thickens the sound.</summary>
    public Signal Saturate(double drive)
    {
        double scale = 1 / Math.Tanh(drive);
        for (int i = 0; i < Samples.Length; i++)
            Samples[i] = (float)(Math.Tanh(Samples[i] * drive) * scale);
        return this;
    }

    public Signal Peak(double level)
    {
        double peak = Samples.Max(Math.Abs);
        return peak > 0 ? Gain(level / peak) : this;
    }

    /// <summary>Takes away a constant offset.</summary>
    public Signal Centre()
    {
        float offset = (float)Samples.Average(s => (double)s);
        for (int i = 0; i < Samples.Length; i++)
            Samples[i] -= offset;
        return this;
    }

    public Signal Fade(double rise, double fall)
    {
        int rising = Math.Min(Samples.Length, (int)(rise * Rate));
        int falling = Math.Min(Samples.Length, (int)(fall * Rate));
        for (int i = 0; i < rising; i++)
            Samples[i] *= (float)(0.5 - 0.5 * Math.Cos(Math.PI * i / rising));
        for (int i = 0; i < falling; i++)
            Samples[^(i + 1)] *= (float)(0.5 - 0.5 * Math.Cos(Math.PI * i / falling));
        return this;
    }

    /// <summary>Lets go after so many seconds; nothing is left after the fall.</summary>
    public Signal Release(double after, double fall)
    {
        int start = (int)(Math.Max(0, after) * Rate), length = (int)(fall * Rate);
        for (int i = start; i < Samples.Length; i++)
        {
            double left = Math.Max(0, 1 - (double)(i - start) / length);
            Samples[i] *= (float)(left * left * (3 - 2 * left));
        }
        return this;
    }

    /// <summary>Cuts the silence before and after, judged against the loudest sample.</summary>
    public Signal Trim(double threshold = 0.002)
    {
        float limit = (float)(Samples.Max(Math.Abs) * threshold);
        int first = Array.FindIndex(Samples, s => Math.Abs(s) > limit);
        int last = Array.FindLastIndex(Samples, s => Math.Abs(s) > limit);
        if (first < 0)
            return this;
        first = Math.Max(0, first - Rate / 1000);
        Samples = Samples[first..(last + 1)];
        return this;
    }

    public Signal Cut(double seconds)
    {
        Array.Resize(ref Samples, (int)(seconds * Rate));
        return this;
    }

    /// <summary>Folds the last seconds over the first ones, so that the end runs into the start unheard.</summary>
    public Signal Loop(double seam)
    {
        int fold = (int)(seam * Rate);
        int length = Samples.Length - fold;
        for (int i = 0; i < fold; i++)
        {
            double share = (double)i / fold;
            Samples[i] = (float)(Samples[i] * Math.Sin(share * Math.PI / 2) + Samples[length + i] * Math.Cos(share * Math.PI / 2));
        }
        Array.Resize(ref Samples, length);
        return this;
    }

    Signal Sweep(Func<double, double> hertz, double q, bool band)
    {
        var filter = new StateFilter(hertz(0), q);
        for (int i = 0; i < Samples.Length; i++)
        {
            if (i % 32 == 0)
                filter.Tune(hertz((double)i / Rate), q);
            filter.Feed(Samples[i]);
            Samples[i] = (float)(band ? filter.Band : filter.Low);
        }
        return this;
    }
}
