using Microsoft.CodeAnalysis;

namespace Tamberlyn.Session.Generator;

/// <summary>Describes how a type is serialized.</summary>
sealed class WireType
{
    const string NamespacePrefix = "Tamberlyn.Session.";

    WireType(ITypeSymbol type, string read)
    {
        Name = type.ToDisplayString(Format);
        Read = read;
    }

    /// <summary>Fully qualified, with the nullable annotation.</summary>
    public static readonly SymbolDisplayFormat Format =
        SymbolDisplayFormat.FullyQualifiedFormat.AddMiscellaneousOptions(SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier);

    public string Name { get; }

    /// <summary>The WireReader method call that reads a value of this type.</summary>
    public string Read { get; }

    public bool IsString { get; private set; }

    /// <summary>A networked object or behaviour: it is sent as an id, which each peer resolves to its own copy.</summary>
    public bool IsReference { get; private set; }

    public bool MayBeNull { get; private set; }

    /// <summary>Null for types that can't be sent.</summary>
    public static WireType? Of(ITypeSymbol type)
    {
        var plain = type.WithNullableAnnotation(NullableAnnotation.None).ToDisplayString(Format);
        if (type.SpecialType is SpecialType.System_String)
            return new WireType(type, "ReadString()") { IsString = true };
        if (type is IArrayTypeSymbol { Rank: 1, ElementType.IsUnmanagedType: true } array)
            return new WireType(type, $"ReadArray<{array.ElementType.ToDisplayString(Format)}>()");
        if (plain == $"global::{NamespacePrefix}NetworkObject")
            return Reference(type, "ReadObject()");
        if (DerivesFrom(type, "NetworkBehaviour"))
            return Reference(type, $"ReadBehaviour<{plain}>()");
        if (!type.IsUnmanagedType || type is IPointerTypeSymbol || type.OriginalDefinition.SpecialType is SpecialType.System_Nullable_T)
            return null;
        var isValidatedEnum = type.TypeKind is TypeKind.Enum && !type.GetAttributes().Any(a => a.AttributeClass?.Name == "FlagsAttribute");
        return new WireType(type, $"{(isValidatedEnum ? "ReadEnum" : "Read")}<{plain}>()");
    }

    public static bool DerivesFrom(ITypeSymbol? type, string name)
    {
        for (; type is not null; type = type.BaseType)
            if (type.ToDisplayString() == NamespacePrefix + name)
                return true;
        return false;
    }

    static WireType Reference(ITypeSymbol type, string read) =>
        new(type, read) { IsReference = true, MayBeNull = type.NullableAnnotation is NullableAnnotation.Annotated };
}
