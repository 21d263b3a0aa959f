/*
 * GetProcAddress stands in for the driver's function loader and hands out pointers to the stubs
 * below. Functions whose answers the engine may check get a stub with a plausible result: the
 * version, the compile and link states, and the names of new shaders and programs. All other names
 * lead to ReturnZero.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tamberlyn.Benchmarks;

/// <summary>An OpenGL 4.5 driver that does nothing, so that only the engine's own work is measured.</summary>
static unsafe class SilentDriver
{
    const int MajorVersion = 0x821B, MinorVersion = 0x821C, CompileStatus = 0x8B81, LinkStatus = 0x8B82;
    /// <summary>
    /// Native memory isn't moved by the garbage collector, and it is never freed, so the pointer
    /// stays valid for the whole process.
    /// </summary>
    static readonly byte* emptyString = (byte*)NativeMemory.AllocZeroed(16);

    // With cdecl the caller cleans up the arguments, so a parameterless stub can replace any function.
    public static nint GetProcAddress(string name) => name switch
    {
        "glGetIntegerv" => (nint)(delegate* unmanaged[Cdecl]<int, int*, void>)&GetInteger,
        "glGetShaderiv" or "glGetProgramiv" => (nint)(delegate* unmanaged[Cdecl]<uint, int, int*, void>)&GetState,
        "glCreateShader" or "glCreateProgram" => (nint)(delegate* unmanaged[Cdecl]<nint>)&ReturnOne,
        "glGetString" => (nint)(delegate* unmanaged[Cdecl]<nint>)&ReturnEmptyString,
        _ => (nint)(delegate* unmanaged[Cdecl]<nint>)&ReturnZero,
    };

    /// <summary>
    /// Stubs with this attribute can't be called from managed code, only through their function
    /// pointers.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void GetInteger(int name, int* value) => *value = name switch { MajorVersion => 4, MinorVersion => 5, _ => 0 };

    /// <summary>
    /// Shaders and programs share this stub, so either status reads as success; other queries, such
    /// as the length of a log, give 0.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void GetState(uint target, int name, int* value) => *value = name is CompileStatus or LinkStatus ? 1 : 0;

    /// <summary>
    /// OpenGL reports a failed creation with 0, so the name must be another number. All shaders and
    /// programs get the same one.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint ReturnOne() => 1;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint ReturnEmptyString() => (nint)emptyString;

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static nint ReturnZero() => 0;
}
