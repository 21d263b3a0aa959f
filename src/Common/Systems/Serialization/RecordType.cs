/*
 * Decides by reflection which members of a type are serialized and under which names, and which
 * type a name in the data may stand for. Members asks the cache and lets Find build a missing
 * list: fixed lists for vectors, enums and collections, a walk over the fields for other types.
 * Resolve limits a name to the declared type and its marked subclasses, and CanHold uses it to
 * test whether a value could be read back. Both caches are concurrent, so several threads may look
 * types up.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Tamberlyn.Common;

/// <summary>A serialized member: its declared type, a getter, and the field to set when deserializing.</summary>
sealed record RecordMember(string Name, Type Type, Func<object, object?> Get, FieldInfo? Field = null);

/// <summary>Lists the serialized members of a type. Supports <c>[Serializable]</c> types, enums, vectors, tuples and the common collections.</summary>
static class RecordType
{
    /// <summary>
    /// Static fields are left out. Reflection doesn't return the private fields of base classes
    /// either, which is why Find visits each base class itself.
    /// </summary>
    const BindingFlags Fields = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
    static readonly ConcurrentDictionary<Type, RecordMember[]> cache = new();
    static readonly ConcurrentDictionary<Type, ILookup<string, Type>> subclasses = new();

    /// <summary>
    /// Returns the cached array itself, so callers must not change it. If Find throws, nothing is
    /// cached and the next call throws again.
    /// </summary>
    public static RecordMember[] Members(Type type) => cache.GetOrAdd(type, Find);

    public static bool IsGeneric(Type type, Type definition) => type.IsGenericType && type.GetGenericTypeDefinition() == definition;

    /// <summary>The declared type or its serializable subclass of that name; null if there is none, or more than one.</summary>
    public static Type? Resolve(Type declared, string name)
    {
        if (name == declared.Name && !declared.IsAbstract)
            return declared;
        // A sealed type has no subclasses, and platform types are not searched, so a declared
        // object never resolves to an arbitrary class named in the data.
        if (declared.IsSealed || RecordNames.Library(declared) != RecordNames.GameLibrary)
            return null;
        // Names carry no namespace, so two subclasses with the same simple name can't be told
        // apart and give null. An unknown name yields an empty group and also null.
        return subclasses.GetOrAdd(declared, FindSubclasses)[name].ToArray() is [var only] ? only : null;
    }

    /// <summary>Whether a value is read back from a member of the declared type. An <c>object</c> member holds only primitives and strings.</summary>
    public static bool CanHold(Type declared, Type actual) => declared == typeof(object)
        ? actual == typeof(string) || Primitive.Find(actual) is not null
        : actual == declared || actual == Nullable.GetUnderlyingType(declared) || Resolve(declared, actual.Name) == actual;

    /// <summary>Runs the parameterless constructor if there is one, so that field initializers supply the defaults.</summary>
    public static object CreateInstance(Type type) =>
        type.GetConstructor(Fields, Type.EmptyTypes) is { } constructor ? constructor.Invoke(null) : RuntimeHelpers.GetUninitializedObject(type);

    /// <summary>
    /// Searches only the assembly of the declared type. Abstract and generic types are left out.
    /// </summary>
    static ILookup<string, Type> FindSubclasses(Type declared) => declared.Assembly.GetTypes()
        .Where(type => type is { IsAbstract: false, IsGenericType: false } && declared.IsAssignableFrom(type) && IsMarked(type))
        .ToLookup(static type => type.Name);

    /// <summary>
    /// The attribute is not inherited here: a subclass has to carry it itself. Platform types fail
    /// the library test even if they are marked.
    /// </summary>
    static bool IsMarked(Type type) => type.IsDefined(typeof(SerializableAttribute), false) && RecordNames.Library(type) == RecordNames.GameLibrary;

    static RecordMember[] Find(Type type)
    {
        // The names in the data are lowercase, unlike the properties. The fixed lists leave Field
        // null; only the walk over the fields below fills it in.
        if (type == typeof(Vector3))
            return [new("x", typeof(float), v => ((Vector3)v).X), new("y", typeof(float), v => ((Vector3)v).Y), new("z", typeof(float), v => ((Vector3)v).Z)];
        if (type == typeof(Vector3Int))
            return [new("x", typeof(int), v => ((Vector3Int)v).X), new("y", typeof(int), v => ((Vector3Int)v).Y), new("z", typeof(int), v => ((Vector3Int)v).Z)];
        // The getter converts to the underlying number because Primitive.Write rejects a boxed
        // enum: a byte enum of value 3 becomes a boxed byte 3.
        if (type.IsEnum)
            return [new("value__", Enum.GetUnderlyingType(type), value => Convert.ChangeType(value, Enum.GetUnderlyingType(type)))];
        if (IsGeneric(type, typeof(List<>)))
            return InvokeGeneric(nameof(OfList), type);
        if (IsGeneric(type, typeof(HashSet<>)))
            return InvokeGeneric(nameof(OfSet), type);
        if (IsGeneric(type, typeof(Dictionary<,>)))
            return InvokeGeneric(nameof(OfDictionary), type);
        // Key-value pairs and tuples are platform types and so never count as marked, but their
        // fields are listed like those of a game type.
        var isRecord = IsMarked(type) || IsGeneric(type, typeof(KeyValuePair<,>))
            || type.FullName!.StartsWith("System.ValueTuple`", StringComparison.Ordinal);
        if (!isRecord)
            throw new NotSupportedException($"{type.Name} is neither a [Serializable] type of the game nor a supported collection");
        var members = new List<RecordMember>();
        // Goes from the type up to its bases, so its own fields come first. DeclaredOnly keeps
        // inherited fields from being listed twice.
        for (var owner = type; owner is not null; owner = owner.BaseType)
            foreach (var field in owner.GetFields(Fields | BindingFlags.DeclaredOnly).Where(static field => !field.IsDefined(typeof(NonSerializedAttribute), false)))
            {
                // A base class's field can share its name with one of the subclass.
                var isQualified = owner != type && (field.IsPrivate || members.Exists(member => member.Name == field.Name));
                // A private field count of a base class Item becomes Item+count, while a public
                // one stays count unless a subclass already uses that name. ClassLayout.MapTo
                // takes the first member with a matching name, so names must be unique.
                members.Add(new RecordMember(isQualified ? $"{owner.Name}+{field.Name}" : field.Name, field.FieldType, field.GetValue, field));
            }
        return [.. members];
    }

    /// <summary>
    /// The lookup finds only non-public static methods, so the Of methods must stay private. Each
    /// needs as many type parameters as its collection: one for lists and sets, two for
    /// dictionaries.
    /// </summary>
    static RecordMember[] InvokeGeneric(string method, Type type) =>
        (RecordMember[])typeof(RecordType).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!
            .MakeGenericMethod(type.GenericTypeArguments).Invoke(null, null)!;

    /// <summary>
    /// ToArray drops spare capacity, so _items is exactly _size long: a list of 3 with room for 4
    /// gives 3 elements.
    /// </summary>
    static RecordMember[] OfList<T>() =>
    [
        new("_items", typeof(T[]), list => ((List<T>)list).ToArray()),
        new("_size", typeof(int), list => ((List<T>)list).Count),
        new("_version", typeof(int), _ => 0),
    ];

    /// <summary>
    /// The comparer is recorded as null whichever one the set uses, and the capacity is simply the
    /// element count.
    /// </summary>
    static RecordMember[] OfSet<T>() =>
    [
        new("Version", typeof(int), _ => 0),
        new("Comparer", typeof(object), _ => null),
        new("Capacity", typeof(int), set => ((HashSet<T>)set).Count),
        new("Elements", typeof(T[]), set => ((HashSet<T>)set).ToArray()),
    ];

    /// <summary>
    /// The entries become an array of pairs, whose own members come from the field walk in Find.
    /// </summary>
    static RecordMember[] OfDictionary<K, V>() where K : notnull =>
    [
        new("Version", typeof(int), _ => 0),
        new("Comparer", typeof(object), _ => null),
        new("HashSize", typeof(int), map => ((Dictionary<K, V>)map).Count),
        new("KeyValuePairs", typeof(KeyValuePair<K, V>[]), map => ((Dictionary<K, V>)map).ToArray()),
    ];
}
