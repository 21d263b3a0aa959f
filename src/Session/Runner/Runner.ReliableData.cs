using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>Upload limit for reliable data, shared by all receivers.</summary>
    const double FragmentBytesPerSecond = 4 * 1024 * 1024;

    readonly Dictionary<PlayerRef, FragmentSender> fragmentSenders = [];
    readonly Dictionary<PlayerRef, FragmentReceiver> fragmentReceivers = [];
    readonly WireWriter fragmentWriter = new();
    double fragmentBudget;

    /// <summary>
    /// Sends data of any size to one player. It arrives complete, exactly once and in order. The array must not be modified until it is delivered.
    /// </summary>
    public void SendReliable(PlayerRef player, ReliableKey key, byte[] data)
    {
        if (!HasConnections || player == LocalPlayer || !IsActive(player))
        {
            Log.Warning($"Reliable data of {data.Length} bytes was not sent: {player} can't be reached");
            return;
        }
        if (!fragmentSenders.TryGetValue(player, out var sender))
            fragmentSenders.Add(player, sender = new FragmentSender());
        sender.Add(key, data);
    }

    void SendFragments()
    {
        if (!HasConnections)
            return;
        fragmentBudget = Math.Min(fragmentBudget + Time.UnscaledDelta * FragmentBytesPerSecond, FragmentBytesPerSecond / 4);
        // Round-robin, so that a large transfer to one player doesn't delay the others.
        for (var sentAny = true; sentAny && fragmentBudget > 0;)
        {
            sentAny = false;
            foreach (var (player, sender) in fragmentSenders)
            {
                if (!sender.HasNext)
                    continue;
                fragmentWriter.Clear();
                fragmentWriter.WriteVarInt(player.RawId);
                var sequence = sender.WriteNext(fragmentWriter);
                connection!.SendFragment(fragmentWriter, sequence);
                fragmentBudget -= fragmentWriter.Length;
                sentAny = true;
            }
        }
    }

    void ReceiveFragment(WireReader message)
    {
        var player = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        var sequence = message.Read<int>();
        if (message.Failed || !IsRunning)
            return;
        if (!fragmentReceivers.TryGetValue(player, out var receiver))
            fragmentReceivers.Add(player, receiver = new FragmentReceiver());
        if (!receiver.Add(sequence, message.Remaining))
        {
            fragmentReceivers.Remove(player);
            ReportProtocolViolation(player, "invalid reliable data fragment");
            return;
        }
        while (receiver.TryTake(out var key, out var data))
        {
            NotifyProgress(player, key, 1);
            Notify(static (listener, runner, args) => listener.OnReliableData(runner, args.player, args.key, args.data), (player, key, data));
        }
        if (receiver.Progress is { } progress)
            NotifyProgress(player, progress.Key, progress.Fraction);
        if (receiver.IsAckDue(out var receivedCount))
            SendFragmentAck(player, receivedCount);
    }

    void NotifyProgress(PlayerRef player, ReliableKey key, float fraction) =>
        Notify(static (listener, runner, args) => listener.OnReliableProgress(runner, args.player, args.key, args.fraction), (player, key, fraction));

    void SendFragmentAck(PlayerRef player, int receivedCount)
    {
        if (Outbox is not { } outbox)
            return;
        var message = outbox.BeginMessage(MessageKind.FragmentAck);
        outbox.WriteVarInt(player.RawId);
        outbox.Write(receivedCount);
        outbox.EndMessage(message);
    }

    void ReceiveFragmentAck(ref WireReader message)
    {
        var player = new PlayerRef(message.ReadVarInt(Protocol.MaxPlayerId));
        if (fragmentSenders.TryGetValue(player, out var sender))
            sender.Acknowledge(message.Read<int>());
    }

    void CancelTransfers(PlayerRef player)
    {
        fragmentSenders.Remove(player);
        fragmentReceivers.Remove(player);
    }
}
