/*
 * Checks the incremental light of chunks against a slow reference. The constructor shapes a region
 * of 27 chunks and lights it chunk by chunk; the tests then change blocks through SetBlock, which
 * queues the place in both sun and glow, and Update works the queues off. AssertSettled computes
 * the light of the whole region from scratch and compares it cell by cell with what the chunks
 * hold. Edits that are still queued would show up as wrong cells, so Update has to run before that
 * comparison. The random numbers have fixed seeds, so a failure can be repeated.
 */
namespace Tamberlyn.Game.Tests;

public class LightTests : WorldTest
{
    /// <summary>
    /// The region runs from 48 up to but not including 96 on all three axes, which is 3 chunks of
    /// 16. Both bounds must stay multiples of 16, or chunks would be cut.
    /// </summary>
    const int From = 48;
    const int To = 96;

    /// <summary>
    /// Field initializers run before the base constructor, so both objects are created before the
    /// world and its light tables are set up.
    /// </summary>
    readonly LightGeneration.UpdateSunLight sun = new();
    readonly LightGeneration.UpdateBlockLight glow = new();
    readonly Chunk[] lit;

    /// <summary>3 × 3 × 3 chunks around the ground with hills, caves and lamps; everything else has no blocks and no light.</summary>
    public LightTests()
    {
        var random = new Random(5);
        for (var x = From; x < To; x++)
            for (var z = From; z < To; z++)
                PerlinNoise.noiseBuffer![x * 256 + z] = (byte)(Ground + 6 * Math.Sin(x / 5.0) + 4 * Math.Cos(z / 7.0));
        // The base class has already built this map for flat ground, so it must be built again now
        // that the heights have changed.
        LightGeneration.InitDefaultSunMap();
        lit = [.. ChunkProvider.Chunks!.Where(chunk => IsInside(chunk!.position)).Select(chunk => chunk!)];
        foreach (var chunk in lit)
        {
            chunk.InitBlockArray();
            for (var cell = 0; cell < 4096; cell++)
            {
                var place = Place(chunk, cell);
                var isGround = place.Y <= PerlinNoise.GetHeightMap(place.X, place.Z);
                var isCave = place.Y % 12 is > 3 and < 9 && (place.X + place.Z) % 16 < 10;
                // Cells above the ground are air, and so are caves below height 62, where Y % 12
                // is 4 to 8. Of the remaining solid cells, about one in 400 becomes a torch.
                chunk.blocks![cell] = (ushort)(!isGround || isCave && place.Y < Ground - 8 ? 0 : random.Next(400) == 0 ? BlockDataBase.TorchID : Stone);
            }
            chunk.isFilledBlockData = true;
        }
        // A mixed order makes chunks meet both lit and unlit neighbours when their own turn comes.
        Shuffle(random, lit);
        Light(lit);
    }

    [Fact]
    public void Chunks_lit_one_by_one_hold_the_light_of_a_full_computation() => AssertSettled("at the start");

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void Light_after_random_edits_equals_a_full_computation(int seed)
    {
        var random = new Random(seed);
        // Repeated entries are weights: air and stone each come up in 3 of 13 draws, so that
        // spaces are closed and opened again often.
        ReadOnlySpan<ushort> ids = [0, 0, 0, 255, Stone, Stone, Stone, Glass, BlockDataBase.TorchID, BlockDataBase.LavaID, 232, 186, 196];
        for (var edit = 0; edit < 600; edit++)
        {
            // Edits gather in a few spots, so that shafts, roofs and rooms come about, many of them across borders.
            var spot = new Vector3Int(60 + random.Next(3) * 8, 58 + random.Next(3) * 10, 62 + random.Next(2) * 18);
            // The offsets keep edits within x 56 to 80, y 52 to 84 and z 58 to 84, at least 4
            // cells inside the region, while their light can still reach its edge.
            var place = spot + new Vector3Int(random.Next(-4, 5), random.Next(-6, 7), random.Next(-4, 5));
            SetBlock(place, ids[random.Next(ids.Length)], (byte)(random.Next(2) == 0 ? 0xF8 : 0));
            if (edit % 3 == 0)
                Update();
            // Somebody walks about with a torch and puts it away at times.
            if (edit % 5 == 0)
                glow.ExecuteAsHandLight(spot + new Vector3Int(random.Next(-4, 5), random.Next(-6, 7), random.Next(-4, 5)), edit % 4 == 0 ? 0 : BlockDataBase.TorchID);
            // Ten checks, at edits 59 to 599. Each time the last hand light, such as the one at
            // edit 55, was a torch, yet the reference knows nothing of it: light in the hand must
            // not get into the stored light.
            if (edit % 60 == 59)
            {
                // Edits 58 and 59 are still queued here, because the regular update last ran at
                // 57.
                Update();
                AssertSettled($"after edit {edit} at {place}");
            }
        }
    }

    [Theory, InlineData(1), InlineData(2), InlineData(3)]
    public void Edits_in_a_chunk_that_is_lit_last_count_for_its_neighbours(int seed)
    {
        foreach (var chunk in lit)
            chunk.isFilledLightData = false;
        // The middle chunk, so the edits reach it while the lit chunks lie all around it.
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
    public void A_chunk_whose_blocks_changed_anywhere_is_put_right_as_a_whole()
    {
        var chunk = ChunkAt(64, 64, 64);
        // Writes past SetBlock, so nothing is queued. The first 2000 cells are the x layers 0 to 6
        // and part of layer 7, since a layer has 256 cells.
        Array.Fill(chunk.blocks!, (ushort)Stone, 0, 2000);
        for (var x = 64; x < 80; x++)
            for (var z = 64; z < 80; z++)
                LightGeneration.sunMap![LightGeneration.GetColumnIndex(x, z)] = FindSunHeight(x, z);
        // This one call must also correct the neighbours, because the comparison covers all 27
        // chunks.
        ChunkGeneration.CreateIsolatedLight(chunk);
        AssertSettled("after the chunk changed");
    }

    [Fact]
    public void Every_chunk_that_looks_different_is_reported_once()
    {
        // The arrays are copied because the light is changed in place.
        var before = lit.ToDictionary(chunk => chunk, chunk => (byte[])chunk.lights!.Clone());
        SetBlock(new Vector3Int(64, 80, 64), BlockDataBase.TorchID, 0);
        // Sun and glow run without the clearing of isTempLightPass1 that Update does after them,
        // and a chunk must not turn up twice across both results.
        var reported = sun.Execute().Concat(glow.Add(64, 80, 64).Execute()).ToList();

        Assert.Equal(reported.Distinct(), reported);
        // The first argument is the larger set: all changed chunks must be reported, but unchanged
        // ones may be too.
        Assert.Subset(reported.ToHashSet(), lit.Where(chunk => !before[chunk].AsSpan().SequenceEqual(chunk.lights)).ToHashSet());
        // The torch sits in the corner cell of its chunk, so even the chunk diagonally across that
        // corner has to be reported.
        Assert.Contains(ChunkAt(63, 79, 63), reported);
    }

    static void Light(IEnumerable<Chunk> chunks)
    {
        foreach (var chunk in chunks)
        {
            // A chunk gets both steps before the next one starts, so the shared step meets
            // neighbours that are not lit yet.
            ChunkGeneration.CreateIsolatedLight(chunk);
            ChunkGeneration.CreateSharedLight(chunk);
        }
    }

    void SetBlock(Vector3Int place, ushort id, byte state)
    {
        var chunk = ChunkAt(place.X, place.Y, place.Z);
        chunk.SetBlock(place.X & 15, place.Y & 15, place.Z & 15, id, false);
        chunk.InitRotationArray();
        // The array must exist before this write, hence the call above. The index packs x, y and z
        // into 4 bits each: 1, 2, 3 gives 256 + 32 + 3 = 291.
        chunk.Rotations![(place.X & 15) << 8 | (place.Y & 15) << 4 | place.Z & 15] = state;
        sun.Add(place.X, place.Y, place.Z);
        glow.Add(place.X, place.Y, place.Z);
    }

    void Update()
    {
        sun.Execute();
        glow.Execute();
        foreach (var chunk in ChunkProvider.Chunks!)
            chunk!.isTempLightPass1 = false;
    }

    /// <summary>Compares with light that is raised from nothing, cell by cell, until no cell can be raised any more.</summary>
    void AssertSettled(string when)
    {
        // Cells start with what they have by themselves: 15 under the open sky, and the emission
        // of their own block.
        var expected = new Dictionary<Vector3Int, (int Sun, int Glow)>();
        foreach (var chunk in lit)
            for (var cell = 0; cell < 4096; cell++)
                expected[Place(chunk, cell)] = (GetSky(Place(chunk, cell)), LightGeneration.GetEmission(chunk, cell));
        var waiting = new Queue<Vector3Int>(expected.Keys.Where(place => expected[place] != default));
        // Chunks outside have no stored light, so only their sky counts: it enters with 14, or
        // with -1, which raises nothing. Raise may overwrite values here but must not add keys, as
        // the keys are being enumerated.
        foreach (var edge in expected.Keys.Where(IsAtEdge))
            Raise(edge, LightConstant.Directions.Where(step => !IsInside(edge + step)).Max(step => GetSky(edge + step)) - 1, 0);
        // A cell may be queued several times. The loop still ends, because levels only rise and
        // cannot pass their limit.
        while (waiting.TryDequeue(out var place))
        {
            // Each step costs one level, except that full sun falls undimmed: from 15, the cell
            // below gets 15 if this block lets sun pass, and the cells beside it get 14.
            var (sunLevel, glowLevel) = expected[place];
            foreach (var step in LightConstant.Directions)
                if (expected.ContainsKey(place + step))
                    Raise(place + step, sunLevel == 15 && step == Vector3Int.Down && LightGeneration.IsSunPass(BlockProvider.Get(place)) ? 15 : sunLevel - 1, glowLevel - 1);
        }
        var wrong = expected.Where(pair => pair.Value != GetStored(pair.Key)).ToList();
        Assert.True(wrong.Count == 0, $"{when}: {wrong.Count} cells, such as {string.Join(", ", wrong.Take(5).Select(pair => $"{pair.Key} {BlockProvider.Get(pair.Key)} {GetStored(pair.Key)} for {pair.Value}"))}");

        void Raise(Vector3Int place, int sunLevel, int glowLevel)
        {
            var (block, state) = BlockProvider.GetRotationWXYZAndBlockIgnorePerlin(place.X, place.Y, place.Z);
            var old = expected[place];
            if (sunLevel <= old.Sun && glowLevel <= old.Glow || !LightGeneration.IsLightPassOrHalf(block, state))
                return;
            // The two levels rise independently: (14, 3) met by (10, 7) becomes (14, 7), and the
            // cell is queued to pass the gain on.
            expected[place] = (Math.Max(sunLevel, old.Sun), Math.Max(glowLevel, old.Glow));
            waiting.Enqueue(place);
        }
    }

    static (int, int) GetStored(Vector3Int place) =>
        (ChunkAt(place.X, place.Y, place.Z).GetSunLight(place.X & 15, place.Y & 15, place.Z & 15), ChunkAt(place.X, place.Y, place.Z).GetBlockLight(place.X & 15, place.Y & 15, place.Z & 15));

    static int GetSky(Vector3Int place) => place.Y >= LightGeneration.sunMap![LightGeneration.GetColumnIndex(place.X, place.Z)] ? 15 : 0;

    /// <summary>
    /// Walks down from 100, above all blocks of the region, and returns the lowest height still
    /// open to the sky: with the topmost blocking block at 70 it returns 71.
    /// </summary>
    static byte FindSunHeight(int x, int z)
    {
        var y = 100;
        while (LightGeneration.IsSunPass(BlockProvider.Get(x, y - 1, z)))
            y--;
        return (byte)y;
    }

    static bool IsInside(Vector3Int place) => Math.Min(Math.Min(place.X, place.Y), place.Z) >= From && Math.Max(Math.Max(place.X, place.Y), place.Z) < To;

    static bool IsAtEdge(Vector3Int place) => LightConstant.Directions.Any(step => !IsInside(place + step));

    /// <summary>
    /// The reverse of the index in SetBlock: cell 291 is x 1, y 2, z 3 within the chunk.
    /// </summary>
    static Vector3Int Place(Chunk chunk, int cell) => chunk.position + new Vector3Int(cell >> 8, cell >> 4 & 15, cell & 15);

    static void Shuffle(Random random, Chunk[] chunks) => random.Shuffle(chunks);
}
