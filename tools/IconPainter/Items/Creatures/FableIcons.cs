/*
 * Adds dinosaurs, dragons and unicorns to a catalog through three separate entry methods. Each has
 * its own local Add, which builds a callback that paints the head and then the egg over it. The
 * dinosaurs have a painter each and share one shell ramp, while most dragons and the unicorns come
 * from one painter per family that takes its colours as arguments. Head supplies the mirrored
 * parts and eyes for faces seen from the front; creatures in profile get their single eye from
 * hand-placed dots.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items.Creatures;

/// <summary>Dinosaurs, dragons and unicorns.</summary>
static class FableIcons
{
    public static void AddDinosaursTo(SpriteCatalog catalog)
    {
        Add("VelociraptorEgg", Materials.Orange, Velociraptor);
        Add("TyrannosaurEgg", Materials.Green, Tyrannosaur);
        Add("TriceratopsEgg", Materials.Gray, Triceratops);
        Add("DiplodocEgg", Materials.Turquoise, Diplodoc);
        Add("PterodactylEgg", Materials.Purple, Pterodactyl);

        void Add(string name, Ramp spots, Action<Sketch> head) => catalog.Add(name, s =>
        {
            head(s);
            Egg.Shell(s, Egg.Ancient, spots);
        });
    }

    public static void AddDragonsTo(SpriteCatalog catalog)
    {
        Add("BlackDragonEgg", Ramp.Of("#4a4a60"), Materials.Purple);
        Add("RedDragonEgg", Materials.Red, Materials.Orange);
        Add("GoldenDragonEgg", Materials.Gold, Materials.Cream);
        // Added directly because the local Add can only call Dragon, and RiverDragon brings its
        // own ramps. The shell is a slightly darker red than the head.
        catalog.Add("ChineeseDragonEgg", s =>
        {
            RiverDragon(s);
            Egg.Shell(s, Ramp.Of("#c23a3a"), Materials.Gold);
        });
        Add("GreenDragonEgg", Ramp.Of("#4f9c4a"), Materials.Yellow);

        // Both ramps are used twice: scales colour the head and the shell, belly the soft parts
        // and the spots, so egg and dragon match.
        void Add(string name, Ramp scales, Ramp belly) => catalog.Add(name, s =>
        {
            Dragon(s, scales, belly);
            Egg.Shell(s, scales, belly);
        });
    }

    public static void AddUnicornsTo(SpriteCatalog catalog)
    {
        Add("BlackUnicornEgg", Ramp.Of("#4d4a60"), Materials.Purple);
        Add("BlueUnicornEgg", Ramp.Of("#7fb4ee"), Materials.Blue);
        Add("GreyUnicornEgg", Ramp.Of("#a5a9b4"), Materials.Turquoise);
        Add("PinkUnicornEgg", Ramp.Of("#f4a6c8"), Materials.Purple);
        Add("WhiteUnicornEgg", Materials.White, Materials.Pink);

        // The mane ramp doubles as the spot colour, which ties each egg to its unicorn although
        // the shell has the same pale ramp throughout.
        void Add(string name, Ramp coat, Ramp mane) => catalog.Add(name, s =>
        {
            Unicorn(s, coat, mane);
            Egg.Shell(s, Ramp.Of("#efe4f6"), mane);
        });
    }

    static void Velociraptor(Sketch s)
    {
        var skin = Ramp.Of("#d98b3a");
        s.Part(Path("M6 24 C5 17 6 12 9 9 C13 4 22 4 30 9 L29.6 13 C25 15 20 14.6 17 16 L16 24 Z"), skin, new Form(5));
        // The teeth go on after the dark mouth. The last one sits a pixel higher, at y = 11,
        // because the upper jaw line rises from 12.6 to 11.4 towards the tip.
        s.Mark(Path("M19 12.6 L29.4 11.4 L29 13 C25 14.6 20 14 18 15.6 Z"), Materials.Garnet, Tone.Dark).Dots(Materials.White, Tone.Light, 20, 12, 22, 12, 24, 12, 26, 12, 28, 11);
        s.Part(Poly(6, 13, 2, 9, 7.4f, 9.4f, 5.6f, 4.4f, 11, 7.4f), Materials.Turquoise, Form.Edge).Glaze(Stroke(1.2f, "M8 13 L11 14 M7.4 17 L10 18 M12 7 L13 9.4"), -1);
        // Four yellow pixels form the eye, then ink covers its right column at x = 18 and leaves a
        // narrow pupil.
        s.Dots(Materials.Yellow, Tone.Light, 17, 8, 18, 8, 17, 9, 18, 9).Dots(Head.Ink, Tone.Line, 18, 8, 18, 9);
    }

    static void Tyrannosaur(Sketch s)
    {
        var skin = Ramp.Of("#6f9c4a");
        s.Part(Path("M6 8 C7 3 12 2 16 2 C20 2 25 3 26 8 L26 18 L24 23 L8 23 L6 18 Z"), skin, new Form(6));
        s.Part(Path("M8 14 L24 14 L23 22 L9 22 Z"), Materials.Garnet, Form.Flat);
        // Teeth start at x = 8, 11.2, 14.4, 17.6 and 20.8, and the next value, 24, ends the loop.
        // Each is 3 wide, so the last stops at 23.8, just inside the mouth's right edge at 24.
        for (float x = 8; x < 23; x += 3.2f) s.Mark(Poly(x, 14, x + 3, 14, x + 1.5f, 17.6f), Materials.White, Tone.Light);
        s.BothMarks(Stroke(1.6f, "M8 6 L13 8"), skin, Tone.Dark).Eyes(8, 4, Materials.Yellow).Nostrils(skin, 11, 2);
    }

    static void Triceratops(Sketch s)
    {
        var skin = Ramp.Of("#8fa0b0");
        // The frill comes first because the face must cover its middle; the horns follow so that
        // they stand in front of both.
        s.Part(Blob(2.6f, 12, 5, 4, 11, 4, 16, 1.6f, 21, 4, 27, 4, 29.4f, 12, 25, 20, 7, 20), Ramp.Of("#c9825c"), new Form(3));
        s.Part(Blob(8, 12, 16, 8, 24, 12, 22, 19, 16, 23, 10, 19), skin, new Form(6));
        // The nose horn is already symmetrical around x = 16, from 14 to 18, so it is a single
        // Part, while the brow horn is given once and mirrored.
        s.Both(Path("M9.4 12 C9 8 7 5 5 2.6 C10 4 13 7 13 11 Z"), Head.Horn, Form.Edge).Part(Poly(14, 17, 16, 12, 18, 17), Head.Horn, Form.Edge).Eyes(13, 4);
    }

    static void Diplodoc(Sketch s)
    {
        var skin = Ramp.Of("#58a9a6");
        s.Part(Path("M5 24 C6 16 11 17 12 10 C12 5 15 2.6 20 2.6 C25 2.6 29 5 29.4 8.6 C29 12 24 12.4 20 12 C19 17 18 20 19 24 Z"), skin, new Form(5));
        s.Stain(Path("M14 24 C17 20 17 16 18 12 L21 12 L20 24 Z"), Ramp.Of("#d8e3b8")).Mark(Stroke(0.9f, "M23 9.6 L28.4 9"), skin, Tone.Line);
        s.Dots(Head.Ink, Tone.Line, 20, 6, 21, 6, 20, 7, 21, 7).Dots(Materials.White, Tone.Shine, 20, 6).Dots(skin, Tone.Dark, 14, 8, 13, 12, 12, 16, 9, 19, 15, 5, 27, 6);
    }

    static void Pterodactyl(Sketch s)
    {
        var skin = Ramp.Of("#a479b8");
        // Wing and crest run in under the body and head, which are painted next and hide the
        // places where they join.
        s.Part(Path("M4 24 L2 13 L9 16 L12 24 Z"), skin, new Form(3)).Part(Path("M14 8 L2 2 C6 1 14 1.4 19 5 Z"), Materials.Orange, Form.Edge);
        s.Part(Path("M12 24 L11.6 12 C12 6 17 4 21 6 L31 13 L20 14 L19 24 Z"), skin, new Form(5)).Stain(Path("M22 7 L31 13 L21 14 Z"), Ramp.Of("#e8c878"));
        // Three yellow pixels and one of ink at 18, 9 make up a 2 by 2 eye that looks towards the
        // beak.
        s.Mark(Stroke(0.8f, "M20 11.4 L30 12.8"), skin, Tone.Line).Dots(Materials.Yellow, Tone.Light, 17, 8, 18, 8, 17, 9).Dots(Head.Ink, Tone.Line, 18, 9);
    }

    static void Dragon(Sketch s, Ramp scales, Ramp belly)
    {
        s.Both(Path("M9 9 C5 8 4 4 5 1 C7.6 2.6 11 4 13 6.6 Z"), Head.Horn, Form.Edge).Both(Path("M7 12 L1.6 11 L4 15 L1.6 18 L8 18 Z"), belly, Form.Edge);
        s.Part(Path("M7 11 C8 5 24 5 25 11 L22.4 16 C23 21 20 23 16 23 C12 23 9 21 9.6 16 Z"), scales, new Form(5));
        // The muzzle spans y = 17.6 to 22.4. The nostrils, at x = 13 and 18 on row 17, lie just
        // above its curve and therefore use the scale ramp.
        s.Part(Poly(14, 8, 16, 2.6f, 18, 8), belly, Form.Edge).Muzzle(belly, 4.4f, 2.4f, 20).Nostrils(scales, 17, 2);
        // Yellow irises would be lost on gold scales, so that one ramp switches them to red. The
        // test looks for Materials.Gold, and a dragon added with some other golden ramp would get
        // yellow.
        s.BothMarks(Stroke(1.2f, "M9.4 10 L13.4 11.6"), scales, Tone.Line).Eyes(12, 4, scales == Materials.Gold ? Materials.Red : Materials.Yellow);
    }

    static void RiverDragon(Sketch s)
    {
        var scales = Ramp.Of("#e04a3c");
        // The spiky mane is wider than the face on both sides and has to precede it, or it would
        // cover the scales.
        s.Part(Poly(3, 15, 4, 8, 8, 8, 9, 3, 13, 6, 16, 2, 19, 6, 23, 3, 24, 8, 28, 8, 29, 15, 25, 22, 7, 22), Materials.Gold, new Form(3));
        s.Both(Stroke(1.8f, "M12 8 C10 6 9 3.6 9.6 1 M10.4 4.6 L7 3"), Head.Antler, Form.Flat);
        s.Part(Path("M9 11 C9 6 23 6 23 11 L22 17 C22 21 20 23 16 23 C12 23 10 21 10 17 Z"), scales, new Form(5)).Muzzle(Materials.Cream, 5, 3, 18.6f).Nostrils(scales, 17, 1);
        // The whisker is drawn once for the left side, from x = 11 out to x = 3, and mirrored.
        s.Both(Stroke(1, "M11 18 C7 18 5 16 3 18"), Materials.Gold, Form.Flat).Eyes(11, 4).BothMarks(Stroke(1.4f, "M9.6 9.4 L13 9.4"), Materials.Gold, Tone.Light);
    }

    static void Unicorn(Sketch s, Ramp coat, Ramp mane)
    {
        // The mane is split in two: this back part lies behind the neck, and the forelock is added
        // after the head.
        s.Part(Path("M7 24 C2 18 4 8 11 6 L14 12 L12 24 Z"), mane, new Form(3)).Glaze(Stroke(1, "M6 20 C5 15 7 11 10 9"), 1);
        s.Part(Poly(12, 9, 11, 2.6f, 16, 6), coat, Form.Edge);
        s.Part(Path("M10 24 C9 16 10 8 15 6 C20 4.6 22 8 24 11 L28.4 15 C29 18 27 20 24 19.4 C21 19 19.6 18 19 18 L19 24 Z"), coat, new Form(5));
        // Horn and forelock must follow the head to stand in front of it; the forelock comes
        // second and overlaps the foot of the horn.
        s.Part(Path("M17.4 7.4 L25.4 0.8 L20.6 9.4 Z"), Materials.Gold, Form.Edge.Lit(0.1f)).Part(Path("M11 10 C11 5 15 4 18 5.4 C18 9 15 10 14 13 Z"), mane, Form.Edge);
        // The eye is one pixel wide and two high. The glint replaces the upper pixel, so only 20,
        // 12 stays dark.
        s.Dots(Head.Ink, Tone.Line, 20, 11, 20, 12).Dots(Materials.White, Tone.Shine, 20, 11).Dots(coat, Tone.Dark, 26, 16);
    }
}
