using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>Bytes a second this player feeds into the network, whatever the number of receivers.</summary>
    const double BlockBytesPerSecond = 4 * 1024 * 1024;

    readonly Dictionary<PlayerRef, BlockSender> blockSenders = [];
    readonly Dictionary<PlayerRef, BlockReceiver> blockReceivers = [];
    readonly WireWriter chunk = new();
    double blockBudget;

    /// <summary>
    /// Sends a block of any size to one player, who gets it whole, once and after the earlier ones. The bytes must not change until then.
    /// </summary>
    public void SendReliable(PlayerRef player, ReliableKey key, byte[] data)
    {
        if (!HasConnections || player == LocalPlayer || !IsActive(player))
        {
            Log.Warning($"A block of {data.Length} bytes was not sent: {player} can't be reached");
            return;
        }
        if (!blockSenders.TryGetValue(player, out var sender))
            blockSenders.Add(player, sender = new BlockSender());
        sender.Add(key, data);
    }

    void SendBlocks()
    {
        if (!HasConnections)
            return;
        blockBudget = Math.Min(blockBudget + Time.UnscaledDelta * BlockBytesPerSecond, BlockBytesPerSecond / 4);
        // One piece for each in turn, so that a large block for one doesn't keep the others waiting.
        for (var isBusy = true; isBusy && blockBudget > 0;)
        {
            isBusy = false;
            foreach (var (player, sender) in blockSenders)
            {
                if (!sender.HasNext)
                    continue;
                chunk.Clear();
                chunk.Number(player.Number);
                var number = sender.WriteNext(chunk);
                link!.SendChunk(chunk, number);
                blockBudget -= chunk.Length;
                isBusy = true;
            }
        }
    }

    void ReceiveChunk(WireReader message)
    {
        var player = new PlayerRef(message.Number(Protocol.LastPlayer));
        var number = message.Read<int>();
        if (message.Failed || !IsRunning)
            return;
        if (!blockReceivers.TryGetValue(player, out var receiver))
            blockReceivers.Add(player, receiver = new BlockReceiver());
        if (!receiver.Add(number, message.Rest))
        {
            blockReceivers.Remove(player);
            Accuse(player, "a block's pieces don't fit together");
            return;
        }
        while (receiver.TryTake(out var key, out var data))
        {
            TellProgress(player, key, 1);
            Notify(static (listener, runner, block) => listener.OnReliableData(runner, block.player, block.key, block.data), (player, key, data));
        }
        if (receiver.Progress is { } progress)
            TellProgress(player, progress.Key, progress.Part);
        if (receiver.IsReceiptDue(out var complete))
            SendReceipt(player, complete);
    }

    void TellProgress(PlayerRef player, ReliableKey key, float part) =>
        Notify(static (listener, runner, news) => listener.OnReliableProgress(runner, news.player, news.key, news.part), (player, key, part));

    void SendReceipt(PlayerRef player, int complete)
    {
        if (Outbox is not { } outbox)
            return;
        var message = outbox.Begin(MessageKind.Received);
        outbox.Number(player.Number);
        outbox.Write(complete);
        outbox.End(message);
    }

    void ReceiveReceipt(ref WireReader message)
    {
        var player = new PlayerRef(message.Number(Protocol.LastPlayer));
        if (blockSenders.TryGetValue(player, out var sender))
            sender.Confirm(message.Read<int>());
    }

    void DropBlocks(PlayerRef player)
    {
        blockSenders.Remove(player);
        blockReceivers.Remove(player);
    }
}
