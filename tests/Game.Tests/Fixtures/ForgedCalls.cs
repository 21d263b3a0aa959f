using System.Reflection;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests;

/// <summary>Sends remote calls as a modified client could. It writes the messages itself, because the method of a call would check its caller and also run it here.</summary>
static class ForgedCalls
{
    static readonly string[] farewells = ["RPC_Disconnect", "RPC_KickClient", "RPC_RecievePlayerSaveOriginalRequest", "RPC_RecievePlayerSaveExitOriginalRequest"];

    /// <summary>Those of the game; a generated name without parameters belongs to a test.</summary>
    public static IEnumerable<RemoteCall> All => RemoteCalls.All.Where(static call => call.Signature.Contains('('));

    /// <summary>Whether the call ends its receiver's session.</summary>
    public static bool IsFarewell(RemoteCall call) => farewells.Any(call.Signature.Contains);

    /// <param name="runner">The sender.</param>
    /// <param name="call">Its declaration.</param>
    /// <param name="target">The id of the object that it addresses; 0 for a static call.</param>
    /// <param name="receiver">Who gets it, unless it goes to several.</param>
    /// <param name="arguments">A value for each parameter. Any networked object stands for one of its behaviours.</param>
    public static void Send(Runner runner, RemoteCall call, uint target, PlayerRef receiver, IReadOnlyList<object?> arguments)
    {
        var writer = runner.BeginCall(null, call.To, call.To.IsBroadcast() ? default : receiver);
        if (call.To is To.Nearby)
        {
            writer.Write(PlayerEntity.Instance?.Transform.Position ?? default);
            writer.Write(1000f);
        }
        writer.Write(call.Id);
        writer.Write(target);
        for (var i = 0; i < arguments.Count; i++)
            Write(writer, call.Parameters[i], arguments[i]);
        runner.EndCall(writer);
    }

    /// <summary>The networked objects of this peer that have the call.</summary>
    public static IEnumerable<NetworkObject> FindTargets(Runner runner, Type behaviour) =>
        SceneObject.FindAll<NetworkObject>().Where(target => target.Runner == runner && target.Behaviours.Any(behaviour.IsInstanceOfType));

    public static bool IsReference(Type type) => type == typeof(NetworkObject) || type.IsAssignableTo(typeof(NetworkBehaviour));

    /// <summary>A struct whose fields the function creates.</summary>
    public static object CreateStruct(Type type, Func<Type, object?> create)
    {
        var constructor = type.GetConstructors().Where(static candidate => candidate.GetParameters().All(static parameter => parameter.ParameterType.IsValueType))
            .MaxBy(static candidate => candidate.GetParameters().Length)!;
        return constructor.Invoke([.. constructor.GetParameters().Select(field => create(field.ParameterType))]);
    }

    static void Write(WireWriter writer, Type type, object? value)
    {
        if (type == typeof(string))
            writer.Write((string?)value);
        else if (IsReference(type))
            writer.Write((NetworkObject?)value);
        else if (type.GetElementType() is { } item)
            Invoke(nameof(WriteArray), item, writer, value);
        else
            Invoke(nameof(WriteValue), type, writer, value);
    }

    static void Invoke(string method, Type type, params object?[] arguments) =>
        typeof(ForgedCalls).GetMethod(method, BindingFlags.Static | BindingFlags.NonPublic)!.MakeGenericMethod(type).Invoke(null, arguments);

    static void WriteValue<T>(WireWriter writer, T value) where T : unmanaged => writer.Write(value);

    static void WriteArray<T>(WireWriter writer, T[] values) where T : unmanaged => writer.Write(values);
}
