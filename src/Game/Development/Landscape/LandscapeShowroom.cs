namespace Tamberlyn.Game;

/// <summary>A platform above the terrain with every block in id order, and next to them rotated and wall-mounted variants.</summary>
static class LandscapeShowroom
{
    public static readonly Vector3Int Place = new(160, 130, 20);
    const int Columns = 24;
    const int Step = 2;

    public static void Fill(Action<int, int, int, BlockData?, int> put)
    {
        var (x, y, z) = (Place.X, Place.Y, Place.Z);
        for (var i = -14; i <= Columns * Step + 1; i++)
            for (var j = -1; j <= Columns * Step; j++)
                put(x + i, y, z + j, BlockDataBase.Instance.blockWhite, 0);
        var blocks = BlockDataBase.blockDb.OfType<BlockData>().Where(block => block.id is not (BlockDataBase.AirID or BlockDataBase.EmptyID)).Distinct().ToArray();
        for (var i = 0; i < blocks.Length; i++)
            put(x + i % Columns * Step, y + 1, z + i / Columns * Step, blocks[i], 0);
        PutTurned(put, x - 12, y + 1, z);
    }

    /// <summary>Places 12 states of each block: the four rotations, each also facing up and opened.</summary>
    static void PutTurned(Action<int, int, int, BlockData?, int> put, int x, int y, int z)
    {
        var all = BlockDataBase.Instance;
        BlockData[] kinds = [all.torch, all.stair, all.door, all.hatch, all.gateWood, all.bedRed, all.chest, all.furnace, all.chair, all.lever, all.plankOak, all.lamp];
        for (var i = 0; i < kinds.Length; i++)
            for (var state = 0; state < 12; state++)
            {
                var (atX, atZ) = (x + state % 4 * 3, z + i * 4 + state / 4);
                if (state < 4 && kinds[i] == all.torch)
                    PutWall(put, atX, y, atZ, state);
                put(atX, y, atZ, kinds[i], state);
            }
    }

    /// <summary>Places the wall that a torch is mounted on. At rotation 0 the wall is on the -z side.</summary>
    static void PutWall(Action<int, int, int, BlockData?, int> put, int x, int y, int z, int turns)
    {
        var way = Vector3Int.Round(ChunkCustomMesh.Turn(new Vector3(0, 0, -1), turns));
        put(x + way.X, y, z + way.Z, BlockDataBase.Instance.brickGray, 0);
    }
}
