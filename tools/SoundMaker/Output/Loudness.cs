namespace Tamberlyn.SoundMaker;

/// <summary>How loud something seems: energy weighed as the ear does, bright parts more than deep ones.</summary>
static class Loudness
{
    const double Offset = -0.691;

    /// <summary>Of the loudest moment, in decibels below full scale. Short sounds are judged by their impact, long ones by how they go on.</summary>
    public static double Loudest(IReadOnlyList<Signal> channels)
    {
        int window = (int)((channels[0].Seconds > 5 ? 3 : 0.1) * Signal.Rate);
        double[] energy = new double[channels.Max(c => c.Samples.Length) + window];
        foreach (Signal channel in channels)
        {
            Signal weighed = Weigh(channel);
            for (int i = 0; i < weighed.Samples.Length; i++)
                energy[i] += (double)weighed.Samples[i] * weighed.Samples[i];
        }

        double sum = 0, most = 1e-12;
        for (int i = 0; i < energy.Length; i++)
        {
            sum += energy[i] - (i >= window ? energy[i - window] : 0);
            most = Math.Max(most, sum);
        }
        return Offset + 10 * Math.Log10(most / window);
    }

    /// <summary>Lifts what lies above about 1700 Hz by 4 dB and lets the deepest part go.</summary>
    static Signal Weigh(Signal signal)
    {
        Signal weighed = signal.Copy();
        Signal bright = signal.Copy().HighPass(1500);
        return weighed.Mix(bright, 0, 0.585).HighPass(38, 0.5);
    }
}
