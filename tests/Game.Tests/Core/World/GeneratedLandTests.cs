/*
 * Guards generated terrain against unintended change by comparing hashes with a recorded list. For
 * every version of generation and every world in Worlds, Describe builds the world, hashes its
 * heights, structures and a sample of chunks, and returns them as text. DescribeTemplate adds a
 * fourth hash for ready-made worlds. The test fails with the lines that Known doesn't contain, in
 * the same format, so they can be compared or copied. Whatever is hashed, and the order in which
 * it is hashed, is part of the recorded result: changing either changes the hashes even if the
 * land stays the same.
 */
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Tamberlyn.Game.Tests.Core.World;

/// <summary>Saves hold only what players have changed. The land around it is generated anew each time, so it must always come out the same.</summary>
public class GeneratedLandTests : GameTest
{
    /// <summary>
    /// For each version of generation and each world: hashes of the terrain's heights, of the structures and the places of houses, and of the blocks in some chunks.
    /// A ready-made world also has one of the blocks that it ships with.
    /// </summary>
    const string Known = """
        0 MixedForest Small Default: 19299eff 72048cba ab716412
        0 Steppe Small Default: e346e3c4 52e4fb6d 82427d15
        0 Taiga Small Default: 7bca5f18 2f388f20 d098f5cd
        0 ForestTundra Small Default: 0c22a994 cbd7fa77 0356a7fb
        0 Tundra Small Default: b8efddda ea9f07e6 3aca2a28
        0 Desert Small Default: 37986f6c 69242ef8 b1114155
        0 Savannah Small Default: 7f1370ca f68b246a 65a66d90
        0 Jungle Small Default: 93ea4cb9 d11a78c3 f7f03bcf
        0 SubtropicalForest Small Default: 82e0c2b7 b0ef55cc 85aef24c
        0 TropicalForest Small Default: b6c2db07 2d78a79d 61d06bdc
        0 Ocean Small Default: a5816ea7 2b5832c2 145e88ba
        0 Hell Small Default: a96f4bd9 00013092 e6f8e0ed
        0 MixedForest Medium Default: 78dc2465 c71bb570 701c2705
        0 Steppe Small Mountains: 783e280c 692bc647 7cd5427e
        0 Taiga Medium Default: ea03022d 48dcbad2 d10d7bae
        0 ForestTundra Small Mountains: fcbf6f99 b4fbdc19 82f50cc9
        0 Tundra Medium Default: ebb12362 2484340f 6c50d42b
        0 Desert Small Mountains: 22442ac0 df15966c d8ffe102
        0 Savannah Medium Default: d56e6cab 2c5c6077 c74fa1b1
        0 Jungle Small Mountains: 67dcfee1 c7d837f9 ed2694f3
        0 SubtropicalForest Medium Default: 69740493 68df6800 49dd45ee
        0 TropicalForest Small Mountains: 5106254c e34f8f6a f4c12b51
        0 Ocean Medium Default: 18253e56 57c47634 d81260cf
        0 Hell Small Mountains: 805a24ed 8aa17918 9791ca80
        0 MixedForest Large Default: 61a73935 c434fefd e1560590
        0 Steppe Small Flat: b5b0b24e 9b0abec8 f2991ee6
        0 Steppe Small Empty: de2f2560 d5c9edba 0920e344
        0 castle_town: 156c3844 e3b0c442 77a64cd6 e3c5a6e1
        0 birch_island: 505697bb bdd99da1 5f26e351 f40ebd4c
        0 rainbow_run: d315da95 e3b0c442 4de96be5 65c579ec
        0 sky_islands: d315da95 e3b0c442 4de96be5 38ef9f90
        0 sunny_speedway: 156c3844 e3b0c442 77a64cd6 02cb601e
        0 inventors_house: 156c3844 e3b0c442 77a64cd6 7ad894df
        0 desert_arena: a7841620 e3b0c442 abb4652e 3110826e
        1 MixedForest Small Default: 19299eff dd3253f6 ab716412
        1 Steppe Small Default: e346e3c4 ba58caa1 82427d15
        1 Taiga Small Default: 7bca5f18 0a9c0800 d098f5cd
        1 ForestTundra Small Default: 0c22a994 cbd7fa77 0356a7fb
        1 Tundra Small Default: b8efddda ea9f07e6 3aca2a28
        1 Desert Small Default: 37986f6c 91d6877a b1114155
        1 Savannah Small Default: 7f1370ca 4d0feb96 65a66d90
        1 Jungle Small Default: 93ea4cb9 3b65bf8d f7f03bcf
        1 SubtropicalForest Small Default: 82e0c2b7 4ba49f05 85aef24c
        1 TropicalForest Small Default: b6c2db07 46749322 61d06bdc
        1 Ocean Small Default: a5816ea7 7f04c934 145e88ba
        1 Hell Small Default: a96f4bd9 af407908 e6f8e0ed
        1 MixedForest Medium Default: 78dc2465 787cba01 701c2705
        1 Steppe Small Mountains: 783e280c 1f6543bf 7cd5427e
        1 Taiga Medium Default: ea03022d 469a8b86 d10d7bae
        1 ForestTundra Small Mountains: fcbf6f99 b4fbdc19 82f50cc9
        1 Tundra Medium Default: ebb12362 2484340f 6c50d42b
        1 Desert Small Mountains: 22442ac0 b325ce9b 1b9653c3
        1 Savannah Medium Default: d56e6cab 5df0a8d8 c74fa1b1
        1 Jungle Small Mountains: 67dcfee1 dc9d7b0b ed2694f3
        1 SubtropicalForest Medium Default: 69740493 0f8eb5be 49dd45ee
        1 TropicalForest Small Mountains: 5106254c 26a0217d f4c12b51
        1 Ocean Medium Default: 18253e56 7dec5f1d d81260cf
        1 Hell Small Mountains: 805a24ed 97a235ac 9791ca80
        1 MixedForest Large Default: 61a73935 d08b325c e1560590
        1 Steppe Small Flat: b5b0b24e 1c1b8f20 f2991ee6
        1 Steppe Small Empty: de2f2560 ee526c11 0920e344
        1 castle_town: 156c3844 e3b0c442 77a64cd6 e3c5a6e1
        1 birch_island: 505697bb dfed529e 5f26e351 f40ebd4c
        1 rainbow_run: d315da95 e3b0c442 4de96be5 65c579ec
        1 sky_islands: d315da95 e3b0c442 4de96be5 38ef9f90
        1 sunny_speedway: 156c3844 e3b0c442 77a64cd6 02cb601e
        1 inventors_house: 156c3844 e3b0c442 77a64cd6 7ad894df
        1 desert_arena: a7841620 e3b0c442 abb4652e 3110826e
        """;

    /// <summary>
    /// Stands at the head of the failure message, followed by the lines that differ.
    /// </summary>
    const string Advice = """
        The land is not what it was. In worlds that players have already built in, this would bury houses or leave them in the air.
        If you didn't mean to change it, find out what did. Otherwise read "Changing the land" in assets/Data/README.md.
        The lines below belong into Known only if their version is new, or the whole world is.
        """;

    /// <summary>Columns of chunks, in eighths of the world's width.</summary>
    static readonly Vector2Int[] Columns = [new(0, 2), new(1, 6), new(2, 4), new(3, 1), new(4, 4), new(5, 7), new(6, 2), new(7, 5)];

    /// <summary>
    /// The name is part of the line that is looked up in Known, so renaming a biome, size, type or
    /// product makes its lines count as changed. In the second group a biome with an even number
    /// gets a medium world and an odd one gets mountains, as MixedForest and Steppe show in Known.
    /// </summary>
    static IEnumerable<(string Name, WorldInfoSave Settings)> Worlds =>
    [
        .. Enum.GetValues<WorldBiome>().Select(static biome => Create(biome, WorldSize.Small, WorldType.Default)),
        // Larger worlds take up to a second each.
        .. Enum.GetValues<WorldBiome>().Select(static biome => (int)biome % 2 == 0 ? Create(biome, WorldSize.Medium, WorldType.Default) : Create(biome, WorldSize.Small, WorldType.Mountains)),
        Create(WorldBiome.MixedForest, WorldSize.Large, WorldType.Default),
        Create(WorldBiome.Steppe, WorldSize.Small, WorldType.Flat),
        Create(WorldBiome.Steppe, WorldSize.Small, WorldType.Empty),
        .. GameDataBase.Instance.worldsItemDataList.Select(static product => (product.id, product.worldInfo)),
    ];

    [Fact]
    public void Old_and_new_worlds_keep_their_land()
    {
        // Trimming also removes the carriage return that stays behind when the source file has
        // Windows line ends.
        var known = Known.Split('\n', StringSplitOptions.TrimEntries);
        // The query is lazy: each world is built, described and disposed in turn while Except
        // reads the lines.
        var lines = from version in Enumerable.Range(0, GenerationSettings.LatestVersion + 1)
                    from world in Worlds
                    select $"{version} {world.Name}: {Describe(world.Settings, version)}{DescribeTemplate(world.Name)}";
        // Only computed lines are checked. A new version or world has no line in Known yet, so it
        // is reported with its hashes. A line in Known that no world yields any more doesn't fail
        // the test.
        var changed = lines.Except(known).ToArray();
        Assert.True(changed.Length == 0, $"{Advice}\n{string.Join('\n', changed)}");
    }

    /// <summary>
    /// The seed is fixed for each biome and every feature is switched on, so that each of them can
    /// affect the hashes. A different seed or switch makes different land and needs new hashes.
    /// </summary>
    static (string Name, WorldInfoSave Settings) Create(WorldBiome biome, WorldSize size, WorldType type) => ($"{biome} {size} {type}", new()
    {
        seed = 100 + (int)biome, biome = (byte)biome, size = (byte)size, type = (byte)type,
        generateTrees = true, generatePlants = true, generateStructures = true, generateCaves = true, generateOres = true, generateWater = true,
    });

    static string Describe(WorldInfoSave settings, int version)
    {
        // Disposed at the end, because the world lives in static state that the next one fills
        // again.
        using var world = new GeneratedWorld(settings, version);
        var system = VillageSystemStandard.Instance!.villageSystem;
        // This covers the heights of the whole world, whereas blocks are only sampled further
        // down.
        var terrain = SHA256.HashData(PerlinNoise.noiseBuffer!);
        using var structures = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        // Houses and portals go in as three numbers each, in the order the village system lists
        // them. A mere change of that order therefore changes the hash.
        foreach (var cell in system.villages.SelectMany(static village => village.structures).Select(static house => house.Corner).Concat(system.PortalCells))
            structures.AppendData(MemoryMarshal.AsBytes<int>([cell.X, cell.Y, cell.Z]));
        // Worlds without structures add nothing here. ForVersion picks the form a structure has in
        // the given version, which lets a structure change for new worlds while old ones keep
        // theirs.
        foreach (var structure in settings.generateStructures ? GetStructures(GenerationSettings.Current!.biome).Select(structure => structure.ForVersion(version)) : [])
        {
            // Size and pivot are hashed too, because the same run of blocks with other dimensions
            // would build something else.
            structures.AppendData(MemoryMarshal.AsBytes<int>([structure.sizeX, structure.sizeY, structure.sizeZ, structure.pivotX, structure.pivotY, structure.pivotZ]));
            structures.AppendData(MemoryMarshal.AsBytes<ushort>(structure.dataV2));
            structures.AppendData(structure.rotation);
        }

        var width = WorldConstants.WorldBlockSizeX;
        // One house for each village is enough to have its surroundings sampled. A village without
        // houses gives null, which OfType drops.
        var houses = system.villages.Select(static village => village.structures.FirstOrDefault()).OfType<VillageStructure>().Select(static house => new Vector2Int(house.Corner.X, house.Corner.Z));
        // Each place is taken at full height. In a world 512 blocks wide, column (2, 4) becomes X
        // 128 and Z 256; multiplying before dividing keeps the whole-number division from losing
        // the fraction. A house may stand in a chosen column, so Distinct keeps a chunk from being
        // hashed twice.
        var chunks = (from place in Columns.Select(column => new Vector2Int(column.X * width / 8, column.Y * width / 8)).Concat(houses)
                      from y in Enumerable.Range(0, WorldConstants.WorldChunkSizeY)
                      select ChunkProvider.SafeGet(place.X, y * 16, place.Y)!).Distinct().ToArray();
        GeneratedWorld.Generate(chunks, isNear: true);
        using var blocks = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        // The order is that of the array, not that in which the workers finish.
        foreach (var chunk in chunks)
        {
            blocks.AppendData(MemoryMarshal.AsBytes<ushort>(chunk.blocks));
            // A chunk without a rotation array hashes the same as one whose rotations are all 0,
            // since both describe the same blocks.
            blocks.AppendData(chunk.Rotations ?? new byte[4096]);
        }
        return $"{Shorten(terrain)} {Shorten(structures.GetHashAndReset())} {Shorten(blocks.GetHashAndReset())}";
    }

    /// <summary>All that can be built, because the chosen chunks hold only some of them.</summary>
    static IEnumerable<StructureData> GetStructures(BiomeData biome) => ((StructureData?[])
    [
        .. biome.trees.Concat(biome.constructions).Concat(biome.underwaterConstructions).Concat(WorldData.Instance!.caveData!.caveConstructions).Select(static choice => choice.obj),
        .. biome.villageData?.structures.Select(static house => house.structure) ?? [],
        biome.portal,
    ]).OfType<StructureData>();

    static string DescribeTemplate(string id)
    {
        // Worlds that aren't products end after three hashes.
        if (GameDataBase.Instance.worldsItemDataList.Find(product => product.id == id) is not { } product)
            return "";
        // Loading is asynchronous and may continue on the main context, so RunUntil keeps that
        // going until the task is complete. Only then is Result read, without blocking.
        UseMainContext();
        var loading = WorldMenu.LoadTemplateSave(product, default);
        RunUntil(() => loading.IsCompleted);
        // Blocks come first, then rotations, each cell as its index and value. This covers the
        // shipped edits, which Describe doesn't load.
        var cells = PairArray.Read(loading.Result!.blocks).Concat(PairArray.Read(loading.Result.rotations)).ToArray();
        return $" {Shorten(SHA256.HashData(MemoryMarshal.AsBytes(cells.SelectMany(static cell => (int[])[cell.Index, cell.Value]).ToArray().AsSpan())))}";
    }

    /// <summary>
    /// Four bytes give eight hex digits: short enough to read, and ample to notice a change.
    /// </summary>
    static string Shorten(byte[] hash) => Convert.ToHexStringLower(hash, 0, 4);
}
