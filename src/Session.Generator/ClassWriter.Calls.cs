using Microsoft.CodeAnalysis;

namespace Tamberlyn.Session.Generator;

partial class ClassWriter
{
    /// <summary>The numeric value of To.Player.</summary>
    const int ToPlayer = 2;

    void WriteCalls()
    {
        var receivers = new List<Action>();
        foreach (var call in calls)
            WriteCall(call, receivers);
        Line("[global::System.Runtime.CompilerServices.ModuleInitializer]");
        Open("internal static void RegisterRemoteCalls()");
        foreach (var write in receivers)
            write();
        Close();
    }

    void WriteCall(IMethodSymbol call, List<Action> receivers)
    {
        if (!call.IsStatic && !WireType.Derives(type, "NetworkBehaviour"))
        {
            Fault(Faults.Base, call, call.Name);
            return;
        }
        var attribute = Attribute(call, "RemoteCallAttribute")!;
        var to = (int)attribute.ConstructorArguments[0].Value!;
        var payload = call.Parameters.ToList();
        if (call.IsStatic && !Take(call, payload, "Runner", out _) || !Take(call, payload, to == ToPlayer ? "PlayerRef" : "", out var player))
            return;
        var types = new List<WireType>();
        foreach (var parameter in payload)
        {
            if (WireType.Of(parameter.Type) is not { } wire)
            {
                Fault(Faults.Type, parameter, parameter.Name, parameter.Type.ToDisplayString());
                return;
            }
            types.Add(wire);
        }
        if (FindBody(call, payload) is not { } body)
            return;

        var signature = $"{type.Name}.{call.Name}({string.Join(", ", payload.Select(p => p.Type.ToDisplayString()))})";
        var id = Hash(type.ToDisplayString() + "." + signature);
        var wantsInfo = body.Parameters.Length > payload.Count;

        var modifiers = Access(call.DeclaredAccessibility) + (call.IsStatic ? "static " : "");
        Open($"{modifiers}partial void {call.Name}({string.Join(", ", call.Parameters.Select(p => $"{p.Type.ToDisplayString(WireType.Format)} {Escape(p)}"))})");
        var arguments = new List<string> { $"{id}u", $"\"{signature}\"", $"(global::{Space}To){to}", call.IsStatic ? Escape(call.Parameters[0]) : "this" };
        if (player is not null)
            arguments.Add(Escape(player));
        if (Argument(attribute, "ReceiversOnly", false))
            arguments.Add("receiversOnly: true");
        Line($"var __call = global::{Space}OutgoingCall.Begin({string.Join(", ", arguments)});");
        Open("if (__call.Payload is { } __payload)");
        foreach (var parameter in payload)
            Line($"__payload.Write({Escape(parameter)});");
        Line("__call.Send();");
        Close();
        Line("if (__call.RunsLocally)");
        Line($"    {body.Name}({string.Join(", ", payload.Select(Escape).Concat(wantsInfo ? ["__call.Info"] : []))});");
        Close();
        Line();

        var from = Argument(attribute, "From", 0);
        receivers.Add(() =>
        {
            Open($"global::{Space}RemoteCalls.Add({id}u, \"{signature}\", (global::{Space}From){from}, static (global::{Space}NetworkObject? target, ref global::{Space}WireReader reader, in global::{Space}CallInfo call) =>");
            for (var i = 0; i < types.Count; i++)
                Line($"var p{i} = reader.{types[i].Read};");
            Line("if (!reader.IsFullyRead)");
            Line("    return false;");
            // Drop the call if a non-nullable parameter refers to an object that has been despawned.
            for (var i = 0; i < types.Count; i++)
                if (types[i] is { IsReference: true, MayBeNull: false })
                {
                    Line($"if (p{i} is null)");
                    Line("    return true;");
                }
            if (!call.IsStatic)
            {
                Line($"if (target?.GetBehaviour<{type.ToDisplayString(WireType.Format)}>() is not {{ }} self)");
                Line("    return true;");
            }
            Line($"{(call.IsStatic ? "" : "self.")}{body.Name}({string.Join(", ", Enumerable.Range(0, types.Count).Select(i => $"p{i}").Concat(wantsInfo ? ["call"] : []))});");
            Line("return true;");
            Close("});");
        });
    }

    /// <summary>Removes the addressing parameter (the runner or the target player) from the serialized parameters.</summary>
    bool Take(IMethodSymbol call, List<IParameterSymbol> payload, string typeName, out IParameterSymbol? taken)
    {
        taken = typeName == "" ? null : payload.FirstOrDefault(p => p.Type.WithNullableAnnotation(NullableAnnotation.None).ToDisplayString() == Space + typeName);
        if (taken is null && typeName != "")
        {
            Fault(Faults.Target, call, call.Name, typeName);
            return false;
        }
        if (taken is not null)
            payload.Remove(taken);
        return true;
    }

    IMethodSymbol? FindBody(IMethodSymbol call, List<IParameterSymbol> payload)
    {
        foreach (var body in type.GetMembers("On" + call.Name).OfType<IMethodSymbol>())
        {
            var extra = body.Parameters.Length - payload.Count;
            if (extra is 0 or 1 && body.IsStatic == call.IsStatic
                && payload.Zip(body.Parameters, (a, b) => SymbolEqualityComparer.Default.Equals(a.Type, b.Type)).All(same => same)
                && (extra == 0 || body.Parameters[payload.Count].Type.ToDisplayString() == Space + "CallInfo"))
                return body;
        }
        var parameters = string.Join(", ", payload.Select(p => $"{p.Type.ToDisplayString()} {p.Name}"));
        Fault(Faults.NoBody, call, call.Name, $"{(call.IsStatic ? "static " : "")}void On{call.Name}({parameters}), optionally with a trailing CallInfo");
        return null;
    }

    static string Escape(IParameterSymbol parameter) => "@" + parameter.Name;

    /// <summary>FNV-1a, so that a signature has the same id in every build.</summary>
    static uint Hash(string signature)
    {
        var hash = 2166136261;
        foreach (var letter in signature)
            hash = (hash ^ letter) * 16777619;
        return hash;
    }
}
