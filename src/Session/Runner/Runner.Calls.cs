namespace Tamberlyn.Session;

public sealed partial class Runner
{
    int callStart;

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
        if (RemoteCalls.Find(id) is not { } call)
        {
            ReportProtocolViolation(sender, $"there is no remote call {id:x8}");
            return;
        }
        var target = Find(targetId);
        // The object may have been despawned while the call was in flight.
        if (targetId != 0 && target is null)
            return;
        var isAddressee = call.To switch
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
        else if (!call.Handler(target, ref message, new CallInfo(this, sender)))
            ReportProtocolViolation(sender, $"{call.Signature} can't be read");
    }
}
