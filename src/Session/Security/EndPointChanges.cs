using System.Collections.Concurrent;
using System.Net;

namespace Tamberlyn.Session;

/// <summary>The peers whose address or port has changed since they connected, for example from a mobile network to Wi-Fi. Thread-safe.</summary>
sealed class EndPointChanges
{
    readonly ConcurrentDictionary<(IPAddress, int), IPEndPoint> currentByFirst = [];
    readonly ConcurrentDictionary<(IPAddress, int), IPEndPoint> firstByCurrent = [];

    /// <summary>Where to send what is meant for the peer that connected from this endpoint.</summary>
    public IPEndPoint GetCurrent(IPEndPoint first) => !currentByFirst.IsEmpty && currentByFirst.TryGetValue(EncryptionLayer.Key(first), out var current) ? current : first;

    /// <summary>The endpoint from which the peer connected that is now at this one.</summary>
    public IPEndPoint GetFirst(IPEndPoint current) => !firstByCurrent.IsEmpty && firstByCurrent.TryGetValue(EncryptionLayer.Key(current), out var first) ? first : current;

    public void Set(IPEndPoint first, IPEndPoint current)
    {
        if (EncryptionLayer.Key(GetCurrent(first)) == EncryptionLayer.Key(current))
            return;
        Forget(first);
        if (EncryptionLayer.Key(first) == EncryptionLayer.Key(current))
            return;
        firstByCurrent[EncryptionLayer.Key(current)] = first;
        currentByFirst[EncryptionLayer.Key(first)] = current;
    }

    public void Forget(IPEndPoint first)
    {
        if (currentByFirst.TryRemove(EncryptionLayer.Key(first), out var current))
            firstByCurrent.TryRemove(EncryptionLayer.Key(current), out _);
    }
}
