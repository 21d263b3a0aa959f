namespace Tamberlyn.Session;

/// <summary>
/// Interpolates a tick-driven value for rendering, one tick behind the simulation. <see cref="Restore"/> returns the simulated value before
/// the next tick, unless other code has overwritten the rendered value, in which case that value is kept.
/// </summary>
struct TickInterpolator<T>(Func<T, T, float, T> lerp) where T : struct, IEquatable<T>
{
    T tickStart;
    T tickEnd;
    T rendered;

    public readonly T Restore(T current) => current.Equals(rendered) ? tickEnd : current;

    public void BeginTick(T current) => tickStart = current;

    public void EndTick(T current) => rendered = tickEnd = current;

    public T Interpolate(T current, float alpha)
    {
        if (!current.Equals(rendered))
            tickStart = tickEnd = current;
        return rendered = tickStart.Equals(tickEnd) ? tickEnd : lerp(tickStart, tickEnd, alpha);
    }
}
