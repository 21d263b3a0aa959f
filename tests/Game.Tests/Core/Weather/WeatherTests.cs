/*
 * Checks the weather in a real world: rain, clouds, lightning, tornadoes, and what is left of them
 * after the world is closed. Each test enters a world, brings about the weather by a Drive command
 * or a direct call, and then waits for or reads its effect on blocks, creatures, sounds and scene
 * objects. Tests that strike or wear down blocks first wait until WeatherSystem simulates the
 * place. Several replace random ranges by a single value, so that the result can be worked out in
 * advance.
 */
namespace Tamberlyn.Game.Tests.Core.Weather;

public class WeatherTests : RealGameTest
{
    static WeatherSystem Weather => WeatherSystem.Instance!;

    public override void Dispose()
    {
        // The setting is static and one test switches it off, so it would otherwise stay off for
        // the tests that follow.
        SettingsManager.IsWeatherEnabled = true;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    [Fact]
    public void Rain_falls_only_under_the_open_sky_and_the_mountains_have_their_own_weather()
    {
        EnterWorld();
        var ground = PlayerCell.Y;
        // 576 columns are a square of 24 by 24 around the player.
        Drive("teleport 100 ~ 100\nweather rain\nweather snow mountain\nwait-for rain-columns = 576\nexpect weather = Rain");
        // The stone hangs over one column and takes it out of the rain.
        Drive("set-block ~3 ~12 ~ stone\nteleport ~1 ~ ~\nwait-for rain-columns = 575");
        // Near the edge only the columns inside the world count: 14 of the 24 rows remain, and 14
        // * 24 = 336.
        Drive("teleport 2 ~ 100\nwait-for rain-columns = 336");

        // The stone takes the player's former height and the water the cell above it, so rain
        // lands on the water, two cells up.
        Drive("set-block 100 ~ 100 stone\nset-block 100 ~1 100 water");
        Assert.Equal(ground + 2, PrecipitationGrid.FindLandingHeight(100, 100));
        // Where a village has cleared plants away, the map is too high.
        LightGeneration.heightMap![LightGeneration.GetColumnIndex(100, 100)] += 2;
        // The height map is now two cells too high, yet the landing height stays the same because
        // it follows the blocks.
        Assert.Equal(ground + 2, PrecipitationGrid.FindLandingHeight(100, 100));

        var rockLevel = WeatherSystem.MountainLevel;
        Assert.Equal("Rain", Weather.GetInfluencingWeather(new(0, rockLevel - 1, 0))!.Name);
        Drive($"set-block ~ {rockLevel} ~ stone\nteleport ~ {rockLevel + 1} ~\nwait-for weather = Snow\nexpect ambience = forest");
    }

    [Fact]
    public void The_cycle_keeps_running_while_the_master_has_effects_switched_off()
    {
        EnterWorld();
        Drive("weather rain\nwait-for ambience = rain");
        SettingsManager.IsWeatherEnabled = false;
        Drive("wait-for rain-columns = 0\nexpect ambience = forest");
        Assert.Empty(SceneObject.FindAll<PrecipitationGrid>());

        // Four frames of 0.25 seconds make one second, so this runs one second longer than the
        // delay of the biome's first weather.
        RunFrames((WeatherSystem.Biome.generalWeather[0].delay + 1) * 4, 0.25);
        Drive("expect weather != Rain");
    }

    [Fact]
    public void Clouds_blend_to_storm_clouds_and_back_even_when_the_change_is_interrupted()
    {
        EnterWorld();
        var cloud = SceneObject.FindFirst<CloudEntity>()!;
        Assert.Equal(new Vector3(cloud.data!.sizeX, cloud.data.sizeY, cloud.data.sizeZ), Bounds.FromPoints(cloud.meshData!.vertices.Items).Size);
        Drive("weather rain\nwait 5");
        Assert.Equal(1.5f, cloud.Transform.LocalScale.X, 0.05f);
        // The change back begins when the clouds have reached a scale of 1.5, and has to end at
        // exactly 1.
        Drive("weather none\nwait 10.5");
        Assert.Equal(Vector3.One, cloud.Transform.LocalScale);
    }

    [Fact]
    public void A_structure_mesh_has_all_faces_of_its_cubes_around_the_pivot()
    {
        EnterWorld();
        var stone = (ushort)DriveArguments.FindBlock("stone").id;
        // The pivot puts the two cubes at X = -1 and 0, and the cell with 255 stays empty.
        var structure = new StructureData { sizeX = 3, sizeY = 1, sizeZ = 1, pivotX = 1, dataV2 = [stone, stone, 255] };
        var mesh = new StructureMesh(new SceneObject().Add<MeshFilter>());
        StructureGeneration.CreateStructure(structure, mesh, default);
        // Two cubes have 12 faces with 4 corners each; the two faces where they touch are
        // included.
        Assert.Equal(12 * 4, mesh.vertices.Items.Length);
        // The cubes reach from -1.5 to 0.5, which gives a centre of -0.5 and a half width of 1.
        Assert.Equal(new Bounds(new(-0.5f, 0, 0), new(1, 0.5f, 0.5f)), Bounds.FromPoints(mesh.vertices.Items));
    }

    [Fact]
    public void Lightning_burns_and_hurts_within_its_radius_but_only_near_a_player()
    {
        EnterWorld();
        Drive("teleport 100 ~ 100\nset-block 104 ~ 100 plankOak\nset-block 106 ~ 100 stone");
        var y = PlayerCell.Y;
        RunUntil(() => WeatherSystem.IsSimulatedAt(new(105, y - 1, 100)));
        // The bolt strikes at Z = 100 with a radius of 2, so the first cow is 1 away and the
        // second 3.
        var (near, far) = (TestCreatures.Spawn("cow", new(105, y, 101)), TestCreatures.Spawn("cow", new(105, y, 103)));
        near.creatureStats.health = far.creatureStats.health = 50;
        // Equal minimum and maximum leave no chance in the number of phases and segments.
        var data = new LightningData
        {
            lightningPhasesMin = 1, lightningPhasesMax = 1, lightningPhaseDuration = 0.1f, lightningSegmentsMin = 9, lightningSegmentsMax = 9,
            lightningStrikeArea = 2, airFireChance = 1, lightningStrikeDamage = 30,
        };
        var clouds = CloudGeneration.Instance!;
        clouds.SpawnLightningLPC(105, 100, data);

        var bolt = Assert.Single(SceneObject.FindAll<LineRenderer>()).Points;
        Assert.Equal(new Vector3(105, y - 1, 100), bolt[^1]);
        // With nine segments, point 3 lies a third of the way along.
        Assert.True(Vector3.Distance(bolt[3], Vector3.Lerp(bolt[0], bolt[^1], 1 / 3f)) < 0.01f, "without jitter the bolt is straight");
        int GetBlock(int x, int z) => BlockProvider.Get(x, y, z);
        // The plank one cell away and the air exactly two cells away catch fire.
        Assert.All([GetBlock(104, 100), GetBlock(105, 102)], static id => Assert.Equal(BlockDataBase.FireID, id));
        // The first cell is within the radius but is stone; the second is air but about 2.24 cells
        // away.
        Assert.DoesNotContain(BlockDataBase.FireID, new[] { GetBlock(106, 100), GetBlock(106, 102) });
        Assert.Equal((20, 50), (near.creatureStats.health, far.creatureStats.health));

        // This place is 20 cells from the player, too far for the strike to set a fire.
        clouds.SpawnLightningLPC(100, 120, data);
        Assert.NotEqual(BlockDataBase.FireID, GetBlock(100, 120));
        Drive("wait 0.3");
        Assert.All(SceneObject.FindAll<LineRenderer>(), static line => Assert.Empty(line.Points));
    }

    [Theory]
    [InlineData("rain", true)]
    [InlineData("none", false)]
    public void Lightning_burns_a_wooden_house_down_only_in_dry_weather_whatever_hangs_high_above(string weather, bool survives)
    {
        EnterWorld();
        Drive($"teleport 100 ~ 90\nweather {weather}\nfill 100 ~ 100 104 ~3 104 plankOak\nfill 101 ~ 101 103 ~2 103 air");
        var y = PlayerCell.Y;
        RunUntil(() => WeatherSystem.IsSimulatedAt(new(102, y, 102)));
        var data = new LightningData { lightningSegmentsMin = 1, lightningSegmentsMax = 1, lightningStrikeArea = 2, airFireChance = 1 };
        var planks = CountPlanks();
        // One strike lands beside the house and one on it, so fire starts outside the wall in
        // either weather.
        foreach (var x in (ReadOnlySpan<int>)[98, 102])
            CloudGeneration.Instance!.SpawnLightningLPC(x, 102, data);
        Assert.Equal(BlockDataBase.FireID, BlockProvider.Get(99, y, 102));
        // The slab hangs over the house and everything near it. It must not keep the rain from
        // saving the house, nor the fire from burning it down.
        Drive("fill 90 ~25 90 114 ~25 114 stone\nwait 45");
        Assert.Equal(survives ? planks : 0, CountPlanks());

        int CountPlanks() => CellBox.Around(new(100, y, 100), new(104, y + 3, 104)).Count(static cell => BlockProvider.Get(cell) == BlockDataBase.Instance.plankOak.id);
    }

    [Fact]
    public void A_tornado_wears_down_the_blocks_in_its_funnel_and_throws_creatures()
    {
        EnterWorld();
        Drive("teleport 100 ~ 100\nset-block 106 ~2 100 stone\nset-block 107 ~ 100 stone");
        var y = PlayerCell.Y;
        RunUntil(() => WeatherSystem.IsSimulatedAt(new(104, y, 100)));
        var creature = TestCreatures.SpawnStill("pig", new(104, y, 102));
        // Two hits take 0.8 of the durability and the third breaks the block. With one hit a
        // second it still stands after 1.5 seconds and is gone after 2.5.
        var damage = DriveArguments.FindBlock("stone").durability / 2.5f;
        WeatherSystem.SpawnTornado(new TornadoData { size = new(2.5f), damage = new(damage), damageCooldown = 1, throwStrenght = 9, redirectionInterval = new(60) }, new Vector2(104, 100));

        Drive("wait 0.5");
        Assert.True(creature.Position.Y > y + 1 && creature.Position.Z < 101.5f, $"it is lifted towards the funnel, but is at {creature.Position}");
        // The stone at X = 106 is two cells from the centre, the one at 107 three cells, and that
        // one is left alone.
        Drive("wait 1\nexpect block 106 ~2 100 = stone\nwait 1\nexpect block 106 ~2 100 = air\nexpect block 107 ~ 100 = stone");
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void A_tornado_climbs_low_steps_and_turns_away_from_cliffs_and_the_edge_of_the_world(int stepHeight, bool climbs)
    {
        EnterWorld();
        // Raises only the row in which the tornado moves, from the edge of the world to X = 9.
        for (var x = 0; x < 10; x++)
            PerlinNoise.OverrideHeightMap(x, 100, (byte)(PerlinNoise.GetHeightMap(x, 100) + stepHeight));
        WeatherSystem.AddTornado(new TornadoState(0, new(14, 100), -Vector2.UnitX, Speed: 5, MaxStepUp: 2, Size: 1, CanClimbMountains: true), null);
        var tornado = WeatherSystem.TornadosById[0];

        RunUntil(() => tornado.State.Direction != -Vector2.UnitX);
        // A step of 2 equals MaxStepUp, so the tornado goes on to the edge and turns at 0.5. A
        // step of 3 turns it at 10.5, in front of the raised cells.
        Assert.Equal(climbs ? 0.5f : 10.5f, tornado.State.Position.X, 0.2f);
        // The tolerance allows for rounding when the new direction runs along the obstacle.
        Assert.True(tornado.State.Direction.X >= -1e-5f);
    }

    /// <summary>
    /// NaN has rows of its own because each ordered comparison with it is false, so a test such as
    /// size &gt; limit would let it pass.
    /// </summary>
    [Theory]
    [InlineData(50, 1000)]
    [InlineData(50, float.NaN)]
    [InlineData(-9, 3)]
    [InlineData(float.NaN, 3)]
    public void A_tornado_that_is_huge_or_outside_the_world_is_refused(float x, float size)
    {
        EnterWorld();
        WeatherSystem.AddTornado(new TornadoState(0, new(x, 50), Vector2.UnitX, 1, 1, size, true), null);
        Assert.Empty(WeatherSystem.TornadosById);
    }

    [Fact]
    public void No_effect_or_sound_survives_into_the_next_world()
    {
        const string Steppe = "seed=1 size=small biome=Steppe type=Flat bare=true";
        EnterWorld(Steppe);
        // Waits for sound, tornado and lightning, so that each of them is really there when the
        // world is left.
        Drive("set-block ~2 ~ ~ bonfire\nweather supercell\nwait-for ambience = storm\nexpect tornadoes > 0\nwait-for last-strike != none\nwait 1");
        LeaveWorld();
        Assert.Equal(["home_fire"], SceneObject.FindAll<AudioSource>().Where(static source => source.IsPlaying).Select(static source => source.Clip!.Name));

        EnterWorld(Steppe + " name=Second");
        Drive("expect weather = none\nexpect overcast = 0\nexpect tornadoes = 0\nexpect ambience = forest");
        // The volume must be back at the setting, not at some value that a fade had reached.
        Assert.Equal(SettingsManager.AmbientVolume, AudioManager.Instance.audioSourceAmbient.Volume);
        // Shows that the sounds were not only silenced but can start again in the new world.
        Drive("set-block ~2 ~ ~ bonfire\nweather rain\nwait-for ambience = rain");
    }
}
