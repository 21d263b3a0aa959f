using System.Collections.Concurrent;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>
/// A GPU resource. It may be disposed on any thread or finalized by the garbage collector;
/// the main thread deletes it before the next frame.
/// </summary>
abstract class GpuObject(GL gl) : IDisposable
{
    static readonly ConcurrentQueue<GpuObject> unused = new();
    bool isLetGo;

    ~GpuObject() => unused.Enqueue(this);

    public void Dispose()
    {
        if (isLetGo)
            return;
        isLetGo = true;
        GC.SuppressFinalize(this);
        unused.Enqueue(this);
    }

    /// <summary>Called on the main thread, once.</summary>
    protected abstract void Delete(GL gl);

    public static void DeleteUnused(GL gl)
    {
        while (unused.TryDequeue(out var target))
            if (target.Owner == gl)
                target.Delete(gl);
    }

    /// <summary>The context that created the resource. Handles of a destroyed context must not be deleted: the current one may have reused them.</summary>
    GL Owner => gl;
}
