namespace Tamberlyn.Game;

/// <summary>Starts platform services with a timeout, so that none of them can block startup.</summary>
public static class PlatformService
{
    public static TimeSpan StartTimeout { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>
    /// True when the service is ready; false when it failed or took too long. <paramref name="start"/> is not cancelled by the timeout,
    /// so a service that answers late still becomes usable. It runs on the main thread and must not block.
    /// </summary>
    /// <param name="name">The crash-report line for an exception.</param>
    public static async Task<bool> Start(string name, Func<Task<bool>> start)
    {
        try
        {
            return await StartGuarded(name, start).WaitAsync(StartTimeout);
        }
        catch (TimeoutException)
        {
            Log.Warning($"{name}: Timeout reached, forcing completion.");
            return false;
        }
    }

    static async Task<bool> StartGuarded(string name, Func<Task<bool>> start)
    {
        try
        {
            return await start();
        }
        catch (Exception error)
        {
            Log.Warning($"{name} failed: {error.Message}");
            CrashReporter.SendLog(name);
            CrashReporter.SendException(error);
            return false;
        }
    }
}
