using System.Numerics;
using LiteNetLib;

namespace Tamberlyn.Session;

/// <summary>The server's state for one connected client, which may be browsing the session list, waiting to join, or playing.</summary>
sealed class Visitor(NetPeer peer, double deadline)
{
    public NetPeer Peer { get; } = peer;

    public WireWriter Outbox { get; } = new();

    public Allowance Allowance { get; } = new();

    public bool IsGone { get; set; }

    public bool IsWatching { get; set; }

    /// <summary>The client's request, kept so that it can be retried when the session opens or ends.</summary>
    public Wish? Wish { get; set; }

    /// <summary>The room that the client is waiting to join.</summary>
    public Room? Door { get; set; }

    /// <summary>The password was wrong. The refusal is delayed until <see cref="JoinDeadline"/>, to slow down guessing.</summary>
    public bool HasWrongPassword { get; set; }

    /// <summary>The random nonce that the client must sign with the password key.</summary>
    public byte[] Challenge { get; set; } = [];

    public Room? Room { get; set; }

    public int Player { get; set; }

    /// <summary>Sent to all players, so that any of them can authenticate this one after a host migration.</summary>
    public byte[] Seal { get; set; } = [];

    /// <summary>The player's position. Objects near it get more frequent pose updates.</summary>
    public Vector3 Focus { get; set; }

    /// <summary>What has been sent to this client for each object, indexed by <see cref="ReplicatedObject.Slot"/>.</summary>
    public Knowledge[] Known { get; private set; } = new Knowledge[64];

    /// <summary>The number of fragments this client has acknowledged, by the sender's player id.</summary>
    public Dictionary<int, int> Receipts { get; } = [];

    /// <summary>Round-robin cursors, so that every object gets its turn when the changes exceed one update's budget.</summary>
    public int NextPlace { get; set; }
    public int NextState { get; set; }

    /// <summary>The latest room version for which all state changes have been sent.</summary>
    public long Complete { get; set; }

    /// <summary>Bytes that may be sent now. Calls and spawns are sent regardless and can make it negative.</summary>
    public double Budget { get; set; }

    /// <summary>Server time, in seconds, at which the client is disconnected unless it has joined a room or subscribed to the list.</summary>
    public double Deadline { get; set; } = deadline;

    public bool IsUpToDate => Outbox.Length == 0 && Peer.GetPacketsCountInReliableQueue(0, true) == 0;

    public void Flush()
    {
        Budget -= Outbox.Length;
        Peer.SendInOrder(Outbox);
    }

    public void MakeRoomFor(int slots)
    {
        if (slots > Known.Length)
        {
            var more = Known;
            Array.Resize(ref more, Math.Max(slots, more.Length * 2));
            Known = more;
        }
    }
}

/// <summary>Tracks how current a client's copy of one object is.</summary>
struct Knowledge
{
    /// <summary>The room version up to which field changes have been sent.</summary>
    public long State;

    /// <summary>The sequence number of the last pose sent, followed by the server time at which it was sent.</summary>
    public long Place;
    public double PlaceTime;
}
