namespace Tamberlyn.Game;

public sealed partial class WorldEntity
{
    /// <summary>The loaded chunks reach about this many blocks beyond the base fog distance.</summary>
    const float FogMargin = 22;

    /// <summary>How far the loaded chunks reach, in blocks.</summary>
    internal static float DrawDistance => Math.Min(WorldFog.BaseDistance + FogMargin, WorldConstants.RadiusDrawBlock);

    public static void UpdateShadowDistance() => SettingsManager.UpdateShadowDistance(WorldConstants.RadiusDrawChunk);

    /// <summary>Hides all chunks and streams them in again with the current view distance.</summary>
    public void RedrawWorld()
    {
        Log.D(isDebug, nameof(RedrawWorld));
        WorldGeneration.HideAll();
        SetDrawRadius((int)SettingsManager.ViewDistance);
        WorldFog.UpdateFogDistance();
        UpdateShadowDistance();
        WorldFog.UpdateFog();
        DistantLand.Redraw();
        if (LocalPlayer.Instance is not { } player)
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
        WorldConstants.RadiusDrawBlock = WorldConstants.RadiusDrawChunk * 16;
        WorldConstants.SqrRadiusDrawBlock = WorldConstants.RadiusDrawBlock * WorldConstants.RadiusDrawBlock;
    }
}
