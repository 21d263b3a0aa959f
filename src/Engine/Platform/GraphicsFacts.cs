using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>Queries the GPU's name and memory size for <see cref="SystemInfo"/>. Memory queries are vendor-specific, so several are tried.</summary>
static unsafe class GraphicsFacts
{
    const uint RendererName = 0x1F01, DedicatedKilobytes = 0x9048, FreeKilobytes = 0x87FC;

    public static void Read(IWindow window)
    {
        var getString = (delegate* unmanaged<uint, nint>)window.FindGraphicsCall("glGetString");
        var getIntegers = (delegate* unmanaged<uint, int*, void>)window.FindGraphicsCall("glGetIntegerv");
        var getError = (delegate* unmanaged<uint>)window.FindGraphicsCall("glGetError");
        if (getString is null || getIntegers is null || getError is null)
            return;
        SystemInfo.GraphicsDevice = Marshal.PtrToStringUTF8(getString(RendererName)) ?? "";
        var memory = stackalloc int[4];
        getIntegers(DedicatedKilobytes, memory);
        if (memory[0] == 0)
            getIntegers(FreeKilobytes, memory);
        // An unsupported query sets a GL error. Clear it so that it isn't blamed on a later call.
        while (getError() != 0)
        {
        }
        SystemInfo.GraphicsMemory = memory[0] > 0 ? memory[0] / 1024 : GuessShared(SystemInfo.GraphicsDevice);
    }

    /// <summary>Assumes that an integrated GPU can use half of the system memory. Software renderers count as having none.</summary>
    static int GuessShared(string device) =>
        device.Contains("llvmpipe", StringComparison.Ordinal) || device.Contains("softpipe", StringComparison.Ordinal) || device.Contains("SwiftShader", StringComparison.Ordinal)
            ? 0 : SystemInfo.Memory / 2;
}
