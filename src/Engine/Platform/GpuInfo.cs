using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>Queries the GPU's name and memory size for <see cref="SystemInfo"/>. Memory queries are vendor-specific, so several are tried.</summary>
static unsafe class GpuInfo
{
    const uint RendererName = 0x1F01, DedicatedKilobytes = 0x9048, FreeKilobytes = 0x87FC;

    static readonly string[] softwareRenderers = ["llvmpipe", "softpipe", "SwiftShader", "Microsoft Basic Render"];

    public static void Read(IWindow window)
    {
        var getString = (delegate* unmanaged<uint, nint>)window.GetGlProcAddress("glGetString");
        var getIntegers = (delegate* unmanaged<uint, int*, void>)window.GetGlProcAddress("glGetIntegerv");
        var getError = (delegate* unmanaged<uint>)window.GetGlProcAddress("glGetError");
        if (getString is null || getIntegers is null || getError is null)
            return;
        SystemInfo.GpuName = Marshal.PtrToStringUTF8(getString(RendererName)) ?? "";
        var memory = stackalloc int[4];
        getIntegers(DedicatedKilobytes, memory);
        if (memory[0] == 0)
            getIntegers(FreeKilobytes, memory);
        // An unsupported query sets a GL error. Clear it so that it isn't blamed on a later call.
        while (getError() != 0)
        {
        }
        SystemInfo.GpuMemoryMegabytes = memory[0] > 0 ? memory[0] / 1024 : EstimateSharedMemory(SystemInfo.GpuName);
    }

    /// <summary>Assumes that an integrated GPU can use half of the system memory. Software renderers count as having none.</summary>
    static int EstimateSharedMemory(string device) =>
        softwareRenderers.Any(name => device.Contains(name, StringComparison.Ordinal)) ? 0 : SystemInfo.MemoryMegabytes / 2;
}
