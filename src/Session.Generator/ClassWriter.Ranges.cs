using Microsoft.CodeAnalysis;

namespace Tamberlyn.Session.Generator;

/// <summary>The range that each argument of a received call must be in: the one that its parameter states, or the default of its type.</summary>
partial class ClassWriter
{
    const string Ranges = $"global::{NamespacePrefix}ArgumentRange";

    /// <summary>Reports an error and returns false if the parameter states a range that its type doesn't have, or if the type has no default and states none.</summary>
    bool CheckRange(IParameterSymbol parameter)
    {
        var item = ItemType(parameter.Type);
        if (FindAttribute(parameter, "MaxLengthAttribute") is not null && !HasLength(parameter.Type) || FindAttribute(parameter, "InRangeAttribute") is not null && !HasComponents(item))
            ReportError(Diagnostics.InvalidRange, parameter, parameter.Name, parameter.Type.ToDisplayString());
        else if (IsStruct(item) && !HasComponents(item) && !IsAlwaysValid(item) && !item.AllInterfaces.Any(i => i.ToDisplayString() == NamespacePrefix + "ICallArgument"))
            ReportError(Diagnostics.MissingRange, parameter, parameter.Name, item.ToDisplayString());
        else
            return true;
        return false;
    }

    /// <summary>The condition for a valid argument, or null if all values are.</summary>
    static string? FormatRangeCheck(IParameterSymbol parameter, string value)
    {
        var conditions = new List<string>();
        var item = ItemType(parameter.Type);
        if (HasLength(parameter.Type))
            conditions.Add($"{value}.Length <= {(FindAttribute(parameter, "MaxLengthAttribute") is { } length ? length.ConstructorArguments[0].Value : $"{Ranges}.MaxLength")}");
        if (FindAttribute(parameter, "InRangeAttribute") is { } range)
            conditions.Add(FormattableString.Invariant($"{Ranges}.IsValid({value}, {range.ConstructorArguments[0].Value:R}d, {range.ConstructorArguments[1].Value:R}d)"));
        else if (item.SpecialType is SpecialType.System_Int32 or SpecialType.System_Int64)
            conditions.Add($"{Ranges}.IsValid({value}, 0, {Ranges}.MaxInteger)");
        else if (item.SpecialType is SpecialType.System_Single || item.ToDisplayString() == "System.Numerics.Vector2")
            conditions.Add($"{Ranges}.IsValid({value}, -{Ranges}.MaxFloat, {Ranges}.MaxFloat)");
        else if (IsStruct(item) && !IsAlwaysValid(item))
            conditions.Add($"{Ranges}.IsValid({value})");
        return conditions.Count == 0 ? null : $"({string.Join(" && ", conditions)})";
    }

    static ITypeSymbol ItemType(ITypeSymbol type) => type is IArrayTypeSymbol array ? array.ElementType : type;

    static bool HasLength(ITypeSymbol type) => type is IArrayTypeSymbol || type.SpecialType is SpecialType.System_String;

    static bool IsStruct(ITypeSymbol type) => type.IsValueType && type.TypeKind is not TypeKind.Enum && type.SpecialType is SpecialType.None;

    /// <summary>A player who has left, or an id that was never given to one, is like any other that handlers can't find.</summary>
    static bool IsAlwaysValid(ITypeSymbol type) => type.ToDisplayString() == NamespacePrefix + "PlayerRef";

    /// <summary>Types whose range is that of one number, or of several.</summary>
    static bool HasComponents(ITypeSymbol type) => type.SpecialType is >= SpecialType.System_SByte and <= SpecialType.System_Double
        || type.ToDisplayString() is "System.Numerics.Vector2" or "System.Numerics.Vector3" or "System.Numerics.Quaternion" or "Tamberlyn.Engine.Vector3Int";
}
