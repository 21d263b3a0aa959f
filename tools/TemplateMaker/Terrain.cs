namespace Tamberlyn.Tools.TemplateMaker;

/// <summary>The terrain that the game generates under a template.</summary>
sealed record Terrain(WorldBiome Biome, WorldType Type, int Seed)
{
    const int MaxSeed = 20000;

    /// <summary>The terrain that the game's static noise generator is set up for.</summary>
    static Terrain? current;

    public int WaterLevel => Data.waterLevel;

    BiomeData Data => WorldData.Instance!.biomeList[(int)Biome];

    public static Terrain Flat(WorldBiome biome) => new(biome, WorldType.Flat, Seed: 1);

    /// <summary>The terrain with the lowest seed that meets the condition.</summary>
    public static Terrain Find(WorldBiome biome, WorldType type, Func<Terrain, bool> condition) =>
        Enumerable.Range(1, MaxSeed).Select(seed => new Terrain(biome, type, seed)).First(condition);

    public int GetHeight(int x, int z)
    {
        if (current != this)
        {
            current = this;
            PerlinNoise.SetSeed(Seed);
            PerlinNoise.SetSettings(Data.octaves, Data.lacunarity, Data.persistence, Type == WorldType.Flat ? 0 : Data.scale, Data.height, Data.plato);
        }
        return PerlinNoise.GetHeightMapSlow(x, z);
    }
}
