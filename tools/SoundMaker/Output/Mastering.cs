namespace Tamberlyn.SoundMaker;

/// <summary>Brings a finished sound to its loudness, free of clicks, offset and clipping.</summary>
static class Mastering
{
    const double Ceiling = 0.89;

    public static Signal[] Finish(Signal[] channels, Recipe recipe)
    {
        if (!recipe.Loops && channels.Length == 1)
            channels[0].Trim();
        if (recipe.Loops)
        {
            foreach (Signal channel in channels)
                channel.Centre();
        }
        else
        {
            foreach (Signal channel in channels)
                channel.HighPass(24).Fade(0.0008, Math.Min(0.03, channel.Seconds / 4));
        }

        double gain = Math.Pow(10, (recipe.Loudness - Loudness.Loudest(channels)) / 20);
        foreach (Signal channel in channels)
        {
            for (int i = 0; i < channel.Samples.Length; i++)
                channel.Samples[i] = Round(channel.Samples[i] * gain);
        }
        return channels;
    }

    /// <summary>Leaves everything below two thirds alone and bends the rest under the ceiling.</summary>
    static float Round(double sample)
    {
        const double knee = 0.62;
        double size = Math.Abs(sample);
        if (size <= knee)
            return (float)sample;
        double over = (size - knee) / (Ceiling - knee);
        return (float)(Math.Sign(sample) * (knee + (Ceiling - knee) * Math.Tanh(over)));
    }
}
