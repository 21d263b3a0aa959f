namespace Tamberlyn.Game;

sealed partial class GreedyMesher<TCorner>
{
    readonly uint[] around = new uint[9];

    /// <summary>The light of a face's four corners, packed into ten bits each.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    ulong Light(Pass pass, int cell, int block, int state)
    {
        var cells = light.Cells;
        var visited = LightCells.IndexOf(cell >> 8, cell >> 4 & 15, cell & 15);
        var at = pass.IsUpper ? visited : visited - pass.LightStep;
        var (row, column) = (pass.RowStep, pass.ColumnStep);
        var front = cells[at];
        var (low, high, left, right) = (cells[at - row], cells[at + row], cells[at - column], cells[at + column]);
        var (lowLeft, lowRight) = (cells[at - row - column], cells[at - row + column]);
        var (highLeft, highRight) = (cells[at + row - column], cells[at + row + column]);
        var isHalf = IsHalf(block, state);
        if (isHalf || ((front | low | high | left | right | lowLeft | lowRight | highLeft | highRight) & LightCells.Half) != 0)
            return LightBesideHalves(pass, at, cells[pass.IsUpper ? visited - pass.LightStep : visited], state, isHalf);
        return (ulong)TCorner.Mix(front, left, low, lowLeft) << pass.LowLow
            | (ulong)TCorner.Mix(front, low, right, lowRight) << pass.LowHigh
            | (ulong)TCorner.Mix(front, left, high, highLeft) << pass.HighLow
            | (ulong)TCorner.Mix(front, high, right, highRight) << pass.HighHigh;
    }

    /// <summary>Slow path for faces on or near half blocks, which block light depending on the face being lit.</summary>
    ulong LightBesideHalves(Pass pass, int at, uint own, int state, bool isHalf)
    {
        for (var i = 0; i < around.Length; i++)
        {
            var cell = light.Cells[at + (i / 3 - 1) * pass.RowStep + (i % 3 - 1) * pass.ColumnStep];
            if ((cell & LightCells.Half) != 0)
                cell = IsShut(pass, i / 3, (cell & LightCells.UpperHalf) != 0, state) ? LightCells.Blocked : cell & LightCells.LightMask;
            around[i] = cell;
        }
        if (isHalf)
            LightHalf(pass, own, CellState.IsUpper(state));
        return (ulong)TCorner.Mix(around[4], around[3], around[1], around[0]) << pass.LowLow
            | (ulong)TCorner.Mix(around[4], around[1], around[5], around[2]) << pass.LowHigh
            | (ulong)TCorner.Mix(around[4], around[3], around[7], around[6]) << pass.HighLow
            | (ulong)TCorner.Mix(around[4], around[7], around[5], around[8]) << pass.HighHigh;
    }

    /// <summary>Whether a half block near the face occludes it.</summary>
    static bool IsShut(Pass pass, int row, bool isUpper, int state)
    {
        if (pass.Axis != 1)
            return row == 0 && isUpper || row == 2 && !isUpper;
        if (CellState.IsHalf(state))
            return isUpper != CellState.IsUpper(state);
        return pass.IsUpper ? !isUpper : isUpper;
    }

    /// <summary>Adjusts the light samples of a half block's face to the open half of its cell.</summary>
    void LightHalf(Pass pass, uint own, bool isUpper)
    {
        if (pass.Axis != 1)
        {
            Array.Copy(around, 3, around, isUpper ? 0 : 6, 3);
            return;
        }
        if (pass.IsUpper == isUpper)
            return;
        // The face lies in the middle of the block's own cell.
        var front = around[4] & LightCells.LightMask;
        Array.Fill(around, Math.Max(front & 0xFF, own & 0xFF) | Math.Max(front & 0xFF00, own & 0xFF00));
    }
}
