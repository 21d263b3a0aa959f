/*
 * Checks in a real world what the sky shows and how it follows the clock, the biome, the settings
 * and the water around the camera. Most tests go through SetTime, which stops the clock at a given
 * fraction of the day and lets the scene catch up before anything is read. The results are read
 * from shared state such as RenderSettings and ShaderGlobals, and from the scene's own objects and
 * materials.
 */
namespace Tamberlyn.Game.Tests.Core.Weather;

public sealed class SkyTests : RealGameTest
{
    static SkyBoxEntity Sky => SceneObject.FindFirst<SkyBoxEntity>()!;

    [Fact]
    public void The_light_follows_the_sun_by_day_and_the_moon_by_night()
    {
        EnterWorld();
        // Each row holds the time, whether the light comes from the sun, and whether the sun is
        // above the horizon. 0.18 and 0.181 are less than two minutes of the day apart, yet the
        // moon lights the first and the sun, still below the horizon, the second.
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
        // 240 frames of 0.25 seconds are 60 seconds, or 0.05 of a day. The sleep of 0.1 seconds
        // would add 0.00008, more than the tolerance, so counting it twice would show.
        Assert.Equal(0.55f, clock.realtimeCurrent, 0.00003f);
        Pause(static () => { });
        // No frame ran this time, so the gain can come only from the sleep. The upper limit leaves
        // a slow machine 60 seconds.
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
        // ToArray takes the positions now; a lazy query would read them again later and compare
        // the stars with themselves. They are local, so they do not change when the whole sky
        // moves.
        var positions = controller._stars.Select(static star => star.Transform.LocalPosition).ToArray();
        Drive("wait 3");
        Assert.DoesNotContain(controller._stars, static star => star.IsBusy);

        SetTime(0);
        RunUntil(() => controller._stars.Where((star, i) => star.Transform.LocalPosition != positions[i]).Any());
        // Moves the sky while a star is away from its place, which it must still find again.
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
        // Created before the settings change, so the switch has to reach objects that already
        // exist.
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
            // The opacity is the product of two colours, and it must match the clock whichever of
            // them carries it.
            Assert.Equal(LightDayNight.Instance!.starsAlpha, stars.Color.A * stars.GetColor("_BaseColor").A, 0.001f);
        }
    }

    [Fact]
    public void Water_has_its_own_fog_which_ends_on_surfacing_and_with_the_world()
    {
        // With the fog setting off, the fog found below can come only from the water.
        SettingsManager.IsFogEnabled = false;
        EnterWorld();
        // Ends on water, so that the world is left while the camera is still submerged.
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

    static void SetTime(float time)
    {
        // The speed stays 0 for the rest of the test, so the time does not drift during the wait.
        LightDayNight.Instance!.SetTimeSpeed(0);
        LightDayNight.Instance.SetTime(time);
        Drive("wait 0.2");
    }
}
