using System.ComponentModel;

namespace Tamberlyn.Session;

/// <summary>Deserializes a received call and invokes its handler. Returns false if the payload doesn't match the signature.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public delegate bool RemoteCallHandler(NetworkObject? target, ref WireReader reader, in CallInfo info);

/// <summary>Registry of all remote calls, keyed by a hash of class, name and signature. Generated code fills it when an assembly loads.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public static class RemoteCalls
{
    static readonly Dictionary<uint, RemoteCall> calls = [];

    public static void Add(uint id, string signature, To to, From from, RemoteCallHandler handler)
    {
        lock (calls)
        {
            if (!calls.TryAdd(id, new RemoteCall(signature, to, from, handler)))
                throw new InvalidOperationException($"Remote calls '{signature}' and '{calls[id].Signature}' have the same id; rename one");
        }
    }

    internal static IReadOnlyCollection<uint> Ids => calls.Keys;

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

sealed record RemoteCall(string Signature, To To, From From, RemoteCallHandler Handler);
