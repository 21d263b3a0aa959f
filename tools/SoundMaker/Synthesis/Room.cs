namespace Tamberlyn.SoundMaker;

/// <summary>The few early reflections that set a dry sound in a place.</summary>
static class Room
{
    static readonly (double At, double Gain)[] Walls =
        [(0.0071, 0.5), (0.0113, -0.42), (0.0179, 0.34), (0.0236, 0.27), (0.0317, -0.2), (0.0431, 0.14), (0.0537, -0.1), (0.0689, 0.07)];

    /// <summary>Adds the reflections, darker than the sound; size 1 is a small room.</summary>
    public static Signal Around(Signal dry, double amount, double size = 1)
    {
        Signal dark = dry.Copy().LowPass(2600);
        foreach ((double at, double gain) in Walls)
            dry.Mix(dark, at * size, gain * amount);
        return dry;
    }
}
