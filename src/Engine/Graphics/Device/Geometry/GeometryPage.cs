/*
 * Hands out ranges of one large vertex buffer and one large index buffer and writes mesh data into
 * them. TryAllocate reserves both ranges, Write fills them, and Free returns them. Two allocators
 * track the space, one in vertices and one in 4-byte words. The vertex array set up by the
 * constructor records the layout and the index buffer, so Bind is enough to select the page for
 * drawing.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A vertex and an index buffer shared by many meshes, so that they can be drawn without rebinding.</summary>
sealed unsafe class GeometryPage
{
    const int WordSize = sizeof(uint);
    readonly GL gl;
    readonly uint vertexArray, vertexBuffer, indexBuffer;
    readonly RangeAllocator vertices, indices;
    readonly int vertexSize;

    /// <param name="gl">The OpenGL context.</param>
    /// <param name="isLarge">True for <see cref="LargeVertex"/>, false for <see cref="SmallVertex"/>.</param>
    /// <param name="vertexCount">Vertex capacity.</param>
    /// <param name="indexWords">Index capacity in 4-byte words.</param>
    /// <param name="instanceBuffer">The per-instance buffer, or 0 for none.</param>
    public GeometryPage(GL gl, bool isLarge, int vertexCount, int indexWords, uint instanceBuffer)
    {
        this.gl = gl;
        IsLarge = isLarge;
        vertexSize = isLarge ? Marshal.SizeOf<LargeVertex>() : Marshal.SizeOf<SmallVertex>();
        vertices = new RangeAllocator(vertexCount);
        indices = new RangeAllocator(indexWords);
        vertexArray = gl.GenVertexArray();
        vertexBuffer = gl.GenBuffer();
        indexBuffer = gl.GenBuffer();
        // The vertex array records the index buffer bound while it is current, and each attribute
        // records the array buffer bound when it is set. The vertex layout therefore has to follow
        // these bindings.
        gl.BindVertexArray(vertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)(vertexCount * vertexSize), null, BufferUsageARB.DynamicDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        gl.BufferData(BufferTargetARB.ElementArrayBuffer, (nuint)(indexWords * WordSize), null, BufferUsageARB.DynamicDraw);
        if (isLarge)
            SetLargeVertexLayout();
        else
            SetSmallVertexLayout();
        if (instanceBuffer != 0)
            InstanceData.SetVertexLayout(gl, instanceBuffer);
        // Unbinding keeps a later index buffer binding from changing this page's vertex array.
        gl.BindVertexArray(0);
    }

    public bool IsLarge { get; }

    public void Bind() => gl.BindVertexArray(vertexArray);

    /// <summary>
    /// Reserves both ranges or neither: when the indices don't fit, the vertices are given back.
    /// Indices start on a 4-byte boundary, which suits 16-bit and 32-bit indices alike.
    /// </summary>
    public bool TryAllocate(int vertexCount, int indexBytes, out int firstVertex, out int firstIndexByte)
    {
        firstIndexByte = 0;
        if (!vertices.TryAllocate(vertexCount, out firstVertex))
            return false;
        if (!indices.TryAllocate(BytesToWords(indexBytes), out var word))
        {
            vertices.Free(firstVertex, vertexCount);
            return false;
        }
        firstIndexByte = word * WordSize;
        return true;
    }

    /// <summary>
    /// The sizes must be those passed to TryAllocate, so that rounding up yields the same number of
    /// words.
    /// </summary>
    public void Free(int firstVertex, int vertexCount, int firstIndexByte, int indexBytes)
    {
        vertices.Free(firstVertex, vertexCount);
        indices.Free(firstIndexByte / WordSize, BytesToWords(indexBytes));
    }

    /// <summary>
    /// The first position counts vertices, the second bytes. The data has to fit the ranges from
    /// TryAllocate, or it would overwrite neighboring meshes.
    /// </summary>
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

    /// <summary>
    /// The fields end at bytes 8, 12, 16 and 24. Shorts reach the shader as whole-number floats,
    /// while the normalized bytes map to -1 to 1.
    /// </summary>
    void SetSmallVertexLayout()
    {
        SetAttribute(0, 4, VertexAttribPointerType.Short, false, 0);
        SetAttribute(1, 2, VertexAttribPointerType.Short, false, 8);
        SetAttribute(2, 4, VertexAttribPointerType.Byte, true, 12);
        SetAttribute(3, 4, VertexAttribPointerType.HalfFloat, false, 16);
    }

    /// <summary>
    /// Uses the same locations as the small layout; the fields take 16 + 8 + 4 + 8 = 36 bytes.
    /// </summary>
    void SetLargeVertexLayout()
    {
        SetAttribute(0, 4, VertexAttribPointerType.Float, false, 0);
        SetAttribute(1, 2, VertexAttribPointerType.Float, false, 16);
        SetAttribute(2, 4, VertexAttribPointerType.Byte, true, 24);
        SetAttribute(3, 4, VertexAttribPointerType.HalfFloat, false, 28);
    }

    void SetAttribute(uint location, int count, VertexAttribPointerType type, bool normalized, nint offset)
    {
        gl.EnableVertexAttribArray(location);
        gl.VertexAttribPointer(location, count, type, normalized, (uint)vertexSize, (void*)offset);
    }

    /// <summary>
    /// Rounds up: 10 bytes take (10 + 3) / 4 = 3 words, and 0 bytes take none.
    /// </summary>
    static int BytesToWords(int bytes) => (bytes + WordSize - 1) / WordSize;
}
