namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>What a player sees of each biome at default settings: the first view of a new world, and the best one from the high ground nearby.</summary>
static class LandscapeShots
{
    const int MinHillDistance = 40;
    const int MaxHillDistance = 110;
    const float EyeHeight = 2.7f;
    const float MinCreatureDistance = 12;

    static readonly (string Name, float Hour)[] hours = [("1-morning", 7.2f), ("2-noon", 12), ("3-dusk", 18.4f), ("4-night", 0.5f)];

    public static IEnumerable<Shot> All => Enum.GetValues<WorldBiome>().Select(static biome => new Shot($"Landscapes/{biome}", Shot.In(biome), Take) { Width = 960, UsesEffects = false });

    static void Take(ScreenshotSession session)
    {
        PlayerEntity.Instance!.blockSelector!.SceneObject.SetActive(false);
        var camera = PlayerEntity.Instance.camera!.Transform;
        var start = camera.Position;
        TakeHours(session, "ground", start, start + camera.Forward with { Y = 0 });

        var (hill, ahead) = FindHill(start);
        session.MoveTo(hill);
        var eye = ViewpointFinder.RiseAboveObstacles(hill + new Vector3(0, EyeHeight, 0), ahead);
        TakeHours(session, "hill", eye, eye + ahead with { Y = -0.15f });
    }

    /// <summary>The best view from the high ground near the start, rated like that of a new player. A village in the distance adds to it.</summary>
    static (Vector3 Position, Vector3 Direction) FindHill(Vector3 start)
    {
        const int HillCount = 80;
        var hills = from x in ViewpointFinder.Steps(-MaxHillDistance, MaxHillDistance, 4)
                    from z in ViewpointFinder.Steps(-MaxHillDistance, MaxHillDistance, 4)
                    where new Vector2(x, z).Length() is >= MinHillDistance and <= MaxHillDistance && !BlockUtil.IsOutsideWorld((int)start.X + x, (int)start.Z + z)
                    select ViewpointFinder.Ground(start.X + x, start.Z + z);
        var views = from hill in hills.OrderByDescending(static hill => hill.Y).Take(HillCount)
                    let surroundings = new SpawnSurroundings(Vector3Int.CellOf(hill))
                    from step in Enumerable.Range(0, 16)
                    let yaw = step * 22.5f
                    let ahead = SpawnView.ToDirection(yaw)
                    let score = 2 * hill.Y + surroundings.Score(ahead) + SpawnView.ScoreLandscape(Vector3Int.CellOf(hill), yaw) + (IsVillageAhead(hill, ahead) ? 60 : 0)
                    select (hill, ahead, score);
        var best = views.MaxBy(static view => view.score);
        return (best.hill, new Vector3(best.ahead.X, 0, best.ahead.Y));
    }

    static bool IsVillageAhead(Vector3 hill, Vector2 ahead) =>
        ViewpointFinder.Steps(40, 70, 10).Any(distance => (hill + new Vector3(ahead.X, 0, ahead.Y) * distance) is var place
            && SpawnPointFinder.IsNearHouse(Vector3Int.CellOf(ViewpointFinder.Ground(place.X, place.Z)), 6));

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
