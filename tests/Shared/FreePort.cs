using System.Net;
using System.Net.Sockets;

namespace Tamberlyn.Testing;

static class FreePort
{
    /// <summary>A UDP port that is unused at the moment.</summary>
    public static int Find()
    {
        using var socket = new UdpClient(0);
        return ((IPEndPoint)socket.Client.LocalEndPoint!).Port;
    }
}
