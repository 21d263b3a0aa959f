namespace Tamberlyn.Session;

/// <summary>A large block whose fragments are arriving.</summary>
sealed class IncomingBlock(BlockHeader header, bool isAccepted)
{
    public BlockHeader Header { get; } = header;

    /// <summary>Null if the block was refused or aborted; its fragments are then discarded.</summary>
    public byte[]? Data { get; private set; } = isAccepted ? new byte[header.Length] : null;

    public int ReceivedBytes { get; private set; }

    public bool IsFinished => ReceivedBytes == Header.Length;

    public int Percent => (int)(ReceivedBytes * 100L / Header.Length);

    /// <summary>A fragment of the wrong length aborts the block: the server sends an empty one when the sender has given up or left.</summary>
    public void Append(byte[] fragment)
    {
        if (fragment.Length != Header.FragmentLength(ReceivedBytes))
        {
            (Data, ReceivedBytes) = (null, Header.Length);
            return;
        }
        if (Data is not null)
            fragment.CopyTo(Data, ReceivedBytes);
        ReceivedBytes += fragment.Length;
    }
}
