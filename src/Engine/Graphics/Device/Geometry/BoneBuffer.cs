using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>The bone matrices of a draw queue as a buffer texture, which vertex shaders read as BoneMatrices.</summary>
sealed unsafe class BoneBuffer
{
    /// <summary>A texture unit that no material uses.</summary>
    public const int TextureUnit = 14;

    readonly GL gl;
    readonly uint buffer, texture;

    public BoneBuffer(GL gl, TextureCache textures)
    {
        this.gl = gl;
        (buffer, texture) = (gl.GenBuffer(), gl.GenTexture());
        Upload([Vector4.Zero]);
        textures.Bind(TextureUnit, TextureTarget.TextureBuffer, texture);
        gl.TexBuffer(TextureTarget.TextureBuffer, SizedInternalFormat.Rgba32f, buffer);
    }

    public void Upload(ReadOnlySpan<Vector4> rows)
    {
        if (rows.IsEmpty)
            return;
        gl.BindBuffer(BufferTargetARB.TextureBuffer, buffer);
        fixed (Vector4* data = rows)
            gl.BufferData(BufferTargetARB.TextureBuffer, (nuint)(rows.Length * sizeof(Vector4)), data, BufferUsageARB.StreamDraw);
    }

    public void Delete()
    {
        gl.DeleteTexture(texture);
        gl.DeleteBuffer(buffer);
    }
}
