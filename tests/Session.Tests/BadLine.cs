/*
 * Relays datagrams between players and a local server. Each player address gets its own back
 * socket, so the server sees separate players and its answers find their way back. ServeFront
 * carries packets to the server, ServeBack those to one player, and both hand them to Pass, which
 * drops or delays them.
 */
using System.Net;
using System.Net.Sockets;

namespace Tamberlyn.Session.Tests;

/// <summary>A UDP proxy that adds latency and packet loss in both directions.</summary>
sealed class BadLine : IDisposable
{
    readonly IPEndPoint server;
    readonly TimeSpan delay;
    readonly double loss;
    /// <summary>
    /// The fixed seed repeats the sequence of rolls; which packet meets which roll still depends on
    /// arrival order.
    /// </summary>
    readonly Random chance = new(1);
    readonly UdpClient front = new(new IPEndPoint(IPAddress.Loopback, 0));
    readonly Dictionary<IPEndPoint, UdpClient> backs = [];
    readonly CancellationTokenSource end = new();

    public BadLine(int serverPort, double loss, int delay)
    {
        server = new IPEndPoint(IPAddress.Loopback, serverPort);
        this.loss = loss;
        this.delay = TimeSpan.FromMilliseconds(delay);
        _ = Task.Run(ServeFront);
    }

    public int Port => ((IPEndPoint)front.Client.LocalEndPoint!).Port;

    public void Dispose()
    {
        end.Cancel();
        front.Dispose();
        lock (backs)
            foreach (var back in backs.Values)
                back.Dispose();
    }

    async Task ServeFront()
    {
        while (!end.IsCancellationRequested)
        {
            var packet = await front.ReceiveAsync(end.Token);
            UdpClient? back;
            lock (backs)
                if (!backs.TryGetValue(packet.RemoteEndPoint, out back))
                {
                    backs.Add(packet.RemoteEndPoint, back = new UdpClient(new IPEndPoint(IPAddress.Loopback, 0)));
                    _ = Task.Run(() => ServeBack(back, packet.RemoteEndPoint));
                }
            // Not awaited, or each packet would hold up the next for the whole delay.
            _ = Pass(back, packet.Buffer, server);
        }
    }

    async Task ServeBack(UdpClient back, IPEndPoint player)
    {
        while (!end.IsCancellationRequested)
            _ = Pass(front, (await back.ReceiveAsync(end.Token)).Buffer, player);
    }

    async Task Pass(UdpClient socket, byte[] packet, IPEndPoint to)
    {
        // Passes overlap, and a Random instance must not be used by several threads at once.
        lock (chance)
            if (chance.NextDouble() < loss)
                return;
        await Task.Delay(delay, end.Token);
        await socket.SendAsync(packet, to, end.Token);
    }
}
