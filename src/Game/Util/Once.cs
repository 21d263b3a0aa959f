namespace Tamberlyn.Game;

/// <summary>A thread-safe lazy value that doesn't cache exceptions: if the factory throws, the next access calls it again.</summary>
public sealed class Once<T>(Func<T> make) where T : class
{
    readonly Lock locker = new();
    volatile T? made;

    public T Value
    {
        get
        {
            if (made is { } known)
                return known;
            lock (locker)
                return made ??= make();
        }
    }
}
