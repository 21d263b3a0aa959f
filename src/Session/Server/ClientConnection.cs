using System.Net;
using LiteNetLib;

namespace Tamberlyn.Session;

/// <summary>The server's state for one connected client, which may be browsing the session list, waiting to join, or playing.</summary>
sealed class ClientConnection(NetPeer peer, SecureChannel channel, double joinDeadline, MemoryBudget delayedMemory)
{
    /// <summary>The memory of a packet in the transport's queue, whose pooled buffers fit a whole datagram.</summary>
    const int QueuedPacketBytes = 1500;
    const int MaxIdleOutboxBytes = 64 * 1024;

    public NetPeer Peer { get; } = peer;

    /// <summary>What the limits for each address count.</summary>
    public IPAddress Address { get; } = AddressGroup.Of(peer.Address);

    public bool IsLocal { get; } = AddressGroup.IsLocal(peer.Address);

    /// <summary>Bytes that may be sent now, whatever goes to others at this address.</summary>
    public double SendShare { get; set; }

    public CongestionControl Congestion { get; } = new(peer);

    public SecureChannel Channel { get; } = channel;

    /// <summary>The id of the identity that the client proved in the handshake.</summary>
    public string UserId => Channel.PeerId;

    public WireWriter Outbox { get; } = new();

    public RateLimiter RateLimiter { get; } = new();

    public bool IsDisconnected { get; set; }

    /// <summary>Packets that wait because the player, or for a guest its address, has exceeded a rate limit.</summary>
    public Queue<(byte[] Data, DeliveryMethod Method)> DelayedPackets { get; } = [];

    /// <summary>Pays for <see cref="DelayedPackets"/>.</summary>
    public MemoryBudget DelayedMemory { get; } = delayedMemory;

    public bool IsSubscribedToList { get; set; }

    /// <summary>The client's request, kept so that it can be retried when the session opens or ends.</summary>
    public JoinRequest? JoinRequest { get; set; }

    /// <summary>The room that the client is waiting to join.</summary>
    public Room? PendingRoom { get; set; }

    /// <summary>The connection from which the same user already hosts the session that this client wants to create. The client is refused unless it is lost by the <see cref="JoinDeadline"/>.</summary>
    public ClientConnection? PreviousHost { get; set; }

    public PasswordCheck? PasswordCheck { get; set; }

    /// <summary>Identifies the admission request sent to <see cref="AskedMaster"/>; 0 if there is none. Never reused.</summary>
    public long AdmissionTicket { get; set; }
    public ClientConnection? AskedMaster { get; set; }

    public Room? Room { get; set; }

    public bool IsMaster => Room?.Master == this;

    public int PlayerId { get; set; }

    public PlayerCredential Credential => new(PlayerId, UserId);

    /// <summary>Set when the client joins a room.</summary>
    public RoomMember Member { get; set; } = null!;

    /// <summary>What has been sent to this client for each object, indexed by <see cref="ReplicatedObject.Slot"/>.</summary>
    public ReplicationState[] ReplicationStates { get; private set; } = new ReplicationState[64];

    /// <summary>Round-robin cursor, so that every object gets its turn when the changes exceed one update's budget.</summary>
    public int StateCursor { get; set; }

    /// <summary>The latest room version for which all state changes have been sent.</summary>
    public long SyncedVersion { get; set; }

    /// <summary>Bytes that may be sent now. Calls and spawns are sent regardless and can make it negative.</summary>
    public double SendBudget { get; set; }

    /// <summary>Server time, in seconds, at which the client is disconnected unless it has joined a room or subscribed to the list.</summary>
    public double JoinDeadline { get; set; } = joinDeadline;

    public bool IsFlushed => Outbox.Length == 0 && (Room is null || Member.IsDownloadComplete) && Peer.GetPacketsCountInReliableQueue(0, true) == 0;

    /// <summary>The memory of the ordered messages that wait to be sent.</summary>
    public long SendQueueBytes => Outbox.Length + (long)Peer.GetPacketsCountInReliableQueue(0, true) * QueuedPacketBytes;

    /// <summary>The value of <see cref="SendQueueBytes"/> that the server's total includes.</summary>
    public long ChargedSendQueueBytes { get; set; }

    /// <summary>The memory of what has arrived from or for this client and waits for the rest.</summary>
    public long TransferBytes => DelayedMemory.Used + (Room is null ? 0 : Member.UploadMemory.Used + Member.Downloads.Sum(static block => block.Cost));

    public void Flush()
    {
        SendBudget -= Outbox.Length;
        Peer.SendReliableOrdered(Outbox);
        Outbox.Reset(MaxIdleOutboxBytes);
    }

    public void EnsureCapacity(int slots)
    {
        if (slots > ReplicationStates.Length)
        {
            var resized = ReplicationStates;
            Array.Resize(ref resized, Math.Max(slots, resized.Length * 2));
            ReplicationStates = resized;
        }
    }
}

/// <summary>Tracks how current a client's copy of one object is.</summary>
struct ReplicationState
{
    /// <summary>The room version up to which field changes have been sent.</summary>
    public long StateVersion;

    /// <summary>The sequence number of the last pose sent, followed by the server time at which it was sent.</summary>
    public long PoseSequence;
    public double PoseSendTime;
}
