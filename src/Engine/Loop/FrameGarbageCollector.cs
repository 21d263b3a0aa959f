using System.Diagnostics;

namespace Tamberlyn.Engine;

/// <summary>
/// Collects young garbage between two frames, before the runtime does so in the middle of one. Little has accumulated by then and the renderer's
/// threads are idle, so the pause is shorter.
/// </summary>
static class FrameGarbageCollector
{
    /// <summary>Below the smallest amount at which the runtime collects by itself, which depends on the processor's cache.</summary>
    const long MaxGarbageBytes = 2_500_000;

    /// <summary>When much is allocated, as while a world loads, the runtime's own timing costs less.</summary>
    const double MinSecondsBetweenCollections = 1;

    static long collectedBytes, collectedTimestamp;
    static int collections;

    /// <summary>Called after each frame.</summary>
    public static void Update()
    {
        if (GC.CollectionCount(0) == collections)
        {
            if (GC.GetTotalAllocatedBytes() - collectedBytes < MaxGarbageBytes || Stopwatch.GetElapsedTime(collectedTimestamp).TotalSeconds < MinSecondsBetweenCollections)
                return;
            GC.Collect(generation: 1, GCCollectionMode.Forced, blocking: true);
        }
        (collections, collectedBytes, collectedTimestamp) = (GC.CollectionCount(0), GC.GetTotalAllocatedBytes(), Stopwatch.GetTimestamp());
    }
}
