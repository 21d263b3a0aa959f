namespace Tamberlyn.Session;

/// <summary>
/// Draws what moves in ticks where it would be at the moment of the frame, one tick late. The true value comes back before the next tick,
/// unless somebody else changed it meanwhile: then that is the true value.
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
