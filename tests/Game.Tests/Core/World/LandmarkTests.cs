/*
 * Generates the same seed twice for each biome, first with landmarks switched off and then without
 * that override, and compares the two results. The heights, house corners and portal cells of the
 * first pass are the baseline, so they are read before the second Init. The second pass must leave
 * the houses where they were, keep water columns open and offer high ground near more than half of
 * the sampled places.
 */
namespace Tamberlyn.Game.Tests.Core.World;

public class LandmarkTests : GameTest
{
    public static TheoryData<WorldBiome> Biomes => [.. Enum.GetValues<WorldBiome>()];

    [Theory, MemberData(nameof(Biomes))]
    public void Every_biome_has_a_high_place_near_that_buries_neither_villages_nor_rivers(WorldBiome biome)
    {
        const int MinHeight = 30, ViewDistance = 110;
        using var world = new GeneratedWorld(biome, 7);
        WorldEntity.Instance!.ApplyWorldProperties();
        GenerationSettings.Current!.isGenerateLandmarks = false;
        VillageSystemStandard.Init();
        var (plain, houses, portals) = (PerlinNoise.noiseBuffer!, FindHouses(), FindPortals());

        WorldEntity.Instance.ApplyWorldProperties();
        VillageSystemStandard.Init();
        Assert.Equal(houses, FindHouses());

        var (water, size) = (PerlinNoise.WaterLevel, WorldConstants.WorldBlockSizeX);
        var columns = (from x in Enumerable.Range(0, size) from z in Enumerable.Range(0, size) select (x, z)).ToArray();
        // Portals stand on level ground of their own, and elsewhere if there are landmarks.
        portals = [.. portals, .. FindPortals()];
        // A column counts as buried when it was under water before and both its height and its
        // surface now reach the water level. Columns less than 32 blocks from a portal on both
        // axes are excused.
        Assert.DoesNotContain(columns, column => plain[column.x * size + column.z] < water && PerlinNoise.GetHeightMapSlow(column.x, column.z) >= water
            && VillageSystem.GetSurface(column.x, column.z) >= water && !portals.Any(portal => Math.Abs(portal.X - column.x) < 32 && Math.Abs(portal.Z - column.z) < 32));
        var summits = columns.Where(column => VillageSystem.GetSurface(column.x, column.z) >= water + MinHeight).ToArray();
        // One sample in the middle of each 16 by 16 square (8, 24, 40 and so on) keeps the number
        // of pairs with summits low.
        var views = columns.Where(static column => column.x % 16 == 8 && column.z % 16 == 8).ToArray();
        var inView = views.Count(view => summits.Any(summit => new Vector2(summit.x - view.x, summit.z - view.z).Length() < ViewDistance));
        Assert.True(inView > views.Length / 2, $"A high place is in view from {inView} of {views.Length} places");

        static Vector3Int[] FindPortals() => [.. VillageSystemStandard.Instance!.villageSystem.PortalCells];

        static Vector3Int[] FindHouses() => [.. VillageSystemStandard.Instance!.villageSystem.villages.SelectMany(static village => village.structures).Select(static house => house.Corner)];
    }
}
