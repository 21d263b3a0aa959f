namespace Tamberlyn.Game.Benchmarks;

/// <summary>Measures the loudness of audio in LUFS, as ITU-R BS.1770 defines it.</summary>
sealed class LoudnessMeter
{
    /// <summary>Energy is summed over steps of this length, of which the longer measuring windows consist.</summary>
    const double StepSeconds = 0.01;

    /// <summary>Blocks below this don't count towards <see cref="Integrated"/>.</summary>
    const double SilenceLoudness = -70;

    const int BlockSteps = 40;
    const int BlockDistance = BlockSteps / 4;

    readonly int channels;
    readonly int stepLength;
    readonly Filter[] shelves, highPasses;
    readonly List<double> steps = [];
    double stepEnergy;
    int stepFrames;

    public LoudnessMeter(int channels, int sampleRate)
    {
        this.channels = channels;
        stepLength = (int)(sampleRate * StepSeconds);
        shelves = [.. Enumerable.Range(0, channels).Select(_ => Filter.CreateHeadShelf(sampleRate))];
        highPasses = [.. Enumerable.Range(0, channels).Select(_ => Filter.CreateHighPass(sampleRate))];
    }

    /// <summary>The loudness of the whole, without silence and parts that are much quieter than the rest.</summary>
    public double Integrated
    {
        get
        {
            var blocks = new List<double>();
            for (var start = 0; start + BlockSteps <= steps.Count; start += BlockDistance)
                blocks.Add(steps.GetRange(start, BlockSteps).Average());
            blocks.RemoveAll(static energy => ToLoudness(energy) <= SilenceLoudness);
            if (blocks.Count == 0)
                return double.NegativeInfinity;
            var quiet = blocks.Average() / 10;
            return ToLoudness(blocks.Where(energy => energy > quiet).Average());
        }
    }

    /// <summary>Measures interleaved samples, which follow those of the call before.</summary>
    public void Add(ReadOnlySpan<float> samples)
    {
        for (var i = 0; i < samples.Length; i++)
        {
            var channel = i % channels;
            var weighted = highPasses[channel].Apply(shelves[channel].Apply(samples[i]));
            stepEnergy += weighted * weighted;
            if (channel < channels - 1 || ++stepFrames < stepLength)
                continue;
            steps.Add(stepEnergy / stepLength);
            (stepEnergy, stepFrames) = (0, 0);
        }
    }

    /// <summary>The loudness of the loudest part of that length. Shorter audio counts as followed by silence.</summary>
    public double GetLoudest(double seconds)
    {
        var length = (int)Math.Round(seconds / StepSeconds);
        var (sum, max) = (0.0, 0.0);
        for (var i = 0; i < steps.Count; i++)
        {
            sum += steps[i] - (i >= length ? steps[i - length] : 0);
            max = Math.Max(max, sum);
        }
        return ToLoudness(max / length);
    }

    static double ToLoudness(double energy) => -0.691 + 10 * Math.Log10(energy);

    /// <summary>A second-order filter. The standard defines its two for 48 kHz; these formulas give the same response at other rates.</summary>
    sealed class Filter(double b0, double b1, double b2, double a1, double a2)
    {
        double state1, state2;

        /// <summary>Raises treble by 4 dB, as the head does.</summary>
        public static Filter CreateHeadShelf(int sampleRate)
        {
            const double Frequency = 1681.974450955533, Quality = 0.7071752369554196, Gain = 1.5848647011308556, MiddleGain = 1.2587209302325596;
            var k = Math.Tan(Math.PI * Frequency / sampleRate);
            var scale = 1 + k / Quality + k * k;
            return new((Gain + MiddleGain * k / Quality + k * k) / scale, 2 * (k * k - Gain) / scale, (Gain - MiddleGain * k / Quality + k * k) / scale,
                2 * (k * k - 1) / scale, (1 - k / Quality + k * k) / scale);
        }

        public static Filter CreateHighPass(int sampleRate)
        {
            const double Frequency = 38.13547087602444, Quality = 0.5003270373238773;
            var k = Math.Tan(Math.PI * Frequency / sampleRate);
            var scale = 1 + k / Quality + k * k;
            return new(1, -2, 1, 2 * (k * k - 1) / scale, (1 - k / Quality + k * k) / scale);
        }

        public double Apply(double sample)
        {
            var result = b0 * sample + state1;
            state1 = b1 * sample - a1 * result + state2;
            state2 = b2 * sample - a2 * result;
            return result;
        }
    }
}
