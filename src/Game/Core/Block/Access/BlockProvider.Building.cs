namespace Tamberlyn.Game;

/// <summary>
/// Writes of generation. They keep the heights of columns and the chunk's flags right without running any light;
/// the light steps that follow generation do the rest.
/// </summary>
public static partial class BlockProvider
{
    /// <summary>Blocks that were once placed under this id are placed under the other now.</summary>
    const ushort Retired = 165, InPlaceOfRetired = 164;

    /// <summary>
    /// One block of a structure that the generation of a chunk places, maybe in another chunk. Chunks ahead of it keep what they already hold,
    /// and those without blocks get it when they have them.
    /// </summary>
    public static void SetAsBuilding(Chunk original, int x, int y, int z, ushort block, bool isIgnorePrio)
    {
        try
        {
            if (BlockUtil.IsOutsideWorld(x, y, z) || ChunkAt(x, y, z) is not { } target)
                return;
            if (isIgnorePrio || !IsAhead(target, original))
            {
                target.SetBlock(x & 15, y & 15, z & 15, block, true);
                StartEffects(target, x, y, z, block);
            }
            else if (target is { isFilledBlockData: true, blocks: not null })
            {
                if (!IsReplaceable(target, x, y, z))
                    return;
                target.SetBlock(x & 15, y & 15, z & 15, block, true);
            }
            else
                target.OnFilledBlock += () => SetWhenFilled(target, x, y, z, block);
            KeepColumn(target, x, y, z, block);
            MarkGenerated(target, block);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>The same for constructions in caves: they replace whatever is there.</summary>
    public static void SetAsBuildingReplaceAll(Chunk original, int x, int y, int z, ushort block, bool isIgnorePrio)
    {
        try
        {
            if (BlockUtil.IsOutsideWorld(x, y, z) || ChunkAt(x, y, z) is not { } target)
                return;
            var isAhead = !isIgnorePrio && IsAhead(target, original);
            if (isAhead && target is not { isFilledBlockData: true, blocks: not null })
                target.OnFilledBlock += () =>
                {
                    target.SetBlock(x & 15, y & 15, z & 15, block, true);
                    StartEffects(target, x, y, z, block);
                    MarkGenerated(target, block);
                };
            else
            {
                target.SetBlock(x & 15, y & 15, z & 15, block, true);
                if (!isAhead)
                    StartEffects(target, x, y, z, block);
            }
            MarkGenerated(target, block);
        }
        catch (Exception error)
        {
            Log.Exception(error);
        }
    }

    /// <summary>A change by a block tick in a chunk that nobody sees. The cell lies in the chunk.</summary>
    public static void SetAsBuildingFast(int x, int y, int z, ushort blockId, Chunk chunk)
    {
        SetFast(x, y, z, blockId, chunk);
        chunk.isModifiedWithGeneration = true;
    }

    /// <summary>A change from the save, put over what was generated. The cell lies in the chunk.</summary>
    public static void SetAsAnyBlockFast(int x, int y, int z, ushort blockId, Chunk chunk) => SetFast(x, y, z, blockId, chunk);

    static void SetFast(int x, int y, int z, ushort blockId, Chunk chunk)
    {
        blockId = Renew(blockId);
        chunk.SetBlock(x & 15, y & 15, z & 15, blockId, false);
        if (!chunk.isWasAnyBlockLoadedOnce && LightGeneration.sunMap is { } suns)
        {
            ref var height = ref suns[LightGeneration.ColumnOf(x, z)];
            if (LightGeneration.IsSunPass(blockId))
                LowerSun(ref height, x, z);
            else
                Raise(ref height, y + 1);
        }
        if (blockId != BlockDataBase.AirID)
            chunk.isNotHaveBlockData = false;
        chunk.isModifiedBlockAnySource = true;
    }

    static ushort Renew(ushort blockId) => blockId == Retired ? InPlaceOfRetired : blockId;

    /// <summary>Whether the target may be generated later than the other chunk.</summary>
    static bool IsAhead(Chunk target, Chunk original) =>
        target.position.X > original.position.X || target.position.Z > original.position.Z || target.position.Y > original.position.Y;

    static bool IsReplaceable(Chunk target, int x, int y, int z) =>
        target.blocks![ChunkCells.IndexOf(x, y, z)] is var old && (old == BlockDataBase.AirID || BlockDataBase.Get(old) is { shape: BlockShape.Plant });

    static void SetWhenFilled(Chunk target, int x, int y, int z, ushort block)
    {
        if (target.blocks is null || !IsReplaceable(target, x, y, z))
            return;
        target.SetBlock(x & 15, y & 15, z & 15, block, true);
        KeepColumn(target, x, y, z, block);
        StartEffects(target, x, y, z, block);
        MarkGenerated(target, block);
    }

    static void MarkGenerated(Chunk target, ushort block)
    {
        if (block != BlockDataBase.AirID)
            target.isNotHaveBlockData = false;
        target.isModifiedBlockAnySource = target.isModifiedWithGeneration = true;
    }

    /// <summary>Flames of a new block, and fire that wants to spread.</summary>
    internal static void StartEffects(Chunk target, int x, int y, int z, ushort block)
    {
        var cell = new Vector3Int(x & 15, y & 15, z & 15);
        if (block == BlockDataBase.TorchID)
            ParticleManager.AddPendingParticle(target, cell, ParticleManager.ParticleType.Torch);
        else if (block == BlockDataBase.Instance.bonfire.id)
            ParticleManager.AddPendingParticle(target, cell, ParticleManager.ParticleType.Bonfire);
        else if (block == BlockDataBase.FireID)
            TickSystemProvider.TickSystem?.AddBlockTick(new Vector3Int(x, y, z), block);
    }

    /// <summary>Structures raise the heights of their columns. Air among them lowers none: the light finds its way down by itself.</summary>
    static void KeepColumn(Chunk target, int x, int y, int z, ushort block)
    {
        var column = LightGeneration.ColumnOf(x, z);
        if (LightGeneration.sunMap is { } suns && !LightGeneration.IsSunPass(block) && Raise(ref suns[column], y + 1))
        {
            target.isRaycasted = false;
            if (target.neighbors[2] is { } below)
                below.isRaycasted = false;
        }
        if (LightGeneration.heightMap is { } heights && block != BlockDataBase.AirID)
            Raise(ref heights[column], y);
    }

    /// <summary>Chunks above each other are generated at the same time and share their columns.</summary>
    static bool Raise(ref byte height, int wanted)
    {
        while (true)
        {
            var old = Volatile.Read(ref height);
            if (wanted <= old)
                return false;
            if (Interlocked.CompareExchange(ref height, (byte)Math.Min(wanted, 255), old) == old)
                return true;
        }
    }

    /// <summary>The sun reaches down to the first block that stops it, as far as there are blocks.</summary>
    static void LowerSun(ref byte height, int x, int z)
    {
        byte old;
        int y;
        do
        {
            old = Volatile.Read(ref height);
            y = old - 1;
            while (y >= 2 && ChunkAt(x, y, z)?.blocks is { } blocks && LightGeneration.IsSunPass(blocks[ChunkCells.IndexOf(x, y, z)]))
                y--;
        }
        while (Interlocked.CompareExchange(ref height, (byte)(y + 1), old) != old);
    }
}
