using System.Runtime.InteropServices;

namespace Tamberlyn.Engine;

/// <summary>Asks the graphics driver what it runs on. Makers tell their memory in different ways, so several are tried.</summary>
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
        // A driver that doesn't know the question leaves an error behind, which is no fault of the next call.
        while (getError() != 0)
        {
        }
        SystemInfo.GraphicsMemory = memory[0] > 0 ? memory[0] / 1024 : GuessShared(SystemInfo.GraphicsDevice);
    }

    /// <summary>Graphics built into the processor may take half of the main memory. Drawing without a card counts as none.</summary>
    static int GuessShared(string device) =>
        device.Contains("llvmpipe", StringComparison.Ordinal) || device.Contains("softpipe", StringComparison.Ordinal) || device.Contains("SwiftShader", StringComparison.Ordinal)
            ? 0 : SystemInfo.Memory / 2;
}
