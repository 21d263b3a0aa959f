using System.Buffers.Binary;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using LiteNetLib;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// Maintains the session list of one server, or of all servers discovered on the local network.
/// It looks for them once a second, and stays connected to each server it finds.
/// </summary>
sealed class SessionBrowser : IDisposable
{
    /// <summary>Bounds the work that servers can cause with their lists.</summary>
    const int MaxSessions = 1000;

    /// <summary>One address can only fill its own share, which is a server on each port.</summary>
    const int MaxServers = 64;

    /// <summary>However often servers send their lists, listeners get a new one after this time.</summary>
    const double ReportSeconds = 0.5;

    /// <summary>How much longer a search waits for servers that have answered but not yet sent their list.</summary>
    const double ListGraceSeconds = 3;

    /// <summary>Browsing is anonymous: servers don't learn the player's id from it.</summary>
    readonly Identity identity = Identity.Generate();

    readonly List<ServerSubscription> servers = [];
    readonly Action<IReadOnlyList<SessionInfo>>? changed;
    readonly TaskCompletionSource<StartResult> ready = new();
    readonly NetManager? discovery;
    readonly string? serverAddress;

    /// <summary>Null if all servers of the local network are wanted.</summary>
    readonly IPEndPoint? wantedServer;
    readonly int firstPort;

    /// <summary>This machine's.</summary>
    UnicastIPAddressInformation[] addresses = [];

    double nextDiscoveryTime, nextReportTime;
    bool isChanged;

    public SessionBrowser(int firstPort, Action<IReadOnlyList<SessionInfo>>? changed = null)
    {
        this.firstPort = firstPort;
        this.changed = changed;
        var listener = new EventBasedNetListener();
        listener.NetworkReceiveUnconnectedEvent += OnDiscoveryResponse;
        discovery = Udp.Create(listener);
        discovery.Start();
        ready.SetResult(new StartResult(ShutdownReason.Ok));
    }

    /// <param name="serverAddress">The address as entered, which the sessions keep.</param>
    public SessionBrowser(string serverAddress, IPEndPoint server, Action<IReadOnlyList<SessionInfo>> changed)
    {
        (this.serverAddress, wantedServer, this.changed) = (serverAddress, server, changed);
        servers.Add(new ServerSubscription(this, server));
    }

    /// <summary>The result of connecting to the single server. Completes immediately for LAN discovery.</summary>
    public Task<StartResult> Ready => ready.Task;

    /// <summary>Whether more servers have answered than the browser can ask.</summary>
    public bool HasIgnoredServers { get; private set; }

    public void Poll()
    {
        discovery?.PollEvents();
        if (Time.RealTimeSeconds >= nextDiscoveryTime)
        {
            nextDiscoveryTime = Time.RealTimeSeconds + 1;
            if (wantedServer is null)
                SendDiscoveryRequests();
            else if (servers.Count == 0)
                servers.Add(new ServerSubscription(this, wantedServer));
        }
        foreach (var server in servers.ToArray())
            server.Poll();
        if (!isChanged || Time.RealTimeSeconds < nextReportTime)
            return;
        (isChanged, nextReportTime) = (false, Time.RealTimeSeconds + ReportSeconds);
        // The longest lists come last, so that they can't hide ordinary ones.
        changed?.Invoke([.. servers.OrderBy(static server => server.Sessions.Count).SelectMany(static server => server.Sessions)
            .DistinctBy(static session => (session.ServerId, session.Name)).Take(MaxSessions)]);
    }

    /// <summary>Returns a server that has a matching session. Null on timeout.</summary>
    /// <param name="getRank">If given, the search waits for a session of rank 0 until the timeout, and then takes the best.</param>
    public async Task<(IPEndPoint Address, string Id)?> FindServer(Func<SessionInfo, bool> predicate, double timeoutSeconds, Func<SessionInfo, int>? getRank)
    {
        var deadline = Time.RealTimeSeconds + timeoutSeconds;
        while (true)
        {
            var isOver = Time.RealTimeSeconds >= deadline + (servers.TrueForAll(static server => server.HasList) ? 0 : ListGraceSeconds);
            var best = servers.SelectMany(server => server.Sessions.Where(predicate), (server, session) => (Server: server, Rank: getRank?.Invoke(session) ?? 0))
                .OrderBy(static found => found.Rank).FirstOrDefault();
            if (best.Server is not null && (isOver || best.Rank == 0))
                return (best.Server.Address, best.Server.Id);
            if (isOver)
                return null;
            await Task.Delay(5);
        }
    }

    public void Dispose()
    {
        discovery?.Stop();
        foreach (var server in servers)
            server.Dispose();
        servers.Clear();
    }

    /// <summary>Also sends to loopback, because on some systems broadcasts don't reach local processes.</summary>
    void SendDiscoveryRequests()
    {
        addresses = [.. NetworkInterface.GetAllNetworkInterfaces().SelectMany(static network => network.GetIPProperties().UnicastAddresses)
            .Where(static own => own.Address.AddressFamily is AddressFamily.InterNetwork)];
        for (var port = firstPort; port < firstPort + Protocol.PortCount; port++)
        {
            discovery!.SendUnconnectedMessage(Protocol.DiscoveryRequest, new IPEndPoint(IPAddress.Loopback, port));
            discovery.SendUnconnectedMessage(Protocol.DiscoveryRequest, new IPEndPoint(IPAddress.Broadcast, port));
        }
    }

    /// <summary>Requests don't leave the local network, so an answer from elsewhere is forged.</summary>
    bool IsLocal(IPAddress address) => addresses.Any(own =>
        (BinaryPrimitives.ReadUInt32BigEndian(own.Address.GetAddressBytes()) ^ BinaryPrimitives.ReadUInt32BigEndian(address.GetAddressBytes())) >> 32 - Math.Max(own.PrefixLength, 1) == 0);

    void OnDiscoveryResponse(IPEndPoint from, NetPacketReader response, UnconnectedMessageType type)
    {
        var bytes = response.GetRemainingBytesSpan();
        if (bytes.Length != 12 || BinaryPrimitives.ReadUInt32LittleEndian(bytes) != Protocol.Magic || !IsLocal(from.Address))
            return;
        var id = BinaryPrimitives.ReadUInt64LittleEndian(bytes[4..]);
        // A server on this machine also responds to the broadcast. Elsewhere the id counts for nothing, because anybody can answer with that of another.
        var isKnown = servers.Exists(server => server.Address.Equals(from) || server.DiscoveryId == id && IPAddress.IsLoopback(server.Address.Address));
        if (isKnown || from.Port < firstPort || from.Port >= firstPort + Protocol.PortCount)
            return;
        if (servers.Count < MaxServers)
            servers.Add(new ServerSubscription(this, from) { DiscoveryId = id });
        else
            HasIgnoredServers = true;
    }

    void RemoveServer(ServerSubscription server, ShutdownReason reason, string text)
    {
        ready.TrySetResult(new StartResult(reason, text));
        servers.Remove(server);
        server.Dispose();
        isChanged = true;
    }

    /// <summary>A connection that only receives one server's session list.</summary>
    sealed class ServerSubscription : IConnectionListener, IDisposable
    {
        readonly SessionBrowser owner;
        readonly ServerConnection connection;

        public ServerSubscription(SessionBrowser owner, IPEndPoint address)
        {
            this.owner = owner;
            Address = address;
            connection = new ServerConnection(this);
            connection.Connect(address, owner.identity);
        }

        public IPEndPoint Address { get; }

        public ulong DiscoveryId { get; init; }

        public string Id => connection.Channel?.PeerId ?? "";

        public bool HasList { get; private set; }

        public IReadOnlyList<SessionInfo> Sessions { get; private set; } = [];

        public void Poll()
        {
            connection.Poll();
            connection.Flush();
        }

        public void Dispose() => connection.Dispose();

        public void OnConnectionOpened()
        {
            connection.Outbox.EndMessage(connection.Outbox.BeginMessage(MessageKind.SubscribeToList));
            owner.ready.TrySetResult(new StartResult(ShutdownReason.Ok));
        }

        public void OnPacketReceived(ReadOnlySpan<byte> packet, DeliveryMethod method)
        {
            var batch = new WireReader(packet);
            while (batch.TryReadMessage(out var kind, out var message))
                if (kind is MessageKind.SessionList)
                    ReadSessionList(ref message);
        }

        public void OnConnectionClosed(ShutdownReason reason, string text) => owner.RemoveServer(this, reason, text);

        void ReadSessionList(ref WireReader message)
        {
            var sessions = new List<SessionInfo>();
            while (!message.Failed && !message.Remaining.IsEmpty && sessions.Count < MaxSessions)
                sessions.Add(SessionInfo.Read(ref message) with { Server = owner.serverAddress, ServerId = Id });
            if (message.Failed)
                return;
            Sessions = sessions;
            HasList = true;
            owner.isChanged = true;
        }
    }
}
