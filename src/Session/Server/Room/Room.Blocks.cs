using LiteNetLib;

namespace Tamberlyn.Session;

/// <summary>
/// Relays blocks of reliable data. A block is uploaded once and sent to each receiver from that copy. Receivers process nothing else between
/// a block's header and its last fragment, so a block is announced only when it is complete: a slow sender delays only its own messages.
/// The exception is the master's block for a single player, such as the world, which is announced at once and forwarded as it arrives.
/// </summary>
sealed partial class Room
{
    const int MaxFragmentsPerUpdate = 256;

    /// <summary>The memory of a block's record and of its entries in the receivers' queues.</summary>
    const int BlockOverhead = 2048;

    BlockPolicy blockPolicy = new();

    /// <summary>Handles a fragment of the sender's upload, or an acknowledgement of its download.</summary>
    public bool ReceiveFragment(ClientConnection sender, WireReader message)
    {
        var sequence = message.Read<int>();
        if (message.Failed)
            return false;
        if (sequence < 0)
        {
            sender.Member.DownloadWindow.Acknowledge(~sequence);
            return true;
        }
        return TryChargeUpload(sender, message.Remaining.Length + BufferOverhead)
            && sender.Member.UploadWindow.TryAdd(sequence, message.Remaining)
            && ContinueUploads(sender);
    }

    bool ReceiveBlockPolicy(ClientConnection sender, ref WireReader message)
    {
        var policy = BlockPolicy.Read(ref message);
        if (!message.IsFullyRead || sender != Master)
            return false;
        blockPolicy = policy;
        return true;
    }

    bool ReceiveBlock(ClientConnection sender, ref WireReader message)
    {
        var header = BlockHeader.Read(ref message);
        var data = message.ReadBytes(header.IsInline ? header.Length : 0);
        // A block for a master that has just left is not a violation; it has no receiver.
        var isToMaster = FindPlayer(header.Player) is not { } receiver || receiver == Master;
        if (!message.IsFullyRead || !blockPolicy.Allows(header, sender == Master, isToMaster))
            return false;
        if (header.IsInline)
        {
            if (header.To.IsBroadcast() && sender != Master && !sender.RateLimiter.TryConsume(header.Length * players.Count))
                return false;
            foreach (var player in players)
                if (IsReceiver(player, sender, header.To, header.Player))
                    (header with { Player = sender.PlayerId }).WriteMessage(player.Outbox, data);
            return true;
        }
        if (!TryChargeUpload(sender, BlockOverhead))
            return false;
        var block = new RelayedBlock(header) { Cost = BlockOverhead };
        sender.Member.Uploads.Enqueue(block);
        if (sender == Master && !header.To.IsBroadcast())
            Announce(sender, block);
        else
            sender.Member.HeldBlock = block;
        return true;
    }

    /// <summary>Moves the fragments that have arrived into their blocks. Returns false if the sender violated the protocol.</summary>
    bool ContinueUploads(ClientConnection sender)
    {
        var member = sender.Member;
        while (member.Uploads.TryPeek(out var block) && CanReceive(sender, block.Header.Length) && member.UploadWindow.TryTake(out var fragment))
        {
            var isAborted = fragment.Length == 0;
            if (!isAborted && fragment.Length != block.Header.FragmentLength(block.ReceivedBytes))
                return false;
            block.Fragments.Add(fragment);
            block.ReceivedBytes += fragment.Length;
            block.Cost += fragment.Length + BufferOverhead;
            var isComplete = isAborted || block.ReceivedBytes == block.Header.Length;
            if (member.UploadWindow.TryWriteAck(packet, isComplete))
                sender.Peer.Send(packet.Written, ServerConnection.FragmentChannel(0), DeliveryMethod.ReliableUnordered);
            if (!isComplete)
                continue;
            if (block == member.HeldBlock)
            {
                member.HeldBlock = null;
                if (!isAborted)
                    Announce(sender, block);
            }
            FinishUpload(member);
        }
        return true;
    }

    void Announce(ClientConnection sender, RelayedBlock block)
    {
        ChargeGuest(sender, block.Header.Length);
        foreach (var player in players)
        {
            if (!IsReceiver(player, sender, block.Header.To, block.Header.Player))
                continue;
            (block.Header with { Player = sender.PlayerId }).WriteMessage(player.Outbox, []);
            player.Member.Downloads.Enqueue(block);
            block.PendingReceivers++;
        }
    }

    /// <summary>From here on the session pays for the block, so that a slow receiver can't use up the sender's budget.</summary>
    void FinishUpload(RoomMember sender)
    {
        var block = sender.Uploads.Dequeue();
        block.IsUploadFinished = true;
        sender.UploadMemory.Release(block.Cost);
        if (block.PendingReceivers > 0)
            memory.Charge(block.Cost);
    }

    void FinishDownload(RoomMember receiver)
    {
        var block = receiver.Downloads.Dequeue();
        receiver.NextFragment = 0;
        if (--block.PendingReceivers == 0 && block.IsUploadFinished)
            memory.Release(block.Cost);
    }

    void SendFragments(ClientConnection receiver, double elapsed)
    {
        var member = receiver.Member;
        if (member.Downloads.Count == 0)
            return;
        member.DownloadBudget = Math.Min(member.DownloadBudget, 0) + elapsed * server.GetDownloadRate(receiver);
        for (var left = MaxFragmentsPerUpdate; left > 0 && member.DownloadBudget > 0 && receiver.Congestion.CanSend && member.DownloadWindow.CanSend && member.Downloads.TryPeek(out var block); left--)
        {
            if (member.NextFragment == block.Fragments.Count)
                return;
            var sequence = member.DownloadWindow.Write(packet, block.Fragments[member.NextFragment++]);
            receiver.Congestion.Send(packet.Written, sequence);
            member.DownloadBudget -= packet.Written.Length;
            if (block.IsUploadFinished && member.NextFragment == block.Fragments.Count)
                FinishDownload(member);
        }
    }

    /// <summary>Detects a client that uploads without receiving the acknowledgements, which congestion control does not limit.</summary>
    static bool HasFragmentBacklog(ClientConnection player) =>
        player.Peer.GetPacketsCountInReliableQueue(ServerConnection.FragmentChannel(0), false) > Protocol.MaxFragmentsInFlight / 4;

    void CancelTransfers(RoomMember leaver)
    {
        while (leaver.Downloads.Count > 0)
            FinishDownload(leaver);
        while (leaver.Uploads.TryPeek(out var block))
        {
            block.Fragments.Add([]);
            FinishUpload(leaver);
        }
        leaver.HeldMessages.Clear();
        leaver.UploadMemory.Release(leaver.UploadMemory.Used);
    }
}
