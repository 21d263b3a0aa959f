/*
 * Runs a real world and reads the outcome from outside: enabled renderers named after the distant
 * objects, fog settings and the shader globals `_DrawDistance` and `_GroundDistance`. Each test
 * enters a world, moves the player or changes blocks through `Drive`, and lets frames pass with
 * `RunUntil` or `RunFrames`, because tiles, chunks and colours follow with a delay. The shader
 * globals and the active texture pack are shared by the whole process, so a test must not leave
 * them changed.
 */
namespace Tamberlyn.Game.Tests.Core.DistantLands;

public sealed class DistantLandTests : RealGameTest
{
    [Fact]
    public void Land_beyond_the_loaded_chunks_is_shown_but_not_under_water_or_in_a_world_without_land()
    {
        EnterWorld();
        RunUntil(static () => CountDistantTiles() > 0);
        Assert.True(RenderSettings.FogEnd > WorldConstants.RadiusDrawBlock);
        // Water goes into the very cell that holds the camera, so the eye itself is submerged and
        // not merely the player's feet.
        var eye = Vector3Int.CellOf(Camera.Main!.Transform.Position);
        Drive($"set-block {eye.X} {eye.Y} {eye.Z} water");
        RunUntil(static () => CountDistantTiles() == 0);
        LeaveWorld();
        Assert.Equal(0, ShaderGlobals.GetFloat("_DrawDistance"));
        EnterWorld(WorldOptions.Parse(FlatWorld) with { Type = WorldType.Empty });
        // Absence cannot be awaited, so the world gets time in which wrongly created tiles would
        // show up.
        Drive("wait 1");
        Assert.Equal(0, CountDistantTiles());
        Assert.True(RenderSettings.FogEnd <= WorldConstants.RadiusDrawBlock);

        static int CountDistantTiles() => SceneObject.FindAll<MeshRenderer>().Count(static renderer => renderer is { SceneObject.Name: nameof(DistantLand), Enabled: true });
    }

    [Fact]
    public void Distant_land_replaces_no_loaded_chunks_around_a_player_on_a_mountain_or_a_high_tower()
    {
        EnterWorld("seed=7 size=small biome=Taiga mode=Building");
        var columns = CellBox.OfSize(new(WorldConstants.WorldBlockSizeX, 1, WorldConstants.WorldBlockSizeZ));
        var (x, _, z) = columns.MaxBy(static cell => PerlinNoise.GetHeightMap(cell.X, cell.Z));
        int summit = PerlinNoise.GetHeightMap(x, z);
        Assert.True(summit > PerlinNoise.WaterLevel + WorldEntity.DrawDistance);
        RunUntil(static () => ShaderGlobals.GetFloat("_DrawDistance") > 0);
        Drive($"teleport {x} {summit + 1} {z}\nwait 0.1");
        Assert.InRange(ShaderGlobals.GetFloat("_DrawDistance"), WorldEntity.DrawDistance - 1, WorldEntity.DrawDistance);
        // The column reaches from the summit to 60 blocks above it and the player stands on top,
        // so the ground nearby lies far below and loaded chunks must give way much closer to the
        // eye.
        Drive($"fill {x} {summit} {z} {x} {summit + 60} {z} stone\nteleport {x} {summit + 61} {z}\nwait 0.1");
        Assert.InRange(ShaderGlobals.GetFloat("_DrawDistance"), 16, 24);
    }

    [Fact]
    public void Distant_land_fills_the_gaps_between_chunks_until_they_are_loaded()
    {
        EnterWorld("seed=7 size=small biome=Taiga mode=Building");
        Drive("console \"set_view_distance 8\"");
        RunUntil(static () => GetGroundDistance() > 100);
        Local.PerformTeleport(new(30, 110, 30));
        RunFrames(3);
        // Three frames are too few to load the chunks around the new place, so the ground distance
        // collapses while the draw distance stays long.
        Assert.InRange(GetGroundDistance(), 1, 60);
        Assert.True(ShaderGlobals.GetFloat("_DrawDistance") > 100);
        RunUntil(static () => GetGroundDistance() > 100);

        static float GetGroundDistance() => ShaderGlobals.GetFloat("_GroundDistance");
    }

    [Fact]
    public void A_building_is_shown_to_a_player_high_above_it()
    {
        EnterWorld(FlatWorld);
        Drive("fill ~ ~-1 ~ ~4 ~2 ~4 brickRed\nkey F\nteleport ~ ~70 ~");
        RunUntil(static () => SceneObject.FindAll<MeshRenderer>().Any(static renderer => renderer is { SceneObject.Name: nameof(DistantBuildings), Enabled: true }));
    }

    [Fact]
    public void Distant_land_takes_over_the_colours_of_a_texture_pack()
    {
        EnterWorld();
        RunUntil(static () => CountColor(default) > 0);
        // The most frequent vertex colour stands for grass, and its disappearance shows that the
        // pack's colours arrived.
        var grass = FindColors().GroupBy(static color => color).MaxBy(static group => group.Count())!.Key;
        try
        {
            BlockTextureManager.SetTexturePack("Frost");
            RunUntil(() => CountColor(grass) == 0);
        }
        finally
        {
            BlockTextureManager.ReapplyActiveTexturePack();
        }
        RunUntil(() => CountColor(grass) > 0);

        // `default` works as a wildcard that counts every vertex colour, which tells whether there
        // is any mesh yet.
        static int CountColor(Color color) => FindColors().Count(other => color == default || other == color);

        static IEnumerable<Color> FindColors() => SceneObject.FindAll<MeshRenderer>().Where(static renderer => renderer.SceneObject.Name == nameof(DistantLand))
            .SelectMany(static renderer => renderer.SceneObject.Get<MeshFilter>()?.SharedMesh?.Colors.ToArray() ?? []);
    }
}
