/*
 * Accepts connections in a background loop that the constructor starts, and answers each without
 * waiting for earlier ones. Dispose cancels the token that accepting, reading and writing share.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Tamberlyn.Game.Tests;

/// <summary>Serves one body, whatever the path is, on a free port of this machine.</summary>
public sealed class LoopbackHttpServer : IDisposable
{
    /// <summary>
    /// Port 0 lets the system choose a free port, which Address reports once the listener has
    /// started.
    /// </summary>
    readonly TcpListener listener = new(IPAddress.Loopback, 0);
    readonly CancellationTokenSource stop = new();
    int requests;

    public LoopbackHttpServer()
    {
        listener.Start();
        Task.Run(async () =>
        {
            while (true)
                _ = Answer(await listener.AcceptTcpClientAsync(stop.Token));
        });
    }

    public string Address => $"http://{listener.LocalEndpoint}/";

    public int Requests => requests;

    public byte[] Body { get; set; } = [];

    public int Status { get; set; } = 200;

    /// <summary>Sends only the first half of the body, and then keeps the connection open.</summary>
    public bool Stalls { get; set; }

    public void Dispose()
    {
        stop.Cancel();
        listener.Dispose();
    }

    async Task Answer(TcpClient client)
    {
        using var connection = client;
        var stream = client.GetStream();
        using var reader = new StreamReader(stream);
        while (await reader.ReadLineAsync(stop.Token) is { Length: > 0 }) { }
        // Answers can overlap, so a plain increment could lose counts.
        Interlocked.Increment(ref requests);
        // Read once, so Content-Length matches the bytes sent even if a test replaces Body
        // meanwhile.
        var (body, stalls) = (Body, Stalls);
        await stream.WriteAsync(Encoding.ASCII.GetBytes($"HTTP/1.1 {Status} Status\r\nContent-Length: {body.Length}\r\nConnection: close\r\n\r\n"), stop.Token);
        // When stalling, a body of 5 bytes sends 2 while the header promises 5, so the client
        // keeps waiting.
        await stream.WriteAsync(body.AsMemory(0, stalls ? body.Length / 2 : body.Length), stop.Token);
        if (stalls)
            await Task.Delay(Timeout.Infinite, stop.Token);
    }
}
