namespace Tamberlyn.SoundMaker;

/// <summary>The small pitched voices that interface sounds and rewards are played on.</summary>
static class Mallets
{
    /// <summary>A wooden bar with its deep resonator.</summary>
    public static Signal Marimba(double hertz, double decay = 0.5) => Sources.Strike(
        [new(hertz, decay, 1), new(hertz * 3.93, decay * 0.28, 0.16), new(hertz * 9.2, decay * 0.08, 0.05)]);

    /// <summary>A soft bell of glass or thin metal.</summary>
    public static Signal Bell(double hertz, double decay = 1.1) => Sources.Strike(
        [new(hertz, decay, 0.8), new(hertz * 2.004, decay * 0.7, 0.3), new(hertz * 3.01, decay * 0.4, 0.14), new(hertz * 5.43, decay * 0.2, 0.06)]);

    /// <summary>A coin: two sides that ring against each other.</summary>
    public static Signal Coin(double hertz, double decay = 0.4) => Sources.Strike(
        [new(hertz, decay, 0.6), new(hertz * 1.012, decay * 0.9, 0.4), new(hertz * 1.55, decay * 0.6, 0.3), new(hertz * 2.63, decay * 0.35, 0.14)]);

    /// <summary>The pitch so many half-steps above the A of 440 Hz.</summary>
    public static double Note(double steps) => 440 * Math.Pow(2, steps / 12);
}
