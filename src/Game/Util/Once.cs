namespace Tamberlyn.Game;

/// <summary>A value that is made at its first use, on any thread. When the making fails, the next use tries again.</summary>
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
