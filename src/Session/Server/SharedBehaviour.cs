namespace Tamberlyn.Session;

/// <summary>The server's copy of one behaviour's networked fields, as opaque bytes.</summary>
sealed class SharedBehaviour
{
    readonly SharedField[] fields;
    readonly ulong masterFields;

    public SharedBehaviour(ref WireReader message, long version)
    {
        fields = new SharedField[message.Number(Protocol.MostFields)];
        masterFields = message.Number();
        for (var i = 0; i < fields.Length && !message.Failed; i++)
            Size += fields[i].Set(message.Take(message.Byte() * 4), version, 0);
    }

    /// <summary>Total size of the fields in bytes.</summary>
    public int Size { get; private set; }

    public void WriteAll(WireWriter writer)
    {
        writer.Number(fields.Length);
        writer.Number(masterFields);
        foreach (var field in fields)
            field.Write(writer);
    }

    /// <summary>Applies the fields that the sender may write and returns the others in <paramref name="refused"/>. False if the message is malformed.</summary>
    public bool ReadChanges(ref WireReader message, long version, int writer, bool hasAuthority, bool isMaster, out ulong refused)
    {
        refused = 0;
        var mask = message.Number();
        for (var i = 0; mask != 0; i++, mask >>= 1)
        {
            if ((mask & 1) == 0)
                continue;
            var value = message.Take(message.Byte() * 4);
            if (message.Failed || i >= fields.Length)
                return false;
            var isShared = (masterFields >> i & 1) != 0;
            // The master and the state authority may write such a field concurrently, so the final value is echoed to both.
            if (hasAuthority || isMaster && isShared)
                Size += fields[i].Set(value, version, isShared ? 0 : writer);
            else
                refused |= 1ul << i;
        }
        return message.IsComplete;
    }

    public void WriteChanges(WireWriter writer, uint id, int index, long known, int player)
    {
        var mask = 0ul;
        for (var i = 0; i < fields.Length; i++)
            if (fields[i].ChangedAt > known && fields[i].Writer != player)
                mask |= 1ul << i;
        WriteFields(writer, id, index, mask);
    }

    public void WriteFields(WireWriter writer, uint id, int index, ulong mask)
    {
        if (mask == 0)
            return;
        var message = writer.Begin(MessageKind.State);
        writer.Write(id);
        writer.Number(index);
        writer.Number(mask);
        for (var i = 0; i < fields.Length; i++)
            if ((mask >> i & 1) != 0)
                fields[i].Write(writer);
        writer.End(message);
    }
}

struct SharedField
{
    byte[] value;
    byte size;

    public long ChangedAt { get; private set; }

    /// <summary>The player who wrote the value and is skipped when it is replicated; 0 to send it to everyone.</summary>
    public int Writer { get; private set; }

    /// <summary>Returns the change in size, in bytes.</summary>
    public int Set(ReadOnlySpan<byte> bytes, long version, int writer)
    {
        var growth = bytes.Length - size * 4;
        if (value is null || value.Length < bytes.Length)
            value = new byte[bytes.Length];
        bytes.CopyTo(value);
        size = (byte)(bytes.Length / 4);
        ChangedAt = version;
        Writer = writer;
        return growth;
    }

    public readonly void Write(WireWriter writer)
    {
        writer.Byte(size);
        writer.Bytes(value.AsSpan(0, size * 4));
    }
}
