using System.Buffers.Binary;

namespace Tamberlyn.World;

/// <summary>
/// One cell with its new block and state byte. Batches are sent over the network as an array of boxed numbers
/// (cell index, state, block id, and so on) in the .NET binary object format.
/// </summary>
public readonly record struct BlockChange(Vector3Int Position, byte State, ushort Block)
{
    const byte ArrayOfObjects = 16;
    const byte BoxedNumber = 8;
    const byte MessageEnd = 11;
    const byte ByteType = 2;
    const byte Int32Type = 8;
    const byte UInt16Type = 14;
    const int PrefixLength = 26;
    const int ChangeLength = 6 + 3 + 4;

    /// <summary>Stream header (root object id 1, version 1.0), followed by the start of the array record.</summary>
    static ReadOnlySpan<byte> Header => [0, 1, 0, 0, 0, 255, 255, 255, 255, 1, 0, 0, 0, 0, 0, 0, 0, ArrayOfObjects, 1, 0, 0, 0];

    /// <summary>The cell is inside the world and the block is known.</summary>
    public bool IsValid => !BlockUtil.IsOutsideWorld(Position) && IsPlaceable(Block);

    /// <summary>Whether the id is a known block. An unknown id would break meshing, lighting and drops. The last id stands for no block.</summary>
    public static bool IsPlaceable(int blockId) => blockId < BlockDataBase.MAX_BLOCK_ID && BlockDataBase.Get(blockId) is not null;

    public static byte[] Write(IReadOnlyList<BlockChange> changes)
    {
        var bytes = new byte[PrefixLength + changes.Count * ChangeLength + 1];
        Header.CopyTo(bytes);
        BinaryPrimitives.WriteInt32LittleEndian(bytes.AsSpan(Header.Length), changes.Count * 3);
        var next = bytes.AsSpan(PrefixLength);
        foreach (var (position, state, block) in changes)
        {
            (next[0], next[1]) = (BoxedNumber, Int32Type);
            BinaryPrimitives.WriteInt32LittleEndian(next[2..], BlockUtil.GetIndexByWorldPosition(position));
            (next[6], next[7], next[8]) = (BoxedNumber, ByteType, state);
            (next[9], next[10]) = (BoxedNumber, UInt16Type);
            BinaryPrimitives.WriteUInt16LittleEndian(next[11..], block);
            next = next[ChangeLength..];
        }
        next[0] = MessageEnd;
        return bytes;
    }

    /// <summary>Parses untrusted network data. Returns false if it is malformed; skips cells outside the world and unknown blocks.</summary>
    public static bool TryRead(ReadOnlySpan<byte> bytes, out List<BlockChange> changes)
    {
        changes = [];
        if (bytes.Length <= PrefixLength || !bytes.StartsWith(Header))
            return false;
        var count = (bytes.Length - PrefixLength - 1) / ChangeLength;
        if (BinaryPrimitives.ReadInt32LittleEndian(bytes[Header.Length..]) != count * 3 || bytes.Length != PrefixLength + count * ChangeLength + 1 || bytes[^1] != MessageEnd)
            return false;
        var cells = WorldConstants.WorldBlockSizeX * WorldConstants.WorldBlockSizeY * WorldConstants.WorldBlockSizeZ;
        for (var next = bytes[PrefixLength..]; next.Length > 1; next = next[ChangeLength..])
        {
            if ((next[0], next[1], next[6], next[7], next[9], next[10]) != (BoxedNumber, Int32Type, BoxedNumber, ByteType, BoxedNumber, UInt16Type))
                return false;
            var index = BinaryPrimitives.ReadInt32LittleEndian(next[2..]);
            var block = BinaryPrimitives.ReadUInt16LittleEndian(next[11..]);
            if ((uint)index < (uint)cells && IsPlaceable(block))
                changes.Add(new BlockChange(BlockUtil.GetWorldPositionByIndex(index), next[8], block));
        }
        return true;
    }
}
