namespace Tamberlyn.Game;

/// <summary>A service of the machine or of a partner that is started once when the game starts.</summary>
public interface IPlatformService
{
    /// <summary>Ends when the service can be used; false when it can't.</summary>
    Task<bool> Start();
}

/// <summary>A service that isn't there: it answers at once, and nothing waits for it.</summary>
public sealed class NoService : IPlatformService
{
    public Task<bool> Start() => Task.FromResult(false);
}

/// <summary>Starts services so that none of them can hold the game up.</summary>
public static class PlatformService
{
    public static TimeSpan LongestStart { get; set; } = TimeSpan.FromSeconds(10);

    /// <summary>True when the service is ready; false when it failed or took too long.</summary>
    public static async Task<bool> Start(IPlatformService service)
    {
        try
        {
            return await service.Start().WaitAsync(LongestStart);
        }
        catch (Exception error)
        {
            Log.Warning($"{service.GetType().Name} didn't start: {error.Message}");
            CrashReporter.SendException(error);
            return false;
        }
    }
}
