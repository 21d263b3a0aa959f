/*
 * Judges a finished sound by numbers and prints them as one row of a table. Of gathers the figures
 * from the channels, Line formats them under Heading, and Fault names the first limit that is
 * broken. The tone figure comes from CentreOf, which cuts the sound into windows and runs each
 * through Transform.
 */
using System.Numerics;

namespace Tamberlyn.SoundMaker;

/// <summary>The figures by which a sound can be judged without hearing it.</summary>
sealed record Measure(double Seconds, double Peak, double Loudness, double Centre, double Offset, double Edge, bool Loops)
{
    /// <summary>
    /// The widths must match those in Line, or the columns drift apart.
    /// </summary>
    public static string Heading => $"{"sound",-34} {"seconds",8} {"peak dB",8} {"loudness",9} {"centre Hz",10} {"offset",8} {"edge",7}";

    /// <summary>
    /// Needs at least one channel with at least one sample. Peak and loudness take in all channels;
    /// the other figures come from the first.
    /// </summary>
    public static Measure Of(IReadOnlyList<Signal> channels, Recipe recipe)
    {
        Signal first = channels[0];
        float[] samples = first.Samples;
        // Two scales share this figure: a ratio for loops, judged against 1, and a plain sample
        // size otherwise, judged against 0.005.
        double edge = recipe.Loops ? Seam(samples) : Math.Max(Math.Abs(samples[0]), Math.Abs(samples[^1]));
        return new(
            first.Seconds,
            20 * Math.Log10(channels.Max(c => c.Samples.Max(Math.Abs))),
            SoundMaker.Loudness.Loudest(channels),
            CentreOf(samples),
            samples.Average(),
            edge,
            recipe.Loops);
    }

    public string Line(string name) =>
        $"{name,-34} {Seconds,8:0.00} {Peak,8:0.0} {Loudness,9:0.0} {Centre,10:0} {Offset,8:0.0000} {Edge,7:0.0000}{Fault}";

    /// <summary>What would be heard as a defect, or nothing.</summary>
    public string Fault =>
        !double.IsFinite(Loudness) || Peak < -60 ? "  SILENT"
        : Peak > -0.5 ? "  CLIPS"
        : Math.Abs(Offset) > 0.005 ? "  OFF CENTRE"
        : Edge >= (Loops ? 1 : 0.005) ? "  CLICKS"
        : "";

    /// <summary>The jump from the end to the start, against the largest one inside: 1 or more is a click.</summary>
    static double Seam(float[] samples) =>
        Math.Abs(samples[0] - samples[^1]) / samples.Zip(samples.Skip(1), (a, b) => Math.Abs(a - b)).Max();

    /// <summary>The frequency at the middle of the spectrum's weight: low for warm sounds, high for bright ones.</summary>
    static double CentreOf(float[] samples)
    {
        // Must be a power of two, because Transform halves it down to one.
        const int size = 2048;
        double weight = 0, moment = 0;
        var bins = new Complex[size];
        // Windows overlap by half in short sounds. Long ones are sampled at about 400 places:
        // 4,000,000 samples give a hop of 10,000.
        int hop = Math.Max(size / 2, samples.Length / 400);
        // The first window is taken even if the sound is shorter; the missing samples count as
        // zero.
        for (int start = 0; start == 0 || start + size <= samples.Length; start += hop)
        {
            for (int i = 0; i < size; i++)
                bins[i] = start + i < samples.Length ? samples[start + i] * (0.5 - 0.5 * Math.Cos(2 * Math.PI * i / size)) : 0;
            Transform(bins);
            // Bin 0 is the constant offset and the upper half mirrors the lower, so both are left
            // out.
            for (int i = 1; i < size / 2; i++)
            {
                double power = bins[i].Magnitude;
                weight += power;
                moment += power * i * Signal.Rate / size;
            }
        }
        // Silence has no weight and gives 0 instead of a division by zero.
        return weight > 0 ? moment / weight : 0;
    }

    /// <summary>
    /// A Fourier transform in place. It is not scaled by length, which cancels out when CentreOf
    /// divides.
    /// </summary>
    static void Transform(Span<Complex> values)
    {
        if (values.Length == 1)
            return;
        int half = values.Length / 2;
        // The values are copied out first, since the results overwrite them.
        var even = new Complex[half];
        var odd = new Complex[half];
        for (int i = 0; i < half; i++)
            (even[i], odd[i]) = (values[2 * i], values[2 * i + 1]);
        Transform(even);
        Transform(odd);
        for (int i = 0; i < half; i++)
        {
            // Turns the odd half into step; sum and difference then fill both halves. Two values a
            // and b become a + b and a - b.
            Complex turned = odd[i] * Complex.FromPolarCoordinates(1, -Math.PI * i / half);
            values[i] = even[i] + turned;
            values[i + half] = even[i] - turned;
        }
    }
}
