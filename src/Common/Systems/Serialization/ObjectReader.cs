using System.Collections;
using System.Formats.Nrbf;
using System.Runtime.Serialization;

namespace Tamberlyn.Common;

/// <summary>
/// Builds objects from decoded records. Types always come from the caller's declarations; the data can only choose among the
/// serializable subclasses of a declared type.
/// </summary>
/// <param name="length">The size of the serialized graph in bytes. Limits how many elements it may expand to.</param>
/// <param name="skipsUnreadable">Leaves out the entries of the root's collection that can't be read.</param>
sealed class ObjectReader(long length, bool skipsUnreadable = false)
{
    public const int MaxDepth = 64;

    /// <summary>Elements and characters for each byte, with repeated references.</summary>
    public const int MaxExpansion = 64;

    readonly Dictionary<SerializationRecordId, object> objectsById = [];
    long elementsLeft = length * 2 + 65536;
    int depth;

    /// <summary>The elements and characters read so far, counting a shared object once for every reference to it.</summary>
    long expandedSize;
    readonly long maxExpandedSize = length * MaxExpansion + (16 << 20);
    readonly Dictionary<SerializationRecordId, long> expandedSizesById = [];

    public int SkippedCount { get; private set; }

    public object? Read(object? raw, Type target)
    {
        if (raw is PrimitiveTypeRecord primitive)
            raw = primitive.Value;
        if (raw is string text)
            Expand(text.Length);
        if (target == typeof(object) && raw is not SerializationRecord)
            return raw;
        if (Nullable.GetUnderlyingType(target) is { } underlying)
            return raw is null ? null : Read(raw, underlying);
        return raw switch
        {
            null => target.IsValueType ? throw Mismatch("null", target) : null,
            SerializationRecord record => ReadObject(record, target),
            _ => target.IsInstanceOfType(raw) ? raw : throw Mismatch(raw.GetType().Name, target),
        };
    }

    object ReadObject(SerializationRecord record, Type target)
    {
        var start = expandedSize;
        var result = record is ArrayRecord array ? ReadArray(array, target) : ReadClass((ClassRecord)record, target);
        if (expandedSizesById.TryGetValue(record.Id, out var size))
            Expand(size);
        else if (expandedSize - start > 1)
            expandedSizesById[record.Id] = expandedSize - start;
        return result;
    }

    object ReadArray(ArrayRecord array, Type target)
    {
        if (objectsById.TryGetValue(array.Id, out var known))
            return target.IsInstanceOfType(known) ? known : throw Mismatch(array.TypeName.Name, target);
        if (!target.IsArray || array.Rank != 1)
            throw Mismatch(array.TypeName.Name, target);
        var count = array.Lengths[0];
        Charge(count);
        var element = target.GetElementType()!;
        if (Primitive.Find(element) is not null || element == typeof(string))
        {
            var primitives = array.TypeNameMatches(target) ? array.GetArray(target) : throw Mismatch(array.TypeName.Name, target);
            if (primitives is string?[] texts)
                Expand(texts.Sum(static text => (long)(text?.Length ?? 0)));
            return objectsById[array.Id] = primitives;
        }
        if (array is not SZArrayRecord<SerializationRecord> records)
            throw Mismatch(array.TypeName.Name, target);
        var result = Array.CreateInstance(element, count);
        objectsById[array.Id] = result;
        var (values, skips, next) = (records.GetArray(), skipsUnreadable, 0);
        // The first array is the root's. Below it, an entry without some of its parts would be wrong.
        skipsUnreadable = false;
        ReadNested(() =>
        {
            // Indexing is much faster than SetValue, and a world's blocks are one long object array.
            var references = result as object?[];
            foreach (var value in values)
            {
                if (!TryReadEntry(value, element, skips, out var entry))
                    continue;
                if (references is not null)
                    references[next++] = entry;
                else
                    result.SetValue(entry, next++);
            }
        });
        if (next == count)
            return result;
        var readable = Array.CreateInstance(element, next);
        Array.Copy(result, readable, next);
        return objectsById[array.Id] = readable;
    }

    bool TryReadEntry(object? raw, Type target, bool skips, out object? entry)
    {
        var (previousElementsLeft, previousSize, previousDepth) = (elementsLeft, expandedSize, depth);
        try
        {
            entry = Read(raw, target);
            return true;
        }
        catch (Exception error) when (skips && error is not OutOfMemoryException)
        {
            // One greedy entry must not use up the limits of the others.
            (elementsLeft, expandedSize, depth) = (previousElementsLeft, previousSize, previousDepth);
            SkippedCount++;
            entry = null;
            return false;
        }
    }

    object ReadClass(ClassRecord record, Type target)
    {
        target = RecordType.Resolve(target, record.TypeName.Name) ?? throw Mismatch(record.TypeName.Name, target);
        if (objectsById.TryGetValue(record.Id, out var known))
            return known.GetType() == target ? known : throw Mismatch(record.TypeName.Name, target);
        if (target.IsEnum)
            return Enum.ToObject(target, record.GetRawValue("value__")!);
        if (target == typeof(Vector3))
            return new Vector3(record.GetSingle("x"), record.GetSingle("y"), record.GetSingle("z"));
        if (target == typeof(Vector3Int))
            return new Vector3Int(record.GetInt32("x"), record.GetInt32("y"), record.GetInt32("z"));
        Charge(1);
        object? result = null;
        ReadNested(() => result =
            RecordType.IsGeneric(target, typeof(List<>)) ? ReadList(record, target)
            : RecordType.IsGeneric(target, typeof(HashSet<>)) ? ReadSet(record, target)
            : RecordType.IsGeneric(target, typeof(Dictionary<,>)) ? ReadDictionary(record, target)
            : ReadRecord(record, target));
        return objectsById[record.Id] = result!;
    }

    object ReadList(ClassRecord record, Type target)
    {
        var items = (Array?)Read(record.GetRawValue("_items"), target.GenericTypeArguments[0].MakeArrayType()) ?? throw Mismatch("a list with a null item array", target);
        var size = Math.Clamp(record.GetInt32("_size"), 0, items.Length);
        Charge(size);
        var used = Array.CreateInstance(target.GenericTypeArguments[0], size);
        Array.Copy(items, used, used.Length);
        return Activator.CreateInstance(target, used)!;
    }

    object ReadSet(ClassRecord record, Type target)
    {
        var elements = record.HasMember("Elements") ? Read(record.GetRawValue("Elements"), target.GenericTypeArguments[0].MakeArrayType()) : null;
        if (elements is not Array array)
            return Activator.CreateInstance(target, CreateComparer(target))!;
        Charge(array.Length);
        return Activator.CreateInstance(target, array, CreateComparer(target))!;
    }

    object ReadDictionary(ClassRecord record, Type target)
    {
        var map = (IDictionary)Activator.CreateInstance(target, CreateComparer(target))!;
        if (!record.HasMember("KeyValuePairs"))
            return map;
        var pair = typeof(KeyValuePair<,>).MakeGenericType(target.GenericTypeArguments);
        var members = RecordType.Members(pair);
        if (Read(record.GetRawValue("KeyValuePairs"), pair.MakeArrayType()) is not Array pairs)
            return map;
        Charge(pairs.Length);
        foreach (var entry in pairs)
            map[members[0].Get(entry!)!] = members[1].Get(entry!);
        return map;
    }

    /// <summary>Members missing from the data keep their defaults, so fields can be added without breaking old saves.</summary>
    object ReadRecord(ClassRecord record, Type target)
    {
        var members = RecordType.Members(target);
        var result = RecordType.CreateInstance(target);
        if (!target.IsValueType)
            objectsById[record.Id] = result;
        foreach (var member in members)
            if (record.HasMember(member.Name))
                member.Field!.SetValue(result, Read(record.GetRawValue(member.Name), member.Type));
        return result;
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

    void ReadNested(Action read)
    {
        if (++depth > MaxDepth)
            throw new SerializationException($"Objects are nested more than {MaxDepth} levels deep");
        read();
        depth--;
    }

    static SerializationException Mismatch(string found, Type target) => new($"Expected a {target.Name}, found {found}");
}
