namespace Tamberlyn.World;

/// <summary>Reeds on the banks and lilies on shallow water, both in patches. They don't count toward the chunk's limit of plants.</summary>
public static partial class StructureBuilder
{
    /// <summary>Lilies float above water of up to this depth.</summary>
    const int MaxLilyDepth = 3;

    /// <summary>The share of cells that are covered inside a patch.</summary>
    const float ShoreDensity = 0.6f, FloatingDensity = 0.3f;

    static void AddShorePlant(Vector3Int surface, Chunk chunk)
    {
        var (biome, waterLevel) = (GenerationSettings.Current!.biome, PerlinNoise.WaterLevel);
        var isBank = surface.Y == waterLevel - 1 || surface.Y == waterLevel;
        var isShallow = surface.Y < waterLevel - 1 && surface.Y >= waterLevel - 1 - MaxLilyDepth;
        var plants = isBank ? biome.shorePlants : isShallow ? biome.floatingPlants : [];
        if (plants.Count == 0 || !IsInPatch(surface, isBank) || isBank && !IsBesideWater(surface))
            return;
        var random = chunk.randomShore;
        if (random.NextDouble() < (isBank ? ShoreDensity : FloatingDensity) && Pick(plants, random) is { } plant)
            (chunk.plants ??= []).Add((new Vector3Int(surface.X & 15, Math.Max(surface.Y + 1, waterLevel) - chunk.position.Y, surface.Z & 15), (ushort)plant.id));
    }

    static bool IsInPatch(Vector3Int surface, bool isBank) => Noise.Perlin(surface.X * 0.07f + (isBank ? 0 : 91.3f), surface.Z * 0.07f) > (isBank ? 0.52f : 0.58f);

    static bool IsBesideWater(Vector3Int surface)
    {
        foreach (var side in FaceUtil.SideOffsets)
            if (VillageSystem.GetSurface(surface.X + side.X, surface.Z + side.Z) < PerlinNoise.WaterLevel - 1)
                return true;
        return false;
    }

    static BlockData? Pick(List<ProbabilityObject<BlockData>> plants, SeededRandom random)
    {
        var rest = random.NextDouble() * plants.Sum(static plant => plant.probability);
        return plants.Find(plant => (rest -= plant.probability) < 0)?.obj;
    }
}
