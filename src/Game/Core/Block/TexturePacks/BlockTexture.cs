namespace Tamberlyn.Game;

/// <summary>One block's textures in a texture pack. <see cref="BlockData.sideCount"/> determines which of them are used.</summary>
public sealed class BlockTexture
{
    public Texture2D? singleSide;
    public Texture2D? singleBottom;
    public Texture2D? singleTop;
    public Texture2D? singleLeft;
    public Texture2D? singleRight;
    public Texture2D? singleFront;
    public Texture2D? singleBack;

    public Texture2D?[] AllTextures => [singleSide, singleBottom, singleTop, singleLeft, singleRight, singleFront, singleBack];

    /// <summary>The block's current textures.</summary>
    public static BlockTexture Of(BlockData block) => new()
    {
        singleSide = block.singleSide,
        singleBottom = block.singleBottom,
        singleTop = block.singleTop,
        singleLeft = block.singleLeft,
        singleRight = block.singleRight,
        singleFront = block.singleFront,
        singleBack = block.singleBack,
    };

    /// <summary>Returns a copy with each non-null texture mapped through the function.</summary>
    public BlockTexture With(Func<Texture2D, Texture2D?> find)
    {
        return new BlockTexture
        {
            singleSide = Find(singleSide),
            singleBottom = Find(singleBottom),
            singleTop = Find(singleTop),
            singleLeft = Find(singleLeft),
            singleRight = Find(singleRight),
            singleFront = Find(singleFront),
            singleBack = Find(singleBack),
        };

        Texture2D? Find(Texture2D? picture) => picture is null ? null : find(picture);
    }

    /// <summary>Assigns these textures to the block. Its debris particles keep using the same face.</summary>
    public void ApplyTo(BlockData block)
    {
        var splinters = block.particle is { } particle ? Array.IndexOf(Of(block).AllTextures, particle) : -1;
        block.singleSide = singleSide;
        block.singleBottom = singleBottom;
        block.singleTop = singleTop;
        block.singleLeft = singleLeft;
        block.singleRight = singleRight;
        block.singleFront = singleFront;
        block.singleBack = singleBack;
        if (splinters >= 0)
            block.particle = AllTextures[splinters] ?? block.particle;
    }
}
