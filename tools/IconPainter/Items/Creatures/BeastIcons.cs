/*
 * Registers one icon for each land animal, made of a head and an egg shell painted after it. AddTo
 * links a name and a spot colour to a head painter; bears, deer, hares, canines and cats share
 * painters that take their coat colours as arguments, while most others have a method of their
 * own. Heads are layered from back to front: usually ears, horns or mane, then skull, muzzle and
 * eyes. Paths mirror about x 16, so x pairs with 32 - x, but the whole-number positions given to
 * Dots pair as x and 31 - x. Shapes handed to Both, BothMarks and BothStains describe the left
 * side.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items.Creatures;

/// <summary>Land animals, each hatching from its egg.</summary>
static class BeastIcons
{
    /// <summary>
    /// These ramps serve as egg spots as well as coats and details. Gold, for example, colours the
    /// eggs and the heads of the giraffe, leopard and lion, so adjusting one changes several icons.
    /// </summary>
    static readonly Ramp Cream = Ramp.Of("#f0dcb8");
    static readonly Ramp Snow = Ramp.Of("#e9eef4");
    static readonly Ramp Fawn = Ramp.Of("#c68f58");
    static readonly Ramp Brown = Ramp.Of("#8a5a38");
    static readonly Ramp Dark = Ramp.Of("#54423e");
    static readonly Ramp Grey = Ramp.Of("#9a9ba4");
    static readonly Ramp Gold = Ramp.Of("#e9b04a");

    public static void AddTo(SpriteCatalog catalog)
    {
        Add("boar", Dark, Boar);
        Add("brownBear", Brown, s => Bear(s, Brown, Ramp.Of("#c99a6a")));
        Add("camel", Fawn, Camel);
        Add("chicken", Materials.Red, Chicken);
        Add("chimp", Dark, s => Ape(s, Dark, Ramp.Of("#dcae84"), 7.4f));
        Add("cow", Brown, Cow);
        Add("deer", Fawn, s => Deer(s, Fawn, Head.Antler));
        Add("doe", Fawn, Doe);
        Add("donkey", Grey, Donkey);
        Add("elephant", Grey, Elephant);
        Add("fox", Materials.Orange, s => Canine(s, Ramp.Of("#e87a30"), Snow, Dark));
        Add("giraffe", Gold, Giraffe);
        Add("gorilla", Dark, Gorilla);
        Add("hare", Brown, s => Hare(s, Ramp.Of("#a88a6c")));
        Add("horse", Brown, Horse);
        Add("iguana", Materials.Green, Iguana);
        Add("leopard", Gold, Leopard);
        Add("lion", Gold, Lion);
        Add("lynx", Fawn, Lynx);
        Add("moose", Brown, Moose);
        Add("muskox", Dark, Muskox);
        Add("orangutan", Materials.Orange, Orangutan);
        // Cat returns the sketch without eyes, so each caller adds its own; the panther is the one
        // that gets yellow ones.
        Add("panther", Materials.Black, s => Cat(s, Ramp.Of("#45435a"), Ramp.Of("#5a5872")).Eyes(11, 4, Materials.Yellow));
        Add("pig", Head.Pink, Pig);
        Add("polarBear", Snow, s => Bear(s, Snow, Materials.White));
        Add("polarDeer", Snow, s => Deer(s, Ramp.Of("#cfd2d8"), Ramp.Of("#8d7a78")));
        Add("polarHare", Snow, s => Hare(s, Snow));
        Add("polarWolf", Snow, s => Canine(s, Snow, Materials.White, Grey));
        Add("rhino", Grey, Rhino);
        Add("scorpion", Materials.Garnet, Scorpion);
        Add("sheep", Snow, Sheep);
        Add("snake", Materials.Green, Snake);
        Add("spider", Dark, Spider);
        Add("tiger", Materials.Orange, Tiger);
        Add("turtle", Materials.Green, Turtle);
        Add("wolf", Grey, s => Canine(s, Ramp.Of("#858a98"), Ramp.Of("#dfe1e4"), Dark));
        Add("zebra", Materials.Black, Zebra);

        // The shell is painted last and lies over whatever part of the head reaches down to it,
        // which is why necks and jaws can stop abruptly around y 23. The spots argument colours
        // the egg and has no effect on the head.
        void Add(string name, Ramp spots, Action<Sketch> head) => catalog.Add(name, s =>
        {
            head(s);
            Egg.Shell(s, Egg.Land, spots);
        });
    }

    static void Boar(Sketch s)
    {
        var fur = Ramp.Of("#6f5147");
        s.PointedEars(fur, Head.Pink, 3).Part(Path("M13 6 L14 1.6 L16 4 L18 1.6 L19 6 Z"), Dark, Form.Edge).Skull(fur, 9.4f, 9);
        // The tusks come after the skull, or it would cover them, and before the snout, which
        // overlaps their inner edges.
        s.Both(Path("M10 20 C8 19 8 16 9 14 C11 16 12 17 12.6 19 Z"), Head.Horn, Form.Edge);
        s.Snout(Ramp.Of("#b98277"), 4.6f, 3.6f, 17).Nostrils(Dark, 17).Eyes(11);
    }

    static void Bear(Sketch s, Ramp fur, Ramp muzzle) =>
        s.RoundEars(fur, muzzle == Materials.White ? Grey : muzzle).Skull(fur, 10).Muzzle(muzzle, 5, 4, 17).Nose(14).Eyes(11, 4);

    static void Camel(Sketch s)
    {
        // The brown tuft is painted before the head, which then covers its lower edge.
        s.SideEars(Fawn, Head.Pink, 7).Part(Blob(11, 4, 16, 1.6f, 21, 4, 20, 8, 12, 8), Brown, new Form(3));
        s.Part(Path("M9 8 C9 4 23 4 23 8 L22 14 C24 17 23 22 16 22 C9 22 8 17 10 14 Z"), Fawn, new Form(6));
        s.Muzzle(Cream, 6, 4, 18).Nostrils(Dark, 16, 2).Mark(Stroke(0.9f, "M16 18 L16 19.4 M12 20 L20 20"), Dark, Tone.Base);
        // The half-closed eyes are set dot by dot instead of through Eyes. The left one fills x 10
        // to 12 in row 10 and 11 to 12 in row 11; the right one mirrors it as 31 - x, giving 19 to
        // 21 and 19 to 20.
        s.Dots(Dark, Tone.Line, 10, 10, 11, 10, 12, 10, 11, 11, 12, 11, 19, 10, 20, 10, 21, 10, 19, 11, 20, 11);
    }

    static void Chicken(Sketch s)
    {
        // The comb is three discs joined into one shape, so it is shaded as a whole. The skull
        // follows and hides its lower part.
        s.Part(Disc(12.4f, 4.6f, 2.2f).With(Disc(16, 3.4f, 2.6f)).With(Disc(19.6f, 4.6f, 2.2f)), Materials.Red, Form.Edge);
        s.Skull(Materials.White, 8.6f, 9.4f, 14);
        // The wattles start above the beak's tip at y 18.4, so the beak has to be painted after
        // them.
        s.Part(Oval(14, 18.6f, 1.8f, 2.4f).With(Oval(18, 18.6f, 1.8f, 2.4f)), Materials.Red, Form.Edge);
        s.Part(Poly(12, 13.6f, 20, 13.6f, 16, 18.4f), Materials.Orange, Form.Edge).Eyes(10, 4);
    }

    static void Ape(Sketch s, Ramp fur, Ramp skin, float ears)
    {
        // The ear value is offset by 2.4 before it is passed on, so the chimp's 7.4 reaches
        // RoundEars as 9.8.
        s.RoundEars(skin, Head.Pink, ears + 2.4f, 12, 3).Skull(fur, 9, 9.6f, 12);
        // Two eye discs and a mouth oval are merged with With before painting, which gives one
        // continuous face patch instead of three overlapping ones.
        s.Part(Disc(12.8f, 11.6f, 3.6f).With(Disc(19.2f, 11.6f, 3.6f)).With(Oval(16, 17, 6, 4)), skin, new Form(4).Bare);
        s.Eyes(11).Nostrils(Dark, 14, 0).Mark(Stroke(0.9f, "M12.6 17.6 C14 19 18 19 19.4 17.6"), Dark, Tone.Base);
    }

    static void Gorilla(Sketch s)
    {
        var fur = Ramp.Of("#4c4c5c");
        var skin = Ramp.Of("#77727f");
        s.Part(Path("M8 10 C8 1 24 1 24 10 L27 18 L24 23 L8 23 L5 18 Z"), fur, new Form(6));
        s.Part(Blob(10, 10, 16, 9, 22, 10, 22, 15, 22, 20, 16, 22, 10, 20, 10, 15), skin, new Form(4).Bare);
        // The brow line lies at y 10, directly above the eyes, and uses the fur colour so that it
        // reads as a ridge on the lighter skin.
        s.Mark(Stroke(1.6f, "M10 10 L22 10"), fur, Tone.Dark).Eyes(11).Nostrils(fur, 15, 1).Mark(Stroke(0.9f, "M12 18.4 L20 18.4"), fur, Tone.Dark);
    }

    static void Orangutan(Sketch s)
    {
        var fur = Ramp.Of("#d96c2c");
        var skin = Ramp.Of("#a8806e");
        s.Part(Blob(4, 14, 6, 7, 11, 3, 16, 1.6f, 21, 3, 26, 7, 28, 14, 26, 22, 6, 22), fur, new Form(5));
        // The wide dark oval is the cheek pad. The lighter face is painted over it and must stay
        // smaller, or the rim would vanish.
        s.Part(Oval(16, 13, 9, 7), Ramp.Of("#8d675c"), new Form(4).Bare);
        s.Part(Oval(16, 16.6f, 5.4f, 5).With(Oval(16, 11, 5.6f, 3.6f)), skin, new Form(4).Bare);
        s.Eyes(10, 2).Nostrils(Dark, 13, 0).Mark(Stroke(0.9f, "M12.6 17.6 L19.4 17.6"), Dark, Tone.Base);
    }

    static void Cow(Sketch s)
    {
        s.Both(Path("M10 7 C6 7 5 4 6 1.4 C8 3 10 4 12.6 5 Z"), Head.Horn, Form.Edge).SideEars(Brown, Head.Pink, 10).Skull(Materials.White, 8.6f, 9.4f);
        // The patches follow the skull, which would otherwise paint over them. The large one
        // covers the right eye's side alone, so the face is deliberately uneven.
        s.Stain(Path("M16 3 L26 3 L26 14 L19 15 L16 9 Z"), Brown).Stain(Oval(9, 16, 3, 4), Brown);
        s.Snout(Head.Pink, 6.6f, 4, 18).Nostrils(Materials.Garnet, 18, 2).Eyes(11);
    }

    static void Deer(Sketch s, Ramp fur, Ramp antlers) =>
        s.Antlers(antlers).SideEars(fur, Cream, 10).Skull(fur, 7.6f, 9.4f, 14).Muzzle(Cream, 4.4f, 4, 19).Nose(17).Eyes(12);

    static void Doe(Sketch s)
    {
        s.Both(Oval(7, 7, 3, 5, -38), Fawn, new Form(2)).BothMarks(Oval(7.4f, 7.2f, 1.4f, 3.2f, -38), Cream);
        s.Skull(Ramp.Of("#d7a064"), 8, 9, 13).Muzzle(Cream, 4.6f, 4, 18).Nose(16).Eyes(11, 4);
        // The light dots are coat speckles. The two dark ones at x 10 and 21 sit on the eye row
        // and widen the eyes outwards like lashes.
        s.Dots(Cream, Tone.Light, 13, 6, 18, 6, 15, 8, 16, 5, 11, 8, 20, 8).Dots(Dark, Tone.Line, 10, 11, 21, 11);
    }

    static void Donkey(Sketch s)
    {
        var fur = Ramp.Of("#8f8b92");
        s.LongEars(fur, Head.Pink, -14).Part(Path("M13 8 L14 3 L16 5 L18 3 L19 8 Z"), Dark, Form.Edge);
        s.Part(Path("M9 10 C10 6 22 6 23 10 L21 17 C22 21 20 23 16 23 C12 23 10 21 11 17 Z"), fur, new Form(5));
        s.Muzzle(Snow, 5, 4, 19).Nostrils(Dark, 18, 1).Eyes(11, 4);
    }

    static void Horse(Sketch s)
    {
        var fur = Ramp.Of("#b0683a");
        s.Both(Poly(9, 9, 9.4f, 2, 14, 6), fur, Form.Edge);
        s.Part(Path("M9 9 C10 5 22 5 23 9 L21 16 C22 21 20 23 16 23 C12 23 10 21 11 16 Z"), fur, new Form(5));
        // The blaze is painted before the muzzle and forelock, which cover its two ends.
        s.Mark(Path("M15 8 L17 8 L18 17 L14 17 Z"), Materials.White, Tone.Base).Muzzle(Ramp.Of("#7f5145"), 4.6f, 3.4f, 19.4f).Nostrils(Dark, 19, 1);
        s.Part(Path("M13 8 C12 4 14 1.6 17 1.6 C20 2 21 5 19 9 C18 7 16 6 15 9 Z"), Dark, new Form(2)).Eyes(11, 4);
    }

    static void Zebra(Sketch s)
    {
        s.Both(Poly(8.6f, 9, 8.6f, 2.4f, 14, 6), Materials.White, Form.Edge);
        s.Part(Path("M13 7 L13.4 1.4 L18.6 1.4 L19 7 Z"), Materials.Black, Form.Edge);
        // This outline is the same as the horse's, so a change to one head shape probably belongs
        // in both.
        s.Part(Path("M9 9 C10 5 22 5 23 9 L21 16 C22 21 20 23 16 23 C12 23 10 21 11 16 Z"), Materials.White, new Form(5));
        // Only the left half of the stripes is written out; the mirrored copy supplies the right
        // half, so edits here stay symmetrical.
        var stripes = Stroke(1.1f, "M14.4 6.4 L15.4 9 M12 6.6 L13 8.6 M9.8 14.6 L12.6 15.2 M10.8 17.2 L13 17");
        s.Mark(stripes, Materials.Black, Tone.Dark).Mark(stripes.Mirrored(), Materials.Black, Tone.Dark);
        s.Muzzle(Ramp.Of("#55505c"), 4.6f, 3, 20).Eyes(11, 4);
    }

    static void Elephant(Sketch s)
    {
        s.Both(Blob(2, 9, 5, 3, 10, 4, 11, 12, 8, 18, 4, 17), Grey, new Form(4)).BothMarks(Oval(6, 10, 2, 4.4f), Head.Pink, Tone.Shade);
        s.Skull(Grey, 7.4f, 8, 11).Both(Path("M11 16 L13.4 16 L12 23 L10 22 Z"), Materials.White, Form.Edge);
        // The trunk comes after the tusks and starts at x 13.4, where they end, so it sits in
        // front and closes the gap between them.
        s.Part(Path("M13.4 12 L18.6 12 L18.4 24 L13.6 24 Z"), Grey, new Form(3, 0.08f)).Glaze(Stroke(0.8f, "M13 16 L19 16 M13 19 L19 19"), -1).Eyes(10, 4);
    }

    /// <summary>
    /// Shared by the fox and both wolves. The cheeks ramp colours the cheek patches and also the
    /// snout, so the two merge into one pale mask, while the ears ramp goes to PointedEars together
    /// with the fur.
    /// </summary>
    static void Canine(Sketch s, Ramp fur, Ramp cheeks, Ramp ears)
    {
        s.PointedEars(fur, ears, 0.6f).Part(Path("M7 9 C9 5 23 5 25 9 L28 16 L21 21 L16 23 L11 21 L4 16 Z"), fur, new Form(6));
        s.BothStains(Path("M4 15 L11 14 L15 18 L16 23 L11 21 Z"), cheeks);
        s.Part(Path("M13.6 13 L18.4 13 L19.6 19 L16 21 L12.4 19 Z"), cheeks, new Form(3).Bare).Nose(17).Eyes(11, 4);
    }

    static void Giraffe(Sketch s)
    {
        var spots = Ramp.Of("#a8602c");
        // This spots ramp colours the horn tips, coat patches and nostrils. The egg's spots are
        // chosen separately in AddTo, where the giraffe has Gold.
        s.Both(Stroke(2, "M13 7 L12.4 2.6"), Gold, Form.Flat).BothMarks(Disc(12.4f, 2.4f, 1.5f), spots, Tone.Dark).SideEars(Gold, Cream, 8);
        s.Part(Path("M10 8 C11 5 21 5 22 8 L20.6 15 C22 20 20 23 16 23 C12 23 10 20 11.4 15 Z"), Gold, new Form(5));
        s.Stain(Poly(14, 6, 18, 6, 17, 9, 15, 9), spots).BothStains(Disc(11, 14.6f, 1.6f), spots).Stain(Disc(16, 12.6f, 1.4f), spots);
        s.Muzzle(Cream, 4.6f, 3.4f, 18.6f).Nostrils(spots, 17, 1).Eyes(10, 4);
    }

    static void Hare(Sketch s, Ramp fur) =>
        s.LongEars(fur, Head.Pink, -8).Skull(fur, 8.4f, 7.4f, 15).Muzzle(Materials.White, 4, 3, 18).Nose(16, Head.Pink).Eyes(13, 4);

    static void Iguana(Sketch s)
    {
        var scales = Ramp.Of("#7dbb45");
        s.Part(Poly(9, 9, 8, 3, 12, 5, 13, 0.8f, 16, 4, 19, 0.8f, 20, 5, 24, 3, 23, 9), Materials.Orange, Form.Edge);
        s.Part(Blob(6, 13, 10, 7, 16, 5.6f, 22, 7, 26, 13, 23, 19, 16, 22, 9, 19), scales, new Form(6));
        // The slit pupils are narrow boxes laid over the yellow discs, so the order of the two
        // calls matters. Eyes isn't used for this animal.
        s.BothMarks(Disc(9.6f, 11.4f, 2.2f), Materials.Yellow, Tone.Light).BothMarks(Box(9, 10, 1.4f, 3), Head.Ink, Tone.Line);
        s.Nostrils(scales, 13, 1).Mark(Stroke(1, "M8 16.4 C12 19 20 19 24 16.4"), scales, Tone.Line).Dots(scales, Tone.Dark, 12, 9, 19, 9, 15, 8, 16, 10, 13, 12);
    }

    /// <summary>
    /// Paints the ears, skull, muzzle and nose for the leopard, tiger and panther. It returns the
    /// sketch so that the caller can chain the eyes and then add its own coat markings on top.
    /// </summary>
    static Sketch Cat(Sketch s, Ramp fur, Ramp muzzle) =>
        s.RoundEars(fur, muzzle, 7.4f, 5.6f, 3.2f).Skull(fur, 10, 9).Muzzle(muzzle, 4.6f, 3.6f, 17.4f).Nose(15, fur == Materials.White ? null : Head.Pink);

    static void Leopard(Sketch s)
    {
        Cat(s, Gold, Materials.White).Eyes(11, 4);
        // The numbers are x and y pairs, and each spot has a partner in the same row at 31 - x,
        // such as 13 and 18 in row 8.
        s.Dots(Dark, Tone.Line, 15, 6, 16, 6, 13, 8, 18, 8, 11, 7, 20, 7, 8, 11, 23, 11, 8, 15, 9, 16, 23, 15, 22, 16, 15, 9, 16, 9, 9, 18, 22, 18);
    }

    static void Tiger(Sketch s)
    {
        Cat(s, Ramp.Of("#ef8b2e"), Materials.White).Eyes(11, 4);
        // The first stripe is at x 14.6, so its mirror falls at 17.4 and the forehead gets two
        // lines, not one.
        var stripes = Stroke(1.1f, "M14.6 5 L14.6 8.4 M11 6 L12 8.6 M6.6 12.6 L9.4 13 M7 16 L10 15.4 M8.6 19 L11 17.8");
        s.Mark(stripes, Dark, Tone.Line).Mark(stripes.Mirrored(), Dark, Tone.Line);
    }

    static void Lion(Sketch s)
    {
        var mane = Ramp.Of("#a8552a");
        // The mane is the backdrop and comes first. Its strands are glazed on before the ears and
        // skull, which hide any strand that runs inwards. The mane colour returns in the inner
        // ears and the nose.
        s.Part(Blob(3, 13, 4, 6, 9, 2, 16, 1.6f, 23, 2, 28, 6, 29, 13, 26, 21, 6, 21), mane, new Form(4));
        s.Glaze(Stroke(0.9f, "M6 7 L9 9 M11 3.6 L12.4 6 M21 3.6 L19.6 6 M26 7 L23 9 M4 13 L7 13 M28 13 L25 13"), -1);
        s.RoundEars(Gold, mane, 6.4f, 7.4f, 2.2f).Skull(Gold, 7.6f, 7.6f, 14).Muzzle(Cream, 4.4f, 3.4f, 18).Nose(16, mane).Eyes(12);
    }

    static void Lynx(Sketch s)
    {
        var fur = Ramp.Of("#c9a682");
        // The black ear tufts are thin strokes reaching to y 0.6, close to the top edge, so there
        // is little room to raise the ears.
        s.PointedEars(fur, Cream, 2).Both(Stroke(1.2f, "M6.8 3 L6 0.6"), Head.Ink, Form.Flat);
        s.Part(Path("M8 9 C9 5 23 5 24 9 L28 18 L24 18 L22 22 L10 22 L8 18 L4 18 Z"), fur, new Form(6));
        // The white side whiskers start at the ruff's point at (4,18) on the head outline; if that
        // corner moves, this path has to move with it.
        s.BothStains(Path("M4 18 L9 14 L11 22 L8 18 Z"), Materials.White).Muzzle(Materials.White, 4, 3.4f, 17.6f).Nose(15, Head.Pink).Eyes(11, 4, Materials.Yellow);
        s.Dots(Dark, Tone.Dark, 15, 7, 16, 7, 13, 9, 18, 9, 8, 15, 23, 15);
    }

    static void Moose(Sketch s)
    {
        // The antlers are written for the left side and painted before the head, which covers
        // their roots around y 9.
        s.Both(Path("M13 9 C10 10 6 10 3 7 L1.6 2 L4.4 4 L5 1 L7.6 4 L9 1.4 L10.4 5 C11 6 12 6.4 13.4 6.6 Z"), Head.Antler, Form.Edge);
        s.Part(Path("M11 9 C12 6 20 6 21 9 L20.6 14 C23 18 22 23 16 23 C10 23 9 18 11.4 14 Z"), Brown, new Form(5));
        s.Muzzle(Ramp.Of("#6b4734"), 5, 3.6f, 18.6f).Nostrils(Dark, 18, 2).Eyes(11);
    }

    static void Muskox(Sketch s)
    {
        var fur = Ramp.Of("#5e4238");
        s.Part(Path("M6 12 C6 3 26 3 26 12 L27 23 L5 23 Z"), fur, new Form(5)).Glaze(Stroke(0.9f, "M7 15 L7 22 M24.6 15 L24.6 22 M10 18 L10 22 M22 18 L22 22"), -1);
        s.Part(Oval(16, 15, 5, 7), Ramp.Of("#87655a"), new Form(5).Bare).Nostrils(Dark, 18, 1).Eyes(12);
        // Unlike the moose's antlers, these horns come last, because they meet near x 16 on the
        // forehead and sweep down over the fur.
        s.Both(Path("M15.6 4.4 C9 3.4 5 8 4.6 14 C3 16 2.4 14 2 12 L1.4 14.6 C2 18 6 18 7 14.6 C8 11 11 9 15.6 9 Z"), Head.Horn, Form.Edge);
    }

    static void Pig(Sketch s)
    {
        var skin = Ramp.Of("#f0a3a6");
        // The skin is a ramp of its own, while the egg's spots use Head.Pink, so the two can be
        // tuned apart.
        s.Both(Poly(6, 10, 6.4f, 2.4f, 14, 6), skin, Form.Edge).Skull(skin, 10, 9.4f).Snout(Ramp.Of("#e07f8b"), 4.6f, 3.4f, 16.6f).Nostrils(Materials.Garnet, 16, 1).Eyes(11, 4);
    }

    static void Rhino(Sketch s)
    {
        var skin = Ramp.Of("#8b8f9c");
        s.Both(Oval(8.4f, 6, 2.2f, 3.4f, -24), skin, new Form(2)).Part(Blob(7, 11, 10, 6, 16, 5, 22, 6, 25, 11, 23, 20, 16, 23, 9, 20), skin, new Form(6));
        // The horn rises from the muzzle over the middle of the face, so it must follow the head
        // shape.
        s.Part(Path("M13 18 C13 12 14.6 8 17 4.6 C17.6 9 18.6 13 19 18 Z"), Head.Horn, new Form(2.4f)).Nostrils(skin, 19, 3).Eyes(12, 5);
    }

    static void Scorpion(Sketch s)
    {
        var shell = Ramp.Of("#b4472f");
        // The tail and its black sting go first. The tail's root is at y 14 and the body oval
        // begins at 13, so the body hides where they join.
        s.Part(Stroke(3, "M17 14 C23 13 25 8 21 4.4 C19 2.8 16.6 3 15 4.6"), shell, Form.Edge).Part(Poly(16.4f, 2.6f, 17, 6.6f, 12.4f, 8), Materials.Black, Form.Edge);
        s.Both(Stroke(1.8f, "M11 17 L7 14"), shell, Form.Flat).Both(Blob(2, 11, 4, 7, 7, 6, 6, 9, 9, 9, 9, 13, 5, 15), shell, new Form(2.4f));
        s.Part(Oval(16, 18, 7, 5), shell, new Form(5)).Eyes(16, 2).Glaze(Stroke(0.8f, "M11 20 L21 20"), -1);
    }

    static void Sheep(Sketch s)
    {
        // Six discs and an oval are merged into one fleece, so its outline is bumpy but it is
        // shaded as one mass. The discs are placed in mirrored pairs, such as x 9 and 23.
        s.Part(Disc(9, 9, 4.4f).With(Disc(13, 5.6f, 4)).With(Disc(19, 5.6f, 4)).With(Disc(23, 9, 4.4f)).With(Disc(24, 15, 4)).With(Disc(8, 15, 4)).With(Oval(16, 14, 9, 9)), Ramp.Of("#f1ede4"), new Form(4));
        s.SideEars(Ramp.Of("#6a5a5e"), Head.Pink, 13).Part(Path("M11 10 C12 8 20 8 21 10 L20 18 C19 21 13 21 12 18 Z"), Ramp.Of("#6a5a5e"), new Form(5)).Nostrils(Head.Ink, 17, 0).Eyes(12);
    }

    static void Snake(Sketch s)
    {
        var scales = Ramp.Of("#6cb446");
        // The coils come before the head and neck, which pass in front of them.
        s.Part(Stroke(4.4f, "M8 21 C4 17 8 14 12 16 M24 21 C29 19 28 13 24 13"), scales, new Form(3, -0.05f));
        // Both prongs start at (6,10), which makes the fork. The head painted next covers that
        // point, so the tongue seems to come out of the mouth. The butt cap stops the tips exactly
        // at their end points.
        s.Mark(Stroke(1, "M6 10 L3 11 M6 10 L3 8", SkiaSharp.SKStrokeCap.Butt), Materials.Red, Tone.Base);
        s.Part(Path("M14 24 C13 18 20 16 18 12 C15 12.4 9 12.6 6 10.6 C5 7 10 3 17 3 C24 3 26 8 24.6 13 C23.6 17 21 19 22 24 Z"), scales, new Form(5));
        s.Stain(Path("M14 24 C13 18 19 17 18.6 12 L20.6 12 C21 17 16 19 17 24 Z"), Materials.Yellow);
        // The eye is a block of two by two dots: three yellow and a dark one at (14,7) for the
        // pupil. The dot at (8,8) is the nostril.
        s.Mark(Stroke(0.9f, "M7 10 C10 10 12 10 14 9"), scales, Tone.Line).Dots(Materials.Yellow, Tone.Light, 13, 6, 14, 6, 13, 7).Dots(Head.Ink, Tone.Line, 14, 7, 8, 8);
        s.Stain(Stroke(1.4f, "M19 3 L20 7 M23 5 L22 9 M26 11 L22 12"), Ramp.Of("#3f7a3c"));
    }

    static void Spider(Sketch s)
    {
        var body = Ramp.Of("#55455e");
        // One stroke holds three separate legs, each with its own M. They are painted before the
        // body, which covers their inner ends.
        s.Both(Stroke(1.7f, "M12 13 C8 8 5 8 3 12 M12 11 C9 4 6 3 3.6 4.6 M12 15 C8 13 5 15 4 19"), body, Form.Flat);
        s.Part(Disc(16, 8.6f, 6.4f), body, new Form(6)).Part(Oval(16, 16.4f, 6, 5), body, new Form(5, 0.06f));
        // The corners are listed top left, top right, bottom left, bottom right, so the edges
        // cross at about (16,7.5) and the polygon becomes an hourglass. Listing them in order
        // round the outside would give a plain rectangle.
        s.Mark(Poly(14.4f, 5, 17.6f, 5, 14.4f, 10, 17.6f, 10), Materials.Red, Tone.Base);
        // The eight red dots are the eyes, in mirrored pairs, and the white ones below them are
        // the fangs, each two dots tall.
        s.Dots(Materials.Red, Tone.Light, 12, 15, 13, 15, 18, 15, 19, 15, 14, 14, 17, 14, 15, 16, 16, 16).Dots(Materials.White, Tone.Base, 14, 19, 17, 19, 14, 20, 17, 20);
    }

    static void Turtle(Sketch s)
    {
        var skin = Ramp.Of("#93c25c");
        var shell = Ramp.Of("#7a6a3a");
        s.Part(Path("M3 20 C3 9 9 3 16 3 C23 3 29 9 29 20 Z"), shell, new Form(5));
        // The plate lines are laid on the shell before the head, so the head covers whatever it
        // overlaps.
        s.Glaze(Stroke(1, "M16 3 L16 9 M9 6 L12 11 M23 6 L20 11 M4 14 L10 14 M28 14 L22 14"), -2);
        s.Skull(skin, 6.4f, 6.4f, 15.6f).Eyes(13).Nostrils(skin, 16, 0).Mark(Stroke(0.9f, "M12.6 18.4 C14 19.6 18 19.6 19.4 18.4"), skin, Tone.Line);
    }
}
