using System.Net;
using System.Net.Sockets;

namespace Tamberlyn.Session;

/// <summary>
/// Finds out whether a silent server's process has ended. Its computer then refuses what is sent to the closed port, while a server that is only
/// slow or out of reach stays silent. The system reports refusals on connected sockets only, which the transport's socket is not.
/// </summary>
sealed class PortProbe(IPEndPoint address) : IDisposable
{
    const int IntervalMilliseconds = 500;

    readonly byte[] buffer = new byte[64];
    Socket? socket;
    long nextTime;

    /// <summary>Call it regularly. True once the port is known to be closed.</summary>
    public bool IsRefused()
    {
        if (Environment.TickCount64 < nextTime)
            return false;
        nextTime = Environment.TickCount64 + IntervalMilliseconds;
        socket ??= Connect();
        if (socket is null)
            return false;
        // The refusal of the previous request. The send may report it, too.
        socket.Receive(buffer, SocketFlags.None, out var error);
        if (!IsRefusal(error))
            socket.Send(Protocol.DiscoveryRequest, SocketFlags.None, out error);
        return IsRefusal(error);
    }

    public void Dispose() => socket?.Dispose();

    static bool IsRefusal(SocketError error) => error is SocketError.ConnectionRefused or SocketError.ConnectionReset;

    /// <summary>Returns null while this computer has no network.</summary>
    Socket? Connect()
    {
        var result = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp) { Blocking = false };
        try
        {
            result.Connect(address);
            return result;
        }
        catch (SocketException)
        {
            result.Dispose();
            return null;
        }
    }
}
