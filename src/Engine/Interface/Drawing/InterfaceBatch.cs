namespace Tamberlyn.Engine;

/// <summary>Neighbouring quads that one call draws, because they read the same texture or none.</summary>
public record struct InterfaceBatch(Texture? Texture, int FirstQuad, int QuadCount);
