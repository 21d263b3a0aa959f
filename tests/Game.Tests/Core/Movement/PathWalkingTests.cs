namespace Tamberlyn.Game.Tests.Core.Movement;

/// <summary>Villagers can follow the paths that the pathfinder returns in a generated world.</summary>
public class PathWalkingTests : GameTest
{
    static readonly CharacterPathFinding pathfinder = PathfinderProvider.Get<CharacterPathFinding>()!;

    [Fact]
    public void Found_paths_can_be_walked()
    {
        // There are only gentle hills here, as around villages.
        using var world = new GeneratedWorld(WorldBiome.MixedForest, seed: 6);
        GeneratedWorld.Generate(ChunkProvider.Chunks!.OfType<Chunk>().Where(static chunk =>
            chunk.position is { X: >= 64 and < 192, Y: >= 48 and < 112, Z: >= 64 and < 192 }), isNear: true);
        RunFrames(1, Time.PhysicsDelta);
        var random = new Random(4);
        var (found, walked) = (0, 0);
        while (found < 100)
        {
            var (from, to) = (FindGround(random), FindGround(random));
            var mover = new WalkMover();
            var body = new Body(mover) { Size = new(0.3f, 0.9f, 0.3f), Position = from - new Vector3(0, 0.5f, 0) };
            var path = pathfinder.FindPath(from, to, body).ToArray();
            if ((path[^1] - to) with { Y = 0 } != Vector3Int.Zero)
                continue;
            found++;
            walked += Walk(body, path) ? 1 : 0;
        }
        // A step up can push a villager off its path and against a tree. In the game it then requests a new path.
        Assert.InRange(walked, 90, 100);
    }

    static bool Walk(Body body, Vector3Int[] path)
    {
        foreach (var corner in path)
        {
            body.TargetPoint = corner;
            for (var step = 0; Vector2.Distance(new(body.Position.X, body.Position.Z), new(corner.X, corner.Z)) > 0.15f; step += 10)
            {
                if (step > 2500)
                    return false;
                body.Live(0.2f);
            }
        }
        return true;
    }

    static Vector3Int FindGround(Random random)
    {
        while (true)
        {
            var (x, z) = (random.Next(80, 176), random.Next(80, 176));
            int height = PerlinNoise.GetHeightMap(x, z);
            var cell = new Vector3Int(x, height + 1, z);
            if (height is > 50 and < 105 && height > PerlinNoise.WaterLevel && MovePhysics.IsBlocked(cell + Vector3Int.Down) && !MovePhysics.IsBlocked(cell) && !MovePhysics.IsBlocked(cell + Vector3Int.Up))
                return cell;
        }
    }
}
