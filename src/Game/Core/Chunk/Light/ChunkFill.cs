namespace Tamberlyn.Game;

/// <summary>
/// Computes the initial light of a chunk from only its own cells and the nearby sun heights. This is the fast path for newly generated
/// chunks; <see cref="LightFlood"/> then propagates across their borders. Use one instance per thread.
/// </summary>
sealed class ChunkFill
{
    readonly bool[] isPassing = new bool[4096];

    // A cell can be queued more than once, but rarely is; the queue grows if needed.
    ushort[] queue = new ushort[8192];
    int count;
    byte[] lights = null!;

    public void Run(Chunk chunk)
    {
        chunk.InitLightArray();
        lights = chunk.lights!;
        Array.Clear(lights);
        FillGlow(chunk);
        FillSun(chunk);
    }

    void FillGlow(Chunk chunk)
    {
        count = 0;
        var blocks = chunk.blocks!;
        var states = chunk.Rotations;
        ushort last = 0;
        var isLastPassing = true;
        var isLastGlowing = false;
        var carried = LightGeneration.FindCarried(chunk);
        for (var cell = 0; cell < 4096; cell++)
        {
            var id = blocks[cell];
            if (id != last)
            {
                last = id;
                isLastPassing = LightGeneration.IsLightPass(id);
                isLastGlowing = LightGeneration.GetBlockSelfLight(id) != 0;
            }
            isPassing[cell] = isLastPassing || states is not null && LightGeneration.IsLightPassOrHalf(id, states[cell]);
            if (!isLastGlowing && cell != carried || LightGeneration.GetGlow(chunk, cell) is var glow && glow == 0)
                continue;
            lights[cell] = (byte)(glow << 4);
            Add(cell);
        }
        Spread(4);
    }

    void FillSun(Chunk chunk)
    {
        count = 0;
        var suns = LightGeneration.sunMap!;
        var bottom = chunk.position.Y;
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
            {
                var (worldX, worldZ) = (chunk.position.X + x, chunk.position.Z + z);
                var sunHeight = suns[LightGeneration.ColumnOf(worldX, worldZ)] - bottom;
                var left = GetSunHeight(suns, worldX - 1, worldZ) - bottom;
                var right = GetSunHeight(suns, worldX + 1, worldZ) - bottom;
                var back = GetSunHeight(suns, worldX, worldZ - 1) - bottom;
                var front = GetSunHeight(suns, worldX, worldZ + 1) - bottom;
                FillColumn(chunk, x << 8 | z, sunHeight, Math.Max(Math.Max(left, right), Math.Max(back, front)));
                // The neighbour's cells are not read, but its sun heights tell where sunlight enters from the side.
                if (x == 0)
                    TakeSky(x, z, left, sunHeight);
                if (x == 15)
                    TakeSky(x, z, right, sunHeight);
                if (z == 0)
                    TakeSky(x, z, back, sunHeight);
                if (z == 15)
                    TakeSky(x, z, front, sunHeight);
            }
        Spread(0);
    }

    /// <summary>Sets full sunlight down to the sun height and through open cells below it. Queues the cells that may have darker neighbours.</summary>
    void FillColumn(Chunk chunk, int column, int sunHeight, int highestBeside)
    {
        var y = 15;
        for (; y >= 0 && y >= sunHeight; y--)
        {
            lights[column | y << 4] |= 15;
            if (y < highestBeside)
                Add(column | y << 4);
        }
        // Sunlight continues below the sun height until a block stops it.
        for (var isFalling = y + 1 == sunHeight; isFalling && y >= 0 && isPassing[column | y << 4]; y--)
        {
            lights[column | y << 4] |= 15;
            Add(column | y << 4);
            isFalling = LightGeneration.IsSunPass(chunk.blocks![column | y << 4]);
        }
    }

    void TakeSky(int x, int z, int sunHeightBeyond, int sunHeight)
    {
        for (var y = Math.Max(sunHeightBeyond, 0); y < Math.Min(sunHeight, 16); y++)
        {
            var cell = x << 8 | y << 4 | z;
            if (!isPassing[cell] || (lights[cell] & 15) >= 14)
                continue;
            lights[cell] |= 14;
            Add(cell);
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
                Give(cell - 0x100, level, shift);
            if (cell < 0xF00)
                Give(cell + 0x100, level, shift);
            if ((cell & 0x0F0) != 0)
                Give(cell - 0x010, level, shift);
            if ((cell & 0x0F0) != 0x0F0)
                Give(cell + 0x010, level, shift);
            if ((cell & 0x00F) != 0)
                Give(cell - 0x001, level, shift);
            if ((cell & 0x00F) != 0x00F)
                Give(cell + 0x001, level, shift);
        }
    }

    void Give(int cell, int level, int shift)
    {
        if ((lights[cell] >> shift & 15) >= level || !isPassing[cell])
            return;
        lights[cell] = (byte)(lights[cell] & 0xF0 >> shift | level << shift);
        Add(cell);
    }

    void Add(int cell)
    {
        if (count == queue.Length)
            Array.Resize(ref queue, queue.Length * 2);
        queue[count++] = (ushort)cell;
    }

    /// <summary>Columns outside the world give no sunlight.</summary>
    static int GetSunHeight(byte[] suns, int x, int z) => BlockUtil.IsOutsideWorld(x, z) ? 256 : suns[LightGeneration.ColumnOf(x, z)];
}
