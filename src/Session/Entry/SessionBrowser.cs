using System.Buffers.Binary;
using System.Net;
using LiteNetLib;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// Maintains the session list of one server, or of all servers discovered on the local network.
/// Discovery requests go out once a second, and the browser stays connected to each server it finds.
/// </summary>
sealed class SessionBrowser : IDisposable
{
    readonly Dictionary<ulong, Watch> servers = [];
    readonly Action<IReadOnlyList<SessionInfo>>? changed;
    readonly TaskCompletionSource<StartResult> ready = new();
    readonly NetManager? search;
    readonly int firstPort;
    double nextCall;

    public SessionBrowser(int firstPort, Action<IReadOnlyList<SessionInfo>>? changed = null)
    {
        this.firstPort = firstPort;
        this.changed = changed;
        var answers = new EventBasedNetListener();
        answers.NetworkReceiveUnconnectedEvent += Hear;
        search = Udp.Create(answers);
        search.UnconnectedMessagesEnabled = true;
        search.Start();
        ready.SetResult(new StartResult(ShutdownReason.Ok));
    }

    public SessionBrowser(IPEndPoint server, Action<IReadOnlyList<SessionInfo>> changed)
    {
        this.changed = changed;
        servers.Add(0, new Watch(this, server));
    }

    /// <summary>The result of connecting to the single server. Completes immediately for LAN discovery.</summary>
    public Task<StartResult> Ready => ready.Task;

    public void Poll()
    {
        if (search is not null)
        {
            search.PollEvents();
            if (Time.SinceStart >= nextCall)
                Call();
        }
        foreach (var server in servers.Values.ToArray())
            server.Poll();
    }

    /// <summary>Returns the server that has a matching session, or null on timeout.</summary>
    public async Task<IPEndPoint?> Find(Func<SessionInfo, bool> isWanted, double patience)
    {
        for (var end = Time.SinceStart + patience; Time.SinceStart < end; await Task.Delay(5))
            foreach (var server in servers.Values)
                if (server.Sessions.Any(isWanted))
                    return server.Address;
        return null;
    }

    public void Dispose()
    {
        search?.Stop();
        foreach (var server in servers.Values)
            server.Dispose();
        servers.Clear();
    }

    /// <summary>Also sends to loopback, because on some systems broadcasts don't reach local processes.</summary>
    void Call()
    {
        nextCall = Time.SinceStart + 1;
        for (var port = firstPort; port < firstPort + Protocol.PortCount; port++)
        {
            search!.SendUnconnectedMessage(Protocol.Call, new IPEndPoint(IPAddress.Loopback, port));
            search.SendUnconnectedMessage(Protocol.Call, new IPEndPoint(IPAddress.Broadcast, port));
        }
    }

    void Hear(IPEndPoint from, NetPacketReader answer, UnconnectedMessageType type)
    {
        var bytes = answer.GetRemainingBytesSpan();
        if (bytes.Length != 12 || BinaryPrimitives.ReadUInt32LittleEndian(bytes) != Protocol.Magic)
            return;
        // A server may respond to both the broadcast and the loopback request, so deduplicate by its id.
        var id = BinaryPrimitives.ReadUInt64LittleEndian(bytes[4..]);
        if (!servers.ContainsKey(id) && servers.Count < 64)
            servers.Add(id, new Watch(this, from));
    }

    void Update() => changed?.Invoke([.. servers.Values.SelectMany(static server => server.Sessions)]);

    void End(Watch server, ShutdownReason reason, string text)
    {
        ready.TrySetResult(new StartResult(reason, text));
        var gone = servers.FirstOrDefault(entry => entry.Value == server).Key;
        servers.Remove(gone);
        server.Dispose();
        Update();
    }

    /// <summary>A connection that only receives one server's session list.</summary>
    sealed class Watch : ILinkOwner, IDisposable
    {
        readonly SessionBrowser owner;
        readonly ServerLink link;

        public Watch(SessionBrowser owner, IPEndPoint address)
        {
            this.owner = owner;
            Address = address;
            link = new ServerLink(this);
            link.Connect(address);
        }

        public IPEndPoint Address { get; }

        public IReadOnlyList<SessionInfo> Sessions { get; private set; } = [];

        public void Poll()
        {
            link.Poll();
            link.Flush();
        }

        public void Dispose() => link.Dispose();

        public void LinkOpened()
        {
            link.Outbox.End(link.Outbox.Begin(MessageKind.Watch));
            owner.ready.TrySetResult(new StartResult(ShutdownReason.Ok));
        }

        public void LinkReceived(ReadOnlySpan<byte> packet, DeliveryMethod method)
        {
            var batch = new WireReader(packet);
            while (batch.Next(out var kind, out var message))
                if (kind is MessageKind.Sessions)
                    Read(ref message);
        }

        public void LinkClosed(ShutdownReason reason, string text) => owner.End(this, reason, text);

        void Read(ref WireReader message)
        {
            var sessions = new List<SessionInfo>();
            while (!message.Failed && !message.Rest.IsEmpty)
                sessions.Add(SessionInfo.Read(ref message));
            if (message.Failed)
                return;
            Sessions = sessions;
            owner.Update();
        }
    }
}
