/*
 * Composes each emoji on a grid of 32 by 32. A face starts with Face, which lays down the lit
 * block and then marks the features in Ink; coloured details follow in the same chain, because
 * they have to lie over the block and its features. Symmetric features are given for the left half
 * only and doubled by Pair. The properties for eyes and mouths build a new path at each use.
 */
using SkiaSharp;
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Interface;

/// <summary>The chat's emojis: block-shaped faces and a few symbols. GameDataBase.yaml gives their order.</summary>
static class EmojiSprites
{
    static readonly Ramp Yellow = Ramp.Of("#FFCB3D"), Red = Ramp.Of("#EE4B4B"), Green = Ramp.Of("#8CCB55"), Blue = Ramp.Of("#52B4F5"),
        Orange = Ramp.Of("#FF8A2B"), White = Ramp.Of("#F4F1E8"), Pink = Ramp.Of("#FF8296"), Ink = Ramp.Of("#3A2418");

    /// <summary>
    /// The left eye spans x 9 to 13, so its mirror image spans 19 to 23.
    /// </summary>
    static SKPath Eyes => Pair(Box(9, 10, 4, 6, 1));

    static SKPath HappyEyes => Pair(Stroke(2, "M8 14 L11 11 L14 14"));

    static SKPath Smile => Stroke(2, "M9 20 Q16 27 23 20");

    static SKPath Frown => Stroke(2, "M11 24 Q16 18 21 24");

    static SKPath OpenMouth => Path("M8 18 L24 18 C24 29 8 29 8 18 Z");

    public static SpriteCatalog All()
    {
        var catalog = new SpriteCatalog();
        catalog.Add("smile", s => Face(s, Eyes, Smile));
        catalog.Add("grin", s => Face(s, Eyes, OpenMouth).Mark(Box(10, 19, 12, 2), White, Tone.Light));
        catalog.Add("wink", s => Face(s, Box(9, 10, 4, 6, 1), Stroke(2, "M19 14 L24 13"), Smile));
        catalog.Add("laugh", s => Face(s, HappyEyes, OpenMouth).Mark(Oval(16, 24, 3.5f, 1.6f), Pink).Part(Pair(Drop(4.5f, 15)), Blue, Form.Edge));
        catalog.Add("tongue", s => Face(s, Eyes, Stroke(2, "M9 20 L23 20")).Mark(Path("M13 21 L21 21 C22 30 12 30 13 21 Z"), Red));
        // Scaling comes before the move because it works around 16, 16: the heart's centre lands
        // at 10, 13 and its mirror image at 22, 13. The other way round, the move of 6 would
        // shrink to about 2.3.
        catalog.Add("love", s => Face(s, Smile).Mark(Pair(Heart.Scaled(0.38f, 0.38f).Moved(-6, -3)), Red));
        // The glints sit 2 pixels from the left edge of each lens instead of being mirrored, as
        // light from one side would fall.
        catalog.Add("cool", s => Face(s, Pair(Box(6, 10, 9, 7, 2)), Box(3, 10, 26, 2), Stroke(2, "M12 23 Q18 25 22 21")).Dots(White, Tone.Base, 8, 12, 9, 12, 19, 12, 20, 12));
        catalog.Add("blush", s => Face(s, HappyEyes, Stroke(2, "M13 21 Q16 25 19 21")).Mark(Pair(Oval(8, 19, 3, 2)), Pink));
        catalog.Add("neutral", s => Face(s, Eyes, Box(10, 21, 12, 2)));
        catalog.Add("puzzled", s => Face(s, Eyes.Moved(0, 1), Stroke(1.6f, "M18 7 Q21 5 24 8"), Stroke(2, "M11 24 L21 21")));
        catalog.Add("surprised", s => Face(s, Eyes.Moved(0, -1), Oval(16, 22, 3.4f, 4.2f)));
        catalog.Add("sad", s => Face(s, Eyes, Frown));
        // The tears begin at row 14, where the closed eyes end.
        catalog.Add("cry", s => Face(s, Pair(Box(7, 12, 7, 2)), Oval(16, 22, 3, 3)).Mark(Pair(Box(8, 14, 4, 15)), Blue));
        catalog.Add("angry", s => Face(s, Red, Pair(Box(9, 13, 4, 4)), Pair(Stroke(2, "M7 9 L14 13")), Frown));
        catalog.Add("sick", s => Face(s, Green, Pair(Stroke(2, "M8 10 L13 13 L8 16")), Stroke(2, "M9 23 L12 21 L16 24 L20 21 L23 23")));
        catalog.Add("sleepy", s => Face(s, Pair(Stroke(2, "M8 15 Q11 18 14 15")), Oval(16, 23, 2, 2)).Part(Stroke(2.4f, "M21 3 L29 3 L21 11 L29 11"), Blue, Form.Flat));
        catalog.Add("heart", s => s.Part(Heart, Red, Form.Soft));
        catalog.Add("thumbUp", s => Thumb(s));
        // The sketch turns the paths before they are lit, so the light still comes from the upper
        // left.
        catalog.Add("thumbDown", s => s.Turned(180, Thumb));
        catalog.Add("star", s => s.Part(Signs.Star(16, 17, 15, 7), Yellow, Form.Soft));
        catalog.Add("fire", s => s.Part(Path("M15 2 C22 7 21 12 21 14 L25 10 C32 22 25 30 16 30 C6 30 1 21 8 10 L11 14 C11 9 15 7 15 2 Z"), Orange, Form.Soft)
            .Mark(Path("M16 16 C24 23 21 28 16 28 C11 28 9 23 16 16 Z"), Yellow, Tone.Light));
        // Glazes add up: the middle facet is raised twice, so Base becomes Shine there, while the
        // rest of the crown becomes Light and the lower right facet Shade. Steps beyond Shine or
        // Dark are cut off.
        catalog.Add("gem", s => s.Part(Poly(8, 5, 24, 5, 30, 13, 16, 29, 2, 13), Blue, Form.Edge).Glaze(Poly(8, 5, 24, 5, 30, 13, 2, 13), 1).Glaze(Poly(21, 13, 30, 13, 16, 29), -1)
            .Glaze(Poly(16, 5, 21, 13, 11, 13), 1));
        catalog.Add("skull", s => s.Part(Box(4, 3, 24, 20, 7).With(Box(9, 18, 14, 11, 2)), White, Form.Soft).Mark(Pair(Box(8, 11, 6, 6, 2)), Ink)
            .Mark(Poly(16, 17, 18, 22, 14, 22), Ink).Mark(Pair(Box(13, 25, 1, 4)), Ink));
        catalog.Add("check", s => s.Part(Stroke(6, "M6 17 L13 24 L26 8"), Green, Form.Edge));
        return catalog;
    }

    /// <summary>
    /// The control points of the two sides add up to 32 in x, which makes the heart symmetric
    /// around 16.
    /// </summary>
    static SKPath Heart => Path("M16 29 C-6 15 5 -3 16 9 C27 -3 38 15 16 29 Z");

    /// <summary>A shape on the left half together with its mirror image.</summary>
    static SKPath Pair(SKPath left) => left.With(left.Mirrored());

    /// <summary>
    /// At y + 4 the disc is about 2.6 wide on either side, the same as the triangle's base, so the
    /// sides meet without a step. The tip leans 1 to the right, which points both tears of a Pair
    /// inwards.
    /// </summary>
    static SKPath Drop(float x, float y) => Disc(x, y + 5, 2.8f).With(Poly(x + 1, y - 1, x + 2.6f, y + 4, x - 2.6f, y + 4));

    /// <summary>
    /// A Ramp as second argument selects the overload below; with only paths the skin is Yellow.
    /// </summary>
    static Sketch Face(Sketch sketch, params SKPath[] features) => Face(sketch, Yellow, features);

    static Sketch Face(Sketch sketch, Ramp skin, params SKPath[] features)
    {
        // Two pixels stay free on each side, room for the line that Part can draw just outside the
        // shape.
        sketch.Part(Box(2, 2, 28, 28, 7), skin, new Form(2.5f));
        foreach (var feature in features)
            sketch.Mark(feature, Ink);
        return sketch;
    }

    /// <summary>
    /// The finger lines come after the hand, whose Part would overwrite them.
    /// </summary>
    static void Thumb(Sketch sketch) => sketch
        .Part(Box(9, 13, 20, 16, 4).With(Stroke(6, "M13 16 L17 5")), Yellow, Form.Edge)
        .Mark(Box(21, 18, 8, 1).With(Box(21, 23, 8, 1)), Yellow, Tone.Dark)
        .Part(Box(2, 14, 7, 15, 1), Blue, Form.Edge);
}
