namespace Tamberlyn.Session;

/// <summary>The server's copy of one behaviour's networked fields, as opaque bytes.</summary>
sealed class ReplicatedBehaviour
{
    /// <summary>The memory of a behaviour and of each field beyond the values, so that empty fields are not free.</summary>
    const int BehaviourOverhead = 80;
    const int FieldOverhead = 56;

    readonly ReplicatedField[] fields;
    readonly ulong masterOnlyFields;

    public ReplicatedBehaviour(ref WireReader message, long version, bool isFromMaster)
    {
        fields = new ReplicatedField[message.ReadVarInt(Protocol.MaxFields)];
        masterOnlyFields = message.ReadVarInt();
        for (var i = 0; i < fields.Length && !message.Failed; i++)
        {
            var value = message.ReadBytes(message.ReadByte() * 4);
            fields[i].Set(IsMasterOnly(i) && !isFromMaster ? [] : value, version, 0);
            InitialSize += fields[i].Length;
        }
    }

    /// <summary>Total size of the field values at the spawn, in bytes.</summary>
    public int InitialSize { get; }

    public int Overhead => BehaviourOverhead + fields.Length * FieldOverhead;

    bool IsMasterOnly(int field) => (masterOnlyFields >> field & 1) != 0;

    public void WriteAll(WireWriter writer)
    {
        writer.WriteVarInt(fields.Length);
        writer.WriteVarInt(masterOnlyFields);
        foreach (var field in fields)
            field.Write(writer);
    }

    /// <summary>Applies the fields that the sender may write and returns the others in <paramref name="refused"/>. False if the message is malformed.</summary>
    public bool ReadChanges(ref WireReader message, ReplicatedObject owner, long version, int writer, bool isMaster, out ulong refused)
    {
        refused = 0;
        var mask = message.ReadVarInt();
        for (var i = 0; mask != 0; i++, mask >>= 1)
        {
            if ((mask & 1) == 0)
                continue;
            var value = message.ReadBytes(message.ReadByte() * 4);
            if (message.Failed)
                return false;
            // The message may be meant for an earlier object with the same id.
            if (i >= fields.Length)
                continue;
            var canWrite = IsMasterOnly(i) ? isMaster : owner.StateAuthority == writer;
            if (canWrite && owner.TryGrow(value.Length - fields[i].Length, IsMasterOnly(i)))
                fields[i].Set(value, version, writer);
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
    byte[]? value;

    public readonly int Length => value?.Length ?? 0;

    public long ChangedVersion { get; private set; }

    /// <summary>The player who wrote the value and is skipped when it is replicated; 0 to send it to everyone.</summary>
    public int WriterId { get; private set; }

    public void Set(ReadOnlySpan<byte> bytes, long version, int writer)
    {
        if (bytes.Length != Length)
            value = new byte[bytes.Length];
        bytes.CopyTo(value);
        ChangedVersion = version;
        WriterId = writer;
    }

    public readonly void Write(WireWriter writer)
    {
        writer.WriteByte((byte)(Length / 4));
        writer.WriteBytes(value);
    }
}
