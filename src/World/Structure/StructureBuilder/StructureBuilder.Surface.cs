namespace Tamberlyn.World;

/// <summary>
/// Scatters plants, trees and constructions. Each surface cell can get one of each. All random numbers come from the chunk's own
/// generator in a fixed order, and a check that fails before a roll consumes none.
/// </summary>
public static partial class StructureBuilder
{
    /// <summary>Tries to add a plant on a surface cell, in chunk-local coordinates.</summary>
    public static void AddPlants(int x, int y, int z, Chunk chunk, bool isAdd)
    {
        var (biome, worldY) = (GenerationSettings.Current!.biome, chunk.position.Y + y);
        if (worldY > PerlinNoise.WaterLevel && worldY < (biome.mountainData?.noPlantsLevel ?? WorldConstants.WorldBlockSizeY))
            AddPlant(x, y, z, chunk, biome, biome.plants, isAdd);
    }

    /// <summary>Tries to add a plant on the floor of deep water.</summary>
    public static void AddWaterPlants(int x, int y, int z, Chunk chunk, bool isAdd)
    {
        var biome = GenerationSettings.Current!.biome;
        if (chunk.position.Y + y < PerlinNoise.WaterLevel - 2)
            AddPlant(x, y, z, chunk, biome, biome.waterPlants, isAdd);
    }

    /// <summary>Tries to add a tree on a surface cell, in world coordinates. Returns true if one was chosen.</summary>
    public static bool AddTrees(int x, int y, int z, Chunk chunk, bool isAdd)
    {
        var biome = GenerationSettings.Current!.biome;
        if (biome.treeChunkLimit <= chunk.treeCount || !CanTreeGrow(x, y, z) || PickWeighted(biome.trees, biome.treeDensity, chunk) is not { } tree)
            return false;
        if (isAdd)
            chunk.AddStructure(new Vector3Int(x, y + 1, z), tree);
        chunk.treeCount++;
        return true;
    }

    /// <summary>Whether the ground of a column, whose height is given, suits trees. The distant land has none elsewhere, either.</summary>
    internal static bool CanTreeGrow(int x, int height, int z) =>
        height > PerlinNoise.WaterLevel && height < (GenerationSettings.Current!.biome.mountainData?.noTreesLevel ?? WorldConstants.WorldBlockSizeY) && !PerlinNoise.IsCliff(x, z);

    /// <summary>Tries to add a construction such as a ruin, rock, camp or wreck.</summary>
    public static bool AddConstructions(int x, int y, int z, Chunk chunk, bool isAdd)
    {
        var biome = GenerationSettings.Current!.biome;
        if (biome.constructionsChunkLimit <= chunk.constructionCount)
            return false;
        var isLand = y > PerlinNoise.WaterLevel;
        var isSuitable = isLand ? biome.minSpawnHeight <= y && y <= biome.maxSpawnHeight : PerlinNoise.WaterLevel - y >= biome.minimumDepth;
        if (!isSuitable || PickWeighted(isLand ? biome.constructions : biome.underwaterConstructions, biome.constructionsDensity, chunk) is not { } construction)
            return false;
        if (isAdd)
            chunk.AddStructure(new Vector3Int(x, y + 1, z), construction);
        chunk.constructionCount++;
        return true;
    }

    /// <summary>The structures on the chunk's surface, in build order. Computed lazily and thread-safe.</summary>
    internal static PlacedStructure[] GetPlacedStructures(Chunk chunk)
    {
        if (chunk.placedStructures is { } cached)
            return cached;
        lock (chunk)
            return chunk.placedStructures ??= PlaceStructures(chunk);
    }

    static PlacedStructure[] PlaceStructures(Chunk chunk)
    {
        var world = GenerationSettings.Current!;
        for (var x = 0; x < 16; x++)
            for (var z = 0; z < 16; z++)
            {
                var (worldX, worldZ) = (chunk.position.X + x, chunk.position.Z + z);
                int height = PerlinNoise.GetHeightMap(worldX, worldZ);
                if (height - chunk.position.Y is var y && (uint)y > 15 || PerlinNoise.IsCliff(worldX, worldZ))
                    continue;
                if (world.isGenerateStructures)
                    AddConstructions(worldX, height, worldZ, chunk, isAdd: true);
                if (world.isGenerateTrees)
                    AddTrees(worldX, height, worldZ, chunk, isAdd: true);
                if (!world.isGeneratePlants)
                    continue;
                AddPlants(x, y, z, chunk, isAdd: true);
                if (!world.isGenerateWater)
                    continue;
                AddWaterPlants(x, y, z, chunk, isAdd: true);
                AddShorePlant(new Vector3Int(worldX, height, worldZ), chunk);
            }
        var placed = new List<PlacedStructure>();
        var blockers = new List<BoxShapeStruct>();
        foreach (var (position, structure) in chunk.DequeueStructures())
            if (TryBuild(position, structure, blockers) is { } accepted)
                placed.Add(accepted);
        return placed.Count > 0 ? [.. placed] : [];
    }

    static void AddPlant(int x, int y, int z, Chunk chunk, BiomeData biome, List<ProbabilityObject<BlockData>> candidates, bool isAdd)
    {
        if (biome.plantsChunkLimit <= chunk.plantCount || PickWeighted(candidates, biome.plantsDensity, chunk) is not { } plant || !isAdd)
            return;
        (chunk.plants ??= []).Add((new Vector3Int(x, y + 1, z), (ushort)plant.id));
        chunk.plantCount++;
    }

    static T? PickWeighted<T>(List<ProbabilityObject<T>> candidates, float density, Chunk chunk) where T : class =>
        candidates.Count > 0 && ProbabilityUtil.GetDensityProbability(density, chunk.randomGeneric) ? ProbabilityUtil.GetObjectProbability(candidates, chunk.randomGeneric) : null;
}
