using System.Diagnostics;

namespace Tamberlyn.Game;

/// <summary>
/// Chunks keep their cells until the world is left, and those of a large world take a gigabyte. So the ones that lie far behind are packed.
/// The search goes round and round, since any look at a cell unpacks its chunk again.
/// </summary>
public static partial class WorldGeneration
{
    /// <summary>Light and meshes look so many chunks beyond those that are drawn, and the sun through whole columns.</summary>
    const int UnpackedRim = 2;
    const int ChunksLookedAtPerPass = 4096;

    static readonly TimeSpan packTimeout = TimeSpan.FromMilliseconds(0.5);
    static int nextToPack;

    /// <summary>On the main thread at the end of a pass: only then no worker writes into chunks that have light.</summary>
    static void PackFarChunks(Vector3Int position)
    {
        var (chunks, reach) = (ChunkProvider.Chunks!, WorldConstants.RadiusDrawChunk + UnpackedRim);
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < ChunksLookedAtPerPass; i++)
        {
            nextToPack = (nextToPack + 1) % chunks.Length;
            if (chunks[nextToPack] is not { isFilledLightData: true, IsPacked: false, observersCount: 0 } chunk
                || ((Div16(chunk.position) - position) with { Y = 0 }).LengthSquared <= reach * reach)
                continue;
            chunk.Pack();
            if (Stopwatch.GetElapsedTime(start) > packTimeout)
                return;
        }
    }
}
