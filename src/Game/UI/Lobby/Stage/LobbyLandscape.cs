/*
 * Fills a diorama in a fixed order: ground columns with plants, then trees, structures and boxes,
 * so that a later step can overwrite an earlier one. GetHeight derives the ground from noise and
 * hills without reading the diorama, which lets FillColumn and the tree loop agree on it. The
 * random choices share one seeded generator, so an added or reordered draw changes the results
 * after it.
 */
namespace Tamberlyn.Game;

/// <summary>Generates the blocks of the lobby's landscape. Safe on a worker.</summary>
static class LobbyLandscape
{
    static readonly Vector3Int min = new(-112, -12, -8);
    static readonly Vector3Int size = new(224, 64, 136);

    /// <summary>Plants are too small to be seen beyond this distance, in blocks.</summary>
    const int MaxPlantDistance = 44;

    /// <summary>No tree grows this near to the showcase, in blocks.</summary>
    const int ShowcaseClearing = 14;

    public static Diorama Generate(LobbyStageData data)
    {
        var diorama = new Diorama(min, size);
        var random = new SeededRandom(data.seed);
        for (var x = min.X; x < diorama.Max.X; x++)
            for (var z = min.Z; z < diorama.Max.Z; z++)
                FillColumn(diorama, data, x, z, random);
        // The tree count is a number of attempts: a spot that fails the conditions below is
        // dropped and not retried.
        for (var i = 0; i < data.treeCount && data.trees.Count > 0; i++)
        {
            var (x, z) = (random.Next(min.X, diorama.Max.X), random.Next(min.Z, diorama.Max.Z));
            var position = new Vector3Int(x, GetHeight(data, x, z) + 1, z);
            if (position.Y > data.waterLevel + 2 && position.Y < GetTreeLine(data) && position.Z > data.clearingRadius
                && Vector3.Distance(data.showcasePosition, position) > ShowcaseClearing
                && !data.structures.Any(placed => Vector3.Distance(placed.Position, position) < placed.Structure.sizeX / 2 + 6))
                diorama.Place(ProbabilityUtil.GetObjectProbability(data.trees, random), position);
        }
        foreach (var placed in data.structures)
            diorama.Place(placed.Structure, placed.Position);
        foreach (var box in data.boxes)
            FillBox(diorama, box);
        return diorama;
    }

    static void FillBox(Diorama diorama, LobbyStageData.Box box)
    {
        // The box is taken one layer higher than its corner, and that layer becomes air. With Y
        // from 0 to 2, layers 0 to 2 are filled and layer 3 is cleared.
        foreach (var cell in new CellBox(box.from, box.to + Vector3Int.Up))
            diorama.Set(cell, cell.Y <= box.to.Y ? box.block.id : BlockDataBase.AirID);
    }

    static int GetTreeLine(LobbyStageData data) => data.snowLevel * 3 / 5;

    static int GetHeight(LobbyStageData data, int x, int z)
    {
        var roughness = Noise.Perlin((x + 500) / 13f, (z + 500) / 13f) - 0.5f;
        var height = roughness * 4;
        foreach (var hill in data.hills)
        {
            // Full weight holds up to a fifth of the radius and falls to 0 at its edge. Halfway
            // out, 1.25 * 0.5 = 0.625, which the smoothing below turns into about 0.68. Hills are
            // blended in turn, so their order matters where they overlap.
            var weight = Math.Clamp(1.25f * (1 - Vector2.Distance(hill.position, new(x, z)) / hill.radius), 0, 1);
            height = float.Lerp(height, hill.height, weight * weight * (3 - 2 * weight));
        }
        // High ground is more rugged.
        return (int)MathF.Round(height + Math.Max(height - 8, 0) * roughness * 0.7f);
    }

    static void FillColumn(Diorama diorama, LobbyStageData data, int x, int z, SeededRandom random)
    {
        var blocks = BlockDataBase.Instance;
        var height = GetHeight(data, x, z);
        // Tested from special to general: sand up to the water level, then snow, stone and grass.
        // The random offsets fray the borders between the zones.
        var surface = height <= data.waterLevel ? blocks.sand
            : height >= data.snowLevel + random.Next(3) ? blocks.snow
            : height >= GetTreeLine(data) + random.Next(3) ? blocks.stone : blocks.dirtGrassGreen;
        var isGrass = surface == blocks.dirtGrassGreen;
        // Where the ground lies below the water level, the loop continues up to that level and
        // fills the gap with water.
        for (var y = min.Y; y <= Math.Max(height, data.waterLevel); y++)
            diorama.Set(new(x, y, z), (y > height ? blocks.water : isGrass && y < height ? blocks.dirt : surface).id);
        if (isGrass && z < MaxPlantDistance && data.plants.Count > 0 && ProbabilityUtil.GetDensityProbability(data.plantChance, random))
            diorama.Set(new(x, height + 1, z), ProbabilityUtil.GetObjectProbability(data.plants, random).id);
    }
}
