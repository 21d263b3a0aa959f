namespace Tamberlyn.World;

/// <summary>One quad of a block, relative to the center of its cell. Instances are immutable and shared by all meshers.</summary>
public sealed class Face
{
    /// <summary>The sides of a block, in the order of every table that is indexed by side.</summary>
    public enum BlockSide { Left, Right, Bottom, Top, Back, Front }

    static readonly BlockSide[][] rotatedSides =
    [
        [BlockSide.Left, BlockSide.Right, BlockSide.Bottom, BlockSide.Top, BlockSide.Back, BlockSide.Front],
        [BlockSide.Back, BlockSide.Front, BlockSide.Bottom, BlockSide.Top, BlockSide.Right, BlockSide.Left],
        [BlockSide.Right, BlockSide.Left, BlockSide.Bottom, BlockSide.Top, BlockSide.Front, BlockSide.Back],
        [BlockSide.Front, BlockSide.Back, BlockSide.Bottom, BlockSide.Top, BlockSide.Left, BlockSide.Right],
    ];

    public readonly BlockSide side;
    public readonly Vector3 corner;
    public readonly Vector3 cornerUp;
    public readonly Vector3 right;
    public readonly Vector3 rightUp;

    /// <summary>The corners in the order in which they are written: corner, cornerUp, rightUp, right.</summary>
    public readonly Vector3[] vertices;

    /// <summary>Selects the triangle winding that makes the quad face outwards.</summary>
    public readonly bool flip;
    public readonly Rect uv;

    public Face(BlockSide side, Vector3 corner, Vector3 up, Vector3 right, bool flip, Rect uv)
    {
        this.side = side;
        this.corner = corner;
        cornerUp = corner + up;
        this.right = corner + right;
        rightUp = corner + right + up;
        vertices = [corner, cornerUp, rightUp, this.right];
        this.flip = flip;
        this.uv = uv;
    }

    /// <summary>The side whose texture appears on <paramref name="side"/> after rotating the block. Uses only the quarter-turn bits of the state.</summary>
    public static BlockSide GetRotatedSide(BlockSide side, int rotation) => (uint)side < 6 ? rotatedSides[CellState.GetQuarterTurns(rotation)][(int)side] : side;
}
