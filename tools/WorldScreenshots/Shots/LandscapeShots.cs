namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>What a player sees of each biome at default settings: the first view of a new world, and the way back to it from the highest hill nearby.</summary>
static class LandscapeShots
{
    const int MinHillDistance = 40;
    const int MaxHillDistance = 110;
    const float EyeHeight = 1.7f;
    const float MinCreatureDistance = 12;

    static readonly (string Name, float Hour)[] hours = [("1-morning", 7.2f), ("2-noon", 12), ("3-dusk", 18.4f), ("4-night", 0.5f)];

    public static IEnumerable<Shot> All => Enum.GetValues<WorldBiome>().Select(static biome => new Shot($"Landscapes/{biome}", Shot.In(biome), Take) { Width = 960, UsesEffects = false });

    static void Take(ScreenshotSession session)
    {
        PlayerEntity.Instance!.blockSelector!.SceneObject.SetActive(false);
        var camera = PlayerEntity.Instance.camera!.Transform;
        var start = camera.Position;
        TakeHours(session, "ground", start, start + camera.Forward with { Y = 0 });

        var hill = ViewpointFinder.FindBest(position => Vector2.Distance(new(position.X, position.Z), new(start.X, start.Z)) is >= MinHillDistance and <= MaxHillDistance ? position.Y : float.MinValue);
        var toStart = Vector3.Normalize((start - hill) with { Y = 0 });
        session.MoveTo(hill);
        var eye = ViewpointFinder.RiseAboveObstacles(hill + new Vector3(0, EyeHeight, 0), toStart);
        TakeHours(session, "hill", eye, eye + toStart with { Y = -0.15f });
    }

    static void TakeHours(ScreenshotSession session, string place, Vector3 eye, Vector3 target)
    {
        session.MoveTo(eye);
        foreach (var (name, hour) in hours)
        {
            // An animal right in front of the camera would hide the land.
            foreach (var creature in CreatureEntity.All.Where(creature => Vector3.Distance(creature.Transform.Position, eye) < MinCreatureDistance).ToArray())
                creature.DespawnLPC();
            session.Capture(eye, target, hour, $"-{place}-{name}");
        }
    }
}
