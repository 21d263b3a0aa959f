using System.Runtime.Versioning;
using Microsoft.Win32;

namespace Tamberlyn.Engine;

/// <summary>Quits when the player shuts Windows down or logs out: a program with a window gets no signal then. Windows waits some seconds for it.</summary>
[SupportedOSPlatform("windows")]
sealed class WindowsSessionEnd : IDisposable
{
    readonly ManualResetEventSlim hasStopped = new();

    // The event is raised in the context of its subscriber, and the main thread must go on running frames.
    public WindowsSessionEnd() => Task.Run(() => SystemEvents.SessionEnded += QuitAndWait);

    /// <summary>To be called when everything is saved.</summary>
    public void Dispose() => hasStopped.Set();

    void QuitAndWait(object sender, SessionEndedEventArgs args)
    {
        MainThreadQueue.Post(App.Quit);
        hasStopped.Wait();
    }
}
