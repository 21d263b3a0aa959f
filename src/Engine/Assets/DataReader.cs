using System.Collections;
using System.Collections.Concurrent;
using System.Numerics;
using System.Reflection;

namespace Tamberlyn.Engine;

/// <summary>
/// Deserializes data files into objects: each key names a public field or property. Vectors are lists of numbers, colours are "#RRGGBB",
/// flags are lists of names, and assets such as textures and sounds are asset paths. An unknown key throws a <see cref="DataException"/>.
/// </summary>
public static class DataReader
{
    static readonly ConcurrentDictionary<Type, Func<DataNode, object?>> converters = new();
    static readonly ConcurrentDictionary<Type, Dictionary<string, MemberInfo>> members = new();
    static readonly MethodInfo loadAsset = typeof(Assets).GetMethod(nameof(Assets.Load))!;

    /// <summary>Registers a converter for a game type, for example one that looks up a block by name.</summary>
    public static void RegisterConverter<T>(Func<DataNode, T?> convert) => converters[typeof(T)] = node => convert(node);

    public static T Read<T>(DataNode node) => (T)Read(node, typeof(T))!;

    public static object? Read(DataNode node, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (converters.TryGetValue(type, out var convert))
            return convert(node);
        if (type == typeof(string))
            return node.IsEmpty ? null : node.Text;
        if (type == typeof(bool))
            return node.Bool();
        if (type == typeof(float))
            return node.Float();
        if (type == typeof(double))
            return (double)node.Float();
        if (type.IsEnum)
            return ReadEnum(node, type);
        if (type.IsPrimitive)
            return ReadInteger(node, type);
        if (type == typeof(Vector2))
            return ReadNumbers(node, 2) is var v2 ? new Vector2(v2[0], v2[1]) : default;
        if (type == typeof(Vector3))
            return ReadNumbers(node, 3) is var v3 ? new Vector3(v3[0], v3[1], v3[2]) : default;
        if (type == typeof(Vector2Int))
            return ReadNumbers(node, 2) is var i2 ? new Vector2Int((int)i2[0], (int)i2[1]) : default;
        if (type == typeof(Vector3Int))
            return ReadNumbers(node, 3) is var i3 ? new Vector3Int((int)i3[0], (int)i3[1], (int)i3[2]) : default;
        if (type == typeof(Color))
            return Color.TryParse(node.Text, out var color) ? color : throw node.Error($"'{node.Text}' is not a colour like \"#80C040\"");
        if (type.IsArray)
            return ReadArray(node, type.GetElementType()!);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
            return ReadList(node, type);
        if (node.IsEmpty)
            return null;
        if (typeof(EngineObject).IsAssignableFrom(type) && !node.IsMap)
            return LoadAsset(node, type);
        var record = Activator.CreateInstance(type) ?? throw node.Error($"can't create a {type.Name}");
        Fill(record, node);
        return record;
    }

    /// <summary>Sets only the members that the node lists. To layer several nodes onto one object, apply the defaults first.</summary>
    public static void Fill(object record, DataNode node, params ReadOnlySpan<string> ignoredKeys)
    {
        var known = members.GetOrAdd(record.GetType(), FindMembers);
        foreach (var (key, value) in node.Entries)
        {
            if (ignoredKeys.Contains(key))
                continue;
            if (!known.TryGetValue(key, out var member))
                throw value.Error($"{record.GetType().Name} has no '{key}'");
            if (member is FieldInfo field)
                field.SetValue(record, Read(value, field.FieldType));
            else
                ((PropertyInfo)member).SetValue(record, Read(value, ((PropertyInfo)member).PropertyType));
        }
    }

    static object ReadEnum(DataNode node, Type type)
    {
        long all = 0;
        foreach (var item in node.Items)
        {
            if (!Enum.TryParse(type, item.Text, ignoreCase: true, out var value))
                throw item.Error($"'{item.Text}' is not a {type.Name}; valid values: {string.Join(", ", Enum.GetNames(type))}");
            all |= System.Convert.ToInt64(value);
        }
        return Enum.ToObject(type, all);
    }

    static object ReadInteger(DataNode node, Type type)
    {
        try
        {
            return System.Convert.ChangeType(node.Int(), type);
        }
        catch (OverflowException)
        {
            throw node.Error($"{node.Text} doesn't fit a {type.Name}");
        }
    }

    static float[] ReadNumbers(DataNode node, int count)
    {
        var numbers = node.Items.Select(item => item.Float()).ToArray();
        return numbers.Length == count ? numbers : throw node.Error($"expected {count} numbers, found {numbers.Length}");
    }

    static Array ReadArray(DataNode node, Type element)
    {
        var items = node.Items.ToArray();
        var array = Array.CreateInstance(element, items.Length);
        for (var i = 0; i < items.Length; i++)
            array.SetValue(Read(items[i], element), i);
        return array;
    }

    static IList ReadList(DataNode node, Type type)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (var item in node.Items)
            list.Add(Read(item, type.GenericTypeArguments[0]));
        return list;
    }

    static object LoadAsset(DataNode node, Type type)
    {
        return loadAsset.MakeGenericMethod(type).Invoke(null, BindingFlags.DoNotWrapExceptions, null, [node.Text], null)
            ?? throw node.Error($"there is no {type.Name} '{node.Text}'");
    }

    static Dictionary<string, MemberInfo> FindMembers(Type type)
    {
        var found = new Dictionary<string, MemberInfo>();
        foreach (var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public))
            if (property.CanWrite)
                found[property.Name] = property;
        foreach (var field in type.GetFields(BindingFlags.Instance | BindingFlags.Public))
            found[field.Name] = field;
        return found;
    }
}
