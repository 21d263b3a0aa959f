/*
 * Stores a scene as block numbers and works out how much sky and lamp light reaches each cell.
 * Blocks are set first, then the light is spread, and only after that do light readings match the
 * blocks. Three flat arrays share one index, and the palette decides which blocks stop light and
 * which give it.
 */
namespace Tamberlyn.Tools.ScenePainter.World;

/// <summary>The cells of a scene with the light in them.</summary>
sealed class Grid(Palette palette, int width, int height, int depth)
{
    readonly byte[] blocks = new byte[width * height * depth];
    readonly byte[] sky = new byte[width * height * depth];
    readonly byte[] glow = new byte[width * height * depth];

    public int Width => width;
    public int Height => height;
    public int Depth => depth;
    public Palette Palette => palette;

    /// <summary>
    /// A negative coordinate becomes a huge uint, so one comparison checks both ends.
    /// </summary>
    public bool Holds(int x, int y, int z) => (uint)x < (uint)width && (uint)y < (uint)height && (uint)z < (uint)depth;

    public byte At(int x, int y, int z) => Holds(x, y, z) ? blocks[Index(x, y, z)] : (byte)0;

    /// <summary>
    /// Number 0 is an empty cell without a look, so it must be ruled out before the palette is
    /// asked.
    /// </summary>
    public bool IsOpaque(int x, int y, int z) => At(x, y, z) is var block and > 0 && !palette[block].Clear;

    /// <summary>Sky and lamp light in a cell, 0 to 1; none inside opaque blocks.</summary>
    public (float Sky, float Glow) LightAt(int x, int y, int z)
    {
        // Outside the grid there is full sky light, except below the floor, where it is dark.
        if (!Holds(x, y, z)) return y < 0 ? (0, 0) : (1, 0);
        int i = Index(x, y, z);
        return (sky[i] / 15f, glow[i] / 15f);
    }

    public void Set(int x, int y, int z, string block)
    {
        // Positions outside are skipped without looking up the name; an empty name clears the
        // cell.
        if (Holds(x, y, z)) blocks[Index(x, y, z)] = block == "" ? (byte)0 : palette.Number(block);
    }

    /// <summary>The height of the first free cell above the ground.</summary>
    public int Ground(int x, int z)
    {
        // Water, plants and other clear blocks count as free. A column without opaque blocks gives
        // 0, a full one gives the grid's height.
        int y = height - 1;
        while (y >= 0 && !IsOpaque(x, y, z)) y--;
        return y + 1;
    }

    public void SpreadLight()
    {
        var open = new Queue<int>();
        Array.Clear(sky);
        Array.Clear(glow);
        for (int x = 0; x < width; x++)
        for (int z = 0; z < depth; z++)
            for (int y = height - 1; y >= 0 && !IsOpaque(x, y, z); y--)
            {
                // Sky light falls through clear blocks without loss, down to the first opaque one.
                sky[Index(x, y, z)] = 15;
                open.Enqueue(Index(x, y, z));
            }
        Flood(sky, open);
        for (int i = 0; i < blocks.Length; i++)
        {
            if (blocks[i] == 0 || palette[blocks[i]].Glow == 0) continue;
            // The source is lit directly, so even an opaque block can send light out, though Flood
            // lets none in.
            glow[i] = palette[blocks[i]].Glow;
            open.Enqueue(i);
        }
        Flood(glow, open);
    }

    void Flood(byte[] light, Queue<int> open)
    {
        while (open.TryDequeue(out int i))
        {
            // Each step costs one level: a source of 14 gives 13 next door and 1 at 13 steps,
            // where it ends.
            if (light[i] <= 1) continue;
            int z = i % depth, y = i / depth % height, x = i / depth / height;
            Enter(x + 1, y, z);
            Enter(x - 1, y, z);
            Enter(x, y + 1, z);
            Enter(x, y - 1, z);
            Enter(x, y, z + 1);
            Enter(x, y, z - 1);

            void Enter(int nx, int ny, int nz)
            {
                if (!Holds(nx, ny, nz) || IsOpaque(nx, ny, nz)) return;
                int next = Index(nx, ny, nz);
                // Only a brighter value is written and queued again, so overlapping lights keep
                // their maximum and the loop ends.
                if (light[next] >= light[i] - 1) return;
                light[next] = (byte)(light[i] - 1);
                open.Enqueue(next);
            }
        }
    }

    int Index(int x, int y, int z) => (x * height + y) * depth + z;
}
