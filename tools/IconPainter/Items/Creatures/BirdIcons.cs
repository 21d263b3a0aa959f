/*
 * Adds the flying creatures to a catalog, each as a drawing callback. AddTo pairs a name with a
 * spot ramp and a head painter, and its local Add wraps them so that the head is painted first and
 * the egg over its lower part. The painters keep no state beyond the fixed ramps and the sketch
 * they are handed. They work from back to front around a middle at x = 16, so the order of calls
 * inside a painter decides what hides what.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items.Creatures;

/// <summary>Everything that flies, each hatching from its egg.</summary>
static class BirdIcons
{
    static readonly Ramp Beak = Ramp.Of("#f2a93a");
    static readonly Ramp Brown = Ramp.Of("#8b6242");
    /// <summary>
    /// Colours the crow and the toucan themselves, and the egg spots of the bat, crow and toucan,
    /// so a change here shows in three icons.
    /// </summary>
    static readonly Ramp Raven = Ramp.Of("#464a63");

    public static void AddTo(SpriteCatalog catalog)
    {
        Add("bat", Raven, Bat);
        Add("crow", Raven, Crow);
        Add("eagle", Brown, Eagle);
        // The lambda fixes the extra arguments so that Owl fits the one-argument painter that Add
        // expects; the snowy owl reuses it without tufts.
        Add("owl", Brown, s => Owl(s, Brown, Ramp.Of("#e0c39a"), true));
        Add("parrot", Materials.Green, Parrot);
        Add("snowyOwl", Materials.White, s => Owl(s, Materials.White, Ramp.Of("#dfe7ee"), false));
        Add("toucan", Raven, Toucan);
        Add("vulture", Head.Pink, Vulture);

        void Add(string name, Ramp spots, Action<Sketch> head) => catalog.Add(name, s =>
        {
            head(s);
            Egg.Shell(s, Egg.Air, spots);
        });
    }

    static void Bat(Sketch s)
    {
        var fur = Ramp.Of("#6a5470");
        // The wing reaches in to x = 11, while the skull drawn later starts at x = 9, so the skull
        // hides the joint.
        s.Both(Path("M11 13 L8 5 L1.6 8 L3 12 L2 17 L5.6 16 L7 20 L11 18 Z"), fur, new Form(2, -0.1f));
        s.Both(Poly(9, 11, 8.6f, 1, 15, 6), fur, Form.Edge).BothMarks(Poly(10.4f, 8, 10.2f, 4, 12.6f, 6.6f), Head.Pink);
        s.Skull(fur, 7, 7, 13).Nose(14, Head.Pink).Eyes(11).Dots(Materials.White, Tone.Light, 14, 17, 17, 17, 14, 18, 17, 18);
    }

    static void Crow(Sketch s)
    {
        s.Part(Blob(6, 22, 6, 10, 11, 4, 17, 3, 23, 6, 25, 12, 25, 22), Raven, new Form(7));
        s.Part(Path("M20 9 C25 8 29 10 31 14 C27 14.6 23 15 20 14 Z"), Ramp.Of("#74727f"), Form.Edge);
        // A profile has one eye, so it is set by hand: a pale ring, a 2 by 2 pupil, then a glint
        // that must come last because it reuses the pupil's pixel at 17, 9.
        s.Mark(Disc(18, 9.6f, 1.4f), Materials.White, Tone.Light).Dots(Head.Ink, Tone.Line, 17, 9, 18, 9, 17, 10, 18, 10).Dots(Materials.White, Tone.Shine, 17, 9);
        s.Glaze(Stroke(0.9f, "M8 15 L10 18 M12 15 L14 18 M10 11 L12 13"), 1);
    }

    static void Eagle(Sketch s)
    {
        s.Part(Path("M5 24 L6 14 L26 14 L27 24 Z"), Brown, new Form(4));
        s.Part(Path("M7 18 C5 8 9 3 16 3 C23 3 27 8 25 18 L22 16 L20 19 L16 16.6 L12 19 L10 16 Z"), Materials.White, new Form(6));
        s.Part(Path("M13 11 L19 11 C20 15 18 19 16 20 C14 19 12 15 13 11 Z"), Beak, new Form(3));
        s.Eyes(9, 4, Materials.Yellow).BothMarks(Stroke(1.1f, "M10 7.6 L14 9.4"), Brown, Tone.Dark);
    }

    static void Owl(Sketch s, Ramp feathers, Ramp face, bool tufts)
    {
        if (tufts) s.Both(Poly(6, 10, 5.6f, 1.4f, 13, 5), feathers, Form.Edge);
        s.Part(Blob(5, 14, 8, 6, 16, 3.4f, 24, 6, 27, 14, 25, 23, 7, 23), feathers, new Form(7));
        // BigEyes with apart 4.6 centres the left eye on 16 - 4.6 = 11.4, the middle of the face
        // disc. Change both numbers together.
        s.BothStains(Disc(11.4f, 12, 5), face).BigEyes(Materials.Yellow, 12, 4.6f, 3.2f).Part(Poly(14, 13.4f, 18, 13.4f, 16, 17.6f), Beak, Form.Edge);
        // The tufts flag also picks the fleck colour, since the snowy owl's pale face ramp would
        // hardly show on white feathers.
        s.Dots(tufts ? face : Ramp.Of("#8b95a8"), tufts ? Tone.Base : Tone.Shade, 15, 6, 16, 7, 12, 6, 19, 6, 10, 18, 12, 19, 19, 19, 21, 18, 14, 20, 17, 20);
    }

    static void Parrot(Sketch s)
    {
        s.Part(Path("M13 6 C12 2 15 1 18 1.4 C18 3 20 3 21 6 Z"), Materials.Yellow, Form.Edge);
        s.Part(Blob(6, 23, 6, 11, 10, 5, 16, 3.6f, 22, 5, 26, 11, 26, 23), Materials.Red, new Form(7));
        s.BothStains(Path("M5 15 L9 15 L11 24 L5 24 Z"), Materials.Blue).BothMarks(Oval(10.6f, 11.4f, 3, 3.6f), Materials.White, Tone.Base);
        s.Part(Path("M12.6 9 C13 7.6 19 7.6 19.4 9 C20 14 18 18 16 19 C14 18 12 14 12.6 9 Z"), Materials.Black, new Form(3)).Eyes(10, 5);
    }

    static void Toucan(Sketch s)
    {
        s.Part(Blob(4, 23, 4, 11, 8, 5, 14, 4, 18, 8, 18, 15, 17, 23), Raven, new Form(6)).Stain(Blob(10, 14, 17, 13, 17, 22, 10, 22), Materials.White);
        s.Part(Path("M14 7 C20 4 28 6 30 16 C28 14.6 27 14.4 25 15 C21 16 17 15.6 14 14 Z"), Materials.Orange, new Form(4));
        s.Stain(Path("M26 7 L31 17 L26 16 Z"), Materials.Black).Mark(Stroke(0.9f, "M15 11.4 C19 12 23 11 27 12"), Materials.Garnet, Tone.Base);
        s.Mark(Disc(11, 9.6f, 2), Materials.Turquoise, Tone.Light).Dots(Head.Ink, Tone.Line, 10, 9, 11, 9, 10, 10, 11, 10).Dots(Materials.White, Tone.Shine, 10, 9);
    }

    static void Vulture(Sketch s)
    {
        var skin = Ramp.Of("#dd8f86");
        s.Part(Path("M3 24 L4 17 L8 15 L24 15 L28 17 L29 24 Z"), Ramp.Of("#5d4b48"), new Form(4));
        // The four discs are joined into one shape and mirror each other around 16 (8 with 24, 13
        // with 19). The skull follows, so the head rises in front of the ruff.
        s.Part(Disc(8, 17.4f, 3).With(Disc(13, 18.6f, 3)).With(Disc(19, 18.6f, 3)).With(Disc(24, 17.4f, 3)), Ramp.Of("#ece2d2"), new Form(3));
        s.Skull(skin, 6.8f, 7.6f, 9.4f).Part(Path("M13.4 9.4 L18.6 9.4 C19.6 13 18 17 16 18 C14 17 12.4 13 13.4 9.4 Z"), Ramp.Of("#cfc29c"), new Form(3)).Eyes(7);
    }
}
