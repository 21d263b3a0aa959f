/*
 * Generates the code for remote calls declared as partial methods. ReadCall checks a declaration
 * and turns it into a Call, or reports an error and drops it. From each Call, WriteSender emits
 * the method body that serializes the arguments, and WriteReceiver emits the registration of a
 * function that reads them back and runs the On... handler. The two must agree on the id and on
 * the order and types of the payload, so both take them from the same Call.
 */
using Microsoft.CodeAnalysis;

namespace Tamberlyn.Session.Generator;

partial class ClassWriter
{
    // The numeric values of the enums To and From.
    const int ToPlayer = 2, ToStateAuthority = 3, ToInputAuthority = 4, ToNearby = 7;
    const int FromOwner = 1, FromStateAuthority = 2;

    const float DefaultRadius = 64;

    /// <summary>A remote call that has passed all checks.</summary>
    /// <param name="To">The value of the To enum.</param>
    /// <param name="Payload">The parameters to serialize, without the runner and the target player.</param>
    /// <param name="Types">The wire types of the payload.</param>
    /// <param name="Player">The target player's parameter, if the call has one.</param>
    /// <param name="Origin">The first position among the parameters.</param>
    sealed record Call(IMethodSymbol Method, AttributeData Attribute, int To, List<IParameterSymbol> Payload, List<WireType> Types, IMethodSymbol Handler,
        IParameterSymbol? Player, IParameterSymbol? Origin)
    {
        public bool IsStatic => Method.IsStatic;

        /// <summary>
        /// FindHandler accepts only a handler with the payload's parameters or with one more, a
        /// CallInfo, so a longer list means that it wants the info.
        /// </summary>
        public bool PassesInfo => Handler.Parameters.Length > Payload.Count;

        /// <summary>
        /// Holds the payload's types but not the parameter names or the runner and target player.
        /// Renaming a parameter therefore keeps the id, while changing a payload type, their order
        /// or the method's name gives a new one, which peers with the former build don't share.
        /// </summary>
        public string Signature => $"{Method.ContainingType.Name}.{Method.Name}({string.Join(", ", Payload.Select(p => p.Type.ToDisplayString()))})";

        /// <summary>Identifies the call on the wire.</summary>
        public uint Id => Hash(Method.ContainingType.ToDisplayString() + "." + Signature);
    }

    void WriteCalls()
    {
        // The list is built once because ReadCall reports errors as it runs; enumerating a lazy
        // query in both loops would report them twice.
        var validCalls = calls.Select(ReadCall).OfType<Call>().ToList();
        foreach (var call in validCalls)
            WriteSender(call);
        // The runtime runs a module initializer before other code of the module uses it, so
        // receivers are registered even if nothing has touched this class yet.
        WriteLine("[global::System.Runtime.CompilerServices.ModuleInitializer]");
        OpenBlock("internal static void RegisterRemoteCalls()");
        foreach (var call in validCalls)
            WriteReceiver(call);
        CloseBlock();
    }

    /// <summary>Checks the declaration. Reports an error and returns null if it is invalid.</summary>
    Call? ReadCall(IMethodSymbol method)
    {
        if (!method.IsStatic && !WireType.DerivesFrom(type, "NetworkBehaviour"))
        {
            ReportError(Diagnostics.NotANetworkBehaviour, method, method.Name);
            return null;
        }
        var attribute = FindAttribute(method, "RemoteCallAttribute")!;
        // Roslyn hands over an enum argument as its boxed underlying value, so this cast works
        // only while the enum is based on int.
        var to = (int)attribute.ConstructorArguments[0].Value!;
        // A static call has no network object, hence no state or input authority to address or to
        // check the sender against.
        if (method.IsStatic && (to is ToStateAuthority or ToInputAuthority || NamedArgument(attribute, "From", 0) is FromOwner or FromStateAuthority))
        {
            ReportError(Diagnostics.NeedsObject, method, method.Name);
            return null;
        }
        var origin = method.Parameters.FirstOrDefault(p => p.Type.ToDisplayString() is "System.Numerics.Vector3" or "Tamberlyn.Engine.Vector3Int");
        if (method.IsStatic && to == ToNearby && origin is null)
        {
            ReportError(Diagnostics.MissingParameter, method, method.Name, "Vector3 or Vector3Int, which its receivers must be near to");
            return null;
        }
        var payload = method.Parameters.ToList();
        // Both calls remove what they find from payload, so the loop below and FindHandler see
        // only what travels. A call without a target player passes an empty type name, which takes
        // nothing and succeeds.
        if (method.IsStatic && !TryTakeParameter(method, payload, "Runner", out _) || !TryTakeParameter(method, payload, to == ToPlayer ? "PlayerRef" : "", out var player))
            return null;
        var types = new List<WireType>();
        foreach (var parameter in payload)
        {
            if (WireType.Of(parameter.Type) is not { } wire)
            {
                ReportError(Diagnostics.UnsupportedType, parameter, parameter.Name, parameter.Type.ToDisplayString());
                return null;
            }
            types.Add(wire);
            if (!CheckRange(parameter))
                return null;
        }
        // FindHandler reports a missing handler itself, so null needs no further error here.
        return FindHandler(method, payload) is { } handler ? new Call(method, attribute, to, payload, types, handler, player, origin) : null;
    }

    /// <summary>Implements the partial method: it serializes the arguments, and calls the handler if this peer is a receiver too.</summary>
    void WriteSender(Call call)
    {
        var method = call.Method;
        var modifiers = AccessModifier(method.DeclaredAccessibility) + (call.IsStatic ? "static " : "");
        OpenBlock($"{modifiers}partial void {method.Name}({string.Join(", ", method.Parameters.Select(p => $"{p.Type.ToDisplayString(WireType.Format)} {Escape(p)}"))})");
        var arguments = new List<string> { $"{call.Id}u", $"\"{call.Signature}\"", $"(global::{NamespacePrefix}To){call.To}", call.IsStatic ? Escape(method.Parameters[0]) : "this" };
        if (call.Player is not null)
            arguments.Add(Escape(call.Player));
        if (NamedArgument(call.Attribute, "ReceiversOnly", false))
            arguments.Add("receiversOnly: true");
        if (call.To == ToNearby && call.IsStatic)
            arguments.Add($"origin: {Escape(call.Origin!)}");
        // The invariant culture matters because this text becomes C# source: a radius of 2.5 must
        // give "2.5f", where some cultures would write "2,5f".
        if (call.To == ToNearby)
            arguments.Add(FormattableString.Invariant($"radius: {NamedArgument(call.Attribute, "Radius", DefaultRadius)}f"));
        WriteLine($"var __call = global::{NamespacePrefix}OutgoingCall.Begin({string.Join(", ", arguments)});");
        // Sending and running locally are tested separately in the emitted code, so a peer can do
        // either, both or neither. Arguments are serialized only if there is a payload to fill.
        OpenBlock("if (__call.Payload is { } __payload)");
        foreach (var parameter in call.Payload)
            WriteLine($"__payload.Write({Escape(parameter)});");
        WriteLine("__call.Send();");
        CloseBlock();
        WriteLine("if (__call.RunsLocally)");
        WriteLine($"    {call.Handler.Name}({string.Join(", ", call.Payload.Select(Escape).Concat(call.PassesInfo ? ["__call.Info"] : []))});");
        CloseBlock();
        WriteLine();
    }

    /// <summary>Registers the function that deserializes a received call and passes it to the handler.</summary>
    void WriteReceiver(Call call)
    {
        var behaviour = call.IsStatic ? "null" : $"typeof({type.ToDisplayString(WireType.Format)})";
        // Nullable annotations are removed because C# rejects typeof on a nullable reference type
        // such as string?.
        var parameterTypes = string.Join(", ", call.Payload.Select(p => $"typeof({p.Type.WithNullableAnnotation(NullableAnnotation.None).ToDisplayString(WireType.Format)})"));
        WriteLine($"global::{NamespacePrefix}RemoteCalls.Add({call.Id}u, \"{call.Signature}\", {behaviour}, [{parameterTypes}],");
        OpenBlock($"    (global::{NamespacePrefix}To){call.To}, (global::{NamespacePrefix}From){NamedArgument(call.Attribute, "From", 0)}, (global::{NamespacePrefix}Rate){NamedArgument(call.Attribute, "Rate", 0)}, static (global::{NamespacePrefix}NetworkObject? target, ref global::{NamespacePrefix}WireReader reader, in global::{NamespacePrefix}CallInfo call) =>");
        // Reads the values into p0, p1 and so on, in the order in which the sender wrote them. The
        // checks emitted below come before the handler, so it never sees a partly read or
        // out-of-range call.
        for (var i = 0; i < call.Types.Count; i++)
            WriteLine($"var p{i} = reader.{call.Types[i].Read};");
        WriteLine("if (!reader.IsFullyRead)");
        WriteLine($"    return global::{NamespacePrefix}CallResult.Unreadable;");
        for (var i = 0; i < call.Payload.Count; i++)
            if (FormatRangeCheck(call.Payload[i], $"p{i}") is { } check)
            {
                WriteLine($"if (!{check})");
                WriteLine($"    return global::{NamespacePrefix}CallResult.OutOfRange;");
            }
        // Drop the call if a non-nullable parameter refers to an object that has been despawned.
        for (var i = 0; i < call.Types.Count; i++)
            if (call.Types[i] is { IsReference: true, MayBeNull: false })
            {
                WriteLine($"if (p{i} is null)");
                WriteLine($"    return global::{NamespacePrefix}CallResult.Done;");
            }
        if (!call.IsStatic)
        {
            // If the target or its behaviour isn't there, the call ends quietly as Done instead of
            // being reported as unreadable.
            WriteLine($"if (target?.GetBehaviour<{type.ToDisplayString(WireType.Format)}>() is not {{ }} self)");
            WriteLine($"    return global::{NamespacePrefix}CallResult.Done;");
        }
        WriteLine($"{(call.IsStatic ? "" : "self.")}{call.Handler.Name}({string.Join(", ", Enumerable.Range(0, call.Types.Count).Select(i => $"p{i}").Concat(call.PassesInfo ? ["call"] : []))});");
        WriteLine($"return global::{NamespacePrefix}CallResult.Done;");
        CloseBlock("});");
    }

    /// <summary>Removes the addressing parameter (the runner or the target player) from the serialized parameters.</summary>
    bool TryTakeParameter(IMethodSymbol call, List<IParameterSymbol> payload, string typeName, out IParameterSymbol? taken)
    {
        // Takes the first parameter of the type; a second PlayerRef stays in the payload and is
        // sent like other values.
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

    /// <summary>
    /// Looks for On plus the call's name among the members that this class declares itself, not
    /// inherited ones. For Hit(int damage) it accepts OnHit(int) or OnHit(int, CallInfo), static
    /// only if the call is. Parameter names aren't compared, and neither is the nullability of
    /// reference types.
    /// </summary>
    IMethodSymbol? FindHandler(IMethodSymbol call, List<IParameterSymbol> payload)
    {
        foreach (var handler in type.GetMembers("On" + call.Name).OfType<IMethodSymbol>())
        {
            // Checked before the Zip, which stops at the shorter list and would otherwise let a
            // handler with too few parameters pass.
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
        // Mixes in whole UTF-16 units, and the product wraps modulo 2^32. "a" alone gives
        // 3826002220. string.GetHashCode wouldn't do, as it differs between processes.
        foreach (var character in signature)
            hash = (hash ^ character) * 16777619;
        return hash;
    }
}
