namespace Tamberlyn.Game;

/// <summary>A downloadable pack's texture paths, indexed by block id. Stored next to its archive.</summary>
[Serializable]
public sealed class BlockTextureManifest
{
    public BlockTextureEntry?[] blocks = [];
}

/// <summary>One block's texture paths in the archive, such as "Pastel/stone.png"; null for unused faces.</summary>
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
