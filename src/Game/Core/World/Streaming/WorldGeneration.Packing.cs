using System.Diagnostics;

namespace Tamberlyn.Game;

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

    [ModuleInitializer]
    internal static void ResetPackingOnWorldEnd() => WorldLifetime.Ended += static () => nextToPack = 0;

    /// <summary>Call on the main thread at the end of a pass, when no worker is writing to lit chunks.</summary>
    static void PackFarChunks(Vector3Int position)
    {
        var (chunks, radius) = (ChunkProvider.Chunks!, WorldConstants.RadiusDrawChunk + UnpackedMarginChunks);
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < MaxChunksScannedPerPass; i++)
        {
            nextToPack = (nextToPack + 1) % chunks.Length;
            if (chunks[nextToPack] is not { isFilledLightData: true, IsPacked: false, observersCount: 0 } chunk
                || ((ToChunkCoordinates(chunk.position) - position) with { Y = 0 }).LengthSquared <= radius * radius)
                continue;
            chunk.Pack();
            if (Stopwatch.GetElapsedTime(start) > packTimeout)
                return;
        }
    }
}
