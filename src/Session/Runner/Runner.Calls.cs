namespace Tamberlyn.Session;

public sealed partial class Runner
{
    int callStart;

    /// <summary>Begins a call message to one player, or to all others if none is given, and returns the writer for its payload.</summary>
    internal WireWriter BeginCall(NetworkObject? target, PlayerRef player)
    {
        var writer = target is { IsAnnounced: false } ? target.EarlyCalls ??= new WireWriter() : Outbox!;
        callStart = writer.Begin(MessageKind.Call);
        writer.Number(player.Number);
        return writer;
    }

    internal void EndCall(WireWriter writer) => writer.End(callStart);

    internal void DropCall(WireWriter writer) => writer.CutTo(callStart);

    void ReceiveCall(ref WireReader message)
    {
        var sender = new PlayerRef(message.Number(Protocol.LastPlayer));
        var id = message.Read<uint>();
        var targetId = message.Read<uint>();
        if (RemoteCalls.Find(id) is not { } call)
        {
            Accuse(sender, $"there is no remote call {id:x8}");
            return;
        }
        var target = Find(targetId);
        // The object may have been despawned while the call was in flight.
        if (targetId != 0 && target is null)
            return;
        var isAllowed = call.From switch
        {
            From.Owner => sender == target?.InputAuthority,
            From.StateAuthority => sender == target?.StateAuthority,
            From.Master => sender == MasterPlayer,
            _ => true,
        };
        if (!isAllowed)
            WarnOnce($"{call.Signature} from {sender} was ignored: only the {call.From} may call it");
        else if (!call.Receive(target, ref message, new CallInfo(this, sender)))
            Accuse(sender, $"{call.Signature} can't be read");
    }
}
