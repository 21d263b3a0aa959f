namespace Tamberlyn.World;

/// <summary>One layer of the underground. Depth is counted in 255 steps from the surface to the bottom of the world.</summary>
public sealed class LayerData : EngineObject
{
    public BlockData? blockData;

    /// <summary>The first and the last step of the layer, 0 to 255.</summary>
    public Vector2Int depth;

    /// <summary>The chance per cell that a vein starts there, 0 to 1.</summary>
    public float oreDensity;
    public List<ProbabilityObject<OreHeap>> ores = [];

    /// <summary>Where the layer's row begins in <see cref="WorldData.AboveLayerMap"/>.</summary>
    public int aboveId;
}

/// <summary>A vein of ore.</summary>
public sealed class OreHeap
{
    public BlockData? block;

    /// <summary>Min and max vein length, in steps.</summary>
    public Vector2Int size;
}
