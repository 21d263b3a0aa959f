/*
 * Builds the chest's texture as a chain of coats in which a later one covers an earlier one: wood
 * everywhere, dark seams, gold bands over the seams, glints on the gold, then the smaller parts.
 */
using Tamberlyn.Engine;

namespace Tamberlyn.Painter;

/// <summary>The texture of the lobby's chest: red planks with gold bands.</summary>
static class TreasureChest
{
    const string Gold = "#f6c445", Wood = "#b5483a";

    /// <summary>
    /// Bands across X are measured without the sign, so one condition gives two, from 9 to 13 on
    /// either side.
    /// </summary>
    public static Bitmap Paint(FigureCanvas canvas) => canvas
        .Coat("*", Wood, grain: 0.5f)
        .Coat("base lid dome", "#8a3230", texel => texel.IsUpright ? texel.Y % 4 == 3 : (int)MathF.Floor(texel.Position.Z) % 4 == 0, grain: 0.2f)
        .Coat("base lid dome", Gold, texel => MathF.Abs(texel.Position.X) is > 9 and < 13 || texel.Position.Y is > 14 and < 18 && texel.IsUpright, grain: 0.2f)
        .Coat("base lid dome", "#fff0b0", texel => MathF.Abs(texel.Position.X) is > 10 and < 12 && texel.IsUpright && texel.Y % 4 == 1 && texel.Position.Y is < 14 or > 18, grain: 0)
        .Coat("lid", "#5a2430", texel => texel.Side == BoxSide.Bottom)
        .Coat("foot handle lock", Gold, grain: 0.2f)
        .Coat("coins", "#ffd95a", grain: 1.6f)
        .Stamp("lock", BoxSide.Front, 1, 1, [".L", "LB", "BD", ".D"], ('L', "#c8f8ff"), ('B', "#52cfe8"), ('D', "#2a94c0"))
        .ToBitmap();
}
