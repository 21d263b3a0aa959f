/*
 * Registers an icon painter for each pairing of a worn item or shield with a material tier. AddTo
 * joins a stem to tier.Name to make the entry's name and wraps the matching draw method in a
 * callback, so the draw methods work from the sketch and tier they are handed and share no state.
 * Shapes go down from back to front, which makes the order of statements part of the picture.
 * Coordinates fit a square 32 units wide, so mirrored pairs add up to 32, like the shoulder jewels
 * at x 7.4 and 24.6.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>Everything that is worn, and the shields.</summary>
static class ArmourIcons
{
    public static void AddTo(SpriteCatalog catalog)
    {
        Add("helmet", Helmet, Tier.OfArmour);
        Add("shoulders", Shoulders, Tier.OfArmour);
        Add("cuirass", Cuirass, Tier.OfArmour);
        Add("gloves", Gloves, Tier.OfArmour);
        Add("leggings", Leggings, Tier.OfArmour);
        Add("boots", Boots, Tier.OfArmour);
        // The shield runs over the tool tiers instead, and its painter reads tier.Shaft, which the
        // armour painters don't use.
        Add("shield", Shield, Tier.OfTools);

        void Add(string stem, Action<Sketch, Tier> draw, Tier[] tiers)
        {
            // Each pass of the loop has its own tier variable, so a callback keeps the tier it was
            // made with, however late it runs.
            foreach (var tier in tiers) catalog.Add(stem + tier.Name, s => draw(s, tier));
        }
    }

    static void Helmet(Sketch s, Tier tier)
    {
        // The plume has to come before the dome, which then covers its lower end around y 8.
        if (tier.IsPrecious) s.Part(Path("M13 8 C12 3 16 0.8 22 1.6 C27 2.4 29 6 29 11 C26 8 22 7 17 9 Z"), tier.Wrap, new Form(3));
        s.Part(Path("M4.6 28 L4.6 16 C4.6 9 10 5 16 5 C22 5 27.4 9 27.4 16 L27.4 28 L20 30 L12 30 Z"), tier.Head, new Form(6));
        s.Mark(Path("M8.6 17 L23.4 17 L23.4 20 L19 21 L18 30.6 L14 30.6 L13 21 L8.6 20 Z"), tier.Head, Tone.Line);
        s.Part(Stroke(2, "M5.6 15 L26.4 15"), tier.IsMetal ? tier.Head : tier.Wrap, Form.Edge.Lit(0.12f));
        s.Part(Path("M14.8 5 L17.2 5 L17.4 22 L16 24 L14.6 22 Z"), tier.IsMetal ? tier.Head : tier.Wrap, Form.Edge.Lit(0.15f));
    }

    static void Shoulders(Sketch s, Tier tier)
    {
        s.Part(Stroke(3.4f, "M10 10 C12 16.6 20 16.6 22 10"), tier.Wrap, Form.Edge);
        // Plates are listed from the lowest to the highest, so each one overlaps the top of the
        // plate before it. Reversing the list would turn the overlap upside down.
        foreach (var plate in new[]
        {
            Path("M3.4 19 L11.4 18 C11.4 22 10.4 25 9 27.4 C7 26.4 5 26.4 3 27.4 Z"),
            Path("M2.4 14 L12.6 13 C13 17 12.4 20 11 22.6 C8 21.4 5 21.4 2 23 Z"),
            Path("M1.4 17.4 C0.8 10 4 5 9 5 C12.6 5 14.4 8 14 12 C14 14 13.4 16 12.6 17.4 C9 15.6 5 15.6 1.4 17.4 Z"),
        })
            s.Part(plate, tier.Head, new Form(4)).Part(plate.Mirrored(), tier.Head, new Form(4));
        if (tier.IsPrecious) s.Part(Disc(7.4f, 10.6f, 1.5f), tier.Jewel, Form.Edge).Part(Disc(24.6f, 10.6f, 1.5f), tier.Jewel, Form.Edge);
    }

    static void Cuirass(Sketch s, Tier tier)
    {
        s.Part(Path("M10 4 C12 8 20 8 22 4 L28 7 L27 15 L24.5 15 L25 28 L7 28 L7.5 15 L5 15 L4 7 Z"), tier.Head, new Form(3.6f));
        s.Glaze(Stroke(1, "M16 10 L16 22 M9 15 C12 18 15 17 16 15 C17 17 20 18 23 15"), -1);
        s.Part(Stroke(2, "M8 24 L24 24"), tier.Wrap, Form.Edge);
        if (tier.IsPrecious) s.Part(Disc(16, 12, 1.8f), tier.Jewel, Form.Edge);
    }

    static void Gloves(Sketch s, Tier tier)
    {
        var hand = Path("M5 25 L4 17 C3 10 5 7 8 7 C12 6 14 9 14 13 L17 15 C18 17 16 19 13.6 18.4 L13 25 Z");
        // The back glove is painted first, 4 units right of and 5 above the front one. The
        // callback ignores its argument and draws on s, so it counts on Placed shifting s itself
        // while it runs.
        s.Placed(3, -2, 1, _ => s.Part(hand.Mirrored(), tier.Head, new Form(3.4f, -0.12f)));
        s.Placed(-1, 3, 1, _ =>
        {
            s.Part(hand, tier.Head, new Form(3.4f));
            s.Glaze(Stroke(0.9f, "M7.6 8 L7.6 12 M10.6 8 L10.6 12"), -1);
            s.Part(Box(3.6f, 20.4f, 10.8f, 4.8f, 1), tier.Wrap, Form.Edge);
        });
    }

    static void Leggings(Sketch s, Tier tier)
    {
        s.Part(Path("M7 4 L25 4 L27 29 L18 29 L16 14 L14 29 L5 29 Z"), tier.Head, new Form(3.6f));
        s.Part(Box(7, 3.4f, 18, 3.6f, 1), tier.Wrap, Form.Edge);
        s.Part(Disc(9.6f, 19, 2.2f), tier.Head, Form.Edge.Lit(0.1f)).Part(Disc(22.4f, 19, 2.2f), tier.Head, Form.Edge.Lit(0.1f));
    }

    static void Boots(Sketch s, Tier tier)
    {
        var boot = Path("M8 4 L16 4 L16 17 C20 18 23 20 23 25 L8 25 Z");
        s.Placed(5, -1, 1, _ => s.Part(boot, tier.Head, new Form(3.4f, -0.14f)));
        s.Placed(-4, 3, 1, _ =>
        {
            s.Part(boot, tier.Head, new Form(3.4f));
            s.Part(Box(7.4f, 4, 9, 3.4f, 1), tier.Wrap, Form.Edge);
            // The sole straddles the boot's lower edge at y 25, and takes dark wood where the tier
            // isn't metal.
            s.Part(Box(7.6f, 23, 16, 2.4f, 1), tier.IsMetal ? tier.Wrap : Materials.DarkWood, Form.Flat);
        });
    }

    static void Shield(Sketch s, Tier tier)
    {
        var rim = Path("M4 5 C9 6 13 4.6 16 2.6 C19 4.6 23 6 28 5 C29 16 26 25 16 30 C6 25 3 16 4 5 Z");
        // Metal tiers put the head colour on the rim and the wrap inside; the others have a
        // shaft-coloured rim around a head-coloured field.
        s.Part(rim, tier.IsMetal ? tier.Head : tier.Shaft, new Form(2));
        s.Part(rim.Scaled(0.74f, 0.74f), tier.IsMetal ? tier.Wrap : tier.Head, new Form(4).Bare);
        s.Part(Disc(16, 15.6f, 3), tier.IsPrecious ? tier.Jewel : tier.Head, new Form(3));
    }
}
