namespace Tamberlyn.World;

/// <summary>The light byte of each cell: the low four bits are sun light, the high four block light, each 0 to 15.</summary>
public sealed partial class Chunk
{
    CellStore<byte> lightStore;

    /// <summary>Light of each cell; null while the chunk has none.</summary>
    public byte[]? lights { get => lightStore.Cells; set => lightStore.Cells = value; }

    /// <summary>Sides on which light has not been exchanged with the neighbor yet: bit 1 &lt;&lt; side.</summary>
    public byte sharedLightOffer;

    /// <summary>Already collected for remeshing by the current block update. Main thread.</summary>
    internal bool isTempLightPass1;

    /// <summary>Bit mask of the 3 × 3 × 3 neighbourhood: chunks that need a remesh because light changed on their border.</summary>
    internal int lightTouchedNeighborMask;

    /// <summary>Id of the last <see cref="LightFlood"/> run that changed this chunk.</summary>
    internal int lastLightRunId;

    public void InitLightArray() => lights ??= Memory.GetMemory();

    /// <summary>Whether a neighbor has not exchanged light with this chunk yet.</summary>
    public bool IsNeighborsOfferLightForUs()
    {
        for (var side = 0; side < 6; side++)
            if (neighbors[side ^ 1] is { } neighbor && (neighbor.sharedLightOffer & 1 << side) != 0)
                return true;
        return false;
    }
}
