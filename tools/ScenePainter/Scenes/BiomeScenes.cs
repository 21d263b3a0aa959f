/*
 * Pairs each biome's name with a weather and a recipe that builds its landscape in a grid and
 * returns the camera. A recipe lays the terrain first, then adds plants, because they and the
 * helpers that ask for the ground height depend on finished ground. The terrain comes from height
 * functions of x and z, put together from the shapes at the end of the class. Most variety is
 * drawn from noise at given coordinates and seeds, so moving a shape or changing a seed changes
 * the picture.
 */
using System.Numerics;
using Tamberlyn.Tools.ScenePainter.Building;
using Tamberlyn.Tools.ScenePainter.Rendering;
using Tamberlyn.Tools.ScenePainter.World;

namespace Tamberlyn.Tools.ScenePainter.Scenes;

/// <summary>One landscape for each biome, as the world browser shows them.</summary>
static class BiomeScenes
{
    /// <summary>
    /// The weathers stand above All because static fields are set in textual order, and All reads
    /// them at once. The recipes themselves run only when called.
    /// </summary>
    static readonly Weather Hot = Weather.Noon with { Horizon = Colors.Of("#f4dfb4"), SunLight = new Vector3(1.6f, 1.36f, 0.95f), Clouds = 0.15f };
    static readonly Weather Tropic = Weather.Noon with { Zenith = Colors.Of("#3a9ae0"), Horizon = Colors.Of("#c8ecdc"), Haze = 120 };

    static readonly Weather Inferno = Weather.Evening with
    {
        Zenith = Colors.Of("#2a0c14"), Horizon = Colors.Of("#c23a1c"), SunLight = new Vector3(0.3f, 0.1f, 0.06f), SkyLight = new Vector3(0.5f, 0.2f, 0.16f), Clouds = 0.3f, CloudColor = Colors.Of("#4a1418"), ShowSun = false, Haze = 90,
    };

    public static readonly Scene[] All =
    [
        new("mixedForest", Weather.Noon, grid =>
        {
            Ground(grid, new Terrain { Shape = Valley(26, 9, 1) });
            // The noise at the tree's own column picks the kind, and the chosen grower is called
            // straight away: 0.6 gives a birch, 0.8 a spruce.
            grid.Forest(7, 0.7f, "dirtGrassGreen", Aside, (g, x, y, z) => (Noise.Cell(x, z, 8) switch { < 0.45f => Growth.Round("woodOak", "leafGreen"), < 0.7f => Growth.Round("woodBirch", "leafGreenLight", 6, 2.3f), _ => Growth.Needle("woodSpruce", "leafGreenDark", 8) })(g, x, y, z));
            grid.Scatter(0.3f, "dirtGrassGreen", "herbGreen", "herbGreen", "herbGreen", "flowerPoppy", "flowerCornflower", "bushGreen", "flowerDandelion");
            return new Camera(new Vector3(152, 27.5f, 56), new Vector3(150, 26, 100), 60);
        }),
        new("desert", Hot, grid =>
        {
            // Mesa adds its cliffs on top of the dunes, as a separate term, so the dunes stay as
            // they are where it returns 0.
            Ground(grid, new Terrain { Top = "sand", Soil = "sand", Rock = "sandstone", WaterLevel = 17, Shape = (x, z) => 17 + Noise.Hills(x * 0.016f, z * 0.016f, 4) * 16 + Mesa(x, z) });
            for (int k = 0; k < 330; k++)
            {
                // The counter k serves as the noise coordinate, and a seed of its own for x, z and
                // height keeps the three apart. A height draw of 0.5 gives 2 + 1 = 3 blocks,
                // stacked from the ground up.
                int x = (int)(Noise.Cell(k, 1, 51) * grid.Width), z = (int)(Noise.Cell(k, 2, 52) * grid.Depth), y = grid.Ground(x, z), height = 2 + (int)(Noise.Cell(k, 3, 53) * 3);
                for (int up = 0; up < height; up++) grid.Set(x, y + up, z, "cactusSingle");
            }
            grid.Scatter(0.05f, "sand", "bushDead", "bushDry", "herbDry");
            return Stand(grid, 120, 60, 4, new Vector3(14, -3, 40));
        }),
        new("forestTundra", Weather.Morning, grid =>
        {
            Ground(grid, new Terrain { Top = "dirtGrassYellowDark", Shape = (x, z) => Noise.Hills(x * 0.015f, z * 0.015f, 7) * 14 + 15 + Peak(x, z) * 0.8f, BareFrom = 40, SnowFrom = 46 });
            grid.Forest(10, 0.6f, "dirtGrassYellowDark", (x, z) => z > 74, Growth.Needle("woodSpruce", "leafGreenDark", 6));
            grid.Scatter(0.35f, "dirtGrassYellowDark", "herbYellowDark", "herbYellowDark", "bushYellowDark", "herbYellow", "bushJuniper");
            return Stand(grid, 128, 60, 5, new Vector3(14, 1, 60));
        }),
        new("jungle", Tropic, grid =>
        {
            // Reading the valley at 300 - x mirrors it about x = 150, so its bends turn the other
            // way: column 140 takes the height of 160.
            Ground(grid, new Terrain { Top = "dirtGrassGreenDark", Shape = (x, z) => Valley(23, 6, 3)(300 - x, z) });
            grid.Forest(9, 0.9f, "dirtGrassGreenDark", (x, z) => z > 70, (g, x, y, z) => (Noise.Cell(x, z, 8) > 0.45f ? Growth.Giant("woodTropical", "leafGreenDark") : Growth.Round("woodTropical", "leafGreen", 4, 2.4f))(g, x, y, z));
            grid.Scatter(0.7f, "dirtGrassGreenDark", "bushFern", "bushFern", "herbGreenDark", "bushGreenDark", "flowerOrchid");
            return new Camera(new Vector3(158, 24, 52), new Vector3(150, 26, 92), 64);
        }),
        new("savannah", Hot with { SunHeight = 24, SunAround = 40, Horizon = Colors.Of("#ffdc9a") }, grid =>
        {
            Ground(grid, new Terrain { Top = "dirtGrassYellow", WaterLevel = 19, Shape = (x, z) => 16 + Noise.Hills(x * 0.014f, z * 0.014f, 5) * 11 });
            grid.Forest(19, 0.6f, "dirtGrassYellow", (x, z) => true, Growth.Umbrella("woodAcacia", "leafGreenLight"));
            grid.Scatter(0.4f, "dirtGrassYellow", "herbYellow", "herbYellow", "herbYellowLight", "bushYellow");
            return Stand(grid, 130, 62, 4, new Vector3(6, -0.5f, 40));
        }),
        new("steppe", Weather.Noon with { Clouds = 0.6f }, grid =>
        {
            Ground(grid, new Terrain { Top = "dirtGrassYellow", WaterLevel = 18, Shape = (x, z) => 17 + Noise.Hills(x * 0.011f, z * 0.011f, 6) * 14 });
            grid.Forest(34, 0.4f, "dirtGrassYellow", (x, z) => z > 90, Growth.Round("woodBirch", "leafGreenLight", 5, 2.4f));
            grid.Scatter(0.5f, "dirtGrassYellow", "herbYellow", "herbYellow", "herbYellowLight", "herbYellowDark", "flowerSage", "flowerPoppy", "bushWheat");
            return Stand(grid, 150, 62, 6, new Vector3(-8, -2, 40));
        }),
        new("subtropicalForest", Tropic with { SunAround = 200 }, grid =>
        {
            // Mirrored as in the jungle, and read 40 further along z, which starts the bends at
            // another point.
            Ground(grid, new Terrain { Shape = (x, z) => Valley(23, 8, 9)(300 - x, z + 40) });
            grid.Forest(8, 0.6f, "dirtGrassGreen", Aside, (g, x, y, z) => (Noise.Cell(x, z, 8) > 0.4f ? Growth.Round("woodTropical", "leafGreenLight", 6, 3.2f) : Growth.Palm("woodTropical", "leafGreen"))(g, x, y, z));
            grid.Scatter(0.5f, "dirtGrassGreen", "herbGreen", "bushFern", "flowerLily", "flowerPeony", "herbGreenLight", "flowerRoses");
            return Stand(grid, 176, 66, 5, new Vector3(-22, -2, 34));
        }),
        new("taiga", Weather.Morning with { SunAround = 110 }, grid =>
        {
            // The mountain is added to the valley, and since Peak is 0 far from its centre, the
            // ground near the camera keeps its valley shape.
            Ground(grid, new Terrain { Top = "dirtGrassGreenDark", Shape = (x, z) => Valley(25, 7, 2)(x, z) + Peak(x, z) * 1.15f, BareFrom = 44, SnowFrom = 52 });
            grid.Forest(7, 0.7f, "dirtGrassGreenDark", (x, z) => MathF.Abs(x - 150) > 18, Growth.Needle("woodSpruce", "leafGreenDark", 7));
            grid.Scatter(0.35f, "dirtGrassGreenDark", "herbGreenDark", "bushFern", "mushroomBoletus", "herbGreenDark", "bushBerries");
            return new Camera(new Vector3(150, 25, 50), new Vector3(158, 31, 100), 60);
        }),
        new("tropicalForest", Tropic with { Clouds = 0.3f }, grid =>
        {
            // The clamp makes a slope across x: the base is 7 up to x = 114, climbs by a quarter
            // block per column and stays at 23 from x = 178. Hills come on top.
            Ground(grid, new Terrain { Shape = (x, z) => 13 + Math.Clamp((x - 138) * 0.25f, -6, 10) + Noise.Hills(x * 0.03f, z * 0.03f, 12) * 9 });
            // Palms for the sand and the mixed trees for the grass are two passes, as each pass
            // names one ground block.
            grid.Forest(8, 0.35f, "sand", (x, z) => z > 66, Growth.Palm("woodTropical", "leafGreenLight"));
            grid.Forest(8, 0.8f, "dirtGrassGreen", (x, z) => z > 70, (g, x, y, z) => (Noise.Cell(x, z, 8) > 0.6f ? Growth.Giant("woodTropical", "leafGreen") : Growth.Palm("woodTropical", "leafGreenLight"))(g, x, y, z));
            grid.Scatter(0.5f, "dirtGrassGreen", "bushFern", "flowerOrchid", "herbGreen", "flowerRoses", "bushGreen");
            return new Camera(new Vector3(142, 25, 50), new Vector3(153, 25, 90), 62);
        }),
        new("tundra", Weather.Snowy, grid =>
        {
            // Adding 40 to x moves the mountain's centre from x = 175 to 135, and adding 60 to z
            // reads a later stretch of the valley.
            Ground(grid, new Terrain { Top = "dirtSnow", Shore = "snow", Liquid = "ice", Shape = (x, z) => Valley(24, 6, 15)(x, z + 60) + Peak(x + 40, z) * 0.7f, SnowFrom = 40 });
            grid.Forest(12, 0.5f, "dirtSnow", Aside, Growth.Needle("woodSpruce", "leafGreenDark", 7, "snow"));
            grid.Scatter(0.05f, "dirtSnow", "bushDead", "herbDead");
            return new Camera(new Vector3(146, 26, 56), new Vector3(140, 26, 100), 58);
        }),
        new("ocean", Tropic with { Clouds = 0.5f, Haze = 230 }, grid =>
        {
            // Without an island the sea floor starts from 9. The first island adds up to 17 at its
            // centre, which makes 26 before the hills and so lifts it over the water at 22.
            Ground(grid, new Terrain { WaterLevel = 22, Shape = (x, z) => 9 + Noise.Hills(x * 0.03f, z * 0.03f, 19) * 9 + Isle(x, z, 165, 112, 26, 17) + Isle(x, z, 95, 175, 22, 15) + Isle(x, z, 215, 220, 40, 22) });
            grid.Forest(6, 0.6f, "dirtGrassGreen", (x, z) => true, Growth.Palm("woodTropical", "leafGreenLight"));
            grid.Forest(9, 0.4f, "sand", (x, z) => true, Growth.Palm("woodTropical", "leafGreenLight"));
            return new Camera(new Vector3(140, 29, 66), new Vector3(148, 25, 110), 60);
        }),
        new("hell", Inferno, grid =>
        {
            // Only noise above 0.7 raises spires, and steeply: 0.8 adds 7 blocks, 0.7 or less adds
            // nothing.
            Ground(grid, new Terrain { Top = "granite", Soil = "granite", Rock = "andesite", Shore = "andesite", Liquid = "lava", Shape = (x, z) => Valley(24, 12, 21)(x, z) + Math.Max(0, Noise.Smooth(x * 0.07f, z * 0.07f, 22) - 0.7f) * 70 });
            for (int k = 0; k < 160; k++)
            {
                int x = (int)(Noise.Cell(k, 1, 61) * grid.Width), z = (int)(Noise.Cell(k, 2, 62) * grid.Depth), y = grid.Ground(x, z);
                // Two draws can land on one column, and a cell may be filled already, so fire goes
                // into empty cells only.
                if (grid.At(x, y, z) == 0) grid.Set(x, y, z, "fire");
            }
            // A bare tree: a trunk of six blocks, one branch that climbs to the right in two steps
            // and a short one on the left.
            grid.Forest(16, 0.4f, "granite", Aside, (g, x, y, z) => { for (int up = 0; up < 6; up++) g.Set(x, y + up, z, "woodDarkOak"); g.Set(x + 1, y + 4, z, "woodDarkOak"); g.Set(x + 2, y + 5, z, "woodDarkOak"); g.Set(x - 1, y + 3, z, "woodDarkOak"); });
            return new Camera(new Vector3(152, 28, 56), new Vector3(150, 25, 100), 60);
        }),
    ];

    static void Ground(Grid grid, Terrain terrain) => terrain.Fill(grid);

    // A valley with a lake leads from the eye into the picture.
    static Func<int, int, float> Valley(float level, float hills, int seed) => (x, z) =>
    {
        // The bed swings between x = 135 and 165. Aside is 0 on the bed, 1 at 40 columns from it
        // and stays at 1.7 from 68 columns on, so the slopes level off.
        float bend = 150 + MathF.Sin(z * 0.04f) * 15, aside = Math.Min(MathF.Abs(x - bend) / 40, 1.7f);
        // On the bed the ground lies 13 below level and keeps 0.3 of the hills, so the lake bottom
        // stays fairly flat. At 40 columns out it reaches level with the full hills. The power
        // below 1 makes the banks steepest near the bed.
        return level - 13 + MathF.Pow(aside, 0.7f) * 13 + Noise.Hills(x * 0.022f, z * 0.022f, seed) * hills * (0.3f + aside * 0.7f);
    };

    /// <summary>
    /// Keeps x from 141 to 159 free of trees up to z = 120, so that none stands close in front of
    /// the camera. Farther back the whole width may be wooded.
    /// </summary>
    static bool Aside(int x, int z) => MathF.Abs(x - 150) > 9 || z > 120;

    /// <summary>
    /// A cone around (175, 225) that falls from 44 by 0.62 per block and ends about 71 blocks out,
    /// where Max holds it at 0 so that it can't dig. The noise factor roughens its flanks.
    /// </summary>
    static float Peak(int x, int z) => Math.Max(0, 44 - MathF.Sqrt((x - 175) * (x - 175) + (z - 225) * (z - 225)) * 0.62f) * (0.8f + Noise.Hills(x * 0.06f, z * 0.06f, 71) * 0.5f);

    /// <summary>
    /// Whole-number division gives each tile of 5 by 5 columns one height, so the tops are flat.
    /// The jump from 0 to at least 14 at the noise limit makes the cliffs, and they start only
    /// behind z = 110.
    /// </summary>
    static float Mesa(int x, int z) => Noise.Smooth(x * 0.03f, z * 0.03f, 72) > 0.7f && z > 110 ? 14 + Noise.Cell(x / 5, z / 5, 73) * 3 : 0;

    /// <summary>
    /// Falls evenly from the full height at the centre to 0 near the radius. Noise stretches or
    /// shrinks the distance, which frays the coast. With a factor of 1, radius 26 and height 17, a
    /// column 13 away gets 8.5.
    /// </summary>
    static float Isle(int x, int z, int cx, int cz, float radius, float height) =>
        Math.Max(0, 1 - MathF.Sqrt((x - cx) * (x - cx) + (z - cz) * (z - cz)) / radius * (0.8f + Noise.Smooth(x * 0.1f, z * 0.1f, 74) * 0.4f)) * height;

    /// <summary>
    /// Sets the eye above the ground it finds, so it has to be called after the terrain is laid.
    /// The way is added to the eye to get the point looked at, so the view keeps its slant when the
    /// ground height changes.
    /// </summary>
    static Camera Stand(Grid grid, int x, int z, float up, Vector3 way)
    {
        var eye = new Vector3(x + 0.5f, grid.Ground(x, z) + up, z);
        return new Camera(eye, eye + way, 60);
    }
}
