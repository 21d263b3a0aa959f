namespace Tamberlyn.Game;

/// <summary>One face of a block.</summary>
public sealed partial class Face
{
    /// <summary>The sides of a block, in the order of every table that is indexed by side.</summary>
    public enum BlockSide { Left, Right, Bottom, Top, Back, Front }
}
