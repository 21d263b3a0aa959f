using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>
/// A GPU resource. It may be disposed on any thread or finalized by the garbage collector;
/// the main thread deletes it before the next frame.
/// </summary>
abstract class GpuObject(GL gl) : IDisposable
{
    static readonly ConcurrentQueue<GpuObject> pendingDeletion = new();
    bool isDisposed;

    ~GpuObject() => pendingDeletion.Enqueue(this);

    public void Dispose()
    {
        if (isDisposed)
            return;
        isDisposed = true;
        GC.SuppressFinalize(this);
        pendingDeletion.Enqueue(this);
    }

    /// <summary>Called on the main thread, once.</summary>
    protected abstract void Delete(GL gl);

    public static void DeletePending(GL gl)
    {
        while (pendingDeletion.TryDequeue(out var target))
            if (target.Owner == gl)
                target.Delete(gl);
    }

    /// <summary>The context that created the resource. Handles of a destroyed context must not be deleted: the current one may have reused them.</summary>
    GL Owner => gl;
}
