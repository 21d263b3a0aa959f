using System.Collections;
using System.Runtime.Serialization;

namespace Tamberlyn.Common;

/// <summary>
/// Builds objects from a serialized graph. Types always come from the caller's declarations; the data can only choose among the
/// serializable subclasses of a declared type.
/// </summary>
sealed class ObjectReader
{
    public const int MaxDepth = 64;

    /// <summary>Elements and characters for each byte, with repeated references.</summary>
    public const int MaxExpansion = 64;

    /// <summary>So many unreadable entries don't count towards the limits of the whole.</summary>
    const int MaxForgivenEntries = 100;

    readonly RecordBytes bytes;
    readonly RecordIndex index;
    readonly long maxExpandedSize;
    long elementsLeft;
    int depth;

    /// <summary>The elements and characters read so far, counting a shared object once for every reference to it.</summary>
    long expandedSize;
    bool skipsUnreadable;

    /// <param name="data">The graph may end before the data does.</param>
    /// <param name="skipsUnreadable">Leaves out the entries of the root's collection that can't be read.</param>
    public ObjectReader(ReadOnlyMemory<byte> data, bool skipsUnreadable)
    {
        bytes = new(data);
        index = new(bytes);
        (Length, this.skipsUnreadable) = (bytes.Position, skipsUnreadable);
        // What a graph may expand to depends on its size.
        (elementsLeft, maxExpandedSize) = (Length * 2L + 65536, Length * (long)MaxExpansion + (16 << 20));
    }

    /// <summary>The size of the graph in bytes.</summary>
    public int Length { get; }

    public int SkippedCount { get; private set; }

    public object ReadRoot(Type target) => ReadReference(index.RootId, target);

    object? Read(Type target)
    {
        if (Nullable.GetUnderlyingType(target) is { } underlying)
            target = underlying;
        else if (target.IsValueType && (RecordKind)bytes.PeekByte() == RecordKind.Null)
            throw Mismatch("null", target);
        var kind = index.ReadKind();
        switch (kind)
        {
            case RecordKind.Null:
                return null;
            case RecordKind.FewNulls or RecordKind.ManyNulls:
                // Only arrays have them. They have no id, so they must not be read as an object.
                throw Mismatch("several nulls", target);
            case RecordKind.TypedPrimitive:
                return Check(bytes.ReadPrimitive((PrimitiveKind)bytes.ReadByte()), target);
            case RecordKind.Reference:
                return ReadReference(bytes.ReadInt32(), target);
            case RecordKind.String:
                return ReadText(bytes.ReadInt32(), target);
            default:
                return ReadObject(kind, bytes.ReadInt32(), target);
        }
    }

    object? ReadMember(PrimitiveKind? kind, Type target) => kind is { } primitive ? Check(bytes.ReadPrimitive(primitive), Nullable.GetUnderlyingType(target) ?? target) : Read(target);

    object ReadReference(int id, Type target)
    {
        var record = index.Find(id);
        if (record.Value == SharedRecord.Unreadable || record.Position == 0)
            throw new SerializationException("A reference leads nowhere");
        if (record.Value is { } known)
        {
            Expand(record.ExpandedSize);
            return Check(known, target);
        }
        var next = bytes.Position;
        bytes.Position = record.Position;
        var result = Read(target)!;
        bytes.Position = next;
        return result;
    }

    object ReadObject(RecordKind kind, int id, Type target)
    {
        if (index.IsRead(id))
        {
            // A reference has led here before.
            bytes.Position = index.Find(id).Position;
            index.Skip();
            return ReadReference(id, target);
        }
        if (++depth > MaxDepth)
            throw new SerializationException($"Objects are nested more than {MaxDepth} levels deep");
        var start = expandedSize;
        try
        {
            var result = kind switch
            {
                RecordKind.ClassWithId or RecordKind.SystemClass or RecordKind.Class => ReadClass(index.ReadClassLayout(kind, id), id, target),
                _ => ReadArray(index.ReadArrayLayout(kind), id, target),
            };
            Share(id, result, expandedSize - start);
            depth--;
            return result;
        }
        catch when (MarkUnreadable(id))
        {
            throw;
        }
    }

    object ReadText(int id, Type target)
    {
        var text = bytes.ReadString();
        Expand(text.Length);
        Share(id, text, text.Length);
        return Check(text, target);
    }

    object ReadArray(ArrayLayout layout, int id, Type target)
    {
        if (target.GetElementType() is not { } element || layout.Kind != Primitive.Find(element) || layout.IsText != (element == typeof(string)))
            throw Mismatch(layout.Kind is { } found ? $"an array of {found}" : "an array", target);
        Charge(layout.Count);
        var result = Array.CreateInstance(element, layout.Count);
        if (layout.Kind is { } kind)
        {
            bytes.ReadAll(result, kind);
            return result;
        }
        Share(id, result, 0);
        var count = ReadElements(result, element);
        if (count == layout.Count)
            return result;
        var readable = Array.CreateInstance(element, count);
        Array.Copy(result, readable, count);
        return readable;
    }

    /// <summary>Returns the number of elements that could be read.</summary>
    int ReadElements(Array result, Type element)
    {
        // The first array is the root's. Below it, an entry without some of its parts would be wrong.
        var (skips, next) = (skipsUnreadable, 0);
        skipsUnreadable = false;
        // Indexing is much faster than SetValue, and a world's blocks are one long object array.
        var references = result as object?[];
        var canBeNull = !element.IsValueType || Nullable.GetUnderlyingType(element) is not null;
        for (var i = 0; i < result.Length;)
        {
            if (canBeNull && (RecordKind)bytes.PeekByte() is RecordKind.Null or RecordKind.FewNulls or RecordKind.ManyNulls)
            {
                var nulls = index.Skip();
                (i, next) = (i + nulls, next + nulls);
                continue;
            }
            i++;
            if (!TryReadEntry(element, skips, out var entry))
                continue;
            if (references is not null)
                references[next++] = entry;
            else
                result.SetValue(entry, next++);
        }
        return next;
    }

    bool TryReadEntry(Type target, bool skips, out object? entry)
    {
        var (position, previousElementsLeft, previousSize, previousDepth) = (bytes.Position, elementsLeft, expandedSize, depth);
        try
        {
            entry = Read(target);
            return true;
        }
        catch (Exception error) when (skips && error is not OutOfMemoryException)
        {
            // One greedy entry must not use up the limits of the others. Thousands of them would keep the reader busy for hours.
            if (SkippedCount++ < MaxForgivenEntries)
                (elementsLeft, expandedSize) = (previousElementsLeft, previousSize);
            depth = previousDepth;
            bytes.Position = position;
            index.Skip();
            entry = null;
            return false;
        }
    }

    object ReadClass(ClassLayout layout, int id, Type target)
    {
        // A single number is stored as an object.
        if (Primitive.Find(target) is not null && layout.Members is [var (_, primitive)])
            return ReadMember(primitive, target)!;
        target = RecordType.Resolve(target, layout.Name) ?? throw Mismatch(layout.Name, target);
        if (target.IsEnum)
            return Enum.ToObject(target, ReadMembers(layout, ("value__", typeof(object)))[0]!);
        if (target == typeof(Vector3))
            return ReadMembers(layout, ("x", typeof(float)), ("y", typeof(float)), ("z", typeof(float))) is [float x, float y, float z] ? new Vector3(x, y, z) : throw Mismatch(layout.Name, target);
        if (target == typeof(Vector3Int))
            return ReadMembers(layout, ("x", typeof(int)), ("y", typeof(int)), ("z", typeof(int))) is [int x, int y, int z] ? new Vector3Int(x, y, z) : throw Mismatch(layout.Name, target);
        Charge(1);
        return RecordType.IsGeneric(target, typeof(List<>)) ? ReadList(layout, target)
            : RecordType.IsGeneric(target, typeof(HashSet<>)) ? ReadSet(layout, target)
            : RecordType.IsGeneric(target, typeof(Dictionary<,>)) ? ReadDictionary(layout, target)
            : ReadRecord(layout, id, target);
    }

    object ReadList(ClassLayout layout, Type target)
    {
        var element = target.GenericTypeArguments[0];
        if (ReadMembers(layout, ("_items", element.MakeArrayType()), ("_size", typeof(int))) is not [Array items, int size])
            throw Mismatch("a list without items", target);
        size = Math.Clamp(size, 0, items.Length);
        Charge(size);
        var used = Array.CreateInstance(element, size);
        Array.Copy(items, used, size);
        return Activator.CreateInstance(target, used)!;
    }

    object ReadSet(ClassLayout layout, Type target)
    {
        if (ReadMembers(layout, ("Elements", target.GenericTypeArguments[0].MakeArrayType())) is not [Array elements])
            return Activator.CreateInstance(target, CreateComparer(target))!;
        Charge(elements.Length);
        return Activator.CreateInstance(target, elements, CreateComparer(target))!;
    }

    object ReadDictionary(ClassLayout layout, Type target)
    {
        var map = (IDictionary)Activator.CreateInstance(target, CreateComparer(target))!;
        var pair = typeof(KeyValuePair<,>).MakeGenericType(target.GenericTypeArguments);
        if (ReadMembers(layout, ("KeyValuePairs", pair.MakeArrayType())) is not [Array pairs])
            return map;
        Charge(pairs.Length);
        var members = RecordType.Members(pair);
        foreach (var entry in pairs)
            map[members[0].Get(entry!)!] = members[1].Get(entry!);
        return map;
    }

    /// <summary>Members missing from the data keep their defaults, so fields can be added without breaking old saves.</summary>
    object ReadRecord(ClassLayout layout, int id, Type target)
    {
        var members = layout.MapTo(target);
        var result = RecordType.CreateInstance(target);
        if (!target.IsValueType)
            Share(id, result, 0);
        for (var i = 0; i < members.Length; i++)
            if (members[i] is { } member)
                member.Field!.SetValue(result, ReadMember(layout.Members[i].Kind, member.Type));
            else
                index.SkipMember(layout.Members[i].Kind);
        return result;
    }

    /// <summary>The values of these members, with null for one that is missing.</summary>
    object?[] ReadMembers(ClassLayout layout, params (string Name, Type Type)[] wanted)
    {
        var values = new object?[wanted.Length];
        foreach (var (name, kind) in layout.Members)
            if (Array.FindIndex(wanted, member => member.Name == name) is >= 0 and var i)
                values[i] = ReadMember(kind, wanted[i].Type);
            else
                index.SkipMember(kind);
        return values;
    }

    /// <summary>Lets references find the object. A record is shared before it is complete, because its members may refer to it.</summary>
    void Share(int id, object value, long size)
    {
        ref var record = ref index.Find(id);
        if (!Unsafe.IsNullRef(ref record))
            (record.Value, record.ExpandedSize) = (value, size > 1 ? (int)Math.Min(size, int.MaxValue) : 0);
    }

    /// <summary>Never catches. Other entries that refer to the same object can't be read either.</summary>
    bool MarkUnreadable(int id)
    {
        ref var record = ref index.Find(id);
        if (!Unsafe.IsNullRef(ref record))
            record.Value = SharedRecord.Unreadable;
        return false;
    }

    /// <summary>Counts created elements, copies included: many collections can refer to one array in the data.</summary>
    void Charge(int elements)
    {
        elementsLeft -= elements;
        if (elementsLeft < 0)
            throw new SerializationException("The data declares too many elements for its size");
        Expand(elements);
    }

    void Expand(long size)
    {
        if ((expandedSize += size) > maxExpandedSize)
            throw new SerializationException("The data repeats too many references for its size");
    }

    static object CreateComparer(Type collection) => Activator.CreateInstance(typeof(SeededComparer<>).MakeGenericType(collection.GenericTypeArguments[0]))!;

    /// <summary>An object member holds only primitives and strings.</summary>
    static object Check(object value, Type target) =>
        (target == typeof(object) ? value is string || Primitive.Find(value.GetType()) is not null : target.IsInstanceOfType(value)) ? value : throw Mismatch(value.GetType().Name, target);

    static SerializationException Mismatch(string found, Type target) => new($"Expected a {target.Name}, found {found}");
}
