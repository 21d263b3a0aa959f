namespace Tamberlyn.Engine;

/// <summary>
/// Deterministic sine and cosine (radians), for results that must be bit-identical on all machines. Those of <see cref="MathF"/> are not.
/// </summary>
public static class StableMath
{
    const double Quarter = Math.PI / 2;

    public static float Sin(float angle) => (float)Wave(angle, 0);

    public static float Cos(float angle) => (float)Wave(angle, 1);

    /// <summary>Computes sin(angle + quarters × π/2) with a Taylor series around the nearest multiple of π/2.</summary>
    static double Wave(double angle, int quarters)
    {
        var nearest = Math.Floor(angle / Quarter + 0.5);
        var rest = angle - nearest * Quarter;
        var square = rest * rest;
        return ((long)nearest + quarters & 3) switch
        {
            0 => Odd(rest, square),
            1 => Even(square),
            2 => -Odd(rest, square),
            _ => -Even(square),
        };
    }

    static double Odd(double x, double square) =>
        x * (1 + square * (-1.0 / 6 + square * (1.0 / 120 + square * (-1.0 / 5040 + square * (1.0 / 362880 + square * (-1.0 / 39916800))))));

    static double Even(double square) =>
        1 + square * (-1.0 / 2 + square * (1.0 / 24 + square * (-1.0 / 720 + square * (1.0 / 40320 + square * (-1.0 / 3628800 + square * (1.0 / 479001600))))));
}
