/*
 * Saves eight images for each biome: four hours from the ground and four from high ground. The
 * views are fixed coordinates, so they fit only the world that Shot.In generates with its default
 * seed and size; another seed would put other land there. Take pairs views with hours by index,
 * and Capture turns a view into an eye and a target, moves there and clears creatures away.
 */
namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>Each biome at four hours and default settings, from viewpoints that were chosen on the ground and on high ground.</summary>
static class LandscapeShots
{
    /// <summary>A player's eyes, and the same above the bushes on a hill, in blocks over the ground block.</summary>
    const float EyeHeight = 2.12f, HillEyeHeight = 6;

    /// <summary>
    /// In blocks from the camera, in all directions, so creatures behind it are affected too.
    /// </summary>
    const float MinCreatureDistance = 20;

    /// <summary>
    /// The names end up in the file names, and their numbers keep the images of a place in order of
    /// time.
    /// </summary>
    static readonly (string Name, float Hour)[] hours = [("1-morning", 7.2f), ("2-noon", 12), ("3-dusk", 18.4f), ("4-night", 0.5f)];

    /// <summary>One view for each of the <see cref="hours"/>.</summary>
    static readonly Dictionary<WorldBiome, (View[] Ground, View[] Hill)> views = new()
    {
        [WorldBiome.MixedForest] = (
            [new(266, 331, 45), new(266, 331, 45), new(265, 300, 50), new(265, 300, 60)],
            [new(395, 245, -45), new(395, 245, -45), new(395, 245, -15), new(360, 385, 200)]),
        [WorldBiome.Steppe] = (
            [new(130, 310, 65), new(130, 310, 65), new(300, 395, -5), new(180, 150, -120)],
            [new(75, 46, 32), new(75, 46, 32), new(95, 38, 18), new(65, 95, 70)]),
        [WorldBiome.Taiga] = (
            [new(200, 150, -75), new(200, 150, -75), new(440, 150, -10), new(205, 165, -90)],
            [new(98, 185, 115), new(98, 185, 115), new(445, 140, -10), new(98, 185, 115)]),
        [WorldBiome.ForestTundra] = (
            [new(222, 50, 5), new(222, 50, 5), new(198, 318, 15), new(288, 234, -85)],
            [new(262, 92, 22), new(262, 92, 22), new(262, 92, 22), new(290, 232, -80)]),
        [WorldBiome.Tundra] = (
            [new(220, 353, -22), new(220, 353, -22), new(175, 390, 5), new(345, 235, -80)],
            [new(295, 288, 170), new(295, 288, 170), new(158, 295, 22), new(295, 288, 170)]),
        [WorldBiome.Desert] = (
            [new(153, 301, 22), new(153, 301, 22), new(153, 301, 15), new(240, 78, 10)],
            [new(130, 420, 110), new(130, 420, 110), new(247, 263, 0), new(250, 192, 180, -15)]),
        [WorldBiome.Savannah] = (
            [new(242, 130, -75), new(242, 130, -90), new(180, 425, -12), new(118, 468, -85)],
            [new(300, 294, 190), new(185, 165, 120), new(95, 404, -5), new(100, 398, -10)]),
        [WorldBiome.Jungle] = (
            [new(207, 307, 52), new(207, 307, 52), new(198, 300, 45), new(150, 300, -120)],
            [new(245, 222, 175), new(245, 222, 175), new(264, 274, 5), new(245, 222, 175)]),
        [WorldBiome.SubtropicalForest] = (
            [new(300, 215, -95), new(300, 215, -95), new(205, 308, 0), new(215, 195, 90)],
            [new(200, 215, 95), new(200, 215, 95), new(171, 246, 22), new(200, 215, 90)]),
        [WorldBiome.TropicalForest] = (
            [new(441, 233, -67), new(441, 233, -67), new(441, 233, 10), new(444, 238, 45)],
            [new(383, 147, 22), new(383, 147, 22), new(383, 147, 22), new(125, 215, 100)]),
        [WorldBiome.Ocean] = (
            [new(92, 192, 155), new(92, 192, 155), new(249, 272, 5), new(100, 196, 10)],
            [new(136, 120, 0), new(136, 120, 0), new(136, 120, 0), new(136, 120, 0)]),
        [WorldBiome.Hell] = (
            [new(188, 308, 45), new(188, 308, 45), new(188, 308, 45), new(188, 308, 45)],
            [new(332, 326, 62), new(332, 326, 62), new(332, 326, 62), new(332, 326, 62)]),
    };

    /// <summary>
    /// The name is only the start of the file names: Take adds the viewpoint and the hour, as in
    /// "Landscapes/Desert-ground-1-morning.jpg".
    /// </summary>
    public static IEnumerable<Shot> All => views.Select(static biome => new Shot($"Landscapes/{biome.Key}", Shot.In(biome.Key), session => Take(session, biome.Value.Ground, biome.Value.Hill)) { Width = 960, UsesEffects = false });

    static void Take(ScreenshotSession session, View[] ground, View[] hill)
    {
        LocalPlayer.Instance!.Actions.blockSelector!.SceneObject.SetActive(false);
        // Index i selects both the view and the hour, so each array needs at least as many views
        // as there are hours; a shorter one throws.
        for (var i = 0; i < hours.Length; i++)
            Capture(session, ground[i], EyeHeight, pitch: 0, hours[i].Hour, $"-ground-{hours[i].Name}");
        // From high ground the camera looks 10 degrees down onto the land, unless the view has a
        // pitch of its own.
        for (var i = 0; i < hours.Length; i++)
            Capture(session, hill[i], HillEyeHeight, pitch: -10, hours[i].Hour, $"-hill-{hours[i].Name}");
    }

    static void Capture(ScreenshotSession session, View view, float eyeHeight, int pitch, float hour, string suffix)
    {
        // Views store no height; it comes from the surface at that column, and the eye height is
        // added on top.
        var eye = ViewpointFinder.Surface(view.X, view.Z) + new Vector3(0, eyeHeight, 0);
        var ahead = SpawnView.ToDirection(view.Yaw);
        // Moves explicitly, even if the last view was the same, so that the chunks are loaded
        // before creatures are looked for. Capture then finds the camera at this eye and does not
        // move again.
        session.MoveTo(eye);
        // An animal or villager right in front of the camera would hide the land.
        foreach (var creature in CreatureEntity.All.Where(IsNear).ToArray())
            creature.DespawnLPC();
        // Villagers are only made invisible, not despawned like the animals above.
        foreach (var villager in CharacterEntity.All.Where(IsNear))
            villager.characterGO.SetActive(false);
        // The direction is two-dimensional, so its Y is the Z of the world. The tangent turns the
        // pitch into a rise for each block ahead: -10 degrees gives about -0.18, and the -15 of
        // the last desert view about -0.27.
        session.Capture(eye, eye + new Vector3(ahead.X, MathF.Tan((view.Pitch ?? pitch) * Angles.ToRadians), ahead.Y), hour, suffix);

        // Measured from the eye and not from the ground below it.
        bool IsNear(AgentEntity agent) => Vector3.Distance(agent.Transform.Position, eye) < MinCreatureDistance;
    }

    /// <summary>Where the camera stands, and the direction in degrees.</summary>
    readonly record struct View(int X, int Z, int Yaw, int? Pitch = null);
}
