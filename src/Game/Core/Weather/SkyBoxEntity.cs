namespace Tamberlyn.Game;

/// <summary>Moves the sun and sets the sky, light and fog colours from the time of day.</summary>
public sealed partial class SkyBoxEntity : Component
{
    /// <summary>Between these fractions of the day the sun is the light source; otherwise the moon is.</summary>
    const float Dawn = 0.23f;
    const float Dusk = 0.77f;

    static readonly Color nightSun = new(0.62f, 0.74f, 1);
    static readonly Color daySun = new(1, 0.98f, 0.93f);
    static readonly Color nightAmbient = new(0.4f, 0.5f, 0.8f);
    static readonly Color dayAmbient = new(0.66f, 0.74f, 0.88f);
    static readonly Color nightSky = new(0.02f, 0.035f, 0.09f);
    static readonly Color daySky = new(0.27f, 0.52f, 0.86f);
    static readonly Color nightHorizon = new(0.05f, 0.08f, 0.16f);
    static readonly Color dayHorizon = new(0.72f, 0.84f, 0.94f);

    // From midnight to midnight.
    static readonly Gradient sunColor = new((0.22f, nightSun), (0.27f, new(1, 0.74f, 0.52f)), (0.35f, daySun), (0.7f, daySun), (0.78f, new(1, 0.68f, 0.44f)), (0.86f, nightSun));
    static readonly Gradient ambient = new((0.22f, nightAmbient), (0.27f, new(0.56f, 0.58f, 0.78f)), (0.35f, dayAmbient), (0.7f, dayAmbient), (0.78f, new(0.56f, 0.56f, 0.78f)), (0.86f, nightAmbient));
    static readonly Gradient sky = new((0.2f, nightSky), (0.27f, new(0.27f, 0.38f, 0.64f)), (0.35f, daySky), (0.7f, daySky), (0.78f, new(0.25f, 0.3f, 0.56f)), (0.88f, nightSky));
    static readonly Gradient horizon = new((0.2f, nightHorizon), (0.27f, new(0.88f, 0.66f, 0.52f)), (0.35f, dayHorizon), (0.7f, dayHorizon), (0.78f, new(0.86f, 0.58f, 0.44f)), (0.88f, nightHorizon));

    static readonly Color water = new(0.07f, 0.27f, 0.45f);
    static readonly Color lava = new(0.85f, 0.3f, 0.05f);

    /// <summary>Light tint while the camera is in a liquid.</summary>
    static readonly Color liquidTint = new(0.6f, 0.85f, 1);

    /// <summary>Block id of the liquid that the camera is in, or 0.</summary>
    int cameraLiquidId;

    protected override void OnFrame()
    {
        ApplyTimeOfDay();
        ApplyBiomeGlow();
        ApplyLiquidFog();
    }

    /// <summary>Applies fog and tint while the camera is in a liquid: short visibility in water, almost none in lava.</summary>
    void ApplyLiquidFog()
    {
        if (Camera.Main.OrNull() is not { } camera || ChunkProvider.Chunks is null)
            return;
        var cell = Vector3Int.CellOf(camera.Transform.Position);
        int liquidId = BlockProvider.GetIgnorePerlin(cell) is var id && id is BlockDataBase.WaterID or BlockDataBase.LavaID ? id : 0;
        if (liquidId != cameraLiquidId)
        {
            cameraLiquidId = liquidId;
            if (liquidId == 0)
                WorldEntity.UpdateFogDistance();
            else
                ShaderGlobals.SetFloat("_Fog", liquidId == BlockDataBase.WaterID ? 30 : 3);
        }
        if (liquidId == 0)
            return;
        RenderSettings.SkyColor = RenderSettings.HorizonColor = liquidId == BlockDataBase.WaterID ? water * LightDayNight.sunLightValue : lava;
        RenderSettings.SunColor *= liquidTint;
        RenderSettings.AmbientColor *= liquidTint;
    }

    static void ApplyTimeOfDay()
    {
        if (LightDayNight.Instance.OrNull() is not { } clock)
            return;
        var time = clock.realtimeCurrent;
        var angle = (time - 0.25f) * MathF.Tau;
        var sun = Vector3.Normalize(new Vector3(0.35f, MathF.Sin(angle), -MathF.Cos(angle)));
        RenderSettings.SunDirection = time is > Dawn and < Dusk ? sun : new Vector3(sun.X, -sun.Y, -sun.Z);
        RenderSettings.SunColor = sunColor.Evaluate(time);
        RenderSettings.AmbientColor = ambient.Evaluate(time);
        RenderSettings.SkyColor = sky.Evaluate(time);
        RenderSettings.HorizonColor = horizon.Evaluate(time);
    }

    static void ApplyBiomeGlow()
    {
        if (WorldEntity.Instance.OrNull()?.biome?.glow is not { } glow)
            return;
        RenderSettings.SkyColor = glow.sky;
        RenderSettings.HorizonColor = glow.horizon;
        RenderSettings.SunColor = glow.light * glow.strength;
        RenderSettings.AmbientColor = glow.shade * glow.strength;
    }
}
