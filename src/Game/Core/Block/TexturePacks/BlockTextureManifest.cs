namespace Tamberlyn.Game;

/// <summary>Lists a pack's pictures by their paths, in the order of the block ids. Goes beside the archive of a pack that is downloaded.</summary>
[Serializable]
public sealed class BlockTextureManifest
{
    public BlockTextureEntry?[] blocks = [];
}

/// <summary>Where the pictures of one block stand in the archive, such as "Pastel/stone.png"; null for faces without one.</summary>
[Serializable]
public sealed class BlockTextureEntry
{
    public string? singleSide;
    public string? singleBottom;
    public string? singleTop;
    public string? singleLeft;
    public string? singleRight;
    public string? singleFront;
    public string? singleBack;
}
