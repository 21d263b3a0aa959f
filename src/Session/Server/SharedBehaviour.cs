namespace Tamberlyn.Session;

/// <summary>The fields of one behaviour.</summary>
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

    /// <summary>The bytes of all fields.</summary>
    public int Size { get; private set; }

    public void WriteAll(WireWriter writer)
    {
        writer.Number(fields.Length);
        writer.Number(masterFields);
        foreach (var field in fields)
            field.Write(writer);
    }

    /// <summary>Takes over the fields that the writer may write, and tells which ones it may not. False when the message can't be read.</summary>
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
            // Two may write a shared field at once; both get to hear which value came last.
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

    /// <summary>Who needn't be told of the value; 0 when everybody is.</summary>
    public int Writer { get; private set; }

    /// <summary>Returns by how many bytes it grew.</summary>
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
