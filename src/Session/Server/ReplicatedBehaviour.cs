namespace Tamberlyn.Session;

/// <summary>The server's copy of one behaviour's networked fields, as opaque bytes.</summary>
sealed class ReplicatedBehaviour
{
    readonly ReplicatedField[] fields;
    readonly ulong masterWritableFields;

    public ReplicatedBehaviour(ref WireReader message, long version)
    {
        fields = new ReplicatedField[message.ReadVarInt(Protocol.MaxFields)];
        masterWritableFields = message.ReadVarInt();
        for (var i = 0; i < fields.Length && !message.Failed; i++)
            Size += fields[i].Set(message.ReadBytes(message.ReadByte() * 4), version, 0);
    }

    /// <summary>Total size of the fields in bytes.</summary>
    public int Size { get; private set; }

    public void WriteAll(WireWriter writer)
    {
        writer.WriteVarInt(fields.Length);
        writer.WriteVarInt(masterWritableFields);
        foreach (var field in fields)
            field.Write(writer);
    }

    /// <summary>Applies the fields that the sender may write and returns the others in <paramref name="refused"/>. False if the message is malformed.</summary>
    public bool ReadChanges(ref WireReader message, long version, int writer, bool hasAuthority, bool isMaster, out ulong refused)
    {
        refused = 0;
        var mask = message.ReadVarInt();
        for (var i = 0; mask != 0; i++, mask >>= 1)
        {
            if ((mask & 1) == 0)
                continue;
            var value = message.ReadBytes(message.ReadByte() * 4);
            if (message.Failed || i >= fields.Length)
                return false;
            var isMasterWritable = (masterWritableFields >> i & 1) != 0;
            // The master and the state authority may write such a field concurrently, so the final value is echoed to both.
            if (hasAuthority || isMaster && isMasterWritable)
                Size += fields[i].Set(value, version, isMasterWritable ? 0 : writer);
            else
                refused |= 1ul << i;
        }
        return message.IsFullyRead;
    }

    public void WriteChanges(WireWriter writer, uint id, int index, long knownVersion, int player)
    {
        var mask = 0ul;
        for (var i = 0; i < fields.Length; i++)
            if (fields[i].ChangedVersion > knownVersion && fields[i].WriterId != player)
                mask |= 1ul << i;
        WriteFields(writer, id, index, mask);
    }

    public void WriteFields(WireWriter writer, uint id, int index, ulong mask)
    {
        if (mask == 0)
            return;
        var message = writer.BeginMessage(MessageKind.State);
        writer.Write(id);
        writer.WriteVarInt(index);
        writer.WriteVarInt(mask);
        for (var i = 0; i < fields.Length; i++)
            if ((mask >> i & 1) != 0)
                fields[i].Write(writer);
        writer.EndMessage(message);
    }
}

struct ReplicatedField
{
    byte[] value;
    byte wordCount;

    public long ChangedVersion { get; private set; }

    /// <summary>The player who wrote the value and is skipped when it is replicated; 0 to send it to everyone.</summary>
    public int WriterId { get; private set; }

    /// <summary>Returns the change in size, in bytes.</summary>
    public int Set(ReadOnlySpan<byte> bytes, long version, int writer)
    {
        var growth = bytes.Length - wordCount * 4;
        if (value is null || value.Length < bytes.Length)
            value = new byte[bytes.Length];
        bytes.CopyTo(value);
        wordCount = (byte)(bytes.Length / 4);
        ChangedVersion = version;
        WriterId = writer;
        return growth;
    }

    public readonly void Write(WireWriter writer)
    {
        writer.WriteByte(wordCount);
        writer.WriteBytes(value.AsSpan(0, wordCount * 4));
    }
}
