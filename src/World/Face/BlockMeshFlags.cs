namespace Tamberlyn.World;

/// <summary>Per-block flags that the meshers test for every cell, in a lookup table indexed by block id.</summary>
static class BlockMeshFlags
{
    /// <summary>Has no cube faces: air, plants, models, fire and undefined ids.</summary>
    public const byte Faceless = 1;

    /// <summary>An opaque cube. Faces between two of them are always culled.</summary>
    public const byte Opaque = 2;

    /// <summary>Leaves and other semi-transparent cubes. Faces between two of them are culled.</summary>
    public const byte SemiTransparent = 4;
    public const byte Liquid = 8;
    public const byte Plant = 16;

    /// <summary>Drawn as a custom model or as fire. Also set for undefined ids, so that a mesher can report them.</summary>
    public const byte Decor = 32;
    public const byte CanBeHalf = 64;
    public const byte BlocksLight = 128;

    static byte[] table = [];
    static bool[] hasOwnMaterial = [], sharesPlantMaterial = [];
    static readonly Lock buildLock = new();

    /// <summary>Has an entry for every ushort value, so any cell value is a valid index.</summary>
    public static byte[] Table => table.Length > 0 ? table : Build();

    /// <summary>Cubes and half blocks use the texture array. Other shapes and glass, which is alpha blended, have their own materials.</summary>
    public static bool UsesTextureArray(int blockId) => (uint)blockId >= (uint)hasOwnMaterial.Length || !hasOwnMaterial[blockId];

    /// <summary>All plants but webs do, whose material has another render queue.</summary>
    public static bool SharesPlantMaterial(int blockId) => (uint)blockId < (uint)sharesPlantMaterial.Length && sharesPlantMaterial[blockId];

    /// <summary>Rebuilds the meshers' lookup tables. Call it after adding blocks and before meshing chunks that contain them.</summary>
    public static void Rebuild()
    {
        lock (buildLock)
        {
            FaceUtil.InitDrawFaceCache();
            var blocks = BlockDataBase.blockDb;
            var (ownMaterial, plantMaterial) = (new bool[blocks.Length], new bool[blocks.Length]);
            for (var id = 0; id < blocks.Length; id++)
            {
                ownMaterial[id] = blocks[id] is { shape: not (BlockShape.Cube or BlockShape.Half) } || BlockDataBase.IsGlassCube(id);
                plantMaterial[id] = blocks[id] is { shape: BlockShape.Plant } plant && !BlockDataBase.IsWeb(plant);
            }
            (hasOwnMaterial, sharesPlantMaterial) = (ownMaterial, plantMaterial);
            Volatile.Write(ref table, CreateTable());
        }
    }

    static byte[] Build()
    {
        lock (buildLock)
            if (table.Length == 0)
                Rebuild();
        return table;
    }

    static byte[] CreateTable()
    {
        var flags = new byte[ushort.MaxValue + 1];
        Array.Fill(flags, (byte)(Faceless | Decor));
        for (var id = 0; id < BlockDataBase.blockDb.Length; id++)
            if (BlockDataBase.blockDb[id] is { } block)
                flags[id] = GetFlags(id, block);
        return flags;
    }

    static byte GetFlags(int id, BlockData block)
    {
        var flags = 0;
        if (block.isCanBeHalf)
            flags |= CanBeHalf;
        if (block.transparency == BlockTransparency.NotTransparent)
            flags |= BlocksLight;
        if (block.isRuled || block.shape is BlockShape.Custom or BlockShape.Fire)
            flags |= Decor;
        if (block.shape is BlockShape.Plant or BlockShape.SeaPlant)
            flags |= Plant;
        if (id is BlockDataBase.AirID or BlockDataBase.EmptyID || block.shape is BlockShape.Plant or BlockShape.Custom or BlockShape.Fire)
            flags |= Faceless;
        else if (block.shape == BlockShape.Water && !block.isCanBeHalf)
            flags |= Liquid;
        // Leaves are visible behind glass, so glass gets no culling flag and always goes through the face pair table.
        else if (block is { shape: BlockShape.Cube, type: BlockType.Solid } && !BlockDataBase.IsGlassCube(id))
            flags |= block.transparency switch
            {
                BlockTransparency.NotTransparent => Opaque,
                BlockTransparency.SemiTransparent when !block.isCanBeHalf => SemiTransparent,
                _ => 0,
            };
        return (byte)flags;
    }
}
