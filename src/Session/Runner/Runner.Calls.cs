namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>The server's limits apply first, and to the clock of the sender's connection. These are for a server that doesn't enforce them, and for the master's calls.</summary>
    const double ReceiverSlack = 2;

    readonly Dictionary<PlayerRef, CallRateLimiter> callLimits = [];
    int callStart;

    /// <summary>
    /// The highest share of a rate limit that any other player has used, and the call that used it. Honest play should stay below a third.
    /// </summary>
    public (double Share, string Call) PeakCallLoad => callLimits.Values.Select(static limiter => limiter.Peak).DefaultIfEmpty().MaxBy(static peak => peak.Share) is var (share, id)
        ? (share * ReceiverSlack, RemoteCalls.Find(id)?.Signature ?? "") : default;

    static double Seconds => Environment.TickCount64 / 1000.0;

    /// <summary>Begins a call message and returns its writer. The player is none for a broadcast.</summary>
    internal WireWriter BeginCall(NetworkObject? target, To to, PlayerRef player)
    {
        var writer = target is { IsSpawnSent: false } ? target.PendingCalls ??= new WireWriter() : Outbox!;
        callStart = writer.BeginMessage(MessageKind.Call);
        writer.WriteByte((byte)to);
        writer.WriteVarInt(player.RawId);
        return writer;
    }

    internal void EndCall(WireWriter writer) => writer.EndMessage(callStart);

    internal void CancelCall(WireWriter writer) => writer.Truncate(callStart);

    void ReceiveCall(ref WireReader message)
    {
        var sender = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        var to = (To)message.ReadByte();
        var id = message.Read<uint>();
        var targetId = message.Read<uint>();
        // A server could invent senders, each with limits of their own.
        if (!IsActive(sender))
            return;
        if (RemoteCalls.Find(id) is not { } call)
        {
            ReportProtocolViolation(sender, $"there is no remote call {id:x8}");
            return;
        }
        var target = Find(targetId);
        // The object may have been despawned while the call was in flight, or switched off because it is about to be.
        if (targetId != 0 && target is not { SceneObject.ActiveSelf: true })
            return;
        // A peer runs its own calls itself, unless they need the server's order.
        var isAddressee = sender == LocalPlayer ? call.To is To.AllInOrder : call.To switch
        {
            To.StateAuthority => target is { HasStateAuthority: true },
            To.InputAuthority => target is { HasInputAuthority: true },
            To.Master => IsMaster,
            _ => true,
        };
        var isAllowed = call.From switch
        {
            From.Owner => sender == target?.InputAuthority,
            From.StateAuthority => sender == target?.StateAuthority,
            From.Master => sender == MasterPlayer,
            From.OwnerOrMaster => sender == target?.InputAuthority || sender == MasterPlayer,
            _ => true,
        };
        if (to != call.To || !isAddressee)
            WarnOnce($"{call.Signature} from {sender} was ignored: it is declared To.{call.To}");
        else if (!isAllowed)
            WarnOnce($"{call.Signature} from {sender} was ignored: only the {call.From} may call it");
        else if (sender != LocalPlayer && !IsWithinRate(sender, call))
            WarnOnce($"{call.Signature} from {sender} was ignored: it was called too often");
        else
        {
            switch (call.Handler(target, ref message, new CallInfo(this, sender)))
            {
                case CallResult.Unreadable: ReportProtocolViolation(sender, $"{call.Signature} can't be read"); break;
                case CallResult.OutOfRange: WarnOnce($"{call.Signature} from {sender} was ignored: an argument is out of range"); break;
            }
        }
    }

    bool IsWithinRate(PlayerRef sender, RemoteCall call)
    {
        if (!callLimits.TryGetValue(sender, out var limiter))
            callLimits[sender] = limiter = new CallRateLimiter(ReceiverSlack);
        return limiter.TryTake(call.Id, call.Rate, Seconds, inbox.Delay);
    }
}
