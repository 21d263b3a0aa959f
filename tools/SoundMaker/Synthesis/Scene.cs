namespace Tamberlyn.SoundMaker;

/// <summary>Two channels on which sounds are set around the listener, in a loop.</summary>
sealed class Scene(double seconds)
{
    public Signal[] Channels { get; private set; } = [new(seconds), new(seconds)];

    public double Seconds => seconds;

    /// <summary>Sets a sound between left (−1) and right (1).</summary>
    public Scene Set(Signal sound, double at, double side, double gain = 1)
    {
        double angle = (side + 1) * Math.PI / 4;
        // The far ear hears it a little later.
        Channels[0].MixAround(sound, at + Math.Max(0, side) * 0.0006, gain * Math.Cos(angle));
        Channels[1].MixAround(sound, at + Math.Max(0, -side) * 0.0006, gain * Math.Sin(angle));
        return this;
    }

    /// <summary>A bed of sound that differs from ear to ear. It is made longer than the loop, and folded.</summary>
    public Scene Bed(Func<double, Signal> make, double gain = 1)
    {
        const double seam = 3;
        foreach (Signal channel in Channels)
            channel.Mix(make(seconds + seam).Loop(seam).Cut(seconds), 0, gain);
        return this;
    }

    public Scene Hall(double amount, double length, double top = 3500, double size = 1)
    {
        Channels = SoundMaker.Hall.Around(Channels, amount, length, top, size, loops: true);
        return this;
    }
}
