using System.Numerics;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>Draws canvases with one call per texture batch. Vertices are uploaded only when a canvas has changed.</summary>
sealed unsafe class UiRenderer(GL gl, TextureCache textures)
{
    readonly uint indexBuffer = gl.GenBuffer();
    readonly uint clampSampler = CreateSampler(gl, TextureWrapMode.ClampToEdge);
    readonly uint repeatSampler = CreateSampler(gl, TextureWrapMode.Repeat);
    GlProgram? preparedProgram;
    int toClipLocation;
    int quadCapacity;

    /// <summary>The caller must have bound the program and applied its render state.</summary>
    public void Draw(GlProgram program, UiDrawList canvasMesh, Matrix4x4 matrix)
    {
        if (canvasMesh.Vertices.IsEmpty)
            return;
        Prepare(program);
        EnsureIndexCapacity(canvasMesh.Vertices.Length / 4);
        if (canvasMesh.GpuBuffer is not { } buffer || buffer.Owner != this)
            canvasMesh.GpuBuffer = buffer = new UiVertexBuffer(gl, this, indexBuffer);
        buffer.Bind(gl);
        if (buffer.Version != canvasMesh.Version)
            buffer.Upload(gl, canvasMesh);
        gl.UniformMatrix4(toClipLocation, 1, false, (float*)&matrix);
        foreach (ref readonly var batch in canvasMesh.Batches)
        {
            textures.Bind(0, batch.Texture, isArray: false);
            gl.BindSampler(0, batch.Texture?.Wrap == TextureWrap.Repeat ? repeatSampler : clampSampler);
            gl.DrawElements(PrimitiveType.Triangles, (uint)batch.QuadCount * 6, DrawElementsType.UnsignedInt, (void*)(batch.FirstQuad * 6 * sizeof(uint)));
        }
        gl.BindSampler(0, 0);
    }

    public void Delete()
    {
        gl.DeleteBuffer(indexBuffer);
        gl.DeleteSampler(clampSampler);
        gl.DeleteSampler(repeatSampler);
    }

    /// <summary>The UI always samples bilinearly, overriding the texture's filter; the shader keeps pixels sharp at any scale.</summary>
    static uint CreateSampler(GL gl, TextureWrapMode wrap)
    {
        var sampler = gl.GenSampler();
        gl.SamplerParameter(sampler, SamplerParameterI.MinFilter, (int)TextureMinFilter.Linear);
        gl.SamplerParameter(sampler, SamplerParameterI.MagFilter, (int)TextureMagFilter.Linear);
        gl.SamplerParameter(sampler, SamplerParameterI.WrapS, (int)wrap);
        gl.SamplerParameter(sampler, SamplerParameterI.WrapT, (int)wrap);
        return sampler;
    }

    void Prepare(GlProgram program)
    {
        if (preparedProgram == program)
            return;
        preparedProgram = program;
        toClipLocation = program.GetUniformLocation("ToClip");
        gl.Uniform1(program.GetUniformLocation("MainTexture"), 0);
    }

    /// <summary>Grows the quad index buffer that all canvases share.</summary>
    void EnsureIndexCapacity(int quads)
    {
        if (quads <= quadCapacity)
            return;
        quadCapacity = Math.Max(quads * 2, 4096);
        var indices = new uint[quadCapacity * 6];
        for (uint quad = 0; quad < quadCapacity; quad++)
        {
            ReadOnlySpan<uint> corners = [0, 1, 2, 0, 2, 3];
            for (var i = 0; i < 6; i++)
                indices[quad * 6 + i] = quad * 4 + corners[i];
        }
        // Upload with no vertex array bound, so that no canvas's bindings change.
        gl.BindVertexArray(0);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, indexBuffer);
        fixed (uint* data = indices)
            gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(indices.Length * sizeof(uint)), data, BufferUsageARB.StaticDraw);
    }
}
