using System.Net;
using System.Net.Sockets;

namespace Tamberlyn.Testing;

static class FreePort
{
    /// <summary>
    /// A UDP port that is unused at the moment. It is below the ports that the system gives to other sockets, which could take it before the server does.
    /// </summary>
    public static int Find()
    {
        while (true)
        {
            var port = Random.Shared.Next(28000, 32000);
            try
            {
                new UdpClient(port).Dispose();
                return port;
            }
            catch (SocketException)
            {
                // In use; try another one.
            }
        }
    }
}
