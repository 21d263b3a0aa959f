using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A canvas's picture on the graphics card.</summary>
sealed unsafe class InterfaceBuffer : GpuObject
{
    readonly uint vertexArray, vertexBuffer;
    readonly List<Run> runs = [];
    int capacity;

    public InterfaceBuffer(GL gl, object store, uint indexBuffer)
    {
        Store = store;
        vertexArray = gl.GenVertexArray();
        vertexBuffer = gl.GenBuffer();
        gl.BindVertexArray(vertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        var size = (uint)sizeof(InterfaceVertex);
        for (uint place = 0; place < 4; place++)
            gl.EnableVertexAttribArray(place);
        gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, size, (void*)8);
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
        gl.VertexAttribIPointer(3, 1, VertexAttribIType.UnsignedInt, size, (void*)20);
    }

    /// <summary>The device that made it; another one needs its own.</summary>
    public object Store { get; }

    public int Version { get; private set; } = -1;

    /// <summary>One draw call each, back to front.</summary>
    public ReadOnlySpan<Run> Runs => CollectionsMarshal.AsSpan(runs);

    public void Bind(GL gl) => gl.BindVertexArray(vertexArray);

    public void Fill(GL gl, InterfacePicture picture)
    {
        Version = picture.Version;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        var bytes = picture.Vertices.Length * sizeof(InterfaceVertex);
        capacity = bytes > capacity ? bytes * 3 / 2 : capacity;
        // A fresh store lets the card finish with the old one at its leisure.
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)capacity, null, BufferUsageARB.DynamicDraw);
        fixed (InterfaceVertex* data = picture.Vertices)
            gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, (nuint)bytes, data);
        runs.Clear();
        for (var i = 0; i < picture.BatchCount; i++)
            FindRuns(picture.Batch(i), picture.Vertices);
    }

    protected override void Delete(GL gl)
    {
        gl.DeleteVertexArray(vertexArray);
        gl.DeleteBuffer(vertexBuffer);
    }

    /// <summary>
    /// Neighbours with the same texture go together, plain ones with any. A single call with 16 textures would be fewer calls,
    /// but drivers without a graphics card read all 16 for every pixel.
    /// </summary>
    void FindRuns(InterfaceBatch batch, ReadOnlySpan<InterfaceVertex> vertices)
    {
        for (var quad = batch.FirstQuad; quad < batch.FirstQuad + batch.QuadCount; quad++)
        {
            var slot = vertices[quad * 4].Slot & InterfaceBatch.NoTexture;
            var texture = slot == InterfaceBatch.NoTexture ? null : batch.Textures[(int)slot];
            if (runs.Count == 0 || (texture is not null && runs[^1].Texture is { } other && other != texture))
                runs.Add(new Run(texture, quad, 0));
            ref var run = ref CollectionsMarshal.AsSpan(runs)[^1];
            run.Texture ??= texture;
            run.Count++;
        }
    }

    internal record struct Run(Texture? Texture, int First, int Count);
}
