/*
 * Copies the world settings into the static state of PerlinNoise, WorldConstants and WorldBounds,
 * then carves rivers where the world type allows them. ApplyWorldProperties is the entry point and
 * fixes the order: the biome's values first, the world type's changes to them next, then the
 * sizes, and the rivers last.
 */
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Builds the terrain height map from the world settings.</summary>
public sealed partial class WorldEntity
{
    /// <summary>Runs on a worker, before any chunk exists.</summary>
    public void ApplyWorldProperties()
    {
        Log.D(isDebug, nameof(ApplyWorldProperties));
        PerlinNoise.SetSeed(seed);
        PerlinNoise.SetSettings(biome.octaves, biome.lacunarity, biome.persistence, biome.scale, biome.height, biome.plato);
        PerlinNoise.SetCaveSize(WorldData.Instance?.caveData?.scale ?? 0);
        PerlinNoise.SetWaterLevel(biome.waterLevel);
        // Must follow the setters above, because it doubles or zeroes the values that they have
        // just stored.
        ApplyMountainHeight();
        ApplyWorldSize();
        ApplyDrawDistance();
        PerlinNoise.SetNoiseBuffer(1, 1);
        // Ready-made worlds are built on the terrain of the noise alone.
        generation.isGenerateLandmarks = !blockRiversGeneration && type is WorldType.Default or WorldType.Mountains;
        // A biome without river data still counts as having landmarks, but nothing is carved.
        if (generation.isGenerateLandmarks && biome.riverData is { } rivers)
            CarveRivers(rivers);
    }

    public void ApplyMountainHeight()
    {
        // Types without a case keep the biome's values. The doubling works on the current scale,
        // so a second call without SetSettings in between would double it again.
        switch (type)
        {
            case WorldType.Flat:
                PerlinNoise.Scale = 0;
                break;
            case WorldType.Mountains:
                PerlinNoise.Scale *= 2;
                break;
            case WorldType.Empty:
                PerlinNoise.Height = PerlinNoise.Plato = PerlinNoise.WaterLevel = 0;
                break;
        }
    }

    /// <summary>An undefined size value keeps the previous size.</summary>
    public void ApplyWorldSize()
    {
        // The enum's number is the shift: 0 gives 16 chunks and 2 gives 64. The bounds and edge
        // blocks below are set up again even if the size is kept.
        if (Enum.IsDefined(size))
            WorldConstants.SetWorldSizeInChunks(16 << (int)size);
        WorldBounds.Width = WorldConstants.WorldBlockSizeX;
        FaceUtil.InitWorldEdgedBlockIds();
    }

    void CarveRivers(RiverData rivers)
    {
        try
        {
            new GenericRiverCarver(rivers, biome.waterLevel).Carve(seed);
        }
        catch (Exception error)
        {
            // Reported here, then rethrown with its stack trace, so ApplyWorldProperties fails
            // too.
            CrashReportLogger.SendException("WorldLoading", error);
            throw;
        }
    }
}
