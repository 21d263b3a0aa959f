using System.Net;
using System.Net.Sockets;

namespace Tamberlyn.Session;

/// <summary>Parses and resolves server addresses: "name", "name:port", "10.0.0.5:27640".</summary>
public static class ServerAddress
{
    /// <summary>The port of an address without one, and of a world that a player hosts unless another game has taken it.</summary>
    public const int DefaultPort = Protocol.FirstPort;

    /// <summary>Any address outside the local network. Nothing is sent to it.</summary>
    const string ElsewhereAddress = "192.0.2.1";

    /// <summary>This machine's address on its local network, or null without a network.</summary>
    public static IPAddress? FindLocal()
    {
        try
        {
            // Connecting a UDP socket only selects the network interface.
            using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
            socket.Connect(ElsewhereAddress, DefaultPort);
            return ((IPEndPoint)socket.LocalEndPoint!).Address;
        }
        catch (SocketException)
        {
            return null;
        }
    }

    internal static (string Host, int Port) Parse(string text)
    {
        var colon = text.LastIndexOf(':');
        var host = colon < 0 ? text : text[..colon];
        var port = DefaultPort;
        if (host.Length == 0 || colon >= 0 && (!int.TryParse(text[(colon + 1)..], out port) || port is < 1 or > 65535))
            throw new FormatException($"'{text}' is not a valid server address; write it as name:port");
        return (host, port);
    }

    internal static async Task<IPEndPoint> Resolve(string text)
    {
        var (host, port) = Parse(text);
        var addresses = await Dns.GetHostAddressesAsync(host, AddressFamily.InterNetwork);
        return addresses.Length > 0
            ? new IPEndPoint(addresses[0], port)
            : throw new IOException($"The server '{host}' has no address");
    }
}
