/*
 * Describes a type as an ordered array of members, each with a getter that reads it from a boxed
 * instance. Members answers from the cache or runs Find, which tries the special shapes first and
 * then takes the fields of a serializable type by reflection. Collections go through InvokeGeneric
 * to a builder closed over their element types. Only members found as fields carry a FieldInfo;
 * for the others Field is null.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tamberlyn.Game;

/// <summary>A serialized member: its declared type, a getter, and the field to set when deserializing.</summary>
sealed record RecordMember(string Name, Type Type, Func<object, object?> Get, FieldInfo? Field = null);

/// <summary>Lists the serialized members of a type. Supports <c>[Serializable]</c> types, enums, vectors, tuples and the common collections.</summary>
static class RecordType
{
    const BindingFlags Fields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
    static readonly ConcurrentDictionary<Type, RecordMember[]> cache = new();

    /// <summary>
    /// Threads that ask for a new type at once may each run Find, but one array is kept and shared,
    /// so callers must not change it. A rejected type isn't stored and throws again.
    /// </summary>
    public static RecordMember[] Members(Type type) => cache.GetOrAdd(type, Find);

    public static bool IsGeneric(Type type, Type definition) => type.IsGenericType && type.GetGenericTypeDefinition() == definition;

    static RecordMember[] Find(Type type)
    {
        if (type == typeof(Vector3))
            return [new("x", typeof(float), v => ((Vector3)v).X), new("y", typeof(float), v => ((Vector3)v).Y), new("z", typeof(float), v => ((Vector3)v).Z)];
        if (type == typeof(Vector3Int))
            return [new("x", typeof(int), v => ((Vector3Int)v).X), new("y", typeof(int), v => ((Vector3Int)v).Y), new("z", typeof(int), v => ((Vector3Int)v).Z)];
        // An enum becomes one number in its underlying type: a byte enum set to 3 yields the byte
        // 3, not an int.
        if (type.IsEnum)
            return [new("value__", Enum.GetUnderlyingType(type), value => Convert.ChangeType(value, Enum.GetUnderlyingType(type)))];
        // Collections are matched before the attribute test, because List carries the attribute
        // itself and would otherwise be listed by its internal fields, spare capacity included.
        if (IsGeneric(type, typeof(List<>)))
            return InvokeGeneric(nameof(OfList), type);
        if (IsGeneric(type, typeof(HashSet<>)))
            return InvokeGeneric(nameof(OfSet), type);
        if (IsGeneric(type, typeof(Dictionary<,>)))
            return InvokeGeneric(nameof(OfDictionary), type);
        // The attribute isn't looked up on base classes, so a derived type needs its own.
        var isRecord = type.IsDefined(typeof(SerializableAttribute), false) || IsGeneric(type, typeof(KeyValuePair<,>))
            || type.FullName!.StartsWith("System.ValueTuple`", StringComparison.Ordinal);
        if (!isRecord)
            throw new NotSupportedException($"{type.Name} is not marked [Serializable]");
        return type.GetFields(Fields)
            .Where(field => !field.IsDefined(typeof(NonSerializedAttribute), false))
            .Select(field => new RecordMember(field.Name, field.FieldType, field.GetValue, field))
            .ToArray();
    }

    static RecordMember[] InvokeGeneric(string method, Type type) =>
        (RecordMember[])typeof(RecordType).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(type.GenericTypeArguments).Invoke(null, null)!;

    /// <summary>
    /// A list of 3 items with room for 4 yields an array of 3 and a size of 3. The constant version
    /// leaves no trace of how often the list was edited.
    /// </summary>
    static RecordMember[] OfList<T>() =>
    [
        new("_items", typeof(T[]), list => ((List<T>)list).ToArray()),
        new("_size", typeof(int), list => ((List<T>)list).Count),
        new("_version", typeof(int), _ => 0),
    ];

    static RecordMember[] OfSet<T>() =>
    [
        new("Version", typeof(int), _ => 0),
        new("Comparer", typeof(object), _ => null),
        new("Capacity", typeof(int), set => ((HashSet<T>)set).Count),
        new("Elements", typeof(T[]), set => ((HashSet<T>)set).ToArray()),
    ];

    /// <summary>
    /// HashSize receives the number of entries. The pairs form an array of KeyValuePair, a type
    /// that Find accepts in turn.
    /// </summary>
    static RecordMember[] OfDictionary<K, V>() where K : notnull =>
    [
        new("Version", typeof(int), _ => 0),
        new("Comparer", typeof(object), _ => null),
        new("HashSize", typeof(int), map => ((Dictionary<K, V>)map).Count),
        new("KeyValuePairs", typeof(KeyValuePair<K, V>[]), map => ((Dictionary<K, V>)map).ToArray()),
    ];
}
