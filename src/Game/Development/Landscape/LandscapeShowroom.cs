namespace Tamberlyn.Game;

/// <summary>A platform above the terrain with every block in id order, and next to them rotated and wall-mounted variants.</summary>
static class LandscapeShowroom
{
    public static readonly Vector3Int Origin = new(160, 130, 20);
    const int Columns = 24;
    const int Spacing = 2;

    public static void Fill(Action<int, int, int, BlockData?, int> setBlock)
    {
        var (x, y, z) = (Origin.X, Origin.Y, Origin.Z);
        for (var i = -14; i <= Columns * Spacing + 1; i++)
            for (var j = -1; j <= Columns * Spacing; j++)
                setBlock(x + i, y, z + j, BlockDataBase.Instance.blockWhite, 0);
        var blocks = BlockDataBase.blockDb.OfType<BlockData>().Where(block => block.id is not (BlockDataBase.AirID or BlockDataBase.EmptyID)).Distinct().ToArray();
        for (var i = 0; i < blocks.Length; i++)
            setBlock(x + i % Columns * Spacing, y + 1, z + i / Columns * Spacing, blocks[i], 0);
        AddRotatedBlocks(setBlock, x - 12, y + 1, z);
    }

    /// <summary>Places 12 states of each block: the four rotations, each also facing up and opened.</summary>
    static void AddRotatedBlocks(Action<int, int, int, BlockData?, int> setBlock, int x, int y, int z)
    {
        var all = BlockDataBase.Instance;
        BlockData[] kinds = [all.torch, all.stair, all.door, all.hatch, all.gateWood, all.bedRed, all.chest, all.furnace, all.chair, all.lever, all.plankOak, all.lamp];
        for (var i = 0; i < kinds.Length; i++)
            for (var state = 0; state < 12; state++)
            {
                var (atX, atZ) = (x + state % 4 * 3, z + i * 4 + state / 4);
                if (state < 4 && kinds[i] == all.torch)
                    AddTorchWall(setBlock, atX, y, atZ, state);
                setBlock(atX, y, atZ, kinds[i], state);
            }
    }

    /// <summary>Places the wall that a torch is mounted on. At rotation 0 the wall is on the -z side.</summary>
    static void AddTorchWall(Action<int, int, int, BlockData?, int> setBlock, int x, int y, int z, int quarterTurns)
    {
        var direction = Vector3Int.Round(ChunkCustomMesh.RotateQuarterTurns(new Vector3(0, 0, -1), quarterTurns));
        setBlock(x + direction.X, y, z + direction.Z, BlockDataBase.Instance.brickGray, 0);
    }
}
