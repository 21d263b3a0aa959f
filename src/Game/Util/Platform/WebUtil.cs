using System.ComponentModel;
using System.Diagnostics;

namespace Tamberlyn.Game;

public static class WebUtil
{
    /// <summary>Hands the address to the system's browser. Without one nothing happens but a line in the log.</summary>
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
