using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A texture's GPU copy, plus its framebuffer if it is a render target.</summary>
sealed class GpuTexture(TextureStore store, TextureTarget target, uint name) : GpuObject(store.Gl)
{
    public TextureStore Store => store;
    public TextureTarget Target => target;
    public uint Name => name;

    /// <summary>The texture version that was last uploaded.</summary>
    public int Version { get; set; }

    public int SamplingVersion { get; set; } = -1;

    public uint FrameBuffer { get; set; }

    public uint DepthBuffer { get; set; }

    protected override void Delete(GL gl)
    {
        store.Forget(name);
        gl.DeleteTexture(name);
        if (FrameBuffer != 0)
            gl.DeleteFramebuffer(FrameBuffer);
        if (DepthBuffer != 0)
            gl.DeleteRenderbuffer(DepthBuffer);
    }
}
