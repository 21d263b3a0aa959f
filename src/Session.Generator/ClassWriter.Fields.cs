using Microsoft.CodeAnalysis;

namespace Tamberlyn.Session.Generator;

partial class ClassWriter
{
    const int MostFields = 64;

    /// <summary>One networked property: its number counts on from those of the base classes.</summary>
    sealed record Field(IPropertySymbol Property, WireType Type, int Number, int Capacity, bool MasterWrites, int? HookParameters)
    {
        public string Name => Property.Name;

        /// <summary>The value as it is kept.</summary>
        public string Value => $"__{Name}";

        /// <summary>The value that the change callback saw last.</summary>
        public string Shown => $"__{Name}Shown";

        public string KeptType => Type.IsReference ? "uint" : Type.Name;

        public string FromWire => Type.IsReference ? "reader.Read<uint>()" : Type.IsText ? $"global::{Space}NetworkText.Cut(reader.ReadText(), {Capacity})" : $"reader.{Type.Read}";

        /// <summary>What the property shows for a kept value.</summary>
        public string ToProperty(string kept)
        {
            if (!Type.IsReference)
                return kept;
            var target = $"Runner?.Find({kept})";
            return Type.Read.StartsWith("ReadBehaviour") ? $"{target}?.Behaviour<{Type.Name.TrimEnd('?')}>()" : target;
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
            fields.Add(new Field(property, wire, first + fields.Count, Argument(attribute, "Capacity", 32), Argument(attribute, "MasterWrites", false), hook?.Parameters.Length));
        }
        var count = first + fields.Count;
        if (count > MostFields)
            Fault(Faults.TooMany, type, type.Name, count);

        foreach (var field in fields)
            WriteProperty(field);
        Line($"protected override int FieldCount => {count};");
        var master = fields.Where(f => f.MasterWrites).Aggregate(0ul, (mask, f) => mask | 1ul << f.Number);
        if (master != 0)
            Line($"protected override ulong MasterFields => base.MasterFields | {master}ul;");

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
        Line($"CheckBound({names});");
        Line($"return {field.ToProperty(field.Value)}{(field.Type.IsReference && !field.Type.MayBeNull ? "!" : "")};");
        Close();
        if (property.SetMethod is { } setter)
        {
            Open((setter.DeclaredAccessibility == property.DeclaredAccessibility ? "" : Access(setter.DeclaredAccessibility)) + "set");
            Line($"CheckBound({names});");
            var behaviourId = field.Type.Read.StartsWith("ReadBehaviour") ? "value?.Object?.Id ?? 0" : "value?.Id ?? 0";
            Line($"var next = {(field.Type.IsReference ? behaviourId : field.Type.IsText ? $"global::{Space}NetworkText.Cut(value, {field.Capacity})" : "value")};");
            Line($"if (!{Same(field, "next", field.Value)} && BeginWrite({field.Number}, {names}))");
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
        Open("protected override void StartChanges()");
        Line("base.StartChanges();");
        foreach (var field in watched)
            Line($"{field.Shown} = {field.Value};");
        Close();
        Open("protected override void RaiseChanges()");
        Line("base.RaiseChanges();");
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
