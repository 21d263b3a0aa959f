using System.Net.NetworkInformation;

namespace Tamberlyn.Game;

/// <summary>Whether the machine is in a network.</summary>
public static class ConnectionUtil
{
    /// <summary>Some network is there; whether it leads to the internet shows when it is used.</summary>
    public static bool IsOnline() => NetworkInterface.GetIsNetworkAvailable();

    public static bool IsOffline() => !IsOnline();
}
