namespace Tamberlyn.SoundMaker;

/// <summary>A large soft room around two channels, made of eight delays that feed each other.</summary>
sealed class Hall
{
    static readonly int[] Lengths = [1433, 1601, 1867, 2053, 2251, 2399, 2617, 2903];
    static readonly int[] Scatter = [142, 107, 379, 277];

    readonly float[][] lines = new float[8][];
    readonly float[][] left = new float[4][], right = new float[4][];
    readonly double[] fall = new double[8], dark = new double[8], low = new double[2];
    readonly double damping;
    long clock;

    /// <param name="seconds">Until a sound has faded to a thousandth.</param>
    /// <param name="top">Above this frequency it fades faster.</param>
    /// <param name="size">1 is a hall; a larger one echoes more sparsely.</param>
    Hall(double seconds, double top, double size)
    {
        damping = 1 - Math.Exp(-2 * Math.PI * top / Signal.Rate);
        for (int i = 0; i < 8; i++)
        {
            lines[i] = new float[(int)(Lengths[i] * size)];
            fall[i] = Math.Pow(10, -3.0 * lines[i].Length / (seconds * Signal.Rate));
        }
        for (int i = 0; i < 4; i++)
        {
            left[i] = new float[Scatter[i]];
            right[i] = new float[Scatter[i] + 23];
        }
    }

    /// <summary>Adds the hall to both channels. In a loop the last echoes sound on at the start.</summary>
    public static Signal[] Around(Signal[] dry, double amount, double seconds, double top = 3500, double size = 1, bool loops = false)
    {
        var hall = new Hall(seconds, top, size);
        int length = dry[0].Samples.Length;
        if (loops)
        {
            for (int i = Math.Max(0, length - (int)(seconds * 1.5 * Signal.Rate)); i < length; i++)
                hall.Feed(dry[0].Samples[i], dry[1].Samples[i]);
        }
        else
        {
            length += (int)(seconds * Signal.Rate);
        }

        var wet = new[] { new Signal(length), new Signal(length) };
        for (int i = 0; i < length; i++)
        {
            float l = i < dry[0].Samples.Length ? dry[0].Samples[i] : 0;
            float r = i < dry[1].Samples.Length ? dry[1].Samples[i] : 0;
            (double outLeft, double outRight) = hall.Feed(l, r);
            wet[0].Samples[i] = (float)(l + outLeft * amount);
            wet[1].Samples[i] = (float)(r + outRight * amount);
        }
        return wet;
    }

    (double Left, double Right) Feed(double inLeft, double inRight)
    {
        // Deep tones would only make the hall boom.
        low[0] += 0.018 * (inLeft - low[0]);
        low[1] += 0.018 * (inRight - low[1]);
        double l = Diffuse(left, inLeft - low[0]), r = Diffuse(right, inRight - low[1]);

        Span<double> heard = stackalloc double[8];
        double sum = 0;
        for (int i = 0; i < 8; i++)
        {
            double echo = lines[i][clock % lines[i].Length];
            dark[i] += damping * (echo - dark[i]);
            heard[i] = dark[i] * fall[i];
            sum += heard[i];
        }
        for (int i = 0; i < 8; i++)
            lines[i][clock % lines[i].Length] = (float)(heard[i] - sum / 4 + (i % 2 == 0 ? l : r) * 0.5);
        clock++;
        return (heard[0] - heard[2] + heard[4] - heard[6] + 0.3 * heard[1], heard[1] - heard[3] + heard[5] - heard[7] + 0.3 * heard[0]);
    }

    double Diffuse(float[][] stages, double input)
    {
        foreach (float[] stage in stages)
        {
            int at = (int)(clock % stage.Length);
            double held = stage[at];
            double fed = input + 0.6 * held;
            stage[at] = (float)fed;
            input = held - 0.6 * fed;
        }
        return input;
    }
}
