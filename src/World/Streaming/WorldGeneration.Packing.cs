using System.Diagnostics;

namespace Tamberlyn.World;

/// <summary>
/// Packs distant chunks. Chunks keep their cells until the world is unloaded, which would take a gigabyte in a large world.
/// The scan cycles through all chunks continuously, because any cell access unpacks a chunk again.
/// </summary>
public static partial class WorldGeneration
{
    /// <summary>Lighting and meshing read this many chunks beyond the draw radius. The distance is horizontal, because sunlight reads whole columns.</summary>
    const int UnpackedMarginChunks = 2;
    const int MaxChunksScannedPerPass = 4096;

    static readonly TimeSpan packTimeout = TimeSpan.FromMilliseconds(0.5);
    static int nextToPack;

    /// <summary>The center of the last streaming pass, in chunks; null on a host without a player.</summary>
    static Vector3Int? packingCenter;

    [ModuleInitializer]
    internal static void ResetPackingOnWorldEnd() => WorldLifetime.Ended += static () => (nextToPack, packingCenter) = (0, null);

    /// <summary>Call on the main thread while no streaming pass is running on workers.</summary>
    static void PackFarChunks()
    {
        // The workers of a virtual batch may be using any chunk.
        if (virtualBatch.Count > 0)
            return;
        var (chunks, radius) = (ChunkProvider.Chunks!, WorldConstants.RadiusDrawChunk + UnpackedMarginChunks);
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < MaxChunksScannedPerPass; i++)
        {
            nextToPack = (nextToPack + 1) % chunks.Length;
            if (chunks[nextToPack] is not { isFilledBlockData: true, IsPacked: false, observersCount: 0 } chunk
                || packingCenter is { } center && ((ToChunkCoordinates(chunk.position) - center) with { Y = 0 }).LengthSquared <= radius * radius)
                continue;
            chunk.Pack();
            if (Stopwatch.GetElapsedTime(start) > packTimeout)
                return;
        }
    }
}
