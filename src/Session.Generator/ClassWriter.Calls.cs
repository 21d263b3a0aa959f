using Microsoft.CodeAnalysis;

namespace Tamberlyn.Session.Generator;

partial class ClassWriter
{
    // The numeric values of the enums To and From.
    const int ToPlayer = 2, ToStateAuthority = 3, ToInputAuthority = 4, ToNearby = 7;
    const int FromOwner = 1, FromStateAuthority = 2;

    const float DefaultRadius = 64;

    void WriteCalls()
    {
        var receivers = new List<Action>();
        foreach (var call in calls)
            WriteCall(call, receivers);
        WriteLine("[global::System.Runtime.CompilerServices.ModuleInitializer]");
        OpenBlock("internal static void RegisterRemoteCalls()");
        foreach (var write in receivers)
            write();
        CloseBlock();
    }

    void WriteCall(IMethodSymbol call, List<Action> receivers)
    {
        if (!call.IsStatic && !WireType.DerivesFrom(type, "NetworkBehaviour"))
        {
            ReportError(Diagnostics.NotANetworkBehaviour, call, call.Name);
            return;
        }
        var attribute = FindAttribute(call, "RemoteCallAttribute")!;
        var to = (int)attribute.ConstructorArguments[0].Value!;
        var from = NamedArgument(attribute, "From", 0);
        if (call.IsStatic && (to is ToStateAuthority or ToInputAuthority || from is FromOwner or FromStateAuthority))
        {
            ReportError(Diagnostics.NeedsObject, call, call.Name);
            return;
        }
        var origin = call.Parameters.FirstOrDefault(p => p.Type.ToDisplayString() == "System.Numerics.Vector3");
        if (call.IsStatic && to == ToNearby && origin is null)
        {
            ReportError(Diagnostics.MissingParameter, call, call.Name, "Vector3");
            return;
        }
        var payload = call.Parameters.ToList();
        if (call.IsStatic && !TryTakeParameter(call, payload, "Runner", out _) || !TryTakeParameter(call, payload, to == ToPlayer ? "PlayerRef" : "", out var player))
            return;
        var types = new List<WireType>();
        foreach (var parameter in payload)
        {
            if (WireType.Of(parameter.Type) is not { } wire)
            {
                ReportError(Diagnostics.UnsupportedType, parameter, parameter.Name, parameter.Type.ToDisplayString());
                return;
            }
            types.Add(wire);
        }
        if (FindHandler(call, payload) is not { } handler)
            return;

        var signature = $"{type.Name}.{call.Name}({string.Join(", ", payload.Select(p => p.Type.ToDisplayString()))})";
        var id = Hash(type.ToDisplayString() + "." + signature);
        var wantsInfo = handler.Parameters.Length > payload.Count;

        var modifiers = AccessModifier(call.DeclaredAccessibility) + (call.IsStatic ? "static " : "");
        OpenBlock($"{modifiers}partial void {call.Name}({string.Join(", ", call.Parameters.Select(p => $"{p.Type.ToDisplayString(WireType.Format)} {Escape(p)}"))})");
        var arguments = new List<string> { $"{id}u", $"\"{signature}\"", $"(global::{NamespacePrefix}To){to}", call.IsStatic ? Escape(call.Parameters[0]) : "this" };
        if (player is not null)
            arguments.Add(Escape(player));
        if (NamedArgument(attribute, "ReceiversOnly", false))
            arguments.Add("receiversOnly: true");
        if (to == ToNearby && call.IsStatic)
            arguments.Add($"origin: {Escape(origin!)}");
        if (to == ToNearby)
            arguments.Add(FormattableString.Invariant($"radius: {NamedArgument(attribute, "Radius", DefaultRadius)}f"));
        WriteLine($"var __call = global::{NamespacePrefix}OutgoingCall.Begin({string.Join(", ", arguments)});");
        OpenBlock("if (__call.Payload is { } __payload)");
        foreach (var parameter in payload)
            WriteLine($"__payload.Write({Escape(parameter)});");
        WriteLine("__call.Send();");
        CloseBlock();
        WriteLine("if (__call.RunsLocally)");
        WriteLine($"    {handler.Name}({string.Join(", ", payload.Select(Escape).Concat(wantsInfo ? ["__call.Info"] : []))});");
        CloseBlock();
        WriteLine();

        receivers.Add(() =>
        {
            OpenBlock($"global::{NamespacePrefix}RemoteCalls.Add({id}u, \"{signature}\", (global::{NamespacePrefix}To){to}, (global::{NamespacePrefix}From){from}, static (global::{NamespacePrefix}NetworkObject? target, ref global::{NamespacePrefix}WireReader reader, in global::{NamespacePrefix}CallInfo call) =>");
            for (var i = 0; i < types.Count; i++)
                WriteLine($"var p{i} = reader.{types[i].Read};");
            WriteLine("if (!reader.IsFullyRead)");
            WriteLine("    return false;");
            // Drop the call if a non-nullable parameter refers to an object that has been despawned.
            for (var i = 0; i < types.Count; i++)
                if (types[i] is { IsReference: true, MayBeNull: false })
                {
                    WriteLine($"if (p{i} is null)");
                    WriteLine("    return true;");
                }
            if (!call.IsStatic)
            {
                WriteLine($"if (target?.GetBehaviour<{type.ToDisplayString(WireType.Format)}>() is not {{ }} self)");
                WriteLine("    return true;");
            }
            WriteLine($"{(call.IsStatic ? "" : "self.")}{handler.Name}({string.Join(", ", Enumerable.Range(0, types.Count).Select(i => $"p{i}").Concat(wantsInfo ? ["call"] : []))});");
            WriteLine("return true;");
            CloseBlock("});");
        });
    }

    /// <summary>Removes the addressing parameter (the runner or the target player) from the serialized parameters.</summary>
    bool TryTakeParameter(IMethodSymbol call, List<IParameterSymbol> payload, string typeName, out IParameterSymbol? taken)
    {
        taken = typeName == "" ? null : payload.FirstOrDefault(p => p.Type.WithNullableAnnotation(NullableAnnotation.None).ToDisplayString() == NamespacePrefix + typeName);
        if (taken is null && typeName != "")
        {
            ReportError(Diagnostics.MissingParameter, call, call.Name, typeName);
            return false;
        }
        if (taken is not null)
            payload.Remove(taken);
        return true;
    }

    IMethodSymbol? FindHandler(IMethodSymbol call, List<IParameterSymbol> payload)
    {
        foreach (var handler in type.GetMembers("On" + call.Name).OfType<IMethodSymbol>())
        {
            var extra = handler.Parameters.Length - payload.Count;
            if (extra is 0 or 1 && handler.IsStatic == call.IsStatic
                && payload.Zip(handler.Parameters, (a, b) => SymbolEqualityComparer.Default.Equals(a.Type, b.Type)).All(same => same)
                && (extra == 0 || handler.Parameters[payload.Count].Type.ToDisplayString() == NamespacePrefix + "CallInfo"))
                return handler;
        }
        var parameters = string.Join(", ", payload.Select(p => $"{p.Type.ToDisplayString()} {p.Name}"));
        ReportError(Diagnostics.MissingHandler, call, call.Name, $"{(call.IsStatic ? "static " : "")}void On{call.Name}({parameters}), optionally with a trailing CallInfo");
        return null;
    }

    static string Escape(IParameterSymbol parameter) => "@" + parameter.Name;

    /// <summary>FNV-1a, so that a signature has the same id in every build.</summary>
    static uint Hash(string signature)
    {
        var hash = 2166136261;
        foreach (var character in signature)
            hash = (hash ^ character) * 16777619;
        return hash;
    }
}
