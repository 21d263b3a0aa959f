namespace Tamberlyn.Session;

/// <summary>
/// Announces a block of reliable data in the ordered channel, which fixes its position among calls and other blocks.
/// A small block's data follows in the same message; a large block's data travels as fragments.
/// </summary>
/// <param name="Player">The receiver (0 for a broadcast) on the way to the server, the sender on the way from it.</param>
readonly record struct BlockHeader(int Player, To To, ReliableKey Key, int Length)
{
    public bool IsInline => Length <= Protocol.MaxInlineBlockBytes;

    public static BlockHeader Read(ref WireReader message) =>
        new(message.ReadVarInt(Protocol.MaxPlayerId), (To)message.ReadByte(), message.Read<ReliableKey>(), message.ReadVarInt(Protocol.MaxBlockBytes));

    /// <summary>The length of the fragment that starts at the given offset.</summary>
    public int FragmentLength(int offset) => Math.Min(Protocol.FragmentSize, Length - offset);

    public void WriteMessage(WireWriter outbox, ReadOnlySpan<byte> data)
    {
        var message = outbox.BeginMessage(MessageKind.Block);
        outbox.WriteVarInt(Player);
        outbox.WriteByte((byte)To);
        outbox.Write(Key);
        outbox.WriteVarInt(Length);
        if (IsInline)
            outbox.WriteBytes(data);
        outbox.EndMessage(message);
    }
}
