namespace Tamberlyn.Game;

/// <summary>Per-block flags that the meshers test for every cell, in a lookup table indexed by block id.</summary>
static class BlockKinds
{
    /// <summary>Has no cube faces: air, plants, models, fire and undefined ids.</summary>
    public const byte Faceless = 1;

    /// <summary>An opaque cube. Faces between two of them are always culled.</summary>
    public const byte Solid = 2;

    /// <summary>Leaves and other semi-transparent cubes. Faces between two of them are culled.</summary>
    public const byte Leafy = 4;
    public const byte Liquid = 8;
    public const byte Plant = 16;

    /// <summary>Drawn as a custom model or as fire.</summary>
    public const byte Decor = 32;
    public const byte CanBeHalf = 64;
    public const byte StopsLight = 128;

    static byte[] table = [];
    static bool[] separate = [];
    static readonly Lock building = new();

    /// <summary>Has an entry for every ushort value, so any cell value is a valid index.</summary>
    public static byte[] Table => table.Length > 0 ? table : Build();

    /// <summary>Cubes and half blocks use the texture array. Other shapes and glass, which is alpha blended, have their own materials.</summary>
    public static bool IsDrawnFromArray(int blockId) => (uint)blockId >= (uint)separate.Length || !separate[blockId];

    /// <summary>Rebuilds the meshers' lookup tables. Call it after adding blocks and before meshing chunks that contain them.</summary>
    public static void Rebuild()
    {
        lock (building)
        {
            FaceUtil.InitDrawFaceCache();
            var blocks = BlockDataBase.blockDb;
            var apart = new bool[blocks.Length];
            for (var id = 0; id < blocks.Length; id++)
                apart[id] = blocks[id] is { shape: not (BlockShape.Cube or BlockShape.Half) } || BlockDataBase.IsGlassCube(id);
            separate = apart;
            Volatile.Write(ref table, MakeTable());
        }
    }

    static byte[] Build()
    {
        lock (building)
            if (table.Length == 0)
                Rebuild();
        return table;
    }

    static byte[] MakeTable()
    {
        var kinds = new byte[ushort.MaxValue + 1];
        Array.Fill(kinds, Faceless);
        for (var id = 0; id < BlockDataBase.blockDb.Length; id++)
            if (BlockDataBase.blockDb[id] is { } block)
                kinds[id] = KindOf(id, block);
        return kinds;
    }

    static byte KindOf(int id, BlockData block)
    {
        var kind = 0;
        if (block.isCanBeHalf)
            kind |= CanBeHalf;
        if (block.transparency == BlockTransparency.NotTransparent)
            kind |= StopsLight;
        if (block.isRuled || block.shape is BlockShape.Custom or BlockShape.Fire)
            kind |= Decor;
        if (block.shape is BlockShape.Plant or BlockShape.SeaPlant)
            kind |= Plant;
        if (id is BlockDataBase.AirID or BlockDataBase.EmptyID || block.shape is BlockShape.Plant or BlockShape.Custom or BlockShape.Fire)
            kind |= Faceless;
        else if (block.shape == BlockShape.Water && !block.isCanBeHalf)
            kind |= Liquid;
        // Leaves are visible behind glass, so glass gets no culling flag and always goes through the face pair table.
        else if (block is { shape: BlockShape.Cube, type: BlockType.Solid } && !BlockDataBase.IsGlassCube(id))
            kind |= block.transparency switch
            {
                BlockTransparency.NotTransparent => Solid,
                BlockTransparency.SemiTransparent when !block.isCanBeHalf => Leafy,
                _ => 0,
            };
        return (byte)kind;
    }
}
