using System.Net;
using System.Net.Sockets;

namespace Tamberlyn.Session;

/// <summary>Parses and resolves server addresses: "name", "name:port", "10.0.0.5:27640".</summary>
static class ServerAddress
{
    public static (string Host, int Port) Parse(string text)
    {
        var colon = text.LastIndexOf(':');
        var host = colon < 0 ? text : text[..colon];
        var port = Protocol.FirstPort;
        if (host.Length == 0 || colon >= 0 && (!int.TryParse(text[(colon + 1)..], out port) || port is < 1 or > 65535))
            throw new FormatException($"'{text}' is not a valid server address; write it as name:port");
        return (host, port);
    }

    public static async Task<IPEndPoint> Resolve(string text)
    {
        var (host, port) = Parse(text);
        var addresses = await Dns.GetHostAddressesAsync(host, AddressFamily.InterNetwork);
        return addresses.Length > 0
            ? new IPEndPoint(addresses[0], port)
            : throw new IOException($"The server '{host}' has no address");
    }
}
