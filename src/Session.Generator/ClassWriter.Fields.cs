using Microsoft.CodeAnalysis;

namespace Tamberlyn.Session.Generator;

partial class ClassWriter
{
    const int MostFields = 64;

    /// <summary>One networked property. Field numbers continue from those of the base classes.</summary>
    sealed record Field(IPropertySymbol Property, WireType Type, int Number, int Capacity, bool MasterWrites, int? HookParameters)
    {
        public string Name => Property.Name;

        /// <summary>Name of the backing field.</summary>
        public string Value => $"__{Name}";

        /// <summary>Name of the field that holds the value last passed to the change callback.</summary>
        public string Shown => $"__{Name}LastNotified";

        public string KeptType => Type.IsReference ? "uint" : Type.Name;

        public string FromWire => Type.IsReference ? "reader.Read<uint>()" : Type.IsText ? $"global::{Space}NetworkString.Truncate(reader.ReadString(), {Capacity})" : $"reader.{Type.Read}";

        /// <summary>The expression that converts a stored value to the property's type, resolving object ids.</summary>
        public string ToProperty(string kept)
        {
            if (!Type.IsReference)
                return kept;
            var target = $"Runner?.Find({kept})";
            return Type.Read.StartsWith("ReadBehaviour") ? $"{target}?.GetBehaviour<{Type.Name.TrimEnd('?')}>()" : target;
        }
    }

    void WriteFields()
    {
        if (!WireType.Derives(type, "NetworkBehaviour"))
        {
            Fault(Faults.Base, properties[0], properties[0].Name);
            return;
        }
        var first = 0;
        for (var parent = type.BaseType; parent is not null; parent = parent.BaseType)
            first += Networked(parent.OriginalDefinition).Count();
        var fields = new List<Field>();
        foreach (var property in properties)
        {
            if (WireType.Of(property.Type) is not { } wire || property.Type is IArrayTypeSymbol)
            {
                Fault(Faults.Type, property, property.Name, property.Type.ToDisplayString());
                continue;
            }
            var attribute = Attribute(property, "NetworkedAttribute")!;
            var hook = type.GetMembers($"On{property.Name}Changed").OfType<IMethodSymbol>().FirstOrDefault();
            fields.Add(new Field(property, wire, first + fields.Count, Argument(attribute, "Capacity", 32), Argument(attribute, "MasterCanWrite", false), hook?.Parameters.Length));
        }
        var count = first + fields.Count;
        if (count > MostFields)
            Fault(Faults.TooMany, type, type.Name, count);

        foreach (var field in fields)
            WriteProperty(field);
        Line($"protected override int FieldCount => {count};");
        var master = fields.Where(f => f.MasterWrites).Aggregate(0ul, (mask, f) => mask | 1ul << f.Number);
        if (master != 0)
            Line($"protected override ulong MasterWritableFields => base.MasterWritableFields | {master}ul;");

        Open($"protected override void WriteField(int field, global::{Space}WireWriter writer)");
        Open("switch (field)");
        foreach (var field in fields)
            Line($"case {field.Number}: writer.Write({field.Value}); break;");
        Line("default: base.WriteField(field, writer); break;");
        Close();
        Close();

        Open($"protected override void ReadField(int field, ref global::{Space}WireReader reader)");
        Open("switch (field)");
        foreach (var field in fields)
            Line($"case {field.Number}: {field.Value} = {field.FromWire}; break;");
        Line("default: base.ReadField(field, ref reader); break;");
        Close();
        Close();

        var watched = fields.Where(f => f.HookParameters is not null).ToList();
        if (watched.Count > 0)
            WriteChanges(watched);
    }

    void WriteProperty(Field field)
    {
        var property = field.Property;
        var names = $"\"{type.Name}\", \"{field.Name}\"";
        Line($"private {field.KeptType} {field.Value}{(field.Type.IsText ? " = \"\"" : "")};");
        Open($"{Access(property.DeclaredAccessibility)}partial {field.Type.Name} {field.Name}");
        Open("get");
        Line($"ThrowIfUnbound({names});");
        Line($"return {field.ToProperty(field.Value)}{(field.Type.IsReference && !field.Type.MayBeNull ? "!" : "")};");
        Close();
        if (property.SetMethod is { } setter)
        {
            Open((setter.DeclaredAccessibility == property.DeclaredAccessibility ? "" : Access(setter.DeclaredAccessibility)) + "set");
            Line($"ThrowIfUnbound({names});");
            var behaviourId = field.Type.Read.StartsWith("ReadBehaviour") ? "value?.Object?.Id ?? 0" : "value?.Id ?? 0";
            Line($"var next = {(field.Type.IsReference ? behaviourId : field.Type.IsText ? $"global::{Space}NetworkString.Truncate(value, {field.Capacity})" : "value")};");
            Line($"if (!{Same(field, "next", field.Value)} && TryMarkDirty({field.Number}, {names}))");
            Line($"    {field.Value} = next;");
            Close();
        }
        Close();
        Line();
    }

    void WriteChanges(List<Field> watched)
    {
        foreach (var field in watched)
            Line($"private {field.KeptType} {field.Shown};");
        Open("protected override void ResetChangeTracking()");
        Line("base.ResetChangeTracking();");
        foreach (var field in watched)
            Line($"{field.Shown} = {field.Value};");
        Close();
        Open("protected override void RaiseChangeCallbacks()");
        Line("base.RaiseChangeCallbacks();");
        foreach (var field in watched)
        {
            Open($"if (!{Same(field, field.Shown, field.Value)})");
            Line($"var previous = {field.Shown};");
            Line($"{field.Shown} = {field.Value};");
            Line(field.HookParameters == 0 ? $"On{field.Name}Changed();" : $"On{field.Name}Changed({field.ToProperty("previous")}, {field.ToProperty(field.Shown)});");
            Close();
        }
        Close();
    }

    static string Same(Field field, string a, string b) => $"global::System.Collections.Generic.EqualityComparer<{field.KeptType}>.Default.Equals({a}, {b})";
}
