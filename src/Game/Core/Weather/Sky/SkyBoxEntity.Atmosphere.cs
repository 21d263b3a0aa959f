namespace Tamberlyn.Game;

/// <summary>Writes the sky, light and fog of each frame to <see cref="RenderSettings"/>: the time of day first, then what overrides it.</summary>
public sealed partial class SkyBoxEntity
{
    const string UnderwaterKeyword = "UNDERWATER";
    const string SkyVisibilityProperty = "_SkyVisibility";

    /// <summary>Shadows fade out over this fraction of the day on both sides of the light's jump between sun and moon.</summary>
    const float ShadowFadeTime = 0.03f;

    /// <summary>The sky offset at night, when the glow surrounds the moon.</summary>
    const float NightOffset = 0.5f;

    /// <summary>The fog turns dark when the camera has no sunlight and is this many blocks below the terrain surface.</summary>
    const int MinCaveDepth = 12;
    const float CaveFadeSeconds = 1.5f;

    const float MoonGlint = 0.3f;

    const float WaterFogEnd = 52;
    const float LavaFogEnd = 3;

    static readonly Color flashColor = new(0.75f, 0.8f, 1);
    static readonly Color overcastTint = new(0.92f, 0.98f, 1.08f);
    static readonly Color caveFog = new(0.012f, 0.015f, 0.028f);
    static readonly Color waterZenith = new(0.1f, 0.5f, 0.68f);
    static readonly Color waterHorizon = new(0.04f, 0.33f, 0.5f);
    static readonly Color waterLight = new(0.66f, 0.94f, 1.08f);
    static readonly Color lavaFog = new(0.85f, 0.3f, 0.05f);

    /// <summary>0 in the open, 1 deep underground.</summary>
    float caveBlend;

    /// <summary>How much of the sun, moon and stars is visible, 0 to 1.</summary>
    float skyVisibility;

    [ModuleInitializer]
    internal static void ResetAtmosphereOnWorldEnd() => WorldLifetime.Ended += static () =>
    {
        RenderSettings.ResetEnvironment();
        ShaderGlobals.SetKeyword(UnderwaterKeyword, false);
    };

    void ApplyAtmosphere()
    {
        ApplyTimeOfDay();
        ApplyBiomeGlow();
        ApplyWeather();
        WorldFog.ApplyFog();
        if (Camera.Main.OrNull() is { } camera && WorldEntity.IsGameReady)
        {
            var cell = Vector3Int.CellOf(camera.Transform.Position);
            ApplyCave(cell);
            var block = BlockProvider.GetIgnorePerlin(cell);
            ApplyLiquid(block);
            DistantLand.IsInSight = caveBlend < 1 && BlockDataBase.Get(block) is not { type: BlockType.Liquid };
        }
        // Glints on the water fade with the disc that causes them, and the moon's are weaker than the sun's.
        RenderSettings.GlowColor = RenderSettings.GlowColor.WithAlpha(skyVisibility * float.Lerp(MoonGlint, 1, LightDayNight.sunLightValue));
        ShaderGlobals.SetFloat(SkyVisibilityProperty, skyVisibility);
    }

    void ApplyTimeOfDay()
    {
        if (directionalLight is not null)
            RenderSettings.SunDirection = -directionalLight.Forward;
        RenderSettings.SunColor = lightGradient.Evaluate(_realtime);
        RenderSettings.AmbientColor = data.Ambient.Evaluate(_realtime);
        RenderSettings.SkyColor = data.Zenith.Evaluate(_offset);
        RenderSettings.HorizonColor = data.Horizon.Evaluate(_offset);
        RenderSettings.GlowColor = data.Glow.Evaluate(_realtime);
        RenderSettings.GlowDirection = _offset == NightOffset ? _moonQuadTransform?.Forward ?? Vector3.UnitY : SunDirection;
        RenderSettings.ShadowStrength = Math.Min(Math.Min(MathF.Abs(_realtime - Dawn), MathF.Abs(_realtime - Dusk)) / ShadowFadeTime, 1);
        skyVisibility = 1;
    }

    static void ApplyBiomeGlow()
    {
        if (WorldEntity.Instance.OrNull()?.biome?.glow is not { } glow)
            return;
        var midnight = glow.midnight ?? glow;
        var darkness = (1 + MathF.Cos((LightDayNight.Instance?.ElapsedTime ?? 0) * MathF.Tau)) / 2;
        BlendSky(Color.Lerp(glow.sky, midnight.sky, darkness), Color.Lerp(glow.horizon, midnight.horizon, darkness), 1);
        RenderSettings.SunColor = Color.Lerp(glow.light * glow.strength, midnight.light * midnight.strength, darkness);
        RenderSettings.AmbientColor = Color.Lerp(glow.shade * glow.strength, midnight.shade * midnight.strength, darkness);
    }

    void ApplyWeather()
    {
        var overcast = WeatherSystem.Overcast;
        var grey = ToGrey(RenderSettings.HorizonColor) * overcastTint * WeatherSystem.OvercastTint * (0.4f + 0.45f * LightDayNight.sunLightValue);
        BlendSky(grey * 0.68f, grey, overcast);
        RenderSettings.SunColor = Color.Lerp(RenderSettings.SunColor, ToGrey(RenderSettings.AmbientColor) * overcastTint * 1.25f, overcast);
        RenderSettings.ShadowStrength *= 1 - overcast;
        skyVisibility = Math.Max(1 - overcast * 1.25f, 0);

        var flash = CloudGeneration.Flash;
        BlendSky(flashColor, flashColor, flash * 0.6f);
        RenderSettings.AmbientColor *= 1 + flash;
    }

    void ApplyCave(Vector3Int cell)
    {
        var isInCave = !BlockUtil.IsOutsideWorld(cell) && cell.Y < PerlinNoise.GetHeightMap(cell.X, cell.Z) - MinCaveDepth
            && LightProvider.GetLightNoWarn(cell.X, cell.Y, cell.Z).Sun == 0;
        caveBlend = Math.Clamp(caveBlend + (isInCave ? Time.Delta : -Time.Delta) / CaveFadeSeconds, 0, 1);
        BlendSky(caveFog, caveFog, caveBlend);
        RenderSettings.FogEnd = float.Lerp(RenderSettings.FogEnd, WorldEntity.DrawDistance, caveBlend);
        skyVisibility *= 1 - caveBlend;
    }

    void ApplyLiquid(int blockId)
    {
        var isInWater = blockId == BlockDataBase.WaterID || BlockDataBase.Get(blockId) is { shape: BlockShape.SeaPlant };
        ShaderGlobals.SetKeyword(UnderwaterKeyword, isInWater);
        if (isInWater)
        {
            var brightness = LightDayNight.sunLightValue * (1 - 0.85f * caveBlend);
            BlendSky(waterZenith * brightness, waterHorizon * brightness, 1);
            RenderSettings.SunColor *= waterLight;
            RenderSettings.AmbientColor *= waterLight;
            SetLiquidFog(WaterFogEnd);
        }
        else if (blockId == BlockDataBase.LavaID)
        {
            BlendSky(lavaFog, lavaFog, 1);
            SetLiquidFog(LavaFogEnd);
        }
    }

    /// <summary>Applies even when fog is switched off in the settings. It starts behind the camera, so that near things are tinted too.</summary>
    void SetLiquidFog(float end)
    {
        (RenderSettings.Fog, RenderSettings.FogStart, RenderSettings.FogEnd) = (true, end * -0.1f, end);
        skyVisibility = 0;
    }

    static void BlendSky(Color zenith, Color horizon, float amount)
    {
        RenderSettings.SkyColor = Color.Lerp(RenderSettings.SkyColor, zenith, amount);
        RenderSettings.HorizonColor = Color.Lerp(RenderSettings.HorizonColor, horizon, amount);
        RenderSettings.GlowColor *= 1 - amount;
    }

    static Color ToGrey(Color color) => Color.White * (0.3f * color.R + 0.55f * color.G + 0.15f * color.B);
}
