namespace Tamberlyn.World;

/// <summary>How blocks affect light. The methods read the block definitions; <see cref="LightBlockers"/> holds the same data as a lookup table.</summary>
public static partial class LightGeneration
{
    /// <summary>By block id: 0 lets light through, 1 stops it, 2 stops it unless the cell holds the half form.</summary>
    public static byte[] LightBlockers = new byte[BlockDataBase.MAX_BLOCK_ID + 1];

    /// <summary>Runs when a world has been loaded.</summary>
    public static void InitLightBlockers()
    {
        if (!BlockDataBase.Initialized)
        {
            Log.Error("LightGeneration.InitLightBlockers: BlockDataBase.blockDb is not initialized.");
            return;
        }
        LightBlockers = Array.ConvertAll(BlockDataBase.blockDb, block => block switch
        {
            null or { transparency: not BlockTransparency.NotTransparent } => (byte)0,
            { isCanBeHalf: true } => (byte)2,
            _ => (byte)1,
        });
    }

    /// <summary>Whether the sun shines straight down through the block.</summary>
    public static bool IsSunPass(int id) => IsLightPass(id);

    /// <summary>Whether light can enter the cell from its neighbors.</summary>
    public static bool IsLightPassOrHalf(int id, int state) => IsLightPassOrHalf(BlockDataBase.Get(id), state);

    public static bool IsLightPass(int id) => BlockDataBase.Get(id) is not { transparency: BlockTransparency.NotTransparent };

    public static bool IsNoLightPass(int id) => !IsLightPass(id);

    public static byte GetBlockSelfLight(int id) => BlockDataBase.Get(id)?.light ?? 0;

    /// <summary>Whether the block is impassable.</summary>
    public static bool IsCollider(int id) => BlockDataBase.Get(id) is { passability: BlockPassability.NotPassable };

    /// <summary>Like <see cref="IsCollider"/>, for finding a standing position: walls, fences, gates, hatches, doors and stairs leave room in their cell.</summary>
    public static bool IsColliderForFixedPos(int id) => IsCollider(id) && BlockDataBase.Get(id) is not
    {
        shape: BlockShape.Custom,
        collider: BlockCollider.Wall or BlockCollider.Fence or BlockCollider.Gate or BlockCollider.Hatch or BlockCollider.Door or BlockCollider.Stair,
    };

    /// <summary>The light emitted in a cell by its block or a hand light. Mechanisms emit only while switched on.</summary>
    internal static int GetEmission(Chunk chunk, int cell)
    {
        var handLevel = GetHandLightLevel(chunk, cell);
        return BlockDataBase.Get(chunk.blocks![cell]) is { light: not 0 } block && (!block.isMechanism || chunk.Rotations is { } states && states[cell] >= 0xF0)
            ? Math.Max(block.light, handLevel)
            : handLevel;
    }

    static bool IsLightPassOrHalf(BlockData? block, int state) =>
        block is not { transparency: BlockTransparency.NotTransparent } || block.isCanBeHalf && CellState.IsHalf(state);
}
