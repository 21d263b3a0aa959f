/*
 * Registers a driver callback that logs errors, up to a limit, when the context is 4.3 or newer.
 */
using System.Diagnostics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>Logs the driver's OpenGL error messages in debug builds.</summary>
static class GlErrors
{
    const int MaxReports = 20;
    /// <summary>
    /// Held in a field because the driver keeps only a native pointer, which would not stop the
    /// delegate from being collected.
    /// </summary>
    static readonly DebugProc callback = Report;
    static int reportCount;

    [Conditional("DEBUG")]
    public static void EnableLogging(GL gl, int version)
    {
        if (version < 43)
            return;
        gl.Enable(EnableCap.DebugOutput);
        // Runs the callback inside the offending call, so a stack trace leads to it.
        gl.Enable(EnableCap.DebugOutputSynchronous);
        gl.DebugMessageCallback(callback, in nint.Zero);
    }

    static void Report(GLEnum source, GLEnum type, int id, GLEnum severity, int length, nint message, nint user)
    {
        // GlProgram already logs compile errors, with the shader's name.
        if (type == GLEnum.DebugTypeError && source != GLEnum.DebugSourceShaderCompiler && ++reportCount <= MaxReports)
            Log.Error($"OpenGL: {Marshal.PtrToStringUTF8(message, length)}");
    }
}
