/*
 * Fills the block arrays of a world 256 blocks wide and then derives its sun map. Fill first has
 * FillGround write each chunk in parallel from the height map, then adds trees, hut, cave, lava
 * and showroom one after another through SetBlock, where later features overwrite earlier ones.
 * BuildSunMap comes last because it scans the finished columns. The chunks and the height map must
 * exist beforehand; Landscape.GenerateWorld sees to that by passing HeightAt to StandaloneWorld.
 * The random generators are seeded with a constant or the chunk's id.
 */
namespace Tamberlyn.Game;

/// <summary>Hills, a lake, woods, a lit cave and a hut, with at least one block of every shape.</summary>
sealed class LandscapeTerrain
{
    const int Size = 256;
    const int WaterLevel = 64;
    readonly BlockDataBase blocks = BlockDataBase.Instance;
    readonly Random random = new(11);

    public LandscapeTerrain() => PerlinNoise.WaterLevel = WaterLevel;

    public void Fill()
    {
        Parallel.ForEach(ChunkProvider.Chunks!.OfType<Chunk>(), FillGround);
        // Coordinates from 3 to 252 keep the crowns, which reach 2 blocks out, inside the world.
        // AddTree may turn a spot down, so 700 is an upper limit.
        for (var i = 0; i < 700; i++)
            AddTree(random.Next(3, Size - 3), random.Next(3, Size - 3));
        AddHut(126, 124);
        AddCave(150, 150);
        AddLava(108, 140);
        LandscapeShowroom.Fill(SetBlock);
        BuildSunMap();
    }

    public static int HeightAt(int x, int z)
    {
        var hills = Noise.Perlin(x / 61f, z / 61f) * 38 + Noise.Perlin(x / 23f + 9, z / 23f) * 13 + Noise.Perlin(x / 9f, z / 9f + 40) * 4;
        // The middle is a clearing beside a lake.
        var clearing = Math.Clamp(1.4f - Vector2.Distance(new Vector2(x, z), new Vector2(130, 130)) / 26, 0, 1);
        // Both weights fall off with distance: the clearing is full within 10.4 blocks of (130,
        // 130) and gone at 36.4; the lake is full within 9 blocks of (96, 112) and gone at 27.
        var lake = Math.Clamp(1.5f - Vector2.Distance(new Vector2(x, z), new Vector2(96, 112)) / 18, 0, 1);
        // The lake is blended last and so wins over the clearing. The clearing's middle gives 68;
        // the lake's middle gives 55, which is 9 below the water level. Adding 0.5 makes the cast
        // round to the nearest block.
        return (int)(float.Lerp(float.Lerp(42 + hills, 68, clearing), 55, lake) + 0.5f);
    }

    void FillGround(Chunk chunk)
    {
        chunk.InitBlockArray();
        // A generator for each chunk keeps the result independent of the order in which the
        // threads run.
        var chunkRandom = new Random(chunk.id);
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
            {
                var height = PerlinNoise.GetHeightMap(chunk.position.X + x, chunk.position.Z + z);
                var plant = PickPlant(chunkRandom, height);
                for (var y = 0; y < 16; y++)
                {
                    var block = PickGroundBlock(chunk.position.Y + y, height, chunkRandom) ?? (chunk.position.Y + y == height + 1 ? plant : null);
                    // x, y and z take 4 bits each: (1, 2, 3) gives 256 + 32 + 3 = 291. A missing
                    // block is stored as 0, which is air.
                    chunk.blocks![x << 8 | y << 4 | z] = (ushort)(block?.id ?? 0);
                    chunk.isNotHaveBlockData &= block is null;
                }
            }
        chunk.isFilledBlockData = true;
    }

    /// <summary>
    /// The order of the tests matters, since later ones rely on earlier ones having returned. Null
    /// means no ground or water is here, which lets FillGround put the plant at height + 1.
    /// </summary>
    BlockData? PickGroundBlock(int y, int height, Random chunkRandom)
    {
        if (y == 0)
            return blocks.bedrock;
        // The draw comes before the height test, so every water cell uses up a random number;
        // swapping the two would shift the later picks in the chunk.
        if (y > height)
            return y <= WaterLevel ? chunkRandom.Next(40) == 0 && y == height + 1 ? blocks.seaweedGreen : blocks.water : null;
        if (height <= WaterLevel + 1 && y > height - 3)
            return blocks.sand;
        if (height > 92)
            return height > 96 && y == height ? blocks.snow : blocks.stone;
        if (y == height)
            return blocks.dirtGrassGreen;
        if (y > height - 4)
            return blocks.dirt;
        return chunkRandom.Next(60) switch { 0 => blocks.oreCoal, 1 => blocks.oreIron, 2 => blocks.gravel, _ => blocks.stone };
    }

    BlockData? PickPlant(Random chunkRandom, int height) => height is <= WaterLevel + 1 or > 92 ? null : chunkRandom.Next(30) switch
    {
        < 5 => blocks.herbGreen,
        5 => blocks.flowerPoppy,
        6 => blocks.flowerDandelion,
        7 => blocks.bushFern,
        _ => null,
    };

    void AddTree(int x, int z)
    {
        var ground = PerlinNoise.GetHeightMap(x, z);
        if (ground is <= WaterLevel + 1 or > 90 || Vector2.Distance(new Vector2(x, z), new Vector2(130, 130)) < 13)
            return;
        var isBirch = random.Next(3) == 0;
        var top = ground + 4 + random.Next(3);
        for (var y = top - 2; y <= top + 1; y++)
        {
            // The two lower layers have radius 2 and the two upper ones radius 1. The sum test
            // below cuts off just the four corners of each layer.
            var radius = y >= top ? 1 : 2;
            for (var dx = -radius; dx <= radius; dx++)
                for (var dz = -radius; dz <= radius; dz++)
                    if (Math.Abs(dx) + Math.Abs(dz) < radius * 2 && BlockProvider.Get(x + dx, y, z + dz) == 0)
                        SetBlock(x + dx, y, z + dz, isBirch ? blocks.leafGreenLight : blocks.leafGreen);
        }
        for (var y = ground + 1; y < top; y++)
            SetBlock(x, y, z, isBirch ? blocks.woodBirch : blocks.woodOak);
    }

    void AddHut(int x, int z)
    {
        var ground = 68;
        FillBox(x, ground, z, x + 7, ground, z + 6, blocks.plankOak);
        FillBox(x, ground + 1, z, x + 7, ground + 4, z + 6, blocks.brickRed);
        FillBox(x + 1, ground + 1, z + 1, x + 6, ground + 4, z + 5, null);
        FillBox(x - 1, ground + 5, z - 1, x + 8, ground + 5, z + 7, blocks.plankSpruce, 8);
        FillBox(x + 1, ground + 5, z + 1, x + 6, ground + 5, z + 5, blocks.plankSpruce);
        FillBox(x + 3, ground + 1, z, x + 3, ground + 2, z, null);
        FillBox(x + 1, ground + 2, z, x + 1, ground + 3, z, blocks.glassBlue);
        FillBox(x + 5, ground + 2, z, x + 6, ground + 3, z, blocks.glassYellow);
        FillBox(x, ground + 2, z + 2, x, ground + 3, z + 4, blocks.glassRed);
        SetBlock(x + 5, ground + 1, z + 4, blocks.workbench);
        SetBlock(x + 4, ground + 1, z + 4, blocks.chest, 2);
        SetBlock(x + 2, ground + 1, z + 4, blocks.blockGlowYellow);
        SetBlock(x + 2, ground + 1, z - 2, blocks.torch, 4);
        SetBlock(x + 4, ground + 1, z - 2, blocks.torch, 4);
        for (var i = 0; i < 9; i++)
        {
            SetBlock(x - 3, ground + 1, z - 4 + i, blocks.fenceWood);
            SetBlock(x - 3 + i, ground + 1, z - 4, i == 5 ? null : blocks.fenceWood);
        }
        SetBlock(x + 7, ground + 1, z - 3, blocks.plankOak, 8);
        SetBlock(x + 8, ground + 1, z - 3, blocks.plankOak);
        SetBlock(x + 9, ground + 1, z - 3, blocks.fire);
        SetBlock(x + 9, ground, z - 3, blocks.stone);
    }

    void AddCave(int x, int z)
    {
        for (var i = 0; i < 26; i++)
        {
            // Step 7 gives y 39, radius 4 and, further down, a shift of 3 in x. The tunnel climbs
            // one block every five steps while its width and course vary.
            var (y, radius) = (38 + i / 5, 3 + i % 3);
            for (var dx = -radius; dx <= radius; dx++)
                for (var dy = -2; dy <= 3; dy++)
                    for (var dz = -radius; dz <= radius; dz++)
                        if (dx * dx + dy * dy * 2 + dz * dz < radius * radius + 2)
                            SetBlock(x + dx + i % 4, y + dy, z + dz + i, null);
        }
        for (var i = 1; i < 26; i += 11)
        {
            var (torchX, torchZ) = (x + 2, z + i);
            var y = 39 + i / 5;
            // Searches down for the cave floor; the bedrock at y = 0 ends the loop at the latest.
            while (BlockProvider.Get(torchX, y, torchZ) == 0)
                y--;
            SetBlock(torchX, y + 1, torchZ, blocks.torch, 4);
        }
    }

    void AddLava(int x, int z)
    {
        var ground = PerlinNoise.GetHeightMap(x, z);
        FillBox(x - 3, ground, z - 3, x + 3, ground, z + 3, blocks.stone);
        FillBox(x - 2, ground, z - 2, x + 2, ground, z + 2, blocks.lava);
        FillBox(x - 3, ground + 1, z - 3, x + 3, ground + 3, z + 3, null);
    }

    void FillBox(int fromX, int fromY, int fromZ, int toX, int toY, int toZ, BlockData? block, int state = 0)
    {
        for (var x = fromX; x <= toX; x++)
            for (var y = fromY; y <= toY; y++)
                for (var z = fromZ; z <= toZ; z++)
                    SetBlock(x, y, z, block, state);
    }

    static void SetBlock(int x, int y, int z, BlockData? block, int state = 0)
    {
        if (ChunkProvider.SafeGet(x, y, z) is not { } chunk)
            return;
        var cell = ChunkCells.IndexOf(x, y, z);
        chunk.blocks![cell] = (ushort)(block?.id ?? 0);
        chunk.isNotHaveBlockData = false;
        if (state != 0)
            chunk.InitRotationArray();
        // Once the array exists, state 0 has to be written as well, or the middle of the hut's
        // roof would keep state 8 from the larger box placed before it.
        if (chunk.Rotations is { } states)
            states[cell] = (byte)state;
    }

    static void BuildSunMap()
    {
        var sunMap = LightGeneration.sunMap = new byte[Size * Size];
        LightGeneration.heightMap = (byte[])PerlinNoise.noiseBuffer!.Clone();
        for (var x = 0; x < Size; x++)
            for (var z = 0; z < Size; z++)
            {
                // Moves down while the block below lets the sun through. If the topmost block that
                // stops it is at 68, the result is 69, the lowest sunlit cell.
                var y = 255;
                while (y > 0 && LightGeneration.IsSunPass(BlockProvider.Get(x, y - 1, z)))
                    y--;
                sunMap[x * Size + z] = (byte)y;
            }
    }
}
