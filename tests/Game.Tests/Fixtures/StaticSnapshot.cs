/*
 * Turns static fields into strings that can be compared between two moments of a run. Take gathers
 * the types with their generic bases, filters the fields and hands each value to Describe, which
 * calls itself through DescribeItems and DescribeFields until MaxDepth. Nothing is kept between
 * calls.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.InteropServices;

namespace Tamberlyn.Game.Tests;

/// <summary>Describes static fields as strings by reflection, so that two moments of a run can be compared.</summary>
static class StaticSnapshot
{
    /// <summary>
    /// Names neither Static nor Instance and would match no field alone; Take adds Static.
    /// </summary>
    const BindingFlags Declared = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    /// <summary>How many references deep the contents of a field are followed.</summary>
    const int MaxDepth = 3;

    /// <summary>The descriptions by "Type.field". Thread-local fields are left out, since they hold scratch data.</summary>
    public static Dictionary<string, string> Take(IEnumerable<Type> types, Func<string, Type, bool> isIncluded) => types
        .SelectMany(WithGenericBaseTypes).Distinct()
        .Where(static type => !type.ContainsGenericParameters && !type.FullName!.Contains('<'))
        .SelectMany(static type => type.GetFields(Declared | BindingFlags.Static))
        .Where(field => !field.IsLiteral && !field.IsDefined(typeof(ThreadStaticAttribute)) && isIncluded(GetFullName(field), field.FieldType))
        .ToDictionary(GetFullName, static field => Describe(field.GetValue(null), 0));

    /// <summary>
    /// Namespaces are left out, so two included fields must not share type name and field name:
    /// ToDictionary throws on a duplicate key.
    /// </summary>
    static string GetFullName(FieldInfo field) => $"{GetName(field.DeclaringType!)}.{GetName(field)}";

    /// <summary>
    /// Static fields exist once per constructed type. For a class A : Base&lt;A&gt; this yields A
    /// and Base&lt;A&gt;, whose fields would otherwise be missed, since Take drops the open
    /// Base&lt;T&gt;. The climb ends at the first base that is not generic or is from another
    /// assembly.
    /// </summary>
    static IEnumerable<Type> WithGenericBaseTypes(Type type) =>
        type.BaseType is { IsGenericType: true } parent && parent.Assembly == type.Assembly ? WithGenericBaseTypes(parent).Prepend(type) : [type];

    static string GetName(Type type) => (type.DeclaringType is { } outer ? $"{GetName(outer)}." : "")
        + (type.IsConstructedGenericType ? $"{type.Name.Split('`')[0]}<{string.Join(", ", type.GenericTypeArguments.Select(GetName))}>" : type.Name);

    /// <summary>The backing field of a property gets the property's name.</summary>
    static string GetName(FieldInfo field) => field.Name.TrimStart('<').Split('>')[0];

    /// <summary>
    /// The order of the cases matters: strings and arrays of primitives are enumerable too and must
    /// be caught before IEnumerable. A destroyed object counts as null, and handlers are sorted, so
    /// the order of subscription makes no difference.
    /// </summary>
    static string Describe(object? value, int depth) => value switch
    {
        null or EngineObject { IsDestroyed: true } => "null",
        _ when value is string or Enum || value.GetType().IsPrimitive => $"{value}",
        EngineObject named => $"{GetName(value.GetType())} '{named.Name}'",
        Delegate handlers => string.Join(" + ", handlers.GetInvocationList().Select(static handler => $"{handler.Method.DeclaringType?.Name}.{handler.Method.Name}").Order()),
        Array array when array.GetType().GetElementType()!.IsPrimitive => $"{array.Length} values, hash {HashBytes(array):x}",
        IEnumerable items => DescribeItems(items, depth),
        _ when depth < MaxDepth && (value.GetType().IsValueType || value.GetType().Namespace?.StartsWith("Tamberlyn") == true) => DescribeFields(value, depth),
        _ => GetName(value.GetType()),
    };

    static string DescribeItems(IEnumerable items, int depth)
    {
        // At MaxDepth the items are still counted but not described: two of them give "2 items [,
        // ]".
        var descriptions = items.Cast<object?>().Select(item => depth < MaxDepth ? Describe(item, depth + 1) : "").ToList();
        return $"{descriptions.Count} items [{string.Join(", ", descriptions)}]";
    }

    /// <summary>
    /// Each field goes one level deeper, so references that form a circle end at MaxDepth with a
    /// type name.
    /// </summary>
    static string DescribeFields(object value, int depth) =>
        $"{{ {string.Join(", ", value.GetType().GetFields(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance)
            .Select(field => $"{GetName(field)} = {Describe(field.GetValue(value), depth + 1)}"))} }}";

    /// <summary>
    /// Hashes the raw bytes, which needs primitive elements. HashCode is seeded anew in each
    /// process, so the results compare only within one run.
    /// </summary>
    static int HashBytes(Array array)
    {
        var hash = new HashCode();
        hash.AddBytes(MemoryMarshal.CreateReadOnlySpan(ref MemoryMarshal.GetArrayDataReference(array), Buffer.ByteLength(array)));
        return hash.ToHashCode();
    }
}
