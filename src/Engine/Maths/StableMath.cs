namespace Tamberlyn.Engine;

/// <summary>
/// Deterministic sine and cosine (radians), for results that must be bit-identical on all machines. Those of <see cref="MathF"/> are not.
/// </summary>
public static class StableMath
{
    const double HalfPi = Math.PI / 2;

    public static float Sin(float angle) => (float)ShiftedSin(angle, 0);

    public static float Cos(float angle) => (float)ShiftedSin(angle, 1);

    /// <summary>Computes sin(angle + quarters × π/2) with a Taylor series around the nearest multiple of π/2.</summary>
    static double ShiftedSin(double angle, int quarters)
    {
        var nearest = Math.Floor(angle / HalfPi + 0.5);
        var remainder = angle - nearest * HalfPi;
        var square = remainder * remainder;
        return ((long)nearest + quarters & 3) switch
        {
            0 => SinSeries(remainder, square),
            1 => CosSeries(square),
            2 => -SinSeries(remainder, square),
            _ => -CosSeries(square),
        };
    }

    static double SinSeries(double x, double square) =>
        x * (1 + square * (-1.0 / 6 + square * (1.0 / 120 + square * (-1.0 / 5040 + square * (1.0 / 362880 + square * (-1.0 / 39916800))))));

    static double CosSeries(double square) =>
        1 + square * (-1.0 / 2 + square * (1.0 / 24 + square * (-1.0 / 720 + square * (1.0 / 40320 + square * (-1.0 / 3628800 + square * (1.0 / 479001600))))));
}
