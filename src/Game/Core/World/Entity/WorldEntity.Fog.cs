/*
 * Turns the chunk view radius and a weather factor into shader globals and the shadow distance.
 * RedrawWorld takes the full path: it hides the chunks, stores the new radius, refreshes what
 * derives from it and has the player build chunks again. SetFog takes the short one and touches
 * only the factor and the fog distances. The radius lives in WorldConstants, so SetDrawRadius must
 * run before the fog and shadow methods that read it.
 */
namespace Tamberlyn.Game;

/// <summary>Draw distance, and the fog that hides the edge of the loaded chunks.</summary>
public sealed partial class WorldEntity
{
    /// <summary>Scales the fog distance; set by the weather.</summary>
    static float fogMultiplier = 1;

    [ModuleInitializer]
    internal static void ResetFogOnWorldEnd() => WorldLifetime.Ended += static () => fogMultiplier = 1;

    public static void UpdateFog()
    {
        ShaderGlobals.SetKeyword("FOG_KEYWORD", SettingsManager.IsFogEnabled);
        ShaderGlobals.SetFloat("_WorldSize", WorldConstants.WorldBlockSizeX);
    }

    public static void UpdateShadowDistance() => SettingsManager.UpdateShadowDistance(WorldConstants.RadiusDrawChunk);

    public static void SetFog(float multiplier)
    {
        // Compares with the last applied value, so the small steps of a slow fade add up until
        // they pass the threshold.
        if (MathF.Abs(multiplier - fogMultiplier) < 0.0001f)
            return;
        fogMultiplier = multiplier;
        UpdateFogDistance();
    }

    public static void UpdateFogDistance()
    {
        var radius = WorldConstants.RadiusDrawChunk;
        // The switch binds tighter than the products. With a multiplier of 1, radius 8 gives 16 *
        // 6 = 96, and the radii 1, 2 and 3 all give 16.
        var fog = fogMultiplier * 16 * radius switch { > 2 => radius - 2, 2 => 1, _ => radius };
        ShaderGlobals.SetFloat("_Fog", fog);
        ShaderGlobals.SetFloat("_Fog8", fog * 0.125f);
        ShaderGlobals.SetFloat("_Fog7", 1 / (fog * 0.125f * 7) * 0.85f);
        ShaderGlobals.SetFloat("_FogAdd8", fog + 8);
        ShaderGlobals.SetFloat("_FogMore64", fog > 64 ? fog - 16 : fog);
    }

    /// <summary>Hides all chunks and streams them in again with the current view distance.</summary>
    public void RedrawWorld()
    {
        Log.D(isDebug, nameof(RedrawWorld));
        WorldGeneration.HideAll();
        SetDrawRadius((int)SettingsManager.ViewDistance);
        UpdateFogDistance();
        UpdateShadowDistance();
        UpdateFog();
        if (PlayerEntity.Instance.OrNull() is not { } player)
            return;
        player.BuildChunk(isIgnorePositionChange: true);
        player.UpdateViewDistanceInfo();
    }

    /// <summary>In chunks.</summary>
    static void SetDrawRadius(int radius)
    {
        WorldConstants.RadiusDrawChunk = radius;
        WorldConstants.RadiusDrawChunkSqr = radius * radius;
        ApplyDrawDistance();
    }

    static void ApplyDrawDistance()
    {
        // Radius 8 gives 128 blocks, and 16384 for the square.
        WorldConstants.RadiusDrawBlock = WorldConstants.RadiusDrawChunk * 16;
        WorldConstants.SqrRadiusDrawBlock = WorldConstants.RadiusDrawBlock * WorldConstants.RadiusDrawBlock;
    }
}
