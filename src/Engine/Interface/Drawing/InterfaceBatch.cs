namespace Tamberlyn.Engine;

/// <summary>Quads that are drawn by one call, because they share a set of textures.</summary>
public sealed class InterfaceBatch
{
    public const int MostTextures = 16;
    public const uint NoTexture = 31;

    /// <summary>Added to the slot of textures whose pixels are to stay sharp.</summary>
    public const uint Crisp = 32;

    internal readonly List<Texture> Slots = new(MostTextures);

    public int FirstQuad { get; internal set; }

    public int QuadCount { get; internal set; }

    public IReadOnlyList<Texture> Textures => Slots;
}
