using System.ComponentModel;

namespace Tamberlyn.Session;

/// <summary>Deserializes a received call, checks its arguments and invokes its handler.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public delegate CallResult RemoteCallHandler(NetworkObject? target, ref WireReader reader, in CallInfo info);

[EditorBrowsable(EditorBrowsableState.Never)]
public enum CallResult
{
    /// <summary>The handler ran, or the call is about an object that this peer no longer has.</summary>
    Done,

    /// <summary>The payload doesn't match the signature, or has a float that is not a number.</summary>
    Unreadable,

    OutOfRange,
}

/// <summary>Registry of all remote calls, keyed by a hash of class, name and signature. Generated code fills it when an assembly loads.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public static class RemoteCalls
{
    static readonly Dictionary<uint, RemoteCall> calls = [];

    public static void Add(uint id, string signature, Type? behaviour, Type[] parameters, To to, From from, Rate rate, RemoteCallHandler handler)
    {
        lock (calls)
        {
            if (!calls.TryAdd(id, new RemoteCall(id, signature, behaviour, parameters, to, from, rate, handler)))
                throw new InvalidOperationException($"Remote calls '{signature}' and '{calls[id].Signature}' have the same id; rename one");
        }
    }

    internal static IReadOnlyCollection<RemoteCall> All => calls.Values;

    /// <summary>A hash of all registered calls, used to reject peers that run an incompatible build.</summary>
    internal static uint Fingerprint
    {
        get
        {
            lock (calls)
                return calls.Keys.Aggregate(0u, static (sum, id) => sum + id * 2654435761);
        }
    }

    internal static RemoteCall? Find(uint id)
    {
        lock (calls)
            return calls.GetValueOrDefault(id);
    }
}

/// <param name="Behaviour">The class whose object the call addresses; null for a static call.</param>
/// <param name="Parameters">The types of the serialized parameters.</param>
sealed record RemoteCall(uint Id, string Signature, Type? Behaviour, Type[] Parameters, To To, From From, Rate Rate, RemoteCallHandler Handler);
