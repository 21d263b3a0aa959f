using System.ComponentModel;

namespace Tamberlyn.Session;

/// <summary>Runs the body of a call that arrived. False when its payload doesn't fit the signature.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public delegate bool CallReceiver(NetworkObject? target, ref WireReader reader, in CallInfo info);

/// <summary>All remote calls of the program by class, name and signature. Filled by generated code when an assembly loads.</summary>
[EditorBrowsable(EditorBrowsableState.Never)]
public static class RemoteCalls
{
    static readonly Dictionary<uint, RemoteCall> calls = [];

    public static void Add(uint id, string signature, From from, CallReceiver receive)
    {
        lock (calls)
        {
            if (!calls.TryAdd(id, new RemoteCall(signature, from, receive)))
                throw new InvalidOperationException($"Remote calls '{signature}' and '{calls[id].Signature}' share a number; rename one");
        }
    }

    internal static IReadOnlyCollection<uint> Ids => calls.Keys;

    /// <summary>Equal on peers whose remote calls are the same.</summary>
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

sealed record RemoteCall(string Signature, From From, CallReceiver Receive);
