/*
 * Builds the type and library names that identify a type in the records. Name and Library both
 * recurse into array elements, Name also into type arguments and outer classes, and both rely on
 * IsPlatform to tell game types from platform types.
 */
namespace Tamberlyn.Common;

/// <summary>Type and library names in serialized records. Game types have no namespace there, so moving them doesn't break old saves.</summary>
static class RecordNames
{
    public const string GameLibrary = "Scripts, Version=0.0.0.0, Culture=neutral, PublicKeyToken=null";
    public const string PlatformLibrary = "mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";
    public const string CollectionLibrary = "System.Core, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";

    public static string Library(Type type) =>
        type.IsArray ? Library(type.GetElementType()!)
        : !IsPlatform(type) ? GameLibrary
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(HashSet<>) ? CollectionLibrary
        : PlatformLibrary;

    public static string Name(Type type)
    {
        if (type.IsArray)
            return $"{Name(type.GetElementType()!)}[]";
        // A nested type takes its prefix from the outer type, as in Outer+Inner; only an outermost
        // platform type adds its namespace.
        var name = type.DeclaringType is { } outer ? $"{Name(outer)}+{type.Name}" : IsPlatform(type) ? $"{type.Namespace}.{type.Name}" : type.Name;
        return type.IsGenericType
            ? $"{name}[{string.Join(',', type.GenericTypeArguments.Select(argument => $"[{Name(argument)}, {Library(argument)}]"))}]"
            : name;
    }

    /// <summary>
    /// Vector3 is excluded by hand, so it gets a bare name and the game library. A type without a
    /// namespace also counts as a game type.
    /// </summary>
    static bool IsPlatform(Type type) => type != typeof(Vector3) && type.Namespace?.StartsWith("System", StringComparison.Ordinal) == true;
}
