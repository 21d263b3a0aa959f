using System.ComponentModel;
using System.Diagnostics;

namespace Tamberlyn.Common;

public static class WebUtil
{
    /// <summary>Starts the browser. Tests replace it.</summary>
    internal static Action<string> Launcher { get; set; } = static url => Process.Start(new ProcessStartInfo(url) { UseShellExecute = true })?.Dispose();

    /// <summary>Raised with a URL that no browser could open.</summary>
    public static event Action<string>? OpenFailed;

    /// <summary>Opens the URL in the default browser.</summary>
    public static void OpenUrl(string url)
    {
        try
        {
            Launcher(url);
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException or PlatformNotSupportedException)
        {
            Log.Warning($"{url} can't be opened: {error.Message}");
            OpenFailed?.Invoke(url);
        }
    }
}
