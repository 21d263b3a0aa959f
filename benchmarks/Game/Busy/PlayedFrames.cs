namespace Tamberlyn.Game.Benchmarks;

/// <summary>The processor time, allocations and garbage collection pauses of a series of frames.</summary>
sealed class PlayedFrames
{
    readonly int firstCollection = GC.CollectionCount(0);
    readonly long firstIndex = GC.GetGCMemoryInfo(GCKind.Any).Index;
    readonly long firstByte = GC.GetTotalAllocatedBytes();
    readonly TimeSpan firstTime = Environment.CpuUsage.TotalTime;
    int lastCollection = GC.CollectionCount(0);

    /// <summary>Processor time of the main thread, in milliseconds.</summary>
    public List<double> Times { get; } = [];

    /// <summary>Allocated on the main thread.</summary>
    public long Bytes { get; private set; }

    /// <summary>In milliseconds.</summary>
    public double LongestPause { get; private set; }

    GCMemoryInfo? longestPauseInfo;

    public void Add(double milliseconds, long bytes)
    {
        Times.Add(milliseconds);
        Bytes += bytes;
        if (GC.CollectionCount(0) == lastCollection)
            return;
        lastCollection = GC.CollectionCount(0);
        foreach (var kind in (ReadOnlySpan<GCKind>)[GCKind.Ephemeral, GCKind.Background, GCKind.FullBlocking])
            if (GC.GetGCMemoryInfo(kind) is var info && info.Index > firstIndex)
                foreach (var pause in info.PauseDurations)
                    if (pause.TotalMilliseconds > LongestPause)
                        (LongestPause, longestPauseInfo) = (pause.TotalMilliseconds, info);
    }

    /// <summary>All threads' work until now. Allocations on any of them cause garbage collections.</summary>
    public string DescribeAllThreads() =>
        $"{(Environment.CpuUsage.TotalTime - firstTime).TotalMilliseconds / Times.Count:0.0} ms of all cores and {(GC.GetTotalAllocatedBytes() - firstByte) / Times.Count} bytes on all threads per frame";

    public string DescribeCollections() => $"{lastCollection - firstCollection} garbage collections" + (longestPauseInfo is { } info
        ? $", the longest pause {LongestPause:0.0} ms for generation {info.Generation}, with {info.PromotedBytes / 1e6:0.0} MB promoted in a heap of {info.HeapSizeBytes / 1e6:0} MB"
        : "");
}
