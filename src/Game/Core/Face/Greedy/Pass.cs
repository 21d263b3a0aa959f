namespace Tamberlyn.Game;

/// <summary>How the greedy mesher walks through a chunk for the faces that look to one side.</summary>
sealed class Pass
{
    // Slices lie across the axis. In a slice, faces are joined first along the inner coordinate, then along the outer one.
    public static readonly Pass Left = new(Face.BlockSide.Left, Vector3.UnitY, Vector3.UnitZ, [0, 3, 1, 2]);
    public static readonly Pass Right = new(Face.BlockSide.Right, Vector3.UnitY, Vector3.UnitZ, [3, 0, 2, 1]);
    public static readonly Pass Bottom = new(Face.BlockSide.Bottom, Vector3.UnitX, Vector3.UnitZ, [0, 1, 3, 2]);
    public static readonly Pass Top = new(Face.BlockSide.Top, Vector3.UnitX, Vector3.UnitZ, [3, 2, 0, 1]);
    public static readonly Pass Back = new(Face.BlockSide.Back, Vector3.UnitY, Vector3.UnitX, [0, 3, 1, 2]);
    public static readonly Pass Front = new(Face.BlockSide.Front, Vector3.UnitY, Vector3.UnitX, [3, 0, 2, 1]);

    Pass(Face.BlockSide side, Vector3 inner, Vector3 outer, int[] corners)
    {
        Side = side;
        Axis = (int)side / 2;
        IsUpper = (int)side % 2 == 1;
        (Inner, Outer) = (inner, outer);
        (PlaceX, PlaceY, PlaceZ) = (PlaceOf(Vector3.UnitX), PlaceOf(Vector3.UnitY), PlaceOf(Vector3.UnitZ));
        CellStep = Axis switch { 0 => 256, 1 => 16, _ => 1 };
        LightStep = Axis switch { 0 => LightCells.StepX, 1 => LightCells.StepY, _ => LightCells.StepZ };
        RowStep = Axis == 1 ? LightCells.StepZ : LightCells.StepY;
        ColumnStep = Axis == 0 ? LightCells.StepZ : LightCells.StepX;
        (LowLow, LowHigh, HighLow, HighHigh) = (corners[0] * 10, corners[1] * 10, corners[2] * 10, corners[3] * 10);
    }

    public Face.BlockSide Side { get; }

    /// <summary>0 for x, 1 for y, 2 for z.</summary>
    public int Axis { get; }

    /// <summary>The side looks up its axis: the face belongs to the cell before the one that it looks into.</summary>
    public bool IsUpper { get; }

    public Vector3 Inner { get; }
    public Vector3 Outer { get; }

    /// <summary>From slice to slice.</summary>
    public Vector3 Forward => Vector3.One - Inner - Outer;

    // What a coordinate adds to a face's place in the pass: slice · 256 + outer · 16 + inner.
    public int PlaceX { get; }
    public int PlaceY { get; }
    public int PlaceZ { get; }

    /// <summary>Between a cell and the next along the axis.</summary>
    public int CellStep { get; }

    /// <summary>The same among <see cref="LightCells"/>.</summary>
    public int LightStep { get; }

    // Across the face: rows go up, or along z for faces that look up or down.
    public int RowStep { get; }
    public int ColumnStep { get; }

    // Where the light of each corner stands in a face's number; the first word is the row.
    public int LowLow { get; }
    public int LowHigh { get; }
    public int HighLow { get; }
    public int HighHigh { get; }

    int PlaceOf(Vector3 axis) => axis == Inner ? 1 : axis == Outer ? 16 : 256;
}
