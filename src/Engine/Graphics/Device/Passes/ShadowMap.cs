using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>The sun's shadow map: a depth texture with a comparison sampler.</summary>
sealed unsafe class ShadowMap(GL gl, TextureCache textures)
{
    /// <summary>The texture unit that no material uses.</summary>
    public const int TextureUnit = 15;

    uint texture, frameBuffer;
    int size;

    /// <summary>World space to the shadow map's clip space, as of the last <see cref="Begin"/>.</summary>
    public Matrix4x4 WorldToShadow { get; private set; }

    /// <summary>Binds the shadow map as the render target.</summary>
    public void Begin(in RenderView view)
    {
        WorldToShadow = view.WorldToCamera * view.Projection;
        if (size != ShadowView.Resolution)
            Create(ShadowView.Resolution);
        // A texture must not be sampled while it is the render target.
        textures.Bind(TextureUnit, TextureTarget.Texture2D, 0);
        gl.BindRenderTarget(frameBuffer, size, size);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(2, 4);
    }

    public void End()
    {
        gl.Disable(EnableCap.PolygonOffsetFill);
        textures.Bind(TextureUnit, TextureTarget.Texture2D, texture);
    }

    public void Delete()
    {
        gl.DeleteTexture(texture);
        gl.DeleteFramebuffer(frameBuffer);
    }

    void Create(int newSize)
    {
        Delete();
        size = newSize;
        texture = gl.GenTexture();
        textures.Bind(TextureUnit, TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)size, (uint)size, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        SetParameter(TextureParameterName.TextureMinFilter, (int)GLEnum.Linear);
        SetParameter(TextureParameterName.TextureMagFilter, (int)GLEnum.Linear);
        SetParameter(TextureParameterName.TextureWrapS, (int)GLEnum.ClampToEdge);
        SetParameter(TextureParameterName.TextureWrapT, (int)GLEnum.ClampToEdge);
        SetParameter(TextureParameterName.TextureCompareMode, (int)GLEnum.CompareRefToTexture);
        frameBuffer = gl.GenFramebuffer();
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, frameBuffer);
        gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, TextureTarget.Texture2D, texture, 0);
        gl.DrawBuffer(DrawBufferMode.None);
        gl.ReadBuffer(ReadBufferMode.None);
    }

    void SetParameter(TextureParameterName name, int value) => gl.TexParameter(TextureTarget.Texture2D, name, value);
}
