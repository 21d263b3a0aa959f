namespace Tamberlyn.Game;

/// <summary>A block whose pictures change.</summary>
public sealed class MaterialAnimatorData
{
    public BlockData? blockData;

    /// <summary>The frames in their order.</summary>
    public Texture2D[] textures = [];

    /// <summary>Seconds that each frame stays.</summary>
    public float updateFrequency = 1;
}
