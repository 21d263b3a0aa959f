namespace Tamberlyn.World;

/// <summary>
/// Computes the initial light of a chunk from only its own cells and the nearby sun heights. This is the fast path for newly generated
/// chunks; <see cref="LightFlood"/> then propagates across their borders. Use one instance per thread.
/// </summary>
sealed class IsolatedChunkLighter
{
    readonly bool[] passesLight = new bool[4096];

    // A cell can be queued more than once, but rarely is; the queue grows if needed.
    ushort[] queue = new ushort[8192];
    int count;
    byte[] lights = null!;

    public void Run(Chunk chunk)
    {
        chunk.InitLightArray();
        lights = chunk.lights!;
        Array.Clear(lights);
        FillBlockLight(chunk);
        FillSunLight(chunk);
    }

    void FillBlockLight(Chunk chunk)
    {
        count = 0;
        var blocks = chunk.blocks!;
        var states = chunk.Rotations;
        ushort last = 0;
        var lastPassesLight = true;
        var isLastEmissive = false;
        var hasHandLight = LightGeneration.HasHandLight(chunk);
        for (var cell = 0; cell < 4096; cell++)
        {
            var id = blocks[cell];
            if (id != last)
            {
                last = id;
                lastPassesLight = LightGeneration.IsLightPass(id);
                isLastEmissive = LightGeneration.GetBlockSelfLight(id) != 0;
            }
            passesLight[cell] = lastPassesLight || states is not null && LightGeneration.IsLightPassOrHalf(id, states[cell]);
            if (!isLastEmissive && !hasHandLight || LightGeneration.GetEmission(chunk, cell) is var emission && emission == 0)
                continue;
            lights[cell] = (byte)(emission << 4);
            Enqueue(cell);
        }
        Spread(4);
    }

    void FillSunLight(Chunk chunk)
    {
        count = 0;
        var sunHeights = LightGeneration.sunMap!;
        var bottom = chunk.position.Y;
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
            {
                var (worldX, worldZ) = (chunk.position.X + x, chunk.position.Z + z);
                var sunHeight = sunHeights[LightGeneration.GetColumnIndex(worldX, worldZ)] - bottom;
                var left = GetSunHeight(sunHeights, worldX - 1, worldZ) - bottom;
                var right = GetSunHeight(sunHeights, worldX + 1, worldZ) - bottom;
                var back = GetSunHeight(sunHeights, worldX, worldZ - 1) - bottom;
                var front = GetSunHeight(sunHeights, worldX, worldZ + 1) - bottom;
                FillColumn(chunk, x << 8 | z, sunHeight, Math.Max(Math.Max(left, right), Math.Max(back, front)));
                // The neighbor's cells are not read, but its sun heights tell where sunlight enters from the side.
                if (x == 0)
                    SeedSunFromNeighbor(x, z, left, sunHeight);
                if (x == 15)
                    SeedSunFromNeighbor(x, z, right, sunHeight);
                if (z == 0)
                    SeedSunFromNeighbor(x, z, back, sunHeight);
                if (z == 15)
                    SeedSunFromNeighbor(x, z, front, sunHeight);
            }
        Spread(0);
    }

    /// <summary>Sets full sunlight down to the sun height and through open cells below it. Queues the cells that may have darker neighbors.</summary>
    void FillColumn(Chunk chunk, int column, int sunHeight, int maxNeighborSunHeight)
    {
        var y = 15;
        for (; y >= 0 && y >= sunHeight; y--)
        {
            lights[column | y << 4] |= 15;
            if (y < maxNeighborSunHeight)
                Enqueue(column | y << 4);
        }
        // Sunlight continues below the sun height until a block stops it.
        for (var isFalling = y + 1 == sunHeight; isFalling && y >= 0 && passesLight[column | y << 4]; y--)
        {
            lights[column | y << 4] |= 15;
            Enqueue(column | y << 4);
            isFalling = LightGeneration.IsSunPass(chunk.blocks![column | y << 4]);
        }
    }

    void SeedSunFromNeighbor(int x, int z, int neighborSunHeight, int sunHeight)
    {
        for (var y = Math.Max(neighborSunHeight, 0); y < Math.Min(sunHeight, 16); y++)
        {
            var cell = x << 8 | y << 4 | z;
            if (!passesLight[cell] || (lights[cell] & 15) >= 14)
                continue;
            lights[cell] |= 14;
            Enqueue(cell);
        }
    }

    void Spread(int shift)
    {
        for (var next = 0; next < count; next++)
        {
            var cell = queue[next];
            var level = (lights[cell] >> shift & 15) - 1;
            if (level < 1)
                continue;
            if (cell >= 0x100)
                SpreadTo(cell - 0x100, level, shift);
            if (cell < 0xF00)
                SpreadTo(cell + 0x100, level, shift);
            if ((cell & 0x0F0) != 0)
                SpreadTo(cell - 0x010, level, shift);
            if ((cell & 0x0F0) != 0x0F0)
                SpreadTo(cell + 0x010, level, shift);
            if ((cell & 0x00F) != 0)
                SpreadTo(cell - 0x001, level, shift);
            if ((cell & 0x00F) != 0x00F)
                SpreadTo(cell + 0x001, level, shift);
        }
    }

    void SpreadTo(int cell, int level, int shift)
    {
        if ((lights[cell] >> shift & 15) >= level || !passesLight[cell])
            return;
        lights[cell] = (byte)(lights[cell] & 0xF0 >> shift | level << shift);
        Enqueue(cell);
    }

    void Enqueue(int cell)
    {
        if (count == queue.Length)
            Array.Resize(ref queue, queue.Length * 2);
        queue[count++] = (ushort)cell;
    }

    /// <summary>Columns outside the world give no sunlight.</summary>
    static int GetSunHeight(byte[] sunHeights, int x, int z) => BlockUtil.IsOutsideWorld(x, z) ? 256 : sunHeights[LightGeneration.GetColumnIndex(x, z)];
}
