using System.Text;

namespace Tamberlyn.SoundMaker;

/// <summary>Writes 16-bit sound files. What has no high parts to lose is stored at half the rate.</summary>
static class WavFile
{
    public static void Write(string path, IReadOnlyList<Signal> channels, bool loops)
    {
        // Halving starts from silence, which a loop would repeat as a click.
        bool halfRate = !loops && channels.All(IsDull);
        float[][] samples = channels.Select(c => halfRate ? Halve(c) : c.Samples).ToArray();
        int rate = halfRate ? Signal.Rate / 2 : Signal.Rate;
        int frame = 2 * samples.Length;
        int bytes = samples[0].Length * frame;

        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var writer = new BinaryWriter(File.Create(path), Encoding.ASCII);
        writer.Write("RIFF"u8);
        writer.Write(36 + bytes);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)samples.Length);
        writer.Write(rate);
        writer.Write(rate * frame);
        writer.Write((short)frame);
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(bytes);
        for (int i = 0; i < samples[0].Length; i++)
        {
            foreach (float[] channel in samples)
                writer.Write((short)Math.Round(Math.Clamp(channel[i], -1f, 1f) * 32767));
        }
    }

    /// <summary>Whether less than a three-thousandth of the energy lies above what half the rate can hold.</summary>
    static bool IsDull(Signal signal)
    {
        Signal high = signal.Copy().HighPass(9500, 0.54).HighPass(9500, 1.31);
        return Energy(high) < Energy(signal) / 3000;
    }

    static double Energy(Signal signal) => signal.Samples.Sum(s => (double)s * s);

    static float[] Halve(Signal signal)
    {
        Signal dark = signal.Copy();
        foreach (double q in new[] { 0.51, 0.6, 0.9, 2.56 })
            dark.LowPass(9400, q);
        return Enumerable.Range(0, dark.Samples.Length / 2).Select(i => dark.Samples[2 * i]).ToArray();
    }
}
