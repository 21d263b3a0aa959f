using System.Net.NetworkInformation;

namespace Tamberlyn.Common;

public static class ConnectionUtil
{
    /// <summary>True if any network is available. This doesn't guarantee internet access.</summary>
    public static bool IsOnline() => NetworkInterface.GetIsNetworkAvailable();

    public static bool IsOffline() => !IsOnline();
}
