using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>Per-instance vertex shader input: three rows of the model matrix and the UV quantization step.</summary>
[StructLayout(LayoutKind.Sequential)]
struct ObjectData
{
    const uint FirstLocation = 4;
    public Vector4 RowX, RowY, RowZ, Steps;

    /// <summary>Folds the position quantization step into the matrix.</summary>
    public static ObjectData From(in Draw draw, MeshSlot slot)
    {
        var steps = new Vector4(slot.PositionStep, slot.PositionStep, slot.PositionStep, 1);
        return new ObjectData { RowX = draw.RowX * steps, RowY = draw.RowY * steps, RowZ = draw.RowZ * steps, Steps = new Vector4(slot.UvStep, 0, 0, 0) };
    }

    /// <summary>Sets up the per-instance attributes of the bound vertex array.</summary>
    public static unsafe void Describe(GL gl, uint buffer)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        for (uint i = 0; i < 4; i++)
        {
            gl.EnableVertexAttribArray(FirstLocation + i);
            gl.VertexAttribPointer(FirstLocation + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(ObjectData), (void*)(i * sizeof(Vector4)));
            gl.VertexAttribDivisor(FirstLocation + i, 1);
        }
    }

    /// <summary>Sets the data as constant attributes, for drivers without indirect draws.</summary>
    public readonly void Set(GL gl)
    {
        Set(gl, 0, RowX);
        Set(gl, 1, RowY);
        Set(gl, 2, RowZ);
        Set(gl, 3, Steps);
    }

    static void Set(GL gl, uint index, Vector4 value) => gl.VertexAttrib4(FirstLocation + index, value.X, value.Y, value.Z, value.W);
}
