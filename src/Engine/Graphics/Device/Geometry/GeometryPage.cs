using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A vertex and an index buffer shared by many meshes, so that they can be drawn without rebinding.</summary>
sealed unsafe class GeometryPage
{
    const int IndexUnit = sizeof(uint);
    readonly GL gl;
    readonly uint vertexArray, vertexBuffer, indexBuffer;
    readonly RangeAllocator vertices, indices;
    readonly int vertexSize;

    /// <param name="gl">The OpenGL context.</param>
    /// <param name="isLarge">True for <see cref="LargeVertex"/>, false for <see cref="SmallVertex"/>.</param>
    /// <param name="vertexCount">Vertex capacity.</param>
    /// <param name="indexWords">Index capacity in 4-byte words.</param>
    /// <param name="objectBuffer">The per-instance buffer, or 0 for none.</param>
    public GeometryPage(GL gl, bool isLarge, int vertexCount, int indexWords, uint objectBuffer)
    {
        this.gl = gl;
        IsLarge = isLarge;
        vertexSize = isLarge ? Marshal.SizeOf<LargeVertex>() : Marshal.SizeOf<SmallVertex>();
        vertices = new RangeAllocator(vertexCount);
        indices = new RangeAllocator(indexWords);
        vertexArray = gl.GenVertexArray();
        vertexBuffer = gl.GenBuffer();
        indexBuffer = gl.GenBuffer();
        gl.BindVertexArray(vertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(vertexCount * vertexSize), null, BufferUsageARB.DynamicDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indexWords * IndexUnit), null, BufferUsageARB.DynamicDraw);
        if (isLarge)
            DescribeLarge();
        else
            DescribeSmall();
        if (objectBuffer != 0)
            ObjectData.Describe(gl, objectBuffer);
        gl.BindVertexArray(0);
    }

    public bool IsLarge { get; }

    public bool IsEmpty => vertices.FreeTotal == vertices.Size;

    public void Bind() => gl.BindVertexArray(vertexArray);

    public bool TryTake(int vertexCount, int indexBytes, out int firstVertex, out int firstIndexByte)
    {
        firstIndexByte = 0;
        if (!vertices.TryTake(vertexCount, out firstVertex))
            return false;
        if (!indices.TryTake(Words(indexBytes), out var word))
        {
            vertices.GiveBack(firstVertex, vertexCount);
            return false;
        }
        firstIndexByte = word * IndexUnit;
        return true;
    }

    public void GiveBack(int firstVertex, int vertexCount, int firstIndexByte, int indexBytes)
    {
        vertices.GiveBack(firstVertex, vertexCount);
        indices.GiveBack(firstIndexByte / IndexUnit, Words(indexBytes));
    }

    public void Write(int firstVertex, ReadOnlySpan<byte> vertexBytes, int firstIndexByte, ReadOnlySpan<byte> indexBytes)
    {
        // Binding to the copy target doesn't change the index buffer of the bound vertex array.
        gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, vertexBuffer);
        fixed (byte* data = vertexBytes)
            gl.BufferSubData(BufferTargetARB.CopyWriteBuffer, firstVertex * vertexSize, (nuint)vertexBytes.Length, data);
        gl.BindBuffer(BufferTargetARB.CopyWriteBuffer, indexBuffer);
        fixed (byte* data = indexBytes)
            gl.BufferSubData(BufferTargetARB.CopyWriteBuffer, firstIndexByte, (nuint)indexBytes.Length, data);
    }

    public void Delete()
    {
        gl.DeleteVertexArray(vertexArray);
        gl.DeleteBuffer(vertexBuffer);
        gl.DeleteBuffer(indexBuffer);
    }

    void DescribeSmall()
    {
        Describe(0, 4, VertexAttribPointerType.Short, false, 0);
        Describe(1, 2, VertexAttribPointerType.Short, false, 8);
        Describe(2, 4, VertexAttribPointerType.Byte, true, 12);
        Describe(3, 4, VertexAttribPointerType.HalfFloat, false, 16);
    }

    void DescribeLarge()
    {
        Describe(0, 4, VertexAttribPointerType.Float, false, 0);
        Describe(1, 2, VertexAttribPointerType.Float, false, 16);
        Describe(2, 4, VertexAttribPointerType.Byte, true, 24);
        Describe(3, 4, VertexAttribPointerType.HalfFloat, false, 28);
    }

    void Describe(uint location, int count, VertexAttribPointerType type, bool normalized, nint offset)
    {
        gl.EnableVertexAttribArray(location);
        gl.VertexAttribPointer(location, count, type, normalized, (uint)vertexSize, (void*)offset);
    }

    static int Words(int bytes) => (bytes + IndexUnit - 1) / IndexUnit;
}
