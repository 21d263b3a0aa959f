namespace Tamberlyn.Session;

/// <summary>
/// Interpolates a tick-driven value for rendering, one tick behind the simulation. <see cref="Restore"/> returns the simulated value before
/// the next tick, unless other code has overwritten the rendered value, in which case that value is kept.
/// </summary>
struct BetweenTicks<T>(Func<T, T, float, T> mix) where T : struct, IEquatable<T>
{
    T before;
    T after;
    T shown;

    public readonly T Restore(T present) => present.Equals(shown) ? after : present;

    public void Begin(T present) => before = present;

    public void End(T present) => shown = after = present;

    public T Show(T present, float part)
    {
        if (!present.Equals(shown))
            before = after = present;
        return shown = before.Equals(after) ? after : mix(before, after, part);
    }
}
