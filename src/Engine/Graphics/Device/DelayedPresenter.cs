using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>
/// Shows each frame one frame later, so that a software renderer can rasterize it while the main thread prepares the next. Swapping the
/// buffers waits for everything that a context has queued, so frames are drawn to two textures in turn, and a second context shows them.
/// The textures have the memory layout of a window, so that showing one is a plain copy instead of a pass that rasterizes every pixel again.
/// </summary>
sealed unsafe class DelayedPresenter : IDisposable
{
    const ulong MaxRasterNanoseconds = 1_000_000_000;
    readonly GL gl;
    readonly Action<bool> makeCurrent;
    readonly Action swapBuffers;
    readonly uint[] textures = new uint[2], frameBuffers = new uint[2];
    uint depthBuffer;
    int width, height, drawnIndex;
    nint previousFence;

    /// <param name="makeCurrent">Makes the context for showing (true) or for drawing (false) current. They share textures.</param>
    public DelayedPresenter(GL gl, Action<bool> makeCurrent, Action swapBuffers)
    {
        (this.gl, this.makeCurrent, this.swapBuffers) = (gl, makeCurrent, swapBuffers);
        Screen.StartsAtTop = gl.GetInteger(GetPName.MajorVersion) * 10 + gl.GetInteger(GetPName.MinorVersion) >= 45;
        makeCurrent(true);
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, gl.GenFramebuffer());
        makeCurrent(false);
    }

    /// <summary>Called between frames. The previous frame is dropped.</summary>
    public void Resize(int newWidth, int newHeight)
    {
        if (newWidth == width && newHeight == height)
            return;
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

    /// <summary>Shows the previous frame, then starts the rasterization of the one that was just drawn.</summary>
    public void Present()
    {
        drawnIndex ^= 1;
        Screen.FrameBuffer = frameBuffers[drawnIndex];
        if (previousFence != 0)
        {
            gl.ClientWaitSync(previousFence, 0u, MaxRasterNanoseconds);
            gl.DeleteSync(previousFence);
            makeCurrent(true);
            Attach(FramebufferTarget.ReadFramebuffer, textures[drawnIndex]);
            var (bottom, top) = Screen.StartsAtTop ? (height, 0) : (0, height);
            gl.BlitFramebuffer(0, 0, width, height, 0, bottom, width, top, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
            swapBuffers();
            makeCurrent(false);
        }
        previousFence = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
        gl.Flush();
    }

    public void Dispose()
    {
        DeleteBuffers();
        (Screen.FrameBuffer, Screen.StartsAtTop) = (0, false);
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
        if (previousFence != 0)
            gl.DeleteSync(previousFence);
        previousFence = 0;
    }
}
