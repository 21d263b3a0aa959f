namespace Tamberlyn.Game;

/// <summary>The colours of a sky that is lit by the land below it, the same at every hour.</summary>
public sealed class GlowData
{
    public Color sky;
    public Color horizon;

    /// <summary>On the sides that face the moon, and on the others.</summary>
    public Color light;
    public Color shade;

    /// <summary>Multiplies both; a land of eternal night needs more than 1 to be seen.</summary>
    public float strength = 1;
}
