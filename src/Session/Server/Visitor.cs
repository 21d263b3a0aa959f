using System.Numerics;
using LiteNetLib;

namespace Tamberlyn.Session;

/// <summary>One connection as the server sees it: somebody looking at the list, waiting at a door, or playing.</summary>
sealed class Visitor(NetPeer peer, double deadline)
{
    public NetPeer Peer { get; } = peer;

    public WireWriter Outbox { get; } = new();

    public Allowance Allowance { get; } = new();

    public bool IsGone { get; set; }

    public bool IsWatching { get; set; }

    /// <summary>What was asked for; it is looked at again when a session opens or ends.</summary>
    public Wish? Wish { get; set; }

    /// <summary>The session it waits to enter.</summary>
    public Room? Door { get; set; }

    /// <summary>It will be told in a moment.</summary>
    public bool HasWrongPassword { get; set; }

    /// <summary>The number whose signature proves the password.</summary>
    public byte[] Challenge { get; set; } = [];

    public Room? Room { get; set; }

    public int Player { get; set; }

    /// <summary>By which others recognise the player's ticket.</summary>
    public byte[] Seal { get; set; } = [];

    /// <summary>Where the player is; what is near it is reported more often.</summary>
    public Vector3 Focus { get; set; }

    /// <summary>What the player has been told of each object, by the object's slot.</summary>
    public Knowledge[] Known { get; private set; } = new Knowledge[64];

    /// <summary>How many pieces of blocks it has confirmed to each player.</summary>
    public Dictionary<int, int> Receipts { get; } = [];

    /// <summary>Where the next round of reports begins, so that everything gets its turn when there is too much for one.</summary>
    public int NextPlace { get; set; }
    public int NextState { get; set; }

    /// <summary>The version of the room at which it knew everything.</summary>
    public long Complete { get; set; }

    /// <summary>Bytes that may be sent to the player now. Calls and spawns go at once and are paid off by later rounds.</summary>
    public double Budget { get; set; }

    /// <summary>The server's time by which it must have entered or begun to watch.</summary>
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

/// <summary>How current a player's copy of an object is.</summary>
struct Knowledge
{
    /// <summary>The version of the room up to which it has heard of the fields.</summary>
    public long State;

    /// <summary>The report of a place that it got last, and when.</summary>
    public long Place;
    public double PlaceTime;
}
