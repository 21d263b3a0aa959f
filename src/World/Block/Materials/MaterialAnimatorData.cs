namespace Tamberlyn.World;

/// <summary>The flipbook animation of a block.</summary>
public sealed class MaterialAnimatorData
{
    public BlockData? blockData;

    /// <summary>The animation frames.</summary>
    public Texture2D[] textures = [];

    /// <summary>Seconds per frame.</summary>
    public float updateFrequency = 1;
}
