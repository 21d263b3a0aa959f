namespace Tamberlyn.Engine;

/// <summary>The layers, 0 to 31, by which cameras and physics queries filter objects.</summary>
public static class Layers
{
    /// <summary>Queries with the default mask skip objects on this layer.</summary>
    public const int IgnoreRaycast = 2;

    /// <summary>Everything but <see cref="IgnoreRaycast"/>.</summary>
    public const int DefaultMask = ~(1 << IgnoreRaycast);
}
