using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Clients tell the master which chunks they have generated, so that it can simulate what happens in them.</summary>
public sealed partial class NetworkManager
{
    /// <summary>Players take turns with this many chunks, so that one large request does not hold up the others.</summary>
    const int VirtualChunksPerTurn = 128;

    /// <summary>In blocks. What waits in land that isn't generated begins with it, so nobody may ask for it from afar.</summary>
    const float MaxRequestDistance = MaxChangeDistance + 16;

    /// <summary>In blocks. Farther than anybody sees, so what is farther lies behind a traveller.</summary>
    const float MaxPendingDistance = 320;

    /// <summary>Above the number of chunks within the largest view distance. Further requests of a player are dropped.</summary>
    const int MaxRequestedChunks = 32 * 1024;

    public static void SendVirtualChunkRequest(int[] chunkIndexes)
    {
        if (chunkIndexes.Length > 0 && CurrentRunner is { IsMaster: false, HasConnections: true } runner)
            runner.SendReliable(runner.MasterPlayer, GetStreamKey(VIRTUAL_CHUNK_REQUEST_STREAM_KEY), BinarySerializer.Serialize(chunkIndexes));
    }

    void ReceiveVirtualChunkRequest(PlayerRef sender, byte[] data)
    {
        if (!TryDeserialize<int[]>(data, out var ids))
            return;
        var requested = GetPeer(sender).RequestedChunks;
        foreach (var id in ids.Take(MaxRequestedChunks - requested.Count))
            requested.Enqueue(id);
    }

    void ForwardVirtualChunkRequests()
    {
        if (!WorldEntity.IsGameReady || WorldGeneration.VirtualQueueLength >= VirtualChunksPerTurn)
            return;
        foreach (var (player, peer) in peers)
        {
            var guest = PlayerEntity.GetPlayerByRef(player);
            for (var left = Math.Min(peer.RequestedChunks.Count, VirtualChunksPerTurn); left > 0; left--)
                if (ChunkProvider.SafeGetById(peer.RequestedChunks.Dequeue()) is not { } chunk)
                    continue;
                else if (guest?.CanReach(chunk.position, MaxRequestDistance) == true)
                    WorldGeneration.CreateVirtualChunk(chunk.id);
                else if (guest?.CanReach(chunk.position, MaxPendingDistance) != false)
                    peer.RequestedChunks.Enqueue(chunk.id);
        }
    }
}
