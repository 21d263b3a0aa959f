namespace Tamberlyn.SoundMaker;

/// <summary>Brings a finished sound to its loudness, free of clicks, offset and clipping.</summary>
static class Mastering
{
    const double Ceiling = 0.89;

    public static Signal Finish(Signal sound, Recipe recipe)
    {
        if (!recipe.Loops)
        {
            sound.Trim();
            sound.Fade(0.0008, Math.Min(0.03, sound.Seconds / 4));
        }
        Level([sound], recipe.Loudness);
        return sound;
    }

    public static void Level(IReadOnlyList<Signal> channels, double loudness, double stretch = 0.1)
    {
        double gain = Math.Pow(10, (loudness - Loudness.Loudest(channels, stretch)) / 20);
        foreach (Signal channel in channels)
        {
            channel.Gain(gain);
            for (int i = 0; i < channel.Samples.Length; i++)
                channel.Samples[i] = Round(channel.Samples[i]);
        }
    }

    /// <summary>Leaves everything below two thirds alone and bends the rest under the ceiling.</summary>
    static float Round(float sample)
    {
        const double knee = 0.62;
        double size = Math.Abs(sample);
        if (size <= knee)
            return sample;
        double over = (size - knee) / (Ceiling - knee);
        return (float)(Math.Sign(sample) * (knee + (Ceiling - knee) * Math.Tanh(over)));
    }
}
