using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Tamberlyn.Engine;

/// <summary>Per-instance vertex shader input: three rows of the model matrix, the UV quantization step, the first bone and whether shadows are received.</summary>
[StructLayout(LayoutKind.Sequential)]
struct InstanceData
{
    const uint FirstLocation = 4;
    public Vector4 RowX, RowY, RowZ, Steps;

    /// <summary>Folds the position quantization step into the matrix.</summary>
    public static InstanceData From(in DrawItem draw, GpuMesh gpuMesh)
    {
        var steps = new Vector4(gpuMesh.PositionStep, gpuMesh.PositionStep, gpuMesh.PositionStep, 1);
        return new InstanceData { RowX = draw.RowX * steps, RowY = draw.RowY * steps, RowZ = draw.RowZ * steps, Steps = new Vector4(gpuMesh.UvStep, draw.FirstBone, draw.ReceivesShadows ? 1 : 0, 0) };
    }

    /// <summary>Sets up the per-instance attributes of the bound vertex array.</summary>
    public static unsafe void SetVertexLayout(GL gl, uint buffer)
    {
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        for (uint i = 0; i < 4; i++)
        {
            gl.EnableVertexAttribArray(FirstLocation + i);
            gl.VertexAttribPointer(FirstLocation + i, 4, VertexAttribPointerType.Float, false, (uint)sizeof(InstanceData), (void*)(i * sizeof(Vector4)));
            gl.VertexAttribDivisor(FirstLocation + i, 1);
        }
    }

    /// <summary>Sets the data as constant attributes, for drivers without indirect draws.</summary>
    public readonly void SetAttributes(GL gl)
    {
        SetAttributes(gl, 0, RowX);
        SetAttributes(gl, 1, RowY);
        SetAttributes(gl, 2, RowZ);
        SetAttributes(gl, 3, Steps);
    }

    static void SetAttributes(GL gl, uint index, Vector4 value) => gl.VertexAttrib4(FirstLocation + index, value.X, value.Y, value.Z, value.W);
}
