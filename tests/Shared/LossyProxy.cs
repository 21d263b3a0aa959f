using System.Collections.Concurrent;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Tamberlyn.Testing;

/// <summary>A UDP proxy that adds latency and packet loss in both directions, and records the traffic.</summary>
sealed class LossyProxy : IDisposable
{
    const double MaxQueueSeconds = 0.1;

    readonly Stopwatch clock = Stopwatch.StartNew();
    readonly Dictionary<IPEndPoint, double> busyUntil = [];
    readonly IPEndPoint server;
    readonly TimeSpan delay;
    readonly double loss;
    readonly Random random = new(1);
    readonly UdpClient clientSocket = new(new IPEndPoint(IPAddress.Loopback, 0));
    readonly Dictionary<IPEndPoint, UdpClient> serverSockets = [];
    readonly List<UdpClient> closedSockets = [];
    readonly CancellationTokenSource cancellation = new();

    public LossyProxy(int serverPort, double loss, int delay)
    {
        server = new IPEndPoint(IPAddress.Loopback, serverPort);
        this.loss = loss;
        this.delay = TimeSpan.FromMilliseconds(delay);
        _ = Task.Run(ForwardToServer);
    }

    public int Port => ((IPEndPoint)clientSocket.Client.LocalEndPoint!).Port;

    /// <summary>If set, each direction is a bottleneck of this rate that drops what would wait longer than <see cref="MaxQueueSeconds"/>.</summary>
    public double? BytesPerSecond { get; init; }

    /// <summary>Where the players' packets seem to come from.</summary>
    public IPAddress SourceAddress { get; init; } = IPAddress.Loopback;

    /// <summary>The port that the packets of a single player seem to come from. 0 chooses any.</summary>
    public int SourcePort { get; init; }

    public ConcurrentQueue<(byte[] Bytes, UdpClient Socket, IPEndPoint Target)> Captured { get; } = [];

    public void Dispose()
    {
        cancellation.Cancel();
        clientSocket.Dispose();
        lock (serverSockets)
            foreach (var serverSocket in serverSockets.Values.Concat(closedSockets))
                serverSocket.Dispose();
    }

    /// <summary>From now on the server receives the players' packets from other ports, and nothing that it sends to the old ones arrives.</summary>
    public void ChangeAddresses()
    {
        lock (serverSockets)
        {
            closedSockets.AddRange(serverSockets.Values);
            serverSockets.Clear();
        }
    }

    async Task ForwardToServer()
    {
        while (!cancellation.IsCancellationRequested)
        {
            var packet = await clientSocket.ReceiveAsync(cancellation.Token);
            UdpClient? serverSocket;
            lock (serverSockets)
                if (!serverSockets.TryGetValue(packet.RemoteEndPoint, out serverSocket))
                {
                    serverSockets.Add(packet.RemoteEndPoint, serverSocket = new UdpClient(new IPEndPoint(SourceAddress, SourcePort)));
                    _ = Task.Run(() => ForwardToClient(serverSocket, packet.RemoteEndPoint));
                }
            _ = Forward(serverSocket, packet.Buffer, server);
        }
    }

    async Task ForwardToClient(UdpClient serverSocket, IPEndPoint player)
    {
        while (!cancellation.IsCancellationRequested)
        {
            var packet = (await serverSocket.ReceiveAsync(cancellation.Token)).Buffer;
            lock (serverSockets)
                if (closedSockets.Contains(serverSocket))
                    continue;
            _ = Forward(clientSocket, packet, player);
        }
    }

    async Task Forward(UdpClient socket, byte[] packet, IPEndPoint to)
    {
        Captured.Enqueue((packet, socket, to));
        double queueSeconds;
        lock (random)
        {
            var now = clock.Elapsed.TotalSeconds;
            queueSeconds = Math.Max(busyUntil.GetValueOrDefault(to) - now, 0);
            if (random.NextDouble() < loss || queueSeconds > MaxQueueSeconds)
                return;
            busyUntil[to] = now + queueSeconds + (packet.Length / BytesPerSecond ?? 0);
        }
        await Task.Delay(delay + TimeSpan.FromSeconds(queueSeconds), cancellation.Token);
        await socket.SendAsync(packet, to, cancellation.Token);
    }
}
