namespace Tamberlyn.World;

/// <summary>
/// Lighting of the loaded world: lookup tables, how each block affects light, and the sun height of each column.
/// A light byte holds sunlight in its low four bits and block light in its high four.
/// </summary>
public static partial class LightGeneration
{
    public static LightData? lightData;

    public static float SideLightLeft, SideLightRight, SideLightBack, SideLightForward, SideLightBottom, SideLightTop;
    public static float SideLightMultiplierLeft, SideLightMultiplierRight, SideLightMultiplierBack;
    public static float SideLightMultiplierForward, SideLightMultiplierBottom, SideLightMultiplierTop;

    /// <summary>Brightness, indexed by light level + 16 × ambient occlusion level.</summary>
    public static float[] LightValues = [];

    // Shared by all block updates, which run on the main thread.
    internal static UpdateSunLight bulkSun = new();
    internal static UpdateBlockLight bulkBlock = new();

    [ModuleInitializer]
    internal static void ResetBulkUpdatesOnWorldEnd() => WorldLifetime.Ended += static () => (bulkSun, bulkBlock) = (new(), new());

    /// <summary>Runs once at start-up, after <see cref="WorldData"/> is loaded.</summary>
    public static void Initialize()
    {
        if (WorldData.Instance is not { } world)
        {
            Log.Error("LightGeneration.Initialize: WorldData.Instance is missing!");
            return;
        }
        if (world.lightData is not { } light)
        {
            Log.Error("LightGeneration.Initialize: WorldData.Instance.lightData is missing!");
            return;
        }
        lightData = light;
        SideLightMultiplierLeft = 1 - (SideLightLeft = light.sideLight_Left);
        SideLightMultiplierRight = 1 - (SideLightRight = light.sideLight_Right);
        SideLightMultiplierBack = 1 - (SideLightBack = light.sideLight_Back);
        SideLightMultiplierForward = 1 - (SideLightForward = light.sideLight_Forward);
        SideLightMultiplierBottom = 1 - (SideLightBottom = light.sideLight_Bottom);
        SideLightMultiplierTop = 1 - (SideLightTop = light.sideLight_Top);
        LightBlockers = new byte[BlockDataBase.MAX_BLOCK_ID + 1];
        LightValues = light.lightValues;
    }

    public static float GetLightValue(int light, int aoLevel) => LightValues[light + 16 * aoLevel];

    public static float GetSideLightMultiplierValue(Face.BlockSide side) => side switch
    {
        Face.BlockSide.Left => SideLightMultiplierLeft,
        Face.BlockSide.Right => SideLightMultiplierRight,
        Face.BlockSide.Bottom => SideLightMultiplierBottom,
        Face.BlockSide.Top => SideLightMultiplierTop,
        Face.BlockSide.Back => SideLightMultiplierBack,
        Face.BlockSide.Front => SideLightMultiplierForward,
        _ => throw new ArgumentOutOfRangeException(nameof(side), $"Unknown side of a block: {side}"),
    };
}
