namespace Tamberlyn.World;

/// <summary>Axes and index strides with which the greedy mesher traverses a chunk for one block side.</summary>
sealed class MeshPass
{
    // Slices are perpendicular to the axis. Within a slice, faces merge along the inner axis first, then along the outer one.
    public static readonly MeshPass Left = new(Face.BlockSide.Left, Vector3.UnitY, Vector3.UnitZ, [0, 3, 1, 2]);
    public static readonly MeshPass Right = new(Face.BlockSide.Right, Vector3.UnitY, Vector3.UnitZ, [3, 0, 2, 1]);
    public static readonly MeshPass Bottom = new(Face.BlockSide.Bottom, Vector3.UnitX, Vector3.UnitZ, [0, 1, 3, 2]);
    public static readonly MeshPass Top = new(Face.BlockSide.Top, Vector3.UnitX, Vector3.UnitZ, [3, 2, 0, 1]);
    public static readonly MeshPass Back = new(Face.BlockSide.Back, Vector3.UnitY, Vector3.UnitX, [0, 3, 1, 2]);
    public static readonly MeshPass Front = new(Face.BlockSide.Front, Vector3.UnitY, Vector3.UnitX, [3, 0, 2, 1]);

    MeshPass(Face.BlockSide side, Vector3 inner, Vector3 outer, int[] corners)
    {
        Side = side;
        Axis = (int)side / 2;
        IsPositive = (int)side % 2 == 1;
        (Inner, Outer) = (inner, outer);
        (StrideX, StrideY, StrideZ) = (GetStride(Vector3.UnitX), GetStride(Vector3.UnitY), GetStride(Vector3.UnitZ));
        CellStep = Axis switch { 0 => 256, 1 => 16, _ => 1 };
        LightStep = Axis switch { 0 => LightCells.StepX, 1 => LightCells.StepY, _ => LightCells.StepZ };
        RowStep = Axis == 1 ? LightCells.StepZ : LightCells.StepY;
        ColumnStep = Axis == 0 ? LightCells.StepZ : LightCells.StepX;
        (LowLowShift, LowHighShift, HighLowShift, HighHighShift) = (corners[0] * 10, corners[1] * 10, corners[2] * 10, corners[3] * 10);
    }

    public Face.BlockSide Side { get; }

    /// <summary>0 for x, 1 for y, 2 for z.</summary>
    public int Axis { get; }

    /// <summary>True if the normal points along the positive axis. The face then belongs to the cell before the visited one.</summary>
    public bool IsPositive { get; }

    public Vector3 Inner { get; }
    public Vector3 Outer { get; }

    /// <summary>The unit vector from one slice to the next.</summary>
    public Vector3 Forward => Vector3.One - Inner - Outer;

    // Stride of each coordinate in the face index: slice · 256 + outer · 16 + inner.
    public int StrideX { get; }
    public int StrideY { get; }
    public int StrideZ { get; }

    /// <summary>Stride of the chunk's cell index along the axis.</summary>
    public int CellStep { get; }

    /// <summary>Stride of the <see cref="LightCells"/> index along the axis.</summary>
    public int LightStep { get; }

    // LightCells strides within the face plane. Rows advance along y, or along z for top and bottom faces.
    public int RowStep { get; }
    public int ColumnStep { get; }

    // Bit offset of each corner's light in a packed face, named by row and then column.
    public int LowLowShift { get; }
    public int LowHighShift { get; }
    public int HighLowShift { get; }
    public int HighHighShift { get; }

    int GetStride(Vector3 axis) => axis == Inner ? 1 : axis == Outer ? 16 : 256;
}
