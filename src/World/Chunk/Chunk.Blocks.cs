namespace Tamberlyn.World;

public sealed partial class Chunk
{
    CellStore<ushort> blockStore;

    /// <summary>Block id of each cell; null until something is written.</summary>
    public ushort[]? blocks { get => blockStore.Cells; set => blockStore.Cells = value; }

    public void InitBlockArray()
    {
        if (blocks is not null)
            return;
        Memory.GetMemory(out ushort[] memory);
        blocks = memory;
    }

    /// <summary>Returns <see cref="BlockDataBase.EmptyID"/> while the block array is not allocated.</summary>
    public ushort GetBlock(int x, int y, int z) => blocks is { } cells ? cells[x << 8 ^ y << 4 ^ z] : (ushort)BlockDataBase.EmptyID;

    /// <summary>Reads a block without unpacking a distant chunk. Returns false while the block array is not allocated.</summary>
    public bool TryPeekBlock(int cell, out ushort block) => blockStore.TryPeek(cell, out block);

    public ushort GetBlockFast(int x, int y, int z) => blocks![x << 8 ^ y << 4 ^ z];

    /// <summary>Writes only the block id; the caller handles state, light, saving and meshing. Ignores cells outside the chunk.</summary>
    public void SetBlock(int x, int y, int z, ushort blockId, bool updateMinimap)
    {
        if ((uint)(x | y | z) > 15)
            return;
        if (updateMinimap)
            TryChangeMiniMapDataLocal(new Vector3Int(x, y, z), blockId);
        OnBlockAdded(this, new Vector3Int(position.X + x, position.Y + y, position.Z + z), blockId);
        InitBlockArray();
        blocks![x << 8 ^ y << 4 ^ z] = blockId;
    }
}
