/*
 * Holds the seven face textures of a block as one set that can be captured, transformed and
 * applied. FromBlock copies the references out of a block, Map derives a new set, and ApplyTo
 * overwrites a block's faces, then updates its particle texture and distant color. Faces of two
 * sets are matched by their position in AllTextures, here and in BlockAtlas.UpdatePixels.
 */
namespace Tamberlyn.World;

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

    Texture2D? TopTexture => singleTop ?? singleSide;

    /// <summary>The block's current textures.</summary>
    public static BlockTexture FromBlock(BlockData block) => new()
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
    public BlockTexture Map(Func<Texture2D, Texture2D?> selector)
    {
        return new BlockTexture
        {
            singleSide = MapTexture(singleSide),
            singleBottom = MapTexture(singleBottom),
            singleTop = MapTexture(singleTop),
            singleLeft = MapTexture(singleLeft),
            singleRight = MapTexture(singleRight),
            singleFront = MapTexture(singleFront),
            singleBack = MapTexture(singleBack),
        };

        Texture2D? MapTexture(Texture2D? texture) => texture is null ? null : selector(texture);
    }

    /// <summary>Assigns these textures to the block. Its debris particles keep using the same face.</summary>
    public void ApplyTo(BlockData block)
    {
        // Must run before the assignments below, which overwrite the faces it searches. A texture
        // used on several faces yields the first index, so one on both side (0) and top (2) gives
        // 0.
        var particleFace = block.particle is { } particle ? Array.IndexOf(FromBlock(block).AllTextures, particle) : -1;
        block.singleSide = singleSide;
        block.singleBottom = singleBottom;
        block.singleTop = singleTop;
        block.singleLeft = singleLeft;
        block.singleRight = singleRight;
        block.singleFront = singleFront;
        block.singleBack = singleBack;
        // A particle texture that matched no face stays, as does one whose face is null in this
        // set.
        if (particleFace >= 0)
            block.particle = AllTextures[particleFace] ?? block.particle;
        // Compares only the top, or the side if there is no top; a change to other faces leaves
        // the map color in use.
        var isDefault = TopTexture == block.defaultTextures.TopTexture;
        block.distantColor = isDefault || !block.isPresentedOnMap || TopTexture is null ? block.mapColor : BlockContent.GetAverageColor(TopTexture);
    }
}
