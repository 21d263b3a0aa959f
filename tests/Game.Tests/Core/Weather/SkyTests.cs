namespace Tamberlyn.Game.Tests.Core.Weather;

public sealed class SkyTests : RealGameTest
{
    static SkyBoxEntity Sky => SceneObject.FindFirst<SkyBoxEntity>()!;

    [Fact]
    public void The_light_follows_the_sun_by_day_and_the_moon_by_night()
    {
        EnterWorld();
        foreach (var (time, isSun, isSunUp) in ((float, bool, bool)[])[(0.5f, true, true), (0.18f, false, false), (0.25f, true, true), (0.181f, true, false), (0.82f, false, false), (0, false, false)])
        {
            SetTime(time);
            Assert.True(Vector3.Distance(isSun ? Sky.SunDirection : Sky.moon!.Transform.Children[0].Forward, RenderSettings.SunDirection) < 0.01f, $"at {time}");
            Assert.Equal(isSunUp, Sky.SunDirection.Y > 0);
        }
    }

    [Fact]
    public void The_clock_catches_up_on_time_spent_suspended_but_not_on_time_spent_minimized()
    {
        EnterWorld();
        var clock = LightDayNight.Instance!;
        clock.realtimeCurrent = 0.5f;
        // A minimized game goes on. A day lasts 1200 seconds.
        Pause(static () => RunFrames(240, 0.25));
        Assert.Equal(0.55f, clock.realtimeCurrent, 0.00003f);
        Pause(static () => { });
        Assert.InRange(clock.realtimeCurrent, 0.55005f, 0.6f);

        void Pause(Action run)
        {
            clock.OnPause(true);
            run();
            Thread.Sleep(100);
            clock.OnPause(false);
        }
    }

    [Fact]
    public void The_underworld_has_a_moon_but_no_sun_or_stars()
    {
        EnterWorld(FlatWorld + " biome=Hell");
        Assert.Equal((true, false, false), (Sky.moon!.ActiveInHierarchy, Sky.sun!.ActiveInHierarchy, Sky.stars!.ActiveInHierarchy));
    }

    [Fact]
    public void Stars_fall_only_at_night_and_return_to_their_place_in_a_sky_that_has_moved()
    {
        EnterWorld();
        var controller = VisualSystem.Instance.starsController!;
        controller._flickerFallBalance = 0;
        var positions = controller._stars.Select(static star => star.Transform.LocalPosition).ToArray();
        Drive("wait 3");
        Assert.DoesNotContain(controller._stars, static star => star.IsBusy);

        SetTime(0);
        RunUntil(() => controller._stars.Where((star, i) => star.Transform.LocalPosition != positions[i]).Any());
        Drive("teleport ~5 ~ ~");
        SetTime(0.5f);
        RunUntil(() => !controller._stars.Any(static star => star.IsBusy));
        Assert.Equal(positions, controller._stars.Select(static star => star.Transform.LocalPosition));
    }

    [Fact]
    public void Saving_the_settings_switches_the_effects_and_the_materials_that_glow()
    {
        EnterWorld();
        SetTime(0.8f);
        var flames = ParticleDataBase.Instance!.torch!.Create().Get<MeshRenderer>()!;
        foreach (var isOn in (bool[])[true, false])
        {
            SettingsManager.IsPostProcessEnabled = isOn;
            SettingsManager.Save();
            Drive("wait 0.1");
            var visuals = VisualSystem.Instance;
            Assert.Equal((isOn, isOn, isOn), (RenderSettings.Bloom, RenderSettings.DepthOfField, RenderSettings.AmbientOcclusion));
            Assert.True(Camera.Main!.PostProcessing);
            Assert.Same(isOn ? visuals.ppSunMaterial : visuals.normalSunMaterial, visuals.sunMR!.SharedMaterial);
            Assert.Equal(isOn, flames.SharedMaterials.Any(static material => material!.GetFloat("_Intensity") > 1));
            var stars = visuals.starsMR!.SharedMaterial!;
            Assert.Equal(LightDayNight.Instance!.starsAlpha, stars.Color.A * stars.GetColor("_BaseColor").A, 0.001f);
        }
    }

    [Fact]
    public void Water_has_its_own_fog_which_ends_on_surfacing_and_with_the_world()
    {
        SettingsManager.IsFogEnabled = false;
        EnterWorld();
        foreach (var (block, isUnderwater) in ((string, bool)[])[("water", true), ("air", false), ("water", true)])
        {
            var eye = Vector3Int.CellOf(Camera.Main!.Transform.Position);
            Drive($"set-block {eye.X} {eye.Y} {eye.Z} {block}");
            RunUntil(() => ShaderGlobals.HasKeyword("UNDERWATER") == isUnderwater);
            Assert.Equal(isUnderwater, RenderSettings.Fog && RenderSettings.FogStart < 0);
        }
        LeaveWorld();
        Assert.False(ShaderGlobals.HasKeyword("UNDERWATER"));
        Assert.True(RenderSettings.FogStart > 0);
    }

    [Fact]
    public void Land_beyond_the_loaded_chunks_is_shown_but_not_under_water_or_in_a_world_without_land()
    {
        EnterWorld();
        RunUntil(static () => CountDistantTiles() > 0);
        Assert.True(RenderSettings.FogEnd > WorldConstants.RadiusDrawBlock);
        var eye = Vector3Int.CellOf(Camera.Main!.Transform.Position);
        Drive($"set-block {eye.X} {eye.Y} {eye.Z} water");
        RunUntil(static () => CountDistantTiles() == 0);
        LeaveWorld();
        Assert.Equal(0, ShaderGlobals.GetFloat("_DrawDistance"));
        EnterWorld(WorldOptions.Parse(FlatWorld) with { Type = WorldType.Empty });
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
        Drive($"fill {x} {summit} {z} {x} {summit + 60} {z} stone\nteleport {x} {summit + 61} {z}\nwait 0.1");
        Assert.InRange(ShaderGlobals.GetFloat("_DrawDistance"), 16, 24);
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

        static int CountColor(Color color) => FindColors().Count(other => color == default || other == color);

        static IEnumerable<Color> FindColors() => SceneObject.FindAll<MeshRenderer>().Where(static renderer => renderer.SceneObject.Name == nameof(DistantLand))
            .SelectMany(static renderer => renderer.SceneObject.Get<MeshFilter>()?.SharedMesh?.Colors.ToArray() ?? []);
    }

    static void SetTime(float time)
    {
        LightDayNight.Instance!.SetTimeSpeed(0);
        LightDayNight.Instance.SetTime(time);
        Drive("wait 0.2");
    }
}
