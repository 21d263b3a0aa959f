namespace Tamberlyn.Game;

/// <summary>Rates the hardware from 0 (low) to 3 (ultra). The rating selects the default view distance.</summary>
public static class DeviceInfoManager
{
    public static bool isDebug = true;

    static readonly string[] names = ["Low", "Medium", "High", "Ultra"];
    static int? _cachedQualityLevel;

    /// <summary>The processor does the work of a GPU, so only low graphics run smoothly.</summary>
    public static bool DrawsInSoftware => !App.IsHeadless && !SystemInfo.HasGpu;

    public static int GetQualityLevel()
    {
        if (_cachedQualityLevel is { } cached)
            return cached;
        // Headless runs don't know the size, and draw nothing.
        var graphicsMemory = App.IsHeadless ? SystemInfo.MemoryMegabytes / 4 : SystemInfo.GpuMemoryMegabytes;
        var frequency = SystemInfo.ProcessorMegahertz > 0 ? SystemInfo.ProcessorMegahertz : int.MaxValue;
        Log.D(isDebug, $"systemMemorySize {SystemInfo.MemoryMegabytes}");
        Log.D(isDebug, $"graphicsMemorySize {graphicsMemory}");
        Log.D(isDebug, $"processorCount {SystemInfo.ProcessorCount}");
        Log.D(isDebug, $"processorFrequency {frequency}");
        var level = Classify(SystemInfo.MemoryMegabytes, graphicsMemory, SystemInfo.ProcessorCount, frequency);
        Log.D(isDebug, $"Quality Level {names[level]}");
        _cachedQualityLevel = level;
        return level;
    }

    /// <summary>Memory sizes are in megabytes, the CPU frequency in megahertz.</summary>
    public static bool IsUltraEndDevice(int memory, int graphicsMemory, int processors, int frequency) =>
        memory >= 12288 && graphicsMemory >= 4096 && processors >= 10 && frequency > 2499;

    public static bool IsHighRangeDevice(int memory, int graphicsMemory, int processors, int frequency) =>
        memory >= 8192 && graphicsMemory >= 2048 && processors >= 8 && frequency > 1999;

    public static bool IsMediumEndDevice(int memory, int graphicsMemory, int processors, int frequency) =>
        memory >= 4096 && graphicsMemory >= 1024 && processors >= 6 && frequency > 1499;

    internal static int Classify(int memory, int graphicsMemory, int processors, int frequency) =>
        IsUltraEndDevice(memory, graphicsMemory, processors, frequency) ? 3
        : IsHighRangeDevice(memory, graphicsMemory, processors, frequency) ? 2
        : IsMediumEndDevice(memory, graphicsMemory, processors, frequency) ? 1
        : 0;
}
