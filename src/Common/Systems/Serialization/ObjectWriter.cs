/*
 * Flattens an object graph into binary records in two phases. The constructor walks the graph
 * breadth-first and fills an in-memory body; WriteTo then puts the header and the library records
 * in front of it, because the libraries are known only after the walk. Strings, primitives and
 * structs are written where they occur, while other objects and arrays become references and wait
 * in a queue for their own record. Objects, strings and libraries draw their ids from one counter.
 * MayExceedLimits is settled when the constructor returns, and BinaryObjectFormatter then reads a
 * flagged result back before releasing it.
 */
using System.Text;

namespace Tamberlyn.Common;

/// <summary>Writes one object graph: the root first, then each referenced object once.</summary>
/// <remarks>
/// <see cref="ObjectReader"/> limits what a few bytes may expand to. Every element takes at least one byte here, so only repeated references and
/// deep nesting can exceed its limits.
/// </remarks>
sealed class ObjectWriter
{
    /// <summary>A reference takes 5 bytes, which allows for as many characters.</summary>
    const int MaxSharedTextLength = 5 * ObjectReader.MaxExpansion;

    /// <summary>References from the root. A value can add a few levels at each, such as those of a dictionary's entries.</summary>
    const int MaxSafeDepth = ObjectReader.MaxDepth / 4;

    const int RootId = 1;
    const byte SingleDimensionalArray = 0;
    readonly MemoryStream body = new();
    readonly BinaryWriter writer;
    /// <summary>
    /// Compared by reference, so equal but distinct objects keep separate records. An entry is
    /// added when the object is queued, before it is written, which is what ends cycles.
    /// </summary>
    readonly Dictionary<object, int> ids = new(ReferenceEqualityComparer.Instance);
    /// <summary>
    /// Compared by value, so equal strings share one record even if they are different instances.
    /// </summary>
    readonly Dictionary<string, int> stringIds = [];
    /// <summary>
    /// The id of the first object written of each type. Its record holds the layout that later ones
    /// point to.
    /// </summary>
    readonly Dictionary<Type, int> metadataIds = [];
    readonly Dictionary<string, int> libraries = [];
    readonly Queue<object> pending = new();
    int lastId = RootId;

    public ObjectWriter(object graph)
    {
        writer = new BinaryWriter(body, Encoding.UTF8);
        ids[graph] = RootId;
        if (graph is string text)
            WriteString(text, RootId);
        else
            WriteRecord(graph, RootId);
        // Each round writes one level of references. With MaxSafeDepth at 64 / 4 = 16, a chain of
        // 17 references from the root sets the flag.
        for (var depth = 1; pending.Count > 0; depth++)
        {
            MayExceedLimits |= depth > MaxSafeDepth;
            // The count is taken before the loop because WriteRecord queues the next level
            // meanwhile. Arguments are evaluated left to right, so Peek and Dequeue yield the same
            // object.
            for (var left = pending.Count; left > 0; left--)
                WriteRecord(pending.Peek(), ids[pending.Dequeue()]);
        }
        writer.Write((byte)RecordKind.End);
    }

    /// <summary>Whether only reading the result can tell if it is readable.</summary>
    public bool MayExceedLimits { get; private set; }

    /// <summary>
    /// Leaves the body intact, so it can run twice: CheckReadable writes a trial copy before the
    /// real output.
    /// </summary>
    public void WriteTo(Stream stream)
    {
        // The stream stays open for the caller; RecordFile appends its checksum to it.
        using var header = new BinaryWriter(stream, Encoding.UTF8, leaveOpen: true);
        header.Write((byte)RecordKind.Header);
        header.Write(RootId);
        header.Write(-1);
        header.Write(1);
        header.Write(0);
        // A library record must precede the first record that refers to it.
        foreach (var (name, id) in libraries)
        {
            header.Write((byte)RecordKind.Library);
            header.Write(id);
            header.Write(name);
        }
        // The body bypasses this writer, so the header must have reached the stream first.
        header.Flush();
        body.WriteTo(stream);
    }

    void WriteRecord(object target, int id)
    {
        if (target is Array array)
            WriteArray(array, id);
        else if (Primitive.Find(target.GetType()) is { } kind)
            WriteBoxed(target, id, kind);
        else
            WriteClass(target, id);
    }

    void WriteClass(object target, int id)
    {
        var type = target.GetType();
        var members = RecordType.Members(type);
        if (metadataIds.TryGetValue(type, out var other))
        {
            writer.Write((byte)RecordKind.ClassWithId);
            writer.Write(id);
            writer.Write(other);
        }
        else
        {
            metadataIds[type] = id;
            var library = LibraryId(type);
            writer.Write((byte)(library is null ? RecordKind.SystemClass : RecordKind.Class));
            writer.Write(id);
            writer.Write(RecordNames.Name(type));
            writer.Write(members.Length);
            foreach (var member in members)
                writer.Write(member.Name);
            // The format wants the names of all members, then all kinds, then all details, so
            // these loops can't be merged. An int and a string member give two names, two kind
            // bytes and one detail byte, for the int.
            foreach (var member in members)
                writer.Write((byte)Kind(member.Type));
            foreach (var member in members)
                WriteTypeDetail(member.Type);
            if (library is not null)
                writer.Write(library.Value);
        }
        // Values carry no names; only their order ties them to the layout.
        foreach (var member in members)
            WriteValue(member.Get(target), member.Type);
    }

    /// <summary>Writes a primitive that is the root of the graph.</summary>
    void WriteBoxed(object value, int id, PrimitiveKind kind)
    {
        // For a primitive target, ReadClass recognizes this form by its single member and ignores
        // the names.
        writer.Write((byte)RecordKind.SystemClass);
        writer.Write(id);
        writer.Write(value.GetType().FullName!);
        writer.Write(1);
        writer.Write("m_value");
        writer.Write((byte)MemberKind.Primitive);
        writer.Write((byte)kind);
        Primitive.Write(writer, value);
    }

    void WriteArray(Array array, int id)
    {
        var element = array.GetType().GetElementType()!;
        if (array.Rank > 1 || element.IsArray)
            throw new NotSupportedException($"A multidimensional or jagged array of {element.Name} can't be serialized");
        if (Primitive.Find(element) is { } kind)
        {
            writer.Write((byte)RecordKind.PrimitiveArray);
            writer.Write(id);
            writer.Write(array.Length);
            writer.Write((byte)kind);
            Primitive.WriteAll(writer, array);
            return;
        }
        if (element == typeof(object) || element == typeof(string))
        {
            writer.Write((byte)(element == typeof(object) ? RecordKind.ObjectArray : RecordKind.StringArray));
            writer.Write(id);
            writer.Write(array.Length);
        }
        else
        {
            writer.Write((byte)RecordKind.Array);
            writer.Write(id);
            writer.Write(SingleDimensionalArray);
            writer.Write(1);
            writer.Write(array.Length);
            writer.Write((byte)Kind(element));
            WriteTypeDetail(element);
        }
        // Nulls take a byte each. Folding runs of them into FewNulls or ManyNulls would let a few
        // bytes stand for many elements, and the limits reasoning in the class remarks would fail.
        foreach (var value in array)
            WriteValue(value, element);
    }

    void WriteValue(object? value, Type declared)
    {
        // The layout already gives the kind, so the bare value follows without a record byte.
        if (Primitive.Find(declared) is not null)
        {
            Primitive.Write(writer, value!);
            return;
        }
        // Fails while saving instead of leaving data that can't be loaded.
        if (value is not null && !RecordType.CanHold(declared, value.GetType()))
            throw new NotSupportedException($"A {value.GetType().Name} in a member of type {declared.Name} could not be read back");
        switch (value)
        {
            case null:
                writer.Write((byte)RecordKind.Null);
                break;
            case string text when stringIds.TryGetValue(text, out var known):
                // Only a repeat longer than 5 * 64 = 320 characters expands beyond what its 5
                // bytes allow.
                MayExceedLimits |= text.Length > MaxSharedTextLength;
                WriteReference(known);
                break;
            case string text:
                WriteString(text, ++lastId);
                break;
            // Reached when the declared type doesn't tell the kind, as for an int? that holds 5:
            // the kind is stored beside the value.
            case var primitive when Primitive.Find(primitive.GetType()) is { } kind:
                writer.Write((byte)RecordKind.TypedPrimitive);
                writer.Write((byte)kind);
                Primitive.Write(writer, primitive);
                break;
            // A struct has no identity to share, so it is written in place under a fresh id and
            // adds no level to the constructor's count.
            case ValueType:
                WriteClass(value, ++lastId);
                break;
            default:
                // One repeat is enough, since the reader counts the shared object's whole size
                // again for each reference.
                if (ids.TryGetValue(value, out var id))
                    MayExceedLimits = true;
                else
                {
                    ids[value] = id = ++lastId;
                    pending.Enqueue(value);
                }
                WriteReference(id);
                break;
        }
    }

    void WriteString(string text, int id)
    {
        stringIds[text] = id;
        writer.Write((byte)RecordKind.String);
        writer.Write(id);
        writer.Write(text);
    }

    void WriteReference(int id)
    {
        writer.Write((byte)RecordKind.Reference);
        writer.Write(id);
    }

    void WriteTypeDetail(Type type)
    {
        // Kinds without a case, such as String and Object, are complete in their kind byte.
        switch (Kind(type))
        {
            case MemberKind.Primitive:
                writer.Write((byte)Primitive.Find(type)!);
                break;
            case MemberKind.PrimitiveArray:
                writer.Write((byte)Primitive.Find(type.GetElementType()!)!);
                break;
            case MemberKind.SystemClass:
                writer.Write(RecordNames.Name(type));
                break;
            case MemberKind.Class:
                writer.Write(RecordNames.Name(type));
                // Kind returns Class only for types outside the platform library, so the id is not
                // null here.
                writer.Write(LibraryId(type)!.Value);
                break;
        }
    }

    static MemberKind Kind(Type type)
    {
        if (Primitive.Find(type) is not null)
            return MemberKind.Primitive;
        if (type == typeof(string))
            return MemberKind.String;
        // A nullable is declared as Object because its value may be a null record or a typed
        // primitive. This and the object[] test must precede the library test, which would class
        // them by their library.
        if (type == typeof(object) || Nullable.GetUnderlyingType(type) is not null)
            return MemberKind.Object;
        if (type == typeof(object[]))
            return MemberKind.ObjectArray;
        if (type == typeof(string[]))
            return MemberKind.StringArray;
        if (type.IsArray && Primitive.Find(type.GetElementType()!) is not null)
            return MemberKind.PrimitiveArray;
        return RecordNames.Library(type) == RecordNames.PlatformLibrary ? MemberKind.SystemClass : MemberKind.Class;
    }

    /// <summary>Null for the core library, which needs no library record.</summary>
    int? LibraryId(Type type)
    {
        var name = RecordNames.Library(type);
        if (name == RecordNames.PlatformLibrary)
            return null;
        // Registers the library during the walk; WriteTo emits its record ahead of the body.
        if (!libraries.TryGetValue(name, out var id))
            libraries[name] = id = ++lastId;
        return id;
    }
}
