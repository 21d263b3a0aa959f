using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>
/// Shows frames on a thread of its own, so that a software renderer can rasterize one while the main thread prepares the next. Swapping the
/// buffers waits for everything that a context has queued, so frames are drawn to textures in turn, and a second context shows them.
/// The textures have the memory layout of a window, so that showing one is a plain copy instead of a pass that rasterizes every pixel again.
/// </summary>
sealed unsafe class DelayedPresenter : IDisposable
{
    const ulong MaxRasterNanoseconds = 1_000_000_000;
    const int TextureCount = 3;

    readonly GL gl;
    readonly Action swapBuffers;
    readonly Thread thread;
    readonly Queue<(uint Texture, nint Fence)> frames = new(TextureCount);
    readonly uint[] textures = new uint[TextureCount], frameBuffers = new uint[TextureCount];
    uint depthBuffer;
    int width, height, drawnIndex;
    bool isFrameDrawn, isStopped;

    /// <param name="gl">Called with the context for drawing on the main thread, and with the one for showing on the presenter's.</param>
    /// <param name="makeCurrent">Makes the context for showing current, or none. The two contexts share textures.</param>
    /// <param name="swapBuffers">Shows what the context for showing has drawn.</param>
    public DelayedPresenter(GL gl, Action<bool> makeCurrent, Action swapBuffers)
    {
        this.gl = gl;
        this.swapBuffers = swapBuffers;
        Screen.StartsAtTop = gl.GetInteger(GetPName.MajorVersion) * 10 + gl.GetInteger(GetPName.MinorVersion) >= 45;
        thread = new Thread(() =>
        {
            makeCurrent(true);
            ShowFrames();
            makeCurrent(false);
        }) { Name = "Presenter", IsBackground = true };
        thread.Start();
    }

    /// <summary>Called between frames. Frames that are not shown yet are dropped.</summary>
    public void Resize(int newWidth, int newHeight)
    {
        if (newWidth == width && newHeight == height)
            return;
        WaitUntilShown(0);
        DeleteBuffers();
        (width, height) = (newWidth, newHeight);
        depthBuffer = gl.GenRenderbuffer();
        gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, depthBuffer);
        gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)width, (uint)height);
        for (var i = 0; i < textures.Length; i++)
        {
            textures[i] = CreateTexture();
            frameBuffers[i] = gl.GenFramebuffer();
            gl.BindFramebuffer(FramebufferTarget.Framebuffer, frameBuffers[i]);
            Attach(FramebufferTarget.Framebuffer, textures[i]);
            gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, depthBuffer);
        }
        Screen.FrameBuffer = frameBuffers[drawnIndex];
    }

    /// <summary>Hands the previous frame over to be shown and chooses the texture for the next.</summary>
    public void BeginFrame()
    {
        if (!isFrameDrawn)
            return;
        // Some drivers process commands on a thread of their own. Creating the fence waits for it, so it comes after the game's own work.
        var fence = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        lock (frames)
        {
            frames.Enqueue((textures[drawnIndex], fence));
            Monitor.PulseAll(frames);
        }
        WaitUntilShown(TextureCount - 1);
        drawnIndex = (drawnIndex + 1) % TextureCount;
        Screen.FrameBuffer = frameBuffers[drawnIndex];
    }

    /// <summary>Starts the rasterization of the frame that was just drawn.</summary>
    public void EndFrame()
    {
        isFrameDrawn = true;
        gl.Flush();
    }

    /// <summary>Shows no more frames, so that the main thread never waits for one. Any thread can call this.</summary>
    public void Abandon()
    {
        lock (frames)
        {
            isStopped = true;
            Monitor.PulseAll(frames);
        }
    }

    public void Dispose()
    {
        Abandon();
        thread.Join();
        DeleteBuffers();
        (Screen.FrameBuffer, Screen.StartsAtTop) = (0, false);
    }

    void WaitUntilShown(int maxRemaining)
    {
        lock (frames)
            while (frames.Count > maxRemaining && !isStopped)
                Monitor.Wait(frames);
    }

    void ShowFrames()
    {
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, gl.GenFramebuffer());
        while (true)
        {
            uint texture;
            nint fence;
            lock (frames)
            {
                while (frames.Count == 0 && !isStopped)
                    Monitor.Wait(frames);
                if (isStopped)
                    return;
                (texture, fence) = frames.Peek();
            }
            gl.ClientWaitSync(fence, 0u, MaxRasterNanoseconds);
            gl.DeleteSync(fence);
            Attach(FramebufferTarget.ReadFramebuffer, texture);
            var (bottom, top) = Screen.StartsAtTop ? (height, 0) : (0, height);
            gl.BlitFramebuffer(0, 0, width, height, 0, bottom, width, top, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
            swapBuffers();
            lock (frames)
            {
                frames.Dequeue();
                Monitor.PulseAll(frames);
            }
        }
    }

    /// <summary>In the pixel format of X windows. Mesa follows the order of the data only if the internal format has no size.</summary>
    uint CreateTexture()
    {
        // The device remembers its bindings, so they are left as they were.
        var previous = (uint)gl.GetInteger(GetPName.TextureBinding2D);
        var texture = gl.GenTexture();
        gl.BindTexture(TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba, (uint)width, (uint)height, 0, PixelFormat.Bgra, PixelType.UnsignedByte, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMaxLevel, 0);
        gl.BindTexture(TextureTarget.Texture2D, previous);
        return texture;
    }

    void Attach(FramebufferTarget target, uint texture) =>
        gl.FramebufferTexture2D(target, FramebufferAttachment.ColorAttachment0, TextureTarget.Texture2D, texture, 0);

    void DeleteBuffers()
    {
        gl.DeleteRenderbuffer(depthBuffer);
        gl.DeleteTextures(textures);
        gl.DeleteFramebuffers(frameBuffers);
        isFrameDrawn = false;
    }
}
