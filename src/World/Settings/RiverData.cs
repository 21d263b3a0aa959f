namespace Tamberlyn.World;

/// <summary>River generation settings of a biome.</summary>
public sealed class RiverData : EngineObject
{
    public PerlinWorms2D wormsData = new();

    // Depth and width in blocks per unit of a worm segment's value.
    public float dataDepthScaling;
    public float dataWidthScaling;

    /// <summary>A river ends where the ground is this far above the water level.</summary>
    public int maxRiverPathingHeight;
    public float smoothingRadiusMod;

    // Min and max counts, per world size.
    public Vector2Int sideRiversInSmallWorld;
    public Vector2Int sideRiversInMediumWorld;
    public Vector2Int sideRiversInLargeWorld;
    public Vector2Int riversPerSideInSmallWorld;
    public Vector2Int riversPerSideInMediumWorld;
    public Vector2Int riversPerSideInLargeWorld;

    /// <summary>Max height of a river's starting point above the water level.</summary>
    public int sideRiverHeightThreshold;

    /// <summary>Shape beds and banks by the distance from the river instead of line by line.</summary>
    public bool useNewSmoothing;
    public int smoothingRadius;
    public int coastWidth;
}
