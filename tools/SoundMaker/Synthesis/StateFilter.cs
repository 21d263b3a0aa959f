/*
 * Splits a signal, one sample at a time, into low, band and high parts that add up to the input.
 * Tune sets the coefficients; Feed then moves the two memories on and leaves its results in the
 * fields.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>A two-pole filter that stays stable while its frequency moves.</summary>
struct StateFilter
{
    double first, second, g, k, a1, a2, a3;

    public double Low, Band, High;

    public StateFilter(double hertz, double q) => Tune(hertz, q);

    /// <summary>
    /// Leaves first and second alone, so a sweep can retune in mid-sound without starting again
    /// from silence.
    /// </summary>
    public void Tune(double hertz, double q)
    {
        // The clamp stays below half the rate, where the tangent would run to infinity.
        g = Math.Tan(Math.PI * Math.Clamp(hertz, 5, Signal.Rate * 0.49) / Signal.Rate);
        k = 1 / q;
        a1 = 1 / (1 + g * (g + k));
        a2 = g * a1;
        a3 = g * a2;
    }

    public void Feed(double input)
    {
        double v3 = input - second;
        double v1 = a1 * first + a2 * v3;
        double v2 = second + a2 * first + a3 * v3;
        first = 2 * v1 - first;
        second = 2 * v2 - second;
        Low = v2;
        Band = k * v1;
        High = input - k * v1 - v2;
    }
}
