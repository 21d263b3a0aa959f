/*
 * Compares the incremental light of the engine with a slow, independent computation. The
 * constructor shapes 27 chunks and lights them in shuffled order; tests then edit blocks through
 * SetBlock, which queues the position with both updaters, and call Update to spread the changes.
 * AssertSettled recomputes sun and glow for the whole region from the sky map and the emitting
 * blocks, and reports cells that differ. Sun map, heights and chunks are static and shared with
 * the engine, so a block that is written past SetBlock needs its sun column corrected by hand.
 */
namespace Tamberlyn.World.Tests.Chunks;

public class LightTests : WorldTest
{
    /// <summary>
    /// The region covers 48 to 95 on all three axes, which is three chunks each way; To is
    /// exclusive.
    /// </summary>
    const int From = 48;
    const int To = 96;

    readonly LightGeneration.UpdateSunLight sunLight = new();
    readonly LightGeneration.UpdateBlockLight blockLight = new();
    readonly LightGeneration.UpdateBlockLight friendsLight = new();
    readonly Chunk[] lit;

    /// <summary>3 × 3 × 3 chunks around the ground with hills, caves and lamps; everything else has no blocks and no light.</summary>
    public LightTests()
    {
        var random = new Random(5);
        // Heights stay between 60 and 80, so the surface lies inside the region. They are written
        // before the default sun map is made and before the loop below reads them through
        // GetHeightMap.
        for (var x = From; x < To; x++)
            for (var z = From; z < To; z++)
                PerlinNoise.noiseBuffer![x * 256 + z] = (byte)(Ground + 6 * Math.Sin(x / 5.0) + 4 * Math.Cos(z / 7.0));
        LightGeneration.InitDefaultSunMap();
        lit = [.. ChunkProvider.Chunks!.Where(chunk => IsInside(chunk!.position)).Select(chunk => chunk!)];
        foreach (var chunk in lit)
        {
            chunk.InitBlockArray();
            for (var cell = 0; cell < 4096; cell++)
            {
                var position = GetPosition(chunk, cell);
                var isGround = position.Y <= PerlinNoise.GetHeightMap(position.X, position.Z);
                // Together with the limit of Ground - 8 in the next line, caves fill the layers 52
                // to 56. For example y = 54 gives 54 % 12 = 6, and x + z = 100 gives 100 % 16 = 4,
                // so that cell is air.
                var isCave = position.Y % 12 is > 3 and < 9 && (position.X + position.Z) % 16 < 10;
                chunk.blocks![cell] = (ushort)(!isGround || isCave && position.Y < Ground - 8 ? 0 : random.Next(400) == 0 ? BlockDataBase.TorchID : Stone);
            }
            chunk.isFilledBlockData = true;
        }
        // The result must not depend on the order in which chunks are lit. The fixed seed keeps a
        // failure repeatable.
        Shuffle(random, lit);
        Light(lit);
    }

    [Fact]
    public void Lighting_chunk_by_chunk_equals_a_full_computation() => AssertSettled("at the start");

    /// <summary>Or torches would keep no animals away from guests who are far from the host.</summary>
    [Fact]
    public void Lamps_are_found_where_no_chunks_are_lit()
    {
        // The sample is taken while the light is still marked as filled. The count check keeps the
        // later assertion from passing on an empty list.
        var bright = lit.SelectMany(static chunk => Enumerable.Range(0, 4096).Select(cell => GetPosition(chunk, cell))).Where(static cell => GetStored(cell).Item2 >= 8).Take(200).ToList();
        Assert.Equal(200, bright.Count);
        // With the flags cleared, IsLampLit must find the lamps without a chunk that counts as
        // lit.
        Array.ForEach(lit, static chunk => chunk.isFilledLightData = false);
        Assert.All(bright, static cell => Assert.True(LightProvider.IsLampLit(cell)));
        Assert.False(LightProvider.IsLampLit(new(1, Ground, 255)));
    }

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void Light_after_random_edits_equals_a_full_computation(int seed)
    {
        var random = new Random(seed);
        // Air and stone are repeated to make them more likely than the other ids.
        ReadOnlySpan<ushort> ids = [0, 0, 0, 255, Stone, Stone, Stone, Glass, BlockDataBase.TorchID, BlockDataBase.LavaID, 232, 186, 196];
        for (var edit = 0; edit < 600; edit++)
        {
            // Edits gather in a few spots, so that they form shafts, roofs and rooms, many of them across chunk borders.
            var spot = new Vector3Int(60 + random.Next(3) * 8, 58 + random.Next(3) * 10, 62 + random.Next(2) * 18);
            var position = spot + new Vector3Int(random.Next(-4, 5), random.Next(-6, 7), random.Next(-4, 5));
            SetBlock(position, ids[random.Next(ids.Length)], (byte)(random.Next(2) == 0 ? 0xF8 : 0));
            // Edits gather for up to three rounds before they are spread, so the updaters also
            // have to cope with several queued changes that affect each other.
            if (edit % 3 == 0)
                Update();
            // Two players carry torches around, and sometimes switch to another item.
            if (edit % 5 == 0)
                (edit % 2 == 0 ? blockLight : friendsLight).ExecuteAsHandLight(spot + new Vector3Int(random.Next(-4, 5), random.Next(-6, 7), random.Next(-4, 5)), random.Next(4) == 0 ? 0 : BlockDataBase.TorchID);
            // Runs after edits 59, 119 and so on up to 599. These do not fall on a multiple of
            // three, hence the extra Update. Torches in hand may still be lit here, and
            // AssertSettled knows nothing of them, so hand light must not leak into the stored
            // light.
            if (edit % 60 == 59)
            {
                Update();
                AssertSettled($"after edit {edit} at {position}");
            }
        }
        // An item without light ends the hand light of each player. The count is static, so a
        // light left behind would remain after this test.
        blockLight.ExecuteAsHandLight(default, BlockDataBase.AirID);
        friendsLight.ExecuteAsHandLight(default, BlockDataBase.AirID);
        Assert.Equal(0, LightGeneration.HandLightCount);
    }

    /// <summary>
    /// The middle chunk is edited while it counts as unlit and its 26 neighbours are already lit.
    /// Lighting it at the end must also carry the effect of those edits across its borders.
    /// </summary>
    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void Edits_in_the_chunk_that_is_lit_last_reach_its_neighbours(int seed)
    {
        foreach (var chunk in lit)
            chunk.isFilledLightData = false;
        var last = ChunkAt(64, 64, 64);
        Light(lit.Where(chunk => chunk != last));
        var random = new Random(seed);
        for (var edit = 0; edit < 300; edit++)
        {
            SetBlock(last.position + new Vector3Int(random.Next(16), random.Next(16), random.Next(16)), (ushort)(random.Next(3) == 0 ? 0 : Stone), 0);
            Update();
        }
        Light([last]);
        AssertSettled("after the last chunk");
    }

    [Fact]
    public void Relighting_a_chunk_corrects_arbitrary_block_changes()
    {
        var chunk = ChunkAt(64, 64, 64);
        // Fills indexes 0 to 1999, which are the cell columns x = 0 to 6 completely and x = 7 up
        // to y = 12. This bypasses SetBlock, so no updater hears of it and the sun map must be
        // rebuilt for the chunk's 256 columns.
        Array.Fill(chunk.blocks!, (ushort)Stone, 0, 2000);
        for (var x = 64; x < 80; x++)
            for (var z = 64; z < 80; z++)
                LightGeneration.sunMap![LightGeneration.GetColumnIndex(x, z)] = FindSunHeight(x, z);
        // No CreateSharedLight follows: this one call must settle the neighbours too, because
        // AssertSettled checks the whole region.
        ChunkGeneration.CreateIsolatedLight(chunk);
        AssertSettled("after the chunk changed");
    }

    [Fact]
    public void Each_chunk_with_changed_light_is_reported_once()
    {
        // Copies the bytes, since the updaters change the light of these same chunks afterwards.
        var before = lit.ToDictionary(chunk => chunk, chunk => (byte[])chunk.lights!.Clone());
        SetBlock(new Vector3Int(64, 80, 64), BlockDataBase.TorchID, 0);
        // SetBlock has queued this position already, so blockLight gets it twice. Neither that nor
        // a change of both sun and glow may report a chunk a second time.
        var reported = sunLight.Execute().Concat(blockLight.Add(64, 80, 64).Execute()).ToList();

        Assert.Equal(reported.Distinct(), reported);
        // The first argument is the superset: each changed chunk must be reported, but a chunk may
        // be reported without a change.
        Assert.Subset(reported.ToHashSet(), lit.Where(chunk => !before[chunk].AsSpan().SequenceEqual(chunk.lights)).ToHashSet());
        // The torch sits in the lowest corner cell of its chunk, so this chunk touches it only
        // diagonally.
        Assert.Contains(ChunkAt(63, 79, 63), reported);
    }

    static void Light(IEnumerable<Chunk> chunks)
    {
        foreach (var chunk in chunks)
        {
            ChunkGeneration.CreateIsolatedLight(chunk);
            ChunkGeneration.CreateSharedLight(chunk);
        }
    }

    /// <summary>
    /// Changes the block and its state, then queues the position; light stays as it was until an
    /// updater executes. The state goes straight into the array because SetRotation would drop bits
    /// that the block does not use.
    /// </summary>
    void SetBlock(Vector3Int position, ushort id, byte state)
    {
        var chunk = ChunkAt(position.X, position.Y, position.Z);
        chunk.SetBlock(position.X & 15, position.Y & 15, position.Z & 15, id, false);
        chunk.InitRotationArray();
        chunk.Rotations![(position.X & 15) << 8 | (position.Y & 15) << 4 | position.Z & 15] = state;
        sunLight.Add(position.X, position.Y, position.Z);
        blockLight.Add(position.X, position.Y, position.Z);
    }

    /// <summary>
    /// Spreads the queued changes and then clears the per-chunk pass flag, so the next round starts
    /// without marks from this one.
    /// </summary>
    void Update()
    {
        sunLight.Execute();
        blockLight.Execute();
        foreach (var chunk in ChunkProvider.Chunks!)
            chunk!.isTempLightPass1 = false;
    }

    /// <summary>Compares with light that is raised from nothing, cell by cell, until no cell can be raised any more.</summary>
    void AssertSettled(string when)
    {
        var expected = new Dictionary<Vector3Int, (int Sun, int Glow)>();
        foreach (var chunk in lit)
            for (var cell = 0; cell < 4096; cell++)
                expected[GetPosition(chunk, cell)] = (GetSky(GetPosition(chunk, cell)), LightGeneration.GetEmission(chunk, cell));
        var waiting = new Queue<Vector3Int>(expected.Keys.Where(position => expected[position] != default));
        // Sky outside the region shines in at 15 - 1 = 14. A dark outside gives -1, which Raise
        // ignores. Glow is 0 because there are no lamps out there.
        foreach (var edge in expected.Keys.Where(IsAtEdge))
            Raise(edge, LightConstant.Directions.Where(step => !IsInside(edge + step)).Max(step => GetSky(edge + step)) - 1, 0);
        while (waiting.TryDequeue(out var position))
        {
            var (sunLevel, glowLevel) = expected[position];
            // Light loses one level per step, but full sunlight keeps 15 on its way down as long
            // as the block it leaves lets sun pass. A lit shaft is therefore 15 to its floor and
            // 14 one cell to the side.
            foreach (var step in LightConstant.Directions)
                if (expected.ContainsKey(position + step))
                    Raise(position + step, sunLevel == 15 && step == Vector3Int.Down && LightGeneration.IsSunPass(BlockProvider.Get(position)) ? 15 : sunLevel - 1, glowLevel - 1);
        }
        var wrong = expected.Where(pair => pair.Value != GetStored(pair.Key)).ToList();
        Assert.True(wrong.Count == 0, $"{when}: {wrong.Count} cells, such as {string.Join(", ", wrong.Take(5).Select(pair => $"{pair.Key} {BlockProvider.Get(pair.Key)} {GetStored(pair.Key)} for {pair.Value}"))}");

        // Raises sun and glow separately, so a stronger sun never lowers the glow. A cell is
        // queued again only when a level rose, and levels have an upper bound, so the loop ends.
        void Raise(Vector3Int position, int sunLevel, int glowLevel)
        {
            var (block, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(position.X, position.Y, position.Z);
            var old = expected[position];
            if (sunLevel <= old.Sun && glowLevel <= old.Glow || !LightGeneration.IsLightPassOrHalf(block, state))
                return;
            expected[position] = (Math.Max(sunLevel, old.Sun), Math.Max(glowLevel, old.Glow));
            waiting.Enqueue(position);
        }
    }

    static (int, int) GetStored(Vector3Int position) =>
        (ChunkAt(position.X, position.Y, position.Z).GetSunLight(position.X & 15, position.Y & 15, position.Z & 15), ChunkAt(position.X, position.Y, position.Z).GetBlockLight(position.X & 15, position.Y & 15, position.Z & 15));

    /// <summary>
    /// The sun map holds the lowest height that is open to the sky, so the cell at exactly that
    /// height is lit.
    /// </summary>
    static int GetSky(Vector3Int position) => position.Y >= LightGeneration.sunMap![LightGeneration.GetColumnIndex(position.X, position.Z)] ? 15 : 0;

    /// <summary>
    /// Starts at 100, above the region and its hills, and goes down until the block below stops the
    /// sun.
    /// </summary>
    static byte FindSunHeight(int x, int z)
    {
        var y = 100;
        while (LightGeneration.IsSunPass(BlockProvider.Get(x, y - 1, z)))
            y--;
        return (byte)y;
    }

    static bool IsInside(Vector3Int position) => Math.Min(Math.Min(position.X, position.Y), position.Z) >= From && Math.Max(Math.Max(position.X, position.Y), position.Z) < To;

    static bool IsAtEdge(Vector3Int position) => LightConstant.Directions.Any(step => !IsInside(position + step));

    /// <summary>
    /// Reverses the packed cell index: 0x162 is the cell (1, 6, 2).
    /// </summary>
    static Vector3Int GetPosition(Chunk chunk, int cell) => chunk.position + new Vector3Int(cell >> 8, cell >> 4 & 15, cell & 15);

    static void Shuffle(Random random, Chunk[] chunks) => random.Shuffle(chunks);
}
