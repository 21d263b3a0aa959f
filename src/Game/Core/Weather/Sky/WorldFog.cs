namespace Tamberlyn.Game;

/// <summary>The fog that hides the edge of the loaded chunks, and comes closer in bad weather.</summary>
public static class WorldFog
{
    /// <summary>In clear weather, the fog closes at this multiple of the distance to which the loaded chunks reach, and shows distant land until there.</summary>
    const float ClearFogRange = 4.3f;

    /// <summary>Without distant land, the fog begins at this fraction of its range, because it closes where the loaded chunks end.</summary>
    const float NearFogStart = 0.2f;

    /// <summary>With fog switched off, the land is clear up to this fraction of the range, and only the last of it fades into the sky.</summary>
    const float ClearViewStart = 0.75f;

    /// <summary>Max change of the fog multiplier per second.</summary>
    const float FogFadeSpeed = 0.2f;

    /// <summary>Scales the fog distance; set by the weather.</summary>
    static float fogMultiplier = 1;

    /// <summary>Follows <see cref="fogMultiplier"/> gradually.</summary>
    static float easedFogMultiplier = 1;

    [ModuleInitializer]
    internal static void ResetFogOnWorldEnd() => WorldLifetime.Ended += static () => fogMultiplier = easedFogMultiplier = 1;

    /// <summary>In blocks, before the weather changes it.</summary>
    internal static float BaseDistance => 16 * WorldConstants.RadiusDrawChunk switch { > 2 and var radius => radius - 2, 2 => 1, var radius => radius };

    public static void UpdateFog()
    {
        ShaderGlobals.SetKeyword("FOG_KEYWORD", SettingsManager.IsFogEnabled);
        ShaderGlobals.SetFloat("_WorldSize", WorldConstants.WorldBlockSizeX);
    }

    public static void SetFog(float multiplier)
    {
        if (MathF.Abs(multiplier - fogMultiplier) < 0.0001f)
            return;
        fogMultiplier = multiplier;
        UpdateFogDistance();
    }

    public static void UpdateFogDistance()
    {
        var fog = fogMultiplier * BaseDistance;
        ShaderGlobals.SetFloat("_Fog", fog);
        ShaderGlobals.SetFloat("_Fog8", fog * 0.125f);
        ShaderGlobals.SetFloat("_Fog7", 1 / (fog * 0.125f * 7) * 0.85f);
        ShaderGlobals.SetFloat("_FogAdd8", fog + 8);
        ShaderGlobals.SetFloat("_FogMore64", fog > 64 ? fog - 16 : fog);
    }

    /// <summary>Sets this frame's fog range. Bad weather brings the fog closer.</summary>
    internal static void ApplyFog()
    {
        var step = FogFadeSpeed * Time.Delta;
        easedFogMultiplier += Math.Clamp(fogMultiplier - easedFogMultiplier, -step, step);
        if (!SettingsManager.IsFogEnabled)
        {
            RenderSettings.Fog = DistantLand.IsReady;
            RenderSettings.FogEnd = WorldEntity.DrawDistance * ClearFogRange;
            RenderSettings.FogStart = RenderSettings.FogEnd * ClearViewStart;
            return;
        }
        RenderSettings.Fog = true;
        var range = DistantLand.IsReady ? float.Lerp(1, ClearFogRange, easedFogMultiplier * easedFogMultiplier) : 1;
        RenderSettings.FogEnd = WorldEntity.DrawDistance * easedFogMultiplier * range;
        RenderSettings.FogStart = DistantLand.IsReady ? 0 : RenderSettings.FogEnd * NearFogStart;
    }
}
