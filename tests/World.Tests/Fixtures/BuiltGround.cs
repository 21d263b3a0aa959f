/*
 * Builds a plain stone floor by writing straight into chunk arrays, without block events or light
 * updates. Create must come first, since Put needs chunks that have a block array.
 */
namespace Tamberlyn.World.Tests;

/// <summary>A floor of stone under open air, 64 blocks across, in a bare world.</summary>
static class BuiltGround
{
    const int Stone = 40;
    const int Reach = 64;

    public static void Create(int height)
    {
        // Prepares 4 * 4 * 4 chunks, so blocks can be put at heights from 48 to 111.
        for (var x = 0; x < Reach; x += 16)
            for (var z = 0; z < Reach; z += 16)
                for (var y = 48; y < 112; y += 16)
                    ChunkProvider.SafeGet(x, y, z)!.InitBlockArray();
        Fill(0, 48, 0, Reach - 1, height, Reach - 1, Stone);
    }

    public static void Put(int x, int y, int z, int block, int state = 0)
    {
        var chunk = ChunkProvider.SafeGet(x, y, z)!;
        chunk.blocks![(x & 15) << 8 | (y & 15) << 4 | z & 15] = (ushort)block;
        // State 0 needs no array, but if one exists it must be written to erase the state of an
        // earlier block.
        if (state == 0 && !chunk.IsHasRotations)
            return;
        chunk.InitRotationArray();
        chunk.Rotations![(x & 15) << 8 | (y & 15) << 4 | z & 15] = (byte)state;
    }

    /// <summary>
    /// Both corners are included; a range whose end lies below its start fills nothing.
    /// </summary>
    public static void Fill(int fromX, int fromY, int fromZ, int toX, int toY, int toZ, int block)
    {
        for (var x = fromX; x <= toX; x++)
            for (var y = fromY; y <= toY; y++)
                for (var z = fromZ; z <= toZ; z++)
                    Put(x, y, z, block);
    }
}
