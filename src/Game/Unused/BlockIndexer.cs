namespace Tamberlyn.Game;

/// <summary>
/// Cell index offsets from a block to the 3 × 3 cells in front of each of its faces. The "inside" tables stay within the chunk;
/// the "outside" tables lead from the chunk's edge into the neighboring chunk.
/// </summary>
public sealed class BlockIndexer
{
    /// <summary>For each vertex of a face, the four of the nine cells that touch it.</summary>
    public readonly int[] leftVertexBlocks = [0, 1, 3, 4, 1, 2, 4, 5, 3, 4, 6, 7, 4, 5, 7, 8];

    public readonly int[] insideLeft = Fill(-256, 16, 1), insideRight = Fill(256, 16, 1);
    public readonly int[] insideDown = Fill(-16, 256, 1), insideTop = Fill(16, 256, 1);
    public readonly int[] insideBack = Fill(-1, 256, 16), insideForward = Fill(1, 256, 16);
    public readonly int[] outsideLeft = Fill(3840, 16, 1), outsideRight = Fill(0, 16, 1);
    public readonly int[] outsideDown = Fill(240, 256, 1), outsideTop = Fill(0, 256, 1);
    public readonly int[] outsideBack = Fill(15, 256, 16), outsideForward = Fill(0, 256, 16);

    static int[] Fill(int center, int row, int column)
    {
        var offsets = new int[9];
        for (var i = 0; i < 9; i++)
            offsets[i] = center + (i / 3 - 1) * row + (i % 3 - 1) * column;
        return offsets;
    }
}
