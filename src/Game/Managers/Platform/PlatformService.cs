namespace Tamberlyn.Game;

/// <summary>A platform or third-party service that is started once at launch.</summary>
public interface IPlatformService
{
    /// <summary>Completes with true when the service is ready, or false if it is unavailable.</summary>
    Task<bool> Start();
}

/// <summary>The null object for a service that this platform lacks: reports it as unavailable immediately.</summary>
public sealed class NullPlatformService : IPlatformService
{
    public Task<bool> Start() => Task.FromResult(false);
}

/// <summary>Starts services with a timeout, so that none of them can block startup.</summary>
public static class PlatformService
{
    public static TimeSpan StartTimeout { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>True when the service is ready; false when it failed or took too long.</summary>
    public static async Task<bool> Start(IPlatformService service)
    {
        try
        {
            return await service.Start().WaitAsync(StartTimeout);
        }
        catch (Exception error)
        {
            Log.Warning($"{service.GetType().Name} didn't start: {error.Message}");
            CrashReporter.SendException(error);
            return false;
        }
    }
}
