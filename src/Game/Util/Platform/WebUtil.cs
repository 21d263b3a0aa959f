using System.ComponentModel;
using System.Diagnostics;

namespace Tamberlyn.Game;

public static class WebUtil
{
    /// <summary>Opens the URL in the default browser. Logs a warning if that fails.</summary>
    public static void OpenUrl(string url)
    {
        try
        {
            using var browser = Process.Start(new ProcessStartInfo(url) { UseShellExecute = true });
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException or PlatformNotSupportedException)
        {
            Log.Warning($"{url} can't be opened: {error.Message}");
        }
    }
}
