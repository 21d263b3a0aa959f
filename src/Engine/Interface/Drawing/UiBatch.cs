namespace Tamberlyn.Engine;

/// <summary>Consecutive quads that use the same texture, or none, and are drawn in one call.</summary>
public record struct UiBatch(Texture? Texture, int FirstQuad, int QuadCount);
