namespace Tamberlyn.World;

/// <summary>A coarse pair table that only marks custom-model blocks, whose sides are always drawn.</summary>
public static partial class FaceUtil
{
    static byte[] sideDrawConditions = [];

    /// <summary>Builds the table from the currently registered blocks.</summary>
    public static void InitSideDrawConditions()
    {
        var table = new byte[PairStride * PairStride];
        for (var blockId = 0; blockId < PairStride; blockId++)
            if (BlockDataBase.Get(blockId) is { shape: BlockShape.Custom })
                for (var neighborId = 0; neighborId < PairStride; neighborId++)
                    table[blockId * PairStride + neighborId] = BlockDataBase.Get(neighborId) is null ? (byte)0 : (byte)1;
        Volatile.Write(ref sideDrawConditions, table);
    }

    /// <summary>Returns 1 if the first block's sides are always drawn, otherwise 0.</summary>
    public static byte GetDrawCondition(byte myBlockId, byte theirBlockId)
    {
        if (sideDrawConditions.Length == 0)
            InitSideDrawConditions();
        return sideDrawConditions[myBlockId * PairStride + theirBlockId];
    }

    /// <summary>Light never decides whether a side is drawn.</summary>
    public static byte GetLightCondition(byte myLight, byte theirLight) => 0;
}
