namespace Tamberlyn.Session;

/// <summary>The server's single copy of a large block, kept until it has been sent to every receiver.</summary>
sealed class RelayedBlock(BlockHeader header)
{
    public BlockHeader Header { get; } = header;

    /// <summary>An empty last fragment tells the receivers that the sender aborted the block or left.</summary>
    public List<byte[]> Fragments { get; } = [];

    public int ReceivedBytes { get; set; }

    /// <summary>The bytes charged for it: to the sender during the upload, then to the session.</summary>
    public long Cost { get; set; }

    public bool IsUploadFinished { get; set; }

    public int PendingReceivers { get; set; }
}
