namespace Tamberlyn.World;

/// <summary>Fixed sky and light colors for a biome whose sky does not follow the time of day.</summary>
public sealed class GlowData
{
    public Color sky;
    public Color horizon;

    /// <summary>Colour of surfaces facing the moon; <see cref="shade"/> applies to the others.</summary>
    public Color light;
    public Color shade;

    /// <summary>The colours at midnight, into which these fade; null if all hours are alike.</summary>
    public GlowData? midnight;

    /// <summary>Multiplies <see cref="light"/> and <see cref="shade"/>. A biome with permanent night needs more than 1.</summary>
    public float strength = 1;
}
