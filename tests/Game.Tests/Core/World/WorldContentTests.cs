/*
 * Checks the loaded world data against limits that would otherwise show up only as broken terrain,
 * caves or buildings. The constructor registers the assets and prepares the block database before
 * WorldData, whose entries refer to blocks. Most rules go through Check, which ties a message to a
 * key of the content file, while the others add to errors directly. Every test has to end with
 * Report, since a collected error fails nothing by itself. One run therefore lists all the
 * mistakes that a test has found.
 */
namespace Tamberlyn.Game.Tests.Core.World;

/// <summary>The world content files stay within the limits of world generation. Errors name the file and the line.</summary>
public class WorldContentTests
{
    const string Folder = "Data/World";
    /// <summary>
    /// The kinds that tunnelWeights may name; the comparison is case-sensitive.
    /// </summary>
    static readonly string[] tunnels = ["Straight", "Rounded", "Harmonic", "Noised"];
    /// <summary>
    /// xUnit creates a new instance for each test, so the list starts empty every time.
    /// </summary>
    readonly List<string> errors = [];
    readonly WorldData data;

    public WorldContentTests()
    {
        BlockAssets.Register();
        WorldAssets.Register();
        // The block database is static and may already be filled by an earlier test in the same
        // process. WorldData is initialised again for each test.
        if (!BlockDataBase.Initialized)
            BlockDataBase.Initialize();
        WorldData.Initialize();
        data = WorldData.Instance!;
        data.InitMath();
    }

    [Fact]
    public void Biome_settings_are_valid()
    {
        // Compares names and order, so each biome must stand in the list where the enum has it.
        // Only the first letter is raised: "mixedForest" matches MixedForest.
        Assert.Equal(Enum.GetNames<WorldBiome>(), data.biomeList.Select(biome => char.ToUpperInvariant(biome.Name[0]) + biome.Name[1..]));
        foreach (var biome in data.biomeList)
        {
            var file = Load($"Biomes/{biome.Name}");
            // A plato of 200 with a height of 60 would reach 260, more than the bytes of the
            // height buffer can hold.
            Check(biome.plato >= 0 && biome.plato + biome.height <= 255, file, "height", "plato and height must stay between 0 and 255 together, or mountains turn into holes");
            Check(biome.octaves > 0, file, "octaves", "without octaves the land is flat");
            // The pattern also fails for null, so a missing block is reported like one with too
            // high an id.
            foreach (var (block, key) in new[] { (biome.surfaceBlock, "surfaceBlock"), (biome.groundBlock, "groundBlock"), (biome.shoreBlock, "shoreBlock"), (biome.waterBlock, "waterBlock") })
                Check(block is { id: < 256 }, file, key, "a block with an id below 256 is needed");
            Check(biome.mountainData is { snowBlock.id: < 256, mountainBlock.id: < 256 }, file, "mountainData", "mountains need their two blocks, with ids below 256");
            if (biome.riverData is { } river)
            {
                // With a water level of 64, the deepest river may cut 62 blocks.
                Check(river.wormsData.maxSegmentData * river.dataDepthScaling <= biome.waterLevel - 2, file, "riverData", "the river would be deeper than its water is high");
                Check(river.wormsData.nodeBranchingProbabilityDecrease > 0, file, "riverData", "nodeBranchingProbabilityDecrease must be above 0, or rivers never end");
            }
            // Rivers and villages are optional; a biome without them skips their rules.
            if (biome.villageData is { } village)
            {
                Check(village.isPreventGenerationAboveEachOther, file, "villageData", "isPreventGenerationAboveEachOther must be on, or houses are built in parts");
                // The allowed difference is kept free at both ends. With a difference of 3 and a
                // minimum of 66, a maximum of 73 passes and 72 fails.
                Check(village.maxSpawnHeight - village.minSpawnHeight > 2 * village.maxVillageHeightDifference, file, "villageData", "no ground lies between minSpawnHeight and maxSpawnHeight with room for maxVillageHeightDifference");
                Check(village.minSpawnHeight + village.maxVillageHeightDifference > biome.waterLevel, file, "villageData", "the village may stand under water");
            }
            // Biomes with sparser trees may have fewer kinds.
            if (biome.treeDensity > 0.02f)
                Check(biome.trees.Count >= 4, file, "trees", "a forest needs four kinds of trees at the least");
        }
        Report();
    }

    [Fact]
    public void Underground_layers_and_caves_are_valid()
    {
        var file = Load("WorldData");
        // Each uncovered step gives its own error, so a gap in the layers shows its full range.
        for (var depth = 0; depth < 256; depth++)
            Check(WorldData.DepthToLayer[depth] is not null, file, "layerList", $"no layer covers the step {depth}");
        foreach (var layer in data.layerList)
        {
            Check(layer.blockData is { id: < 256 }, file, "layerList", "layers are made of blocks with ids below 256");
            // A size is a range from X to Y: (4, 16) passes, while (16, 4) and (4, 17) fail.
            foreach (var ore in layer.ores)
                Check(ore.obj.block is { id: < 256 } && ore.obj.size is { X: >= 0, Y: <= 16 } size && size.X <= size.Y, file, "layerList", $"{ore.obj.block!.Name}: veins have up to 16 steps, the shorter number first");
        }
        CheckCaves(data.caveData!, Load("Caves"));
        Report();
    }

    [Fact]
    public void Structures_fit_into_the_generation_range()
    {
        // Clouds and structures with a file under Buildings are left out of these limits.
        foreach (var structure in StructureLibrary.All.Except(WorldData.Instance!.cloudList).Where(static structure => Assets.FindFile($"Data/Structures/Buildings/{structure.Name}", ".yaml") is null))
        {
            var isFlattening = structure.requireGroundFlattening;
            // Flattened ground slopes off around the structure, so the slope can reach farther
            // than the walls do.
            var slope = isFlattening ? StructureBuilder.GetSmoothRadius(structure) : 0;
            // The slope is measured from the middle but the reach from the pivot, hence the shift
            // by sizeX / 2 - pivotX. With sizeX 20, pivotX 4 and slope 15 the shift is 6, so left
            // is max(4, 9) = 9 and right is max(16, 21) = 21.
            var (left, right) = (Math.Max(structure.pivotX, slope - (structure.sizeX / 2 - structure.pivotX)), Math.Max(structure.sizeX - structure.pivotX, slope + structure.sizeX / 2 - structure.pivotX));
            var (near, far) = (Math.Max(structure.pivotZ, slope - (structure.sizeZ / 2 - structure.pivotZ)), Math.Max(structure.sizeZ - structure.pivotZ, slope + structure.sizeZ / 2 - structure.pivotZ));
            // The right and far values count one past the last block, so 1 is taken off. Village
            // houses are exempt from this sideways limit, but not from the height limit below.
            if (!IsHouse(structure) && Math.Max(Math.Max(left, right - 1), Math.Max(near, far - 1)) > StructureBuilder.MaxHorizontalExtent)
                errors.Add($"{structure.Name} reaches farther than {StructureBuilder.MaxHorizontalExtent} blocks from its pivot and would be cut off");
            // Upwards 16 blocks of the extent must stay unused, downwards all of it may be used.
            if (structure.sizeY - structure.pivotY > StructureBuilder.MaxUpwardExtent - 16 || structure.pivotY > StructureBuilder.MaxDownwardExtent)
                errors.Add($"{structure.Name} is too high or too deep and would be cut off");
            if (structure.dataV2.Contains((ushort)BlockDataBase.Instance.chest.id) && structure.chestItems.Length == 0)
                errors.Add($"{structure.Name} has a chest with nothing in it: chestItems is missing");
        }
        Report();
    }

    [Fact]
    public void Seeds_refer_to_existing_structures_and_biomes()
    {
        foreach (var seed in DefinitionLibrary.Instance.Items.OfType<ItemSeedData>())
        {
            // An empty dataV2 marks a tree name for which no structure was loaded.
            errors.AddRange(seed.treeData.Where(tree => tree.dataV2.Length == 0).Select(tree => $"{seed.Name} grows into {tree.Name}, which is not a structure"));
            errors.AddRange(seed.biomeGrowthModifiers.Where(entry => !data.biomeList.Contains(entry.biomeData!)).Select(entry => $"{seed.Name} grows in {entry.biomeData!.Name}, which is not a biome"));
        }
        Report();
    }

    /// <summary>
    /// A structure counts as a house if a file with its name lies in the Villages folder.
    /// </summary>
    static bool IsHouse(StructureData structure) => File.Exists(Path.Combine(Assets.Root, StructureLibrary.Folder, "Villages", structure.Name + ".yaml"));

    static DataNode Load(string name) => DataNode.Load(Assets.FindFile($"{Folder}/{name}", ".yaml")!);

    /// <summary>
    /// Equal minimum and maximum are allowed throughout, which gives a fixed size or count.
    /// </summary>
    void CheckCaves(CaveData caves, DataNode file)
    {
        Check(caves.minCaveRadius <= caves.maxCaveRadius, file, "minCaveRadius", "it is larger than maxCaveRadius");
        Check(caves.minCaveHeight <= caves.maxCaveHeight, file, "minCaveHeight", "it is larger than maxCaveHeight");
        Check(caves.minTunnelRadius <= caves.maxTunnelRadius, file, "minTunnelRadius", "it is larger than maxTunnelRadius");
        Check(caves.stalactiteCountMin <= caves.stalactiteCountMax && caves.stalactiteMinHeight <= caves.stalactiteMaxHeight, file, "stalactiteCountMin", "a minimum is larger than its maximum");
        Check(caves.stalagmiteCountMin <= caves.stalagmiteCountMax && caves.stalagmiteMinHeight <= caves.stalagmiteMaxHeight, file, "stalagmiteCountMin", "a minimum is larger than its maximum");
        Check(caves.tunnelsCurvature >= 0, file, "tunnelsCurvature", "it can't be below 0");
        Check(caves.nodePlacementDampening is >= 0 and <= 1, file, "nodePlacementDampening", "it lies between 0 and 1");
        foreach (var tunnel in caves.tunnelWeights)
            Check(tunnels.Contains(tunnel.name), file, "tunnelWeights", $"'{tunnel.name}' is not a kind of tunnel; the kinds are {string.Join(", ", tunnels)}");
        Check(caves.pillarMaterial is { id: < 256 }, file, "pillarMaterial", "a block with an id below 256 is needed");
        foreach (var blocks in new[] { caves.spawnInWalls, caves.spawnInFloor, caves.spawnOnFloor, caves.spawnOnCeiling, caves.spawnOnTunnelFloor, caves.spawnOnTunnelWalls })
            foreach (var entry in blocks)
                Check(entry.data is { id: < 256 }, file, "spawnInWalls", $"{entry.data?.Name} has an id above 255 and can't stand in a cave");
    }

    void Check(bool isRight, DataNode file, string key, string error)
    {
        // If the key is absent from the file, the error is attached to the root node, so the
        // message still names the file.
        if (!isRight)
            errors.Add((file[key] ?? file).Error(error).Message);
    }

    void Report() => Assert.True(errors.Count == 0, string.Join('\n', errors));
}
