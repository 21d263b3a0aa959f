using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A texture's GPU copy, plus its framebuffer if it is a render target.</summary>
sealed class GpuTexture(TextureCache cache, TextureTarget target, uint handle) : GpuObject(cache.Gl)
{
    public TextureCache Cache => cache;
    public TextureTarget Target => target;
    public uint Handle => handle;

    /// <summary>The texture version that was last uploaded.</summary>
    public int Version { get; set; }

    public int SamplingVersion { get; set; } = -1;

    /// <summary>The quality level for which the texture's sampling was set.</summary>
    public int Quality { get; set; }

    public uint FrameBuffer { get; set; }

    public uint DepthBuffer { get; set; }

    protected override void Delete(GL gl)
    {
        cache.InvalidateBindings(handle);
        gl.DeleteTexture(handle);
        if (FrameBuffer != 0)
            gl.DeleteFramebuffer(FrameBuffer);
        if (DepthBuffer != 0)
            gl.DeleteRenderbuffer(DepthBuffer);
    }
}
