using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Silk.NET.OpenAL;

namespace Tamberlyn.Engine;

/// <summary>
/// Moves the sound when the player plugs in headphones, pulls them out or selects another output. On Linux, the sound server does that.
/// </summary>
sealed unsafe partial class OpenAlDevice
{
    // From the OpenAL extensions SOFT_system_events and SOFT_hold_on_disconnect.
    const int PlaybackDevice = 0x19D4;
    const int DefaultDeviceChanged = 0x19D6;
    const int StopSourcesOnDisconnect = 0x19AB;

    /// <summary>Raised on a thread of the library, which must not be called from there.</summary>
    static event Action? DefaultOutputChanged;

    void FollowDefaultOutput()
    {
        var setCallback = (delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<int, int, nint, int, nint, nint, void>, nint, void>)FindExtension("alcEventCallbackSOFT"u8);
        var enableEvents = (delegate* unmanaged[Cdecl]<int, int*, byte, byte>)FindExtension("alcEventControlSOFT"u8);
        if (OperatingSystem.IsLinux() || setCallback is null || enableEvents is null)
            return;
        Al.Disable((Capability)StopSourcesOnDisconnect);
        DefaultOutputChanged += ReopenLater;
        setCallback(&HandleEvent, 0);
        var kind = DefaultDeviceChanged;
        enableEvents(1, &kind, 1);
    }

    void ReopenLater() => MainThreadQueue.Post(Reopen);

    void Reopen()
    {
        var reopen = (delegate* unmanaged[Cdecl]<Device*, byte*, int*, byte>)FindExtension("alcReopenDeviceSOFT"u8);
        if (isDisposed || reopen is null)
            return;
        fixed (int* attributes = contextAttributes)
            if (reopen(device, null, attributes) == 0)
                Log.Warning("The default audio device can't be opened");
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static void HandleEvent(int kind, int deviceKind, nint device, int length, nint message, nint parameter)
    {
        if (kind == DefaultDeviceChanged && deviceKind == PlaybackDevice)
            DefaultOutputChanged?.Invoke();
    }

    static nint FindExtension(ReadOnlySpan<byte> name)
    {
        var find = (delegate* unmanaged[Cdecl]<Device*, byte*, nint>)NativeLibrary.GetExport(library, "alcGetProcAddress");
        fixed (byte* text = name)
            return find(null, text);
    }
}
