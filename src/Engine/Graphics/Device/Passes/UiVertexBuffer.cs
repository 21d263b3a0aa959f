/*
 * Keeps one canvas's vertices on the GPU, with a vertex array that ties them to the index buffer
 * shared by all canvases. UiRenderer creates it on a canvas's first draw, stores it in the
 * UiDrawList and binds it for each draw. It calls Upload only when Version differs from the list's
 * version.
 */
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>A canvas's vertex buffer on the GPU.</summary>
sealed unsafe class UiVertexBuffer : GpuObject
{
    readonly uint vertexArray, vertexBuffer;
    int capacity;

    public UiVertexBuffer(GL gl, object owner, uint indexBuffer) : base(gl)
    {
        Owner = owner;
        vertexArray = gl.GenVertexArray();
        vertexBuffer = gl.GenBuffer();
        gl.BindVertexArray(vertexArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        // Stored in the vertex array bound above. UiRenderer refills this same buffer object when
        // it grows, so the binding stays valid.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, indexBuffer);
        var size = (uint)sizeof(UiVertex);
        for (uint location = 0; location < 4; location++)
            gl.EnableVertexAttribArray(location);
        gl.VertexAttribPointer(0, 2, VertexAttribPointerType.Float, false, size, (void*)0);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, size, (void*)8);
        // Bytes become floats from 0 to 1, while the next attribute stays an unsigned integer. The
        // offsets must match the field order of UiVertex.
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)16);
        gl.VertexAttribIPointer(3, 1, VertexAttribIType.UnsignedInt, size, (void*)20);
    }

    /// <summary>The renderer that created the buffer. It is invalid for any other.</summary>
    public object Owner { get; }

    public int Version { get; private set; } = -1;

    public void Bind(GL gl) => gl.BindVertexArray(vertexArray);

    public void Upload(GL gl, UiDrawList canvasMesh)
    {
        // Recorded so that UiRenderer skips the upload until the list's version changes.
        Version = canvasMesh.Version;
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, vertexBuffer);
        var bytes = canvasMesh.Vertices.Length * sizeof(UiVertex);
        // Leaves room to grow: 4800 bytes reserve 7200, so small additions keep the same size.
        capacity = bytes > capacity ? bytes * 3 / 2 : capacity;
        // Orphan the buffer, so the upload doesn't wait for draws that still use the old contents.
        gl.BufferData(BufferTargetARB.ArrayBuffer, (nuint)capacity, null, BufferUsageARB.DynamicDraw);
        fixed (UiVertex* data = canvasMesh.Vertices)
            gl.BufferSubData(BufferTargetARB.ArrayBuffer, 0, (nuint)bytes, data);
    }

    /// <summary>
    /// Leaves the index buffer alone, because UiRenderer owns it and other canvases use it.
    /// </summary>
    protected override void Delete(GL gl)
    {
        gl.DeleteVertexArray(vertexArray);
        gl.DeleteBuffer(vertexBuffer);
    }
}
