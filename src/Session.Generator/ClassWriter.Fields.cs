/*
 * Generates the storage, accessors and synchronization code of networked properties. WriteFields
 * numbers them after those of the base classes, then emits the properties and the WriteField and
 * ReadField overrides, which pass numbers they don't know to the base class. Setters mark a field
 * dirty by its number, and received data goes straight into the backing field. Properties with an
 * On...Changed method also get a copy of the last notified value, which RaiseChangeCallbacks
 * compares with the current one.
 */
using Microsoft.CodeAnalysis;

namespace Tamberlyn.Session.Generator;

partial class ClassWriter
{
    /// <summary>
    /// Field sets are ulong masks with one bit per number. Number 64 would wrap round to bit 0,
    /// since C# uses only the low six bits of the shift count.
    /// </summary>
    const int MaxFields = 64;

    /// <summary>A field holds 255 words: the length and 1016 bytes of UTF-8, of which a character takes up to 3.</summary>
    const int MaxCapacity = 338;

    /// <summary>One networked property. Field numbers continue from those of the base classes.</summary>
    sealed record Field(IPropertySymbol Property, WireType Type, int Number, int Capacity, bool MasterOnly, int? HookParameters)
    {
        public string Name => Property.Name;

        /// <summary>Name of the backing field.</summary>
        public string Value => $"__{Name}";

        /// <summary>Name of the field that holds the value last passed to the change callback.</summary>
        public string LastNotified => $"__{Name}LastNotified";

        /// <summary>
        /// References are stored as network ids and looked up at each read, so the property can
        /// become null once the runner no longer finds the object.
        /// </summary>
        public string StorageType => Type.IsReference ? "uint" : Type.Name;

        /// <summary>
        /// Received strings are cut to the capacity as well, so the limit doesn't depend on the
        /// sender's setter.
        /// </summary>
        public string ReadExpression => Type.IsReference ? "reader.Read<uint>()" : Type.IsString ? $"global::{NamespacePrefix}NetworkString.Truncate(reader.ReadString(), {Capacity})" : $"reader.{Type.Read}";

        /// <summary>The expression that converts a stored value to the property's type, resolving object ids.</summary>
        public string ToProperty(string stored)
        {
            if (!Type.IsReference)
                return stored;
            var target = $"Runner?.Find({stored})";
            return Type.Read.StartsWith("ReadBehaviour") ? $"{target}?.GetBehaviour<{Type.Name.TrimEnd('?')}>()" : target;
        }
    }

    void WriteFields()
    {
        if (!WireType.DerivesFrom(type, "NetworkBehaviour"))
        {
            ReportError(Diagnostics.NotANetworkBehaviour, properties[0], properties[0].Name);
            return;
        }
        var first = 0;
        // Counts the whole base chain, so numbers stay unique within an object: with three
        // inherited fields and two here, first is 3, the new numbers are 3 and 4, and FieldCount
        // is 5.
        for (var parent = type.BaseType; parent is not null; parent = parent.BaseType)
            first += NetworkedProperties(parent.OriginalDefinition).Count();
        var fields = ReadFields(first);
        var count = first + fields.Count;
        if (count > MaxFields)
            ReportError(Diagnostics.TooManyFields, type, type.Name, count);

        foreach (var field in fields)
            WriteProperty(field);
        WriteLine($"protected override int FieldCount => {count};");
        // Sets the bit of each field's number: fields 3 and 4 give 8 | 16 = 24. The inherited bits
        // are added by the emitted override.
        var master = fields.Where(f => f.MasterOnly).Aggregate(0ul, (mask, f) => mask | 1ul << f.Number);
        if (master != 0)
            WriteLine($"protected override ulong MasterOnlyFields => base.MasterOnlyFields | {master}ul;");

        OpenBlock($"protected override void WriteField(int field, global::{NamespacePrefix}WireWriter writer)");
        OpenBlock("switch (field)");
        foreach (var field in fields)
            WriteLine($"case {field.Number}: writer.Write({field.Value}); break;");
        WriteLine("default: base.WriteField(field, writer); break;");
        CloseBlock();
        CloseBlock();

        OpenBlock($"protected override void ReadField(int field, ref global::{NamespacePrefix}WireReader reader)");
        OpenBlock("switch (field)");
        foreach (var field in fields)
            WriteLine($"case {field.Number}: {field.Value} = {field.ReadExpression}; break;");
        WriteLine("default: base.ReadField(field, ref reader); break;");
        CloseBlock();
        CloseBlock();

        var watched = fields.Where(f => f.HookParameters is not null).ToList();
        if (watched.Count > 0)
            WriteChanges(watched);
    }

    /// <summary>Collects the properties with a supported type, and reports the others as errors.</summary>
    List<Field> ReadFields(int first)
    {
        var fields = new List<Field>();
        foreach (var property in properties)
        {
            // Arrays are refused here even if WireType.Of knows them. Rejected properties leave no
            // gap, because numbers follow the count of accepted ones.
            if (WireType.Of(property.Type) is not { } wire || property.Type is IArrayTypeSymbol)
            {
                ReportError(Diagnostics.UnsupportedType, property, property.Name, property.Type.ToDisplayString());
                continue;
            }
            var attribute = FindAttribute(property, "NetworkedAttribute")!;
            // The callback is found by name alone. Without parameters it is just called; otherwise
            // it gets the previous and the current value.
            var hook = type.GetMembers($"On{property.Name}Changed").OfType<IMethodSymbol>().FirstOrDefault();
            var capacity = NamedArgument(attribute, "Capacity", 32);
            if (capacity is < 1 or > MaxCapacity)
                ReportError(Diagnostics.InvalidCapacity, property, property.Name, capacity, MaxCapacity);
            fields.Add(new Field(property, wire, first + fields.Count, capacity, NamedArgument(attribute, "MasterOnly", false), hook?.Parameters.Length));
        }
        return fields;
    }

    void WriteProperty(Field field)
    {
        var property = field.Property;
        var names = $"\"{type.Name}\", \"{field.Name}\"";
        WriteLine($"private {field.StorageType} {field.Value}{(field.Type.IsString ? " = \"\"" : "")};");
        OpenBlock($"{AccessModifier(property.DeclaredAccessibility)}partial {field.Type.Name} {field.Name}");
        OpenBlock("get");
        WriteLine($"ThrowIfUnbound({names});");
        WriteLine($"return {field.ToProperty(field.Value)}{(field.Type.IsReference && !field.Type.MayBeNull ? "!" : "")};");
        CloseBlock();
        if (property.SetMethod is { } setter)
        {
            OpenBlock((setter.DeclaredAccessibility == property.DeclaredAccessibility ? "" : AccessModifier(setter.DeclaredAccessibility)) + "set");
            WriteLine($"ThrowIfUnbound({names});");
            var behaviourId = field.Type.Read.StartsWith("ReadBehaviour") ? "value?.Object?.Id ?? 0" : "value?.Id ?? 0";
            // The value is truncated before the comparison, so setting the same overlong string
            // twice counts as no change. A null reference becomes id 0.
            WriteLine($"var next = {(field.Type.IsReference ? behaviourId : field.Type.IsString ? $"global::{NamespacePrefix}NetworkString.Truncate(value, {field.Capacity})" : "value")};");
            // The order matters in the emitted line: an equal value never reaches TryMarkDirty,
            // and if that refuses, the field keeps its old value.
            WriteLine($"if (!{EqualsExpression(field, "next", field.Value)} && TryMarkDirty({field.Number}, {names}))");
            WriteLine($"    {field.Value} = next;");
            CloseBlock();
        }
        CloseBlock();
        WriteLine();
    }

    void WriteChanges(List<Field> watched)
    {
        foreach (var field in watched)
            WriteLine($"private {field.StorageType} {field.LastNotified};");
        // Takes the current values as already notified, so only later changes raise callbacks.
        OpenBlock("protected override void ResetChangeTracking()");
        WriteLine("base.ResetChangeTracking();");
        foreach (var field in watched)
            WriteLine($"{field.LastNotified} = {field.Value};");
        CloseBlock();
        OpenBlock("protected override void RaiseChangeCallbacks()");
        WriteLine("base.RaiseChangeCallbacks();");
        foreach (var field in watched)
        {
            // Compares states, not single writes: 100, 80, 60 between two runs gives one callback
            // with 100 and 60, and a return to 100 gives none.
            OpenBlock($"if (!{EqualsExpression(field, field.LastNotified, field.Value)})");
            WriteLine($"var previous = {field.LastNotified};");
            // Stored before the callback runs, so a value that the callback itself sets still
            // differs at the next run and is reported then.
            WriteLine($"{field.LastNotified} = {field.Value};");
            WriteLine(field.HookParameters == 0 ? $"On{field.Name}Changed();" : $"On{field.Name}Changed({field.ToProperty("previous")}, {field.ToProperty(field.LastNotified)});");
            CloseBlock();
        }
        CloseBlock();
    }

    /// <summary>
    /// Unlike ==, the default comparer works for any storage type and treats NaN as equal to NaN,
    /// so an unchanged NaN isn't taken for a change.
    /// </summary>
    static string EqualsExpression(Field field, string a, string b) => $"global::System.Collections.Generic.EqualityComparer<{field.StorageType}>.Default.Equals({a}, {b})";
}
