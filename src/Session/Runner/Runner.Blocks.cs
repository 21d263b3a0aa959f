/*
 * Moves reliable data between players in numbered chunks, with one sender and one receiver object
 * per player, created on first use. SendReliable only queues a block; SendBlocks later writes the
 * chunks to the link within a byte budget that all players share. ReceiveChunk hands each arriving
 * chunk to that player's receiver, passes finished blocks to the listeners and returns receipts,
 * which ReceiveReceipt gives to the matching sender. DropBlocks discards both directions for one
 * player.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    /// <summary>Upload limit for reliable data, shared by all receivers.</summary>
    const double BlockBytesPerSecond = 4 * 1024 * 1024;

    readonly Dictionary<PlayerRef, BlockSender> blockSenders = [];
    readonly Dictionary<PlayerRef, BlockReceiver> blockReceivers = [];
    readonly WireWriter chunk = new();
    /// <summary>
    /// Bytes that may still be sent. It can fall below zero; the debt is then paid from the
    /// allowance of later frames.
    /// </summary>
    double blockBudget;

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
        if (!blockSenders.TryGetValue(player, out var sender))
            blockSenders.Add(player, sender = new BlockSender());
        sender.Add(key, data);
    }

    void SendBlocks()
    {
        if (!HasConnections)
            return;
        // Expects one call per frame, because it adds that frame's time: 1/60 s brings about 70
        // kB. The cap of a quarter second's worth, 1 MiB, limits the burst after a long or idle
        // time.
        blockBudget = Math.Min(blockBudget + Time.UnscaledDelta * BlockBytesPerSecond, BlockBytesPerSecond / 4);
        // Round-robin, so that a large transfer to one player doesn't delay the others.
        for (var isBusy = true; isBusy && blockBudget > 0;)
        {
            isBusy = false;
            // The budget is tested only between passes, so one pass can overdraw it by up to a
            // chunk per player.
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
            // A later chunk from this player starts with a new receiver, which knows nothing of
            // the earlier ones.
            blockReceivers.Remove(player);
            Accuse(player, "invalid reliable data fragment");
            return;
        }
        while (receiver.TryTake(out var key, out var data))
        {
            // Completion is reported before the data is handed over.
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
        // A receipt that arrives after the player's sender was dropped is ignored.
        if (blockSenders.TryGetValue(player, out var sender))
            sender.Confirm(message.Read<int>());
    }

    void DropBlocks(PlayerRef player)
    {
        blockSenders.Remove(player);
        blockReceivers.Remove(player);
    }
}
