using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>Blocks of reliable data. They arrive complete, exactly once, and in order with the sender's calls.</summary>
public sealed partial class Runner
{
    readonly BlockPolicy blockPolicy = new();
    readonly BlockUploads uploads = new();
    FragmentReceiver downloadWindow = new();
    IncomingBlock? download;
    bool isBlockPolicySent;

    /// <summary>
    /// Declares a kind of reliable data (<see cref="ReliableKey.D"/>): its receivers, who may send it and its max size. Anything else is refused.
    /// Every peer declares the same kinds before they are used. A block holds at most 64 MB, or 4 MB if a guest sends it.
    /// </summary>
    public void AllowReliableData(int kind, To to, From from, int maxBytes)
    {
        if (to is not (To.Player or To.Master or To.Others or To.All or To.AllInOrder) || from is not (From.Anyone or From.Master))
            throw new ArgumentException($"Reliable data can't be sent from {from} to {to}: it belongs to no object");
        ArgumentOutOfRangeException.ThrowIfNegative(maxBytes);
        ArgumentOutOfRangeException.ThrowIfGreaterThan(maxBytes, Protocol.MaxBlockBytes);
        if (blockPolicy.Count == BlockPolicy.MaxKinds && blockPolicy.Find(kind) is null)
            throw new InvalidOperationException($"There can be at most {BlockPolicy.MaxKinds} kinds of reliable data");
        blockPolicy.Set(kind, new BlockRule(to, from, maxBytes));
        isBlockPolicySent = false;
        SendBlockPolicy();
    }

    /// <summary>
    /// Sends data of a kind declared with <see cref="To.Player"/> or <see cref="To.Master"/> to another player.
    /// The array must not be modified afterwards. Returns false if it was not sent.
    /// </summary>
    public bool SendReliable(PlayerRef player, ReliableKey key, byte[] data)
    {
        if (!HasConnections || player == LocalPlayer || !IsActive(player))
        {
            Log.Warning($"Reliable data of {data.Length} bytes was not sent: {player} can't be reached");
            return false;
        }
        if (!TryCreateHeader(player, key, data, out var header))
            return false;
        SendBlock(header, data);
        return true;
    }

    /// <summary>
    /// Uploads data once, for the server to send to everyone. The kind's declaration decides whether this peer receives it too: at once
    /// (<see cref="To.All"/>), in the server's order (<see cref="To.AllInOrder"/>) or not at all (<see cref="To.Others"/>).
    /// The array must not be modified afterwards. Returns false if the declaration does not allow it.
    /// </summary>
    public bool BroadcastReliable(ReliableKey key, byte[] data)
    {
        if (!TryCreateHeader(PlayerRef.None, key, data, out var header))
            return false;
        var isEchoed = header.To is To.AllInOrder && Outbox is not null;
        if (isEchoed || HasConnections)
            SendBlock(header, data);
        if (!isEchoed && header.To is not To.Others)
            DeliverBlock(LocalPlayer, key, data);
        return true;
    }

    bool TryCreateHeader(PlayerRef player, ReliableKey key, byte[] data, out BlockHeader header)
    {
        header = new BlockHeader(player.RawId, blockPolicy.Find(key.D)?.To ?? default, key, data.Length);
        if (header.To.IsBroadcast() == player.IsNone && blockPolicy.Allows(header, IsMaster, player == MasterPlayer))
            return true;
        Log.Error($"Reliable data of kind {key.D} ({data.Length} bytes) was not sent: {nameof(AllowReliableData)} does not allow it");
        return false;
    }

    void SendBlock(in BlockHeader header, byte[] data)
    {
        SendBlockPolicy();
        header.WriteMessage(Outbox!, data);
        if (!header.IsInline)
            uploads.Add(new PlayerRef(header.Player), data);
    }

    /// <summary>The server enforces the master's policy, so that a refused block costs the receivers nothing.</summary>
    void SendBlockPolicy()
    {
        if (isBlockPolicySent || !IsMaster || Outbox is not { } outbox)
            return;
        blockPolicy.WriteMessage(outbox);
        isBlockPolicySent = true;
    }

    void ReceiveBlock(ref WireReader message)
    {
        var header = BlockHeader.Read(ref message);
        var data = message.ReadBytes(header.IsInline ? header.Length : 0);
        if (!message.IsFullyRead)
            return;
        var sender = new PlayerRef(header.Player);
        var isAccepted = IsActive(sender) && (sender != LocalPlayer || header.To is To.AllInOrder) && blockPolicy.Allows(header, sender == MasterPlayer, IsMaster);
        if (!isAccepted)
            WarnOnce($"Reliable data of kind {header.Key.D} from {sender} was ignored: {nameof(AllowReliableData)} does not allow it");
        if (!header.IsInline)
            download = new IncomingBlock(header, isAccepted);
        else if (isAccepted)
            DeliverBlock(sender, header.Key, data.ToArray());
    }

    /// <summary>Fragments bypass the ordered channel, so they can arrive before their header; they wait in the window.</summary>
    void ReceiveFragment(WireReader packet)
    {
        var sequence = packet.Read<int>();
        if (sequence < 0)
            uploads.Acknowledge(~sequence);
        else if (packet.Failed || !downloadWindow.TryAdd(sequence, packet.Remaining))
            WarnOnce("The server sent an invalid fragment");
    }

    /// <summary>Appends the fragments that have arrived to the current download, and delivers it when it is complete.</summary>
    void ContinueDownload(IncomingBlock block)
    {
        var (sender, key) = (new PlayerRef(block.Header.Player), block.Header.Key);
        while (!block.IsFinished && downloadWindow.TryTake(out var fragment))
        {
            var previousPercent = block.Percent;
            block.Append(fragment);
            if (downloadWindow.TryWriteAck(packetWriter, block.IsFinished))
                connection?.SendFragmentAck(packetWriter);
            if (block is { Data: not null, IsFinished: false } && block.Percent != previousPercent)
                NotifyProgress(sender, key, (float)block.ReceivedBytes / block.Header.Length);
        }
        if (!block.IsFinished)
            return;
        download = null;
        if (block.Data is { } data)
            DeliverBlock(sender, key, data);
    }

    void DeliverBlock(PlayerRef sender, ReliableKey key, byte[] data)
    {
        NotifyProgress(sender, key, 1);
        Notify(static (listener, runner, args) => listener.OnReliableData(runner, args.sender, args.key, args.data), (sender, key, data));
    }

    void NotifyProgress(PlayerRef sender, ReliableKey key, float fraction) =>
        Notify(static (listener, runner, args) => listener.OnReliableProgress(runner, args.sender, args.key, args.fraction), (sender, key, fraction));

    /// <summary>The connection is lost: skips the incomplete blocks and processes the messages that were waiting behind them.</summary>
    void AbandonDownloads()
    {
        downloadWindow = new FragmentReceiver();
        download = null;
        inbox.MarkStale();
        ProcessInbox();
    }

    /// <summary>Fragment numbers and the block policy belong to one connection.</summary>
    void ResetTransfers()
    {
        uploads.Reset();
        downloadWindow = new FragmentReceiver();
        download = null;
        isBlockPolicySent = false;
    }
}
