namespace Tamberlyn.Game;

/// <summary>A coarse table of pairs: it only tells which blocks always show their sides, because they are drawn by models.</summary>
public static partial class FaceUtil
{
    static byte[] sideDrawConditions = [];

    /// <summary>Works out the table from the blocks that are there now.</summary>
    public static void InitSideDrawConditions()
    {
        var table = new byte[PairStride * PairStride];
        for (var mine = 0; mine < PairStride; mine++)
            if (BlockDataBase.Get(mine) is { shape: BlockShape.Custom })
                for (var theirs = 0; theirs < PairStride; theirs++)
                    table[mine * PairStride + theirs] = BlockDataBase.Get(theirs) is null ? (byte)0 : (byte)1;
        Volatile.Write(ref sideDrawConditions, table);
    }

    /// <summary>1 when the first block shows its sides whatever the second one is.</summary>
    public static byte GetDrawCondition(byte myBlockId, byte theirBlockId)
    {
        if (sideDrawConditions.Length == 0)
            InitSideDrawConditions();
        return sideDrawConditions[myBlockId * PairStride + theirBlockId];
    }

    /// <summary>Light never decides whether a side is drawn.</summary>
    public static byte GetLightCondition(byte myLight, byte theirLight) => 0;
}
