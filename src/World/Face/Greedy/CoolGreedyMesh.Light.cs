/*
 * Computes the corner light of one face from the 3×3 light cells in the layer in front of it.
 * ComputeFaceLight mixes them directly, and hands over to a slower path when the face or any of
 * the nine cells belongs to a half block. That path copies the cells into a shared buffer,
 * replaces those that are occluded, adjusts them for the face's real position and then mixes the
 * corners in the same way.
 */
namespace Tamberlyn.World;

sealed partial class CoolGreedyMesh<TCorner>
{
    /// <summary>
    /// Scratch grid of the slow path, overwritten for each face: index is row · 3 + column, so 4 is
    /// the cell in front and 5 its right neighbor.
    /// </summary>
    readonly uint[] lightSamples = new uint[9];

    /// <summary>The light of a face's four corners, packed into ten bits each.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    ulong ComputeFaceLight(MeshPass pass, int cell, int block, int state)
    {
        var cells = light.Cells;
        var visited = LightCells.IndexOf(cell >> 8, cell >> 4 & 15, cell & 15);
        // In a positive pass the visited cell lies in front of the face and the block one step
        // behind it; in a negative pass it is the other way round.
        var frontIndex = pass.IsPositive ? visited : visited - pass.LightStep;
        var (row, column) = (pass.RowStep, pass.ColumnStep);
        var front = cells[frontIndex];
        var (low, high, left, right) = (cells[frontIndex - row], cells[frontIndex + row], cells[frontIndex - column], cells[frontIndex + column]);
        var (lowLeft, lowRight) = (cells[frontIndex - row - column], cells[frontIndex - row + column]);
        var (highLeft, highRight) = (cells[frontIndex + row - column], cells[frontIndex + row + column]);
        var isHalf = IsHalf(block, state);
        // One test of the combined bits covers all nine cells. The last light argument is the cell
        // behind the face, the block's own.
        if (isHalf || ((front | low | high | left | right | lowLeft | lowRight | highLeft | highRight) & LightCells.Half) != 0)
            return ComputeFaceLightNearHalfBlocks(pass, frontIndex, cells[pass.IsPositive ? visited - pass.LightStep : visited], state, isHalf);
        // Each corner mixes the front cell, the two cells beside that corner and the diagonal one.
        return (ulong)TCorner.Mix(front, left, low, lowLeft) << pass.LowLowShift
            | (ulong)TCorner.Mix(front, low, right, lowRight) << pass.LowHighShift
            | (ulong)TCorner.Mix(front, left, high, highLeft) << pass.HighLowShift
            | (ulong)TCorner.Mix(front, high, right, highRight) << pass.HighHighShift;
    }

    /// <summary>Slow path for faces on or near half blocks, which block light depending on the face being lit.</summary>
    ulong ComputeFaceLightNearHalfBlocks(MeshPass pass, int frontIndex, uint ownLight, int state, bool isHalf)
    {
        for (var i = 0; i < lightSamples.Length; i++)
        {
            var cell = light.Cells[frontIndex + (i / 3 - 1) * pass.RowStep + (i % 3 - 1) * pass.ColumnStep];
            // The half flags must not reach Mix, so a half block becomes either Blocked or its
            // plain light.
            if ((cell & LightCells.Half) != 0)
                cell = IsOccludedByHalfBlock(pass, i / 3, (cell & LightCells.UpperHalf) != 0, state) ? LightCells.Blocked : cell & LightCells.LightMask;
            lightSamples[i] = cell;
        }
        if (isHalf)
            AdjustSamplesForHalfBlock(pass, ownLight, CellState.IsUpper(state));
        return (ulong)TCorner.Mix(lightSamples[4], lightSamples[3], lightSamples[1], lightSamples[0]) << pass.LowLowShift
            | (ulong)TCorner.Mix(lightSamples[4], lightSamples[1], lightSamples[5], lightSamples[2]) << pass.LowHighShift
            | (ulong)TCorner.Mix(lightSamples[4], lightSamples[3], lightSamples[7], lightSamples[6]) << pass.HighLowShift
            | (ulong)TCorner.Mix(lightSamples[4], lightSamples[7], lightSamples[5], lightSamples[8]) << pass.HighHighShift;
    }

    /// <summary>Whether a half block near the face occludes it.</summary>
    static bool IsOccludedByHalfBlock(MeshPass pass, int row, bool isUpper, int state)
    {
        // On side faces, only a half that touches the face's row occludes: the upper half from the
        // row below, the lower half from the row above.
        if (pass.Axis != 1)
            return row == 0 && isUpper || row == 2 && !isUpper;
        if (CellState.IsHalf(state))
            return isUpper != CellState.IsUpper(state);
        // For a full block, the half resting against the face's plane occludes: the lower one over
        // a top face, the upper one under a bottom face.
        return pass.IsPositive ? !isUpper : isUpper;
    }

    /// <summary>Adjusts the light samples of a half block's face to the open half of its cell.</summary>
    void AdjustSamplesForHalfBlock(MeshPass pass, uint ownLight, bool isUpper)
    {
        if (pass.Axis != 1)
        {
            // A side face of a half block ends at mid-cell, so the row beyond that edge takes the
            // middle row's light: samples 0 to 2 for an upper half, 6 to 8 for a lower one.
            Array.Copy(lightSamples, 3, lightSamples, isUpper ? 0 : 6, 3);
            return;
        }
        // The top of an upper half and the bottom of a lower half lie on the cell's border, where
        // the samples already fit.
        if (pass.IsPositive == isUpper)
            return;
        // The face lies in the middle of the block's own cell.
        var front = lightSamples[4] & LightCells.LightMask;
        // Each light byte takes its own maximum: front 0x2010 and own 0x1030 give 0x2030. All nine
        // samples become equal, so the face has no gradient.
        Array.Fill(lightSamples, Math.Max(front & 0xFF, ownLight & 0xFF) | Math.Max(front & 0xFF00, ownLight & 0xFF00));
    }
}
