/*
 * Pairs a vertex array with a growable vertex buffer, so that one bind restores the whole vertex
 * layout. The constructor records the attribute layout and the index buffer it is given. Fill then
 * replaces the vertices and remembers the picture's version, which a caller can compare to skip an
 * upload.
 */
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A canvas's vertex buffer on the GPU.</summary>
sealed unsafe class InterfaceBuffer : GpuObject
{
    readonly uint vertexArray, vertexBuffer;
    int capacity;

    public InterfaceBuffer(GL gl, object store, uint indexBuffer) : base(gl)
    {
        Store = store;
        vertexArray = gl.GenVertexArray();
        vertexBuffer = gl.GenBuffer();
        gl.BindVertexArray(vertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        // The vertex array records this binding, so it must be bound first. Binding it later then
        // brings the index buffer along.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        var size = (uint)sizeof(InterfaceVertex);
        for (uint place = 0; place < 4; place++)
            gl.EnableVertexAttribArray(place);
        gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, size, (void*)8);
        // Normalized: a byte of 255 reaches the shader as 1.0. The four attributes span 24 bytes,
        // and these offsets must follow the field order of InterfaceVertex.
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
        gl.VertexAttribIPointer(3, 1, VertexAttribIType.UnsignedInt, size, (void*)20);
    }

    /// <summary>The renderer that created the buffer. It is invalid for any other.</summary>
    public object Store { get; }

    /// <summary>
    /// Starts at -1 to mark a buffer that has not been filled.
    /// </summary>
    public int Version { get; private set; } = -1;

    public void Bind(GL gl) => gl.BindVertexArray(vertexArray);

    public void Fill(GL gl, InterfacePicture picture)
    {
        Version = picture.Version;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        var bytes = picture.Vertices.Length * sizeof(InterfaceVertex);
        // Grows by half again and never shrinks: 2400 bytes into an empty buffer reserve 3600, and
        // a later 3000 fit without growth.
        capacity = bytes > capacity ? bytes * 3 / 2 : capacity;
        // Orphan the buffer, so the upload doesn't wait for draws that still use the old contents.
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)capacity, null, BufferUsageARB.DynamicDraw);
        fixed (InterfaceVertex* data = picture.Vertices)
            gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, (nuint)bytes, data);
    }

    /// <summary>
    /// The index buffer was passed in, so it is not deleted here.
    /// </summary>
    protected override void Delete(GL gl)
    {
        gl.DeleteVertexArray(vertexArray);
        gl.DeleteBuffer(vertexBuffer);
    }
}
