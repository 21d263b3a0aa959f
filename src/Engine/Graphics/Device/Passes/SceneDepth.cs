using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A copy of the view's depth buffer. Soft particles read it to fade out where they touch other geometry.</summary>
sealed unsafe class SceneDepth(GL gl, TextureCache textures)
{
    /// <summary>A texture unit that no material uses.</summary>
    public const int TextureUnit = BoneBuffer.TextureUnit - 1;

    uint texture;
    (int Width, int Height) size;

    /// <summary>Copies the depth buffer of the bound render target.</summary>
    public void Copy(int width, int height)
    {
        if (size != (width, height))
            Create(width, height);
        textures.Bind(TextureUnit, TextureTarget.Texture2D, texture);
        gl.CopyTexSubImage2D(TextureTarget.Texture2D, 0, 0, 0, 0, 0, (uint)width, (uint)height);
    }

    public void Delete() => gl.DeleteTexture(texture);

    void Create(int width, int height)
    {
        textures.InvalidateBindings(texture);
        Delete();
        size = (width, height);
        texture = gl.GenTexture();
        textures.Bind(TextureUnit, TextureTarget.Texture2D, texture);
        gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)width, (uint)height, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)GLEnum.Nearest);
        gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMagFilter, (int)GLEnum.Nearest);
    }
}
