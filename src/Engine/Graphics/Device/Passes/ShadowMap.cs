using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>The sun's shadow map: a depth texture with a comparison sampler.</summary>
sealed unsafe class ShadowMap(GL gl, TextureStore textures)
{
    /// <summary>The texture unit that no material uses.</summary>
    public const int Unit = 15;

    uint texture, frameBuffer;
    int size;

    /// <summary>World space to the shadow map's clip space, as of the last <see cref="Begin"/>.</summary>
    public Matrix4x4 FromWorld { get; private set; }

    /// <summary>Binds the shadow map as the render target.</summary>
    public void Begin(in View view)
    {
        FromWorld = view.WorldToCamera * view.Projection;
        if (size != ShadowView.Size)
            Make(ShadowView.Size);
        // A texture must not be sampled while it is the render target.
        textures.Bind(Unit, TextureTarget.Texture2D, 0);
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frameBuffer);
        gl.Viewport(0, 0, (uint)size, (uint)size);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(2, 4);
    }

    public void End()
    {
        gl.Disable(EnableCap.PolygonOffsetFill);
        textures.Bind(Unit, TextureTarget.Texture2D, texture);
    }

    public void Delete()
    {
        gl.DeleteTexture(texture);
        gl.DeleteFramebuffer(frameBuffer);
    }

    void Make(int newSize)
    {
        Delete();
        size = newSize;
        texture = gl.GenTexture();
        textures.Bind(Unit, TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        Set(TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        Set(TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        Set(TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        Set(TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        frameBuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frameBuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    void Set(TextureParameterName name, int value) => gl.TexParameter(TextureTarget.Texture2D, name, value);
}
