namespace Tamberlyn.World;

/// <summary>The flags in <see cref="FaceUtil.DrawFaceBitmask"/>, which describe a block's face towards a neighbouring block.</summary>
public static class FacePair
{
    // The face is drawn in this combination of full and half forms; the block is named first, its neighbor second.
    public const int DrawFullFull = 1;
    public const int DrawFullHalf = 2;
    public const int DrawHalfFull = 4;
    public const int DrawHalfHalf = 8;

    public const int BothCanBeHalf = 16;

    /// <summary>The block is a liquid and its neighbor is an opaque cube.</summary>
    public const int LiquidAgainstOpaque = 32;

    // The cell of a sea plant is meshed as water, so the pair must be looked up again with the water id.
    public const int BlockIsSeaPlant = 64;
    public const int NeighborIsSeaPlant = 128;
    public const int AnySeaPlant = BlockIsSeaPlant | NeighborIsSeaPlant;

    /// <summary>Flags that the mesher's fast path cannot handle.</summary>
    public const int SpecialCases = LiquidAgainstOpaque | AnySeaPlant;

    /// <summary>Whether the face is drawn regardless of either cell's state.</summary>
    public static bool IsAlwaysDrawn(int mask) => mask is DrawFullFull or (DrawFullFull | DrawFullHalf) or (DrawFullFull | DrawHalfFull);
}
