/*
 * Passes reads and writes straight to the setting objects, so no copy is kept here that could go
 * stale.
 */
namespace Tamberlyn.Game;

public static partial class SettingsManager
{
    public static float Brightness { get => brightness.Value; set => brightness.Value = value; }

    public static float Contrast { get => contrast.Value; set => contrast.Value = value; }

    public static float Saturation { get => saturation.Value; set => saturation.Value = value; }

    public static bool IsChunkShadowsEnabled { get => chunkShadows.Value; set => chunkShadows.Value = value; }

    public static bool Vibration { get => vibration.Value; set => vibration.Value = value; }

    /// <summary>
    /// The limit is exclusive: 512 MB fails and 513 MB passes.
    /// </summary>
    public static bool IsDeviceCanCarryBloom => SystemInfo.GpuMemoryMegabytes > 512;
}
