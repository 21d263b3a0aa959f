namespace Tamberlyn.Common;

/// <summary>A thread-safe lazy value that doesn't cache exceptions: if the factory throws, the next access calls it again.</summary>
public sealed class RetryingLazy<T>(Func<T> factory) where T : class
{
    readonly Lock locker = new();
    volatile T? instance;

    public T Value
    {
        get
        {
            if (instance is { } existing)
                return existing;
            lock (locker)
                return instance ??= factory();
        }
    }
}
