using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>Receives play metrics: events with any number of string parameters.</summary>
public interface IPlayMetricsProvider
{
    Task<bool> Start();

    void LogEvent(string name, IReadOnlyDictionary<string, string> parameters);
}

/// <summary>Sends the events that <see cref="PlayMetricsManager"/> builds, once the provider is ready and unless the player has declined.</summary>
public static class PlayMetricsService
{
    public static IPlayMetricsProvider Service { get; set; } = new LocalAnalytics();

    public static bool IsInitialized { get; private set; }

    /// <summary>Returns at once; startup does not wait for the provider.</summary>
    public static void Initialize()
    {
        IsInitialized = false;
        PlatformService.Start("PlayMetricsService.Initialize()", static async () => IsInitialized = await Service.Start()).Forget();
    }

    /// <summary>A failure is only logged, because metrics are sent in the middle of purchases and rewards.</summary>
    public static void LogEvent(string name, params (string Name, object Value)[] parameters)
    {
        if (!IsInitialized || ConsentDialog.IsDeclined())
            return;
        try
        {
            Service.LogEvent(name, new OrderedDictionary<string, string>(parameters.Select(static parameter =>
                KeyValuePair.Create(parameter.Name, Convert.ToString(parameter.Value, CultureInfo.InvariantCulture) ?? ""))));
        }
        catch (Exception error)
        {
            Log.Warning($"The metric {name} was not sent: {error.Message}");
        }
    }
}
