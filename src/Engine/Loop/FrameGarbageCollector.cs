using System.Diagnostics;

namespace Tamberlyn.Engine;

/// <summary>
/// Collects young garbage between two frames, before the runtime does so in the middle of one. Little has accumulated by then and the renderer's
/// threads are idle, so the pause is shorter. The two young generations are collected after successive frames, which halves the longest pause.
/// </summary>
static class FrameGarbageCollector
{
    /// <summary>Far below the amount at which the runtime collects by itself, which depends on the processor's cache.</summary>
    const long MaxGarbageBytes = 1_200_000;

    /// <summary>When much is allocated, as while a world loads, the runtime's own timing costs less.</summary>
    const double MinSecondsBetweenCollections = 1;

    static long collectedBytes, collectedTimestamp;
    static int collections;
    static bool isSecondDue;

    /// <summary>Called after each frame.</summary>
    public static void Update()
    {
        if (GC.CollectionCount(0) == collections)
        {
            if (!isSecondDue && (GC.GetTotalAllocatedBytes() - collectedBytes < MaxGarbageBytes || Stopwatch.GetElapsedTime(collectedTimestamp).TotalSeconds < MinSecondsBetweenCollections))
                return;
            // The young generations are collected at once all the same. Only when the old one is due, too, the game doesn't wait for that.
            GC.Collect(isSecondDue ? 1 : 0, GCCollectionMode.Forced, blocking: false);
            isSecondDue = !isSecondDue;
        }
        (collections, collectedBytes, collectedTimestamp) = (GC.CollectionCount(0), GC.GetTotalAllocatedBytes(), Stopwatch.GetTimestamp());
    }
}
