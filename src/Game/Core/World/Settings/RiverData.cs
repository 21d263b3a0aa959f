namespace Tamberlyn.Game;

/// <summary>How many rivers a land has and how they run.</summary>
public sealed class RiverData : EngineObject
{
    public PerlinWorms2D wormsData = new();

    // Of each unit of a segment's value.
    public float dataDepthScaling;
    public float dataWidthScaling;

    /// <summary>A river ends at ground so far above the water.</summary>
    public int maxRiverPathingHeight;
    public float smoothingRadiusMod;

    // The smallest and the largest number, by the size of the world.
    public Vector2Int sideRiversInSmallWorld;
    public Vector2Int sideRiversInMediumWorld;
    public Vector2Int sideRiversInLargeWorld;
    public Vector2Int riversPerSideInSmallWorld;
    public Vector2Int riversPerSideInMediumWorld;
    public Vector2Int riversPerSideInLargeWorld;

    /// <summary>A river begins at most so far above the water.</summary>
    public int sideRiverHeightThreshold;

    /// <summary>Shape beds and banks by the distance from the river instead of line by line.</summary>
    public bool useNewSmoothing;
    public int smoothingRadius;
    public int coastWidth;
}
