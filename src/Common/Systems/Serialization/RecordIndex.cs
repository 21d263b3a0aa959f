using System.Runtime.InteropServices;
using System.Runtime.Serialization;

namespace Tamberlyn.Common;

/// <summary>A record to which another one refers. There can be millions.</summary>
struct SharedRecord
{
    public static readonly object Unreadable = new();

    public int Position;

    /// <summary>What the value counts again for every further reference to it.</summary>
    public int ExpandedSize;

    /// <summary>Null until the record has been read.</summary>
    public object? Value;
}

/// <summary>
/// Finds its way through the records of a serialized graph without creating any of the objects. It remembers only what others refer to, so
/// that even crafted data takes little more memory than its own size.
/// </summary>
sealed class RecordIndex
{
    const int Version = 1;

    readonly RecordBytes bytes;
    readonly Dictionary<int, ClassLayout> layouts = [];
    readonly Dictionary<int, SharedRecord> shared = [];
    bool areReferencesKnown;
    int depth;

    /// <summary>Reads the header and checks that all records are whole. Afterwards the position is that of the graph's end.</summary>
    public RecordIndex(RecordBytes bytes)
    {
        this.bytes = bytes;
        if ((RecordKind)bytes.ReadByte() != RecordKind.Header)
            throw new SerializationException("The data has no header");
        RootId = bytes.ReadInt32();
        bytes.ReadInt32();
        if (bytes.ReadInt32() != Version || bytes.ReadInt32() != 0)
            throw new SerializationException("The version of the format is not supported");
        shared[RootId] = default;
        var first = bytes.Position;
        SkipAll();
        areReferencesKnown = true;
        bytes.Position = first;
        SkipAll();
    }

    public int RootId { get; }

    /// <summary>A null reference if no other record refers to this one.</summary>
    public ref SharedRecord Find(int id) => ref CollectionsMarshal.GetValueRefOrNullRef(shared, id);

    public bool IsRead(int id) => shared.TryGetValue(id, out var record) && record.Value is not null;

    /// <summary>The kind of the next record, after the libraries that may precede it.</summary>
    public RecordKind ReadKind()
    {
        for (; ; )
        {
            var kind = (RecordKind)bytes.ReadByte();
            if (kind != RecordKind.Library)
                return kind;
            bytes.ReadInt32();
            bytes.SkipString();
        }
    }

    /// <summary>Skips one value. Returns how many elements of an array it stands for: several nulls are one record.</summary>
    public int Skip()
    {
        var kind = ReadKind();
        var position = bytes.Position;
        switch (kind)
        {
            case RecordKind.Null:
                return 1;
            case RecordKind.FewNulls:
                return bytes.ReadByte();
            case RecordKind.ManyNulls:
                return bytes.ReadCount();
            case RecordKind.TypedPrimitive:
                bytes.SkipPrimitives((PrimitiveKind)bytes.ReadByte(), 1);
                return 1;
            case RecordKind.Reference:
                var target = bytes.ReadInt32();
                if (!areReferencesKnown)
                    shared[target] = default;
                return 1;
        }
        var id = bytes.ReadInt32();
        Note(id, position - 1);
        if (++depth > ObjectReader.MaxDepth)
            throw new SerializationException($"Records are nested more than {ObjectReader.MaxDepth} levels deep");
        if (kind == RecordKind.String)
            bytes.SkipString();
        else if (kind is RecordKind.ClassWithId or RecordKind.SystemClass or RecordKind.Class)
            SkipMembers(ReadClassLayout(kind, id));
        else
            SkipElements(ReadArrayLayout(kind));
        depth--;
        return 1;
    }

    public void SkipMember(PrimitiveKind? kind)
    {
        if (kind is { } primitive)
            bytes.SkipPrimitives(primitive, 1);
        else if (Skip() != 1)
            throw new SerializationException("A member has several values");
    }

    /// <summary>Call after the id has been read. The position is then that of the first value.</summary>
    public ClassLayout ReadClassLayout(RecordKind kind, int id)
    {
        if (kind == RecordKind.ClassWithId)
            return layouts.TryGetValue(bytes.ReadInt32(), out var known) ? known : throw new SerializationException("A class is not described");
        if (!layouts.TryGetValue(id, out var layout))
            layouts[id] = layout = ParseClassLayout(hasLibrary: kind == RecordKind.Class);
        else if (layout.Position != bytes.Position)
            throw SameId();
        bytes.Position = layout.ValuesPosition;
        return layout;
    }

    /// <summary>Call after the id has been read. The position is then that of the first element.</summary>
    public ArrayLayout ReadArrayLayout(RecordKind kind)
    {
        if (kind == RecordKind.Array)
        {
            // Neither several dimensions nor lower bounds, but an array of arrays counts as another kind.
            if (bytes.ReadByte() > 1 || bytes.ReadInt32() != 1)
                throw new SerializationException("Arrays with several dimensions are not supported");
            var length = bytes.ReadCount();
            var element = (MemberKind)bytes.ReadByte();
            return new(length, ReadTypeDetail(element), element == MemberKind.String);
        }
        var count = bytes.ReadCount();
        return kind switch
        {
            RecordKind.PrimitiveArray => new(count, (PrimitiveKind)bytes.ReadByte(), IsText: false),
            RecordKind.ObjectArray or RecordKind.StringArray => new(count, null, kind == RecordKind.StringArray),
            _ => throw new SerializationException($"The record kind {kind} is not supported"),
        };
    }

    void SkipAll()
    {
        while (ReadKind() != RecordKind.End)
        {
            bytes.Position--;
            Skip();
        }
    }

    void SkipMembers(ClassLayout layout)
    {
        foreach (var (_, kind) in layout.Members)
            SkipMember(kind);
    }

    void SkipElements(ArrayLayout layout)
    {
        if (layout.Kind is { } primitive)
        {
            bytes.SkipPrimitives(primitive, layout.Count);
            return;
        }
        var left = layout.Count;
        while (left > 0)
            left -= Skip();
        if (left < 0)
            throw new SerializationException("An array has too many elements");
    }

    void Note(int id, int position)
    {
        ref var record = ref Find(id);
        if (!areReferencesKnown || Unsafe.IsNullRef(ref record))
            return;
        if (record.Position != 0 && record.Position != position)
            throw SameId();
        record.Position = position;
    }

    static SerializationException SameId() => new("Two records have the same id");

    ClassLayout ParseClassLayout(bool hasLibrary)
    {
        var start = bytes.Position;
        var name = GetSimpleName(bytes.ReadString());
        var count = bytes.ReadCount();
        var names = new List<string>();
        for (var i = 0; i < count; i++)
            names.Add(bytes.ReadString());
        var kinds = bytes.Take(count).ToArray();
        var members = Array.ConvertAll(kinds, kind => ReadTypeDetail((MemberKind)kind));
        if (hasLibrary)
            bytes.ReadInt32();
        return new(name, [.. names.Zip(members)], start, bytes.Position);
    }

    /// <summary>Returns the type of a primitive member.</summary>
    PrimitiveKind? ReadTypeDetail(MemberKind kind)
    {
        switch (kind)
        {
            case MemberKind.Primitive:
                return (PrimitiveKind)bytes.ReadByte();
            case MemberKind.PrimitiveArray:
                bytes.ReadByte();
                break;
            case MemberKind.SystemClass:
                bytes.SkipString();
                break;
            case MemberKind.Class:
                bytes.SkipString();
                bytes.ReadInt32();
                break;
        }
        return null;
    }

    static string GetSimpleName(string name)
    {
        var end = name.IndexOf('[', StringComparison.Ordinal);
        var plain = end < 0 ? name : name[..end];
        return plain[(plain.LastIndexOfAny(['.', '+']) + 1)..];
    }
}
