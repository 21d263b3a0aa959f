using System.Diagnostics;

namespace Tamberlyn.Engine;

/// <summary>What the process holds at one moment. Comparing two moments in the same scene shows a leak.</summary>
/// <param name="Threads">Without those of the thread pool, which grows and shrinks by itself.</param>
/// <param name="GpuObjects">Textures, buffers and the like that the driver holds, without the textures of loaded assets, which stay cached.</param>
/// <param name="Voices">Sounds that are playing.</param>
/// <param name="Megabytes">Managed memory that is reachable.</param>
/// <param name="ProcessMegabytes">All memory of the process, including the driver's and what the garbage collector keeps in reserve.</param>
public readonly record struct ResourceUsage(int Threads, int GpuObjects, int Voices, double Megabytes, double ProcessMegabytes)
{
    const double Megabyte = 1 << 20;

    /// <summary>Collects garbage first. Objects whose finalizer releases something on the main thread need a frame and a second call.</summary>
    public static ResourceUsage Measure()
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        using var process = Process.GetCurrentProcess();
        var cachedTextures = Assets.GetLoaded<Texture>().Count(static texture => texture.GpuData is not null);
        return new(process.Threads.Count - ThreadPool.ThreadCount, Renderer.CountObjects() - cachedTextures, Sound.Device.CountVoices(),
            GC.GetTotalMemory(forceFullCollection: true) / Megabyte, process.WorkingSet64 / Megabyte);
    }
}
