/*
 * Registers nine weapons for each tier in Tier.OfTools and draws them from the tier's materials.
 * AddTo stores closures, and the shapes are drawn when the catalog needs them. Club, mace, war
 * hammer and war axe borrow ToolIcons.Handle, so a change to that handle shows here too; the
 * others draw their own grip or pole. IsMetal and IsPrecious choose between materials or add a
 * jewel.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>Everything that is swung or thrust: drawn upright, then leaned to the right.</summary>
static class WeaponIcons
{
    public static void AddTo(SpriteCatalog catalog)
    {
        Add("club", Club);
        Add("dagger", Dagger);
        Add("sword", Sword);
        Add("spear", Spear);
        Add("mace", Mace);
        Add("trident", Trident);
        Add("staff", Staff);
        Add("warHammer", WarHammer);
        Add("warAxe", WarAxe);

        void Add(string stem, Action<Sketch, Tier> draw)
        {
            // The shapes are turned by 45 degrees, and the diagonal of a 32 pixel icon is about 45
            // long. Upright drawings may therefore leave the range 0 to 32: the sword runs from
            // -5.4 at its tip to 35.9 at its pommel.
            foreach (var tier in Tier.OfTools) catalog.Add(stem + tier.Name, s => s.Turned(45, _ => draw(s, tier)));
        }
    }

    static void Club(Sketch s, Tier tier)
    {
        // Starts at 18, behind the club's body, which reaches down to 25 and hides the joint.
        ToolIcons.Handle(s, tier, 18);
        s.Part(Path("M16 -2 C19.5 -2 21.6 1 21.4 5 C21 12 19 18 18 25 L14 25 C13 18 11 12 10.6 5 C10.4 1 12.5 -2 16 -2 Z"),
            tier.Head, new Form(5));
        s.Glaze(Stroke(1.3f, "M12 9.5 L20 9.5 M13 15 L19 15"), -2);
    }

    static void Dagger(Sketch s, Tier tier)
    {
        s.Part(Stroke(3, "M16 29 L16 23"), tier.Wrap, Form.Edge);
        s.Part(Disc(16, 30, 2), tier.Head, Form.Edge);
        s.Part(Path("M16 0 L19.4 9 L19 21 L13 21 L12.6 9 Z"), tier.Head, new Form(3.4f));
        // Wood and bone are not metals, so their guard takes the wrap; from copper on it takes the
        // shaft's material.
        s.Part(Stroke(2.6f, "M10 21.6 L22 21.6"), tier.IsMetal ? tier.Shaft : tier.Wrap, Form.Edge);
    }

    static void Sword(Sketch s, Tier tier)
    {
        s.Part(Stroke(2.8f, "M16 33 L16 27"), tier.Wrap, Form.Edge);
        s.Part(Disc(16, 34, 1.9f), tier.IsPrecious ? tier.Jewel : tier.Head, Form.Edge);
        s.Part(Path("M16 -5.4 L19 3 L18.8 25 L13.2 25 L13 3 Z"), tier.Head, new Form(3));
        // In wood and bone the guard has the shaft's material, which sets it apart from the blade;
        // metal swords use one metal for both.
        s.Part(Path("M8.6 22.4 C12 24.6 20 24.6 23.4 22.4 L23.8 25 C20 27.8 12 27.8 8.2 25 Z"),
            tier.IsMetal ? tier.Head : tier.Shaft, Form.Edge);
        if (tier.IsPrecious) s.Mark(Disc(16, 25.4f, 1.1f), tier.Jewel, Tone.Base);
    }

    static void Spear(Sketch s, Tier tier)
    {
        s.Part(Stroke(2.2f, "M16 35 L16 6"), tier.Shaft, Form.Edge);
        s.Part(Path("M16 -5 L19.4 3 L20.4 7.4 L17.4 11 L14.6 11 L11.6 7.4 L12.6 3 Z"), tier.Head, new Form(3.4f));
        s.Part(Stroke(2.4f, "M14.6 12.6 L17.4 12.6"), tier.Wrap, Form.Edge);
    }

    static void Mace(Sketch s, Tier tier)
    {
        ToolIcons.Handle(s, tier, 8);
        // Twelve points as x and y pairs, mirrored about x 16: 19 faces 13, and 23.4 faces 8.6.
        // Move a point together with its partner to keep the head even.
        s.Part(Poly(16, -3.4f, 19, 0.6f, 23.4f, 1.6f, 22.6f, 6, 24.4f, 10, 20.4f, 11.6f, 16, 15, 11.6f, 11.6f, 7.6f, 10,
            9.4f, 6, 8.6f, 1.6f, 13, 0.6f), tier.Head, new Form(2.4f, -0.08f));
        s.Part(Disc(16, 6.2f, 3.6f), tier.IsPrecious ? tier.Jewel : tier.Head, new Form(3.6f).Bare);
    }

    static void Trident(Sketch s, Tier tier)
    {
        s.Part(Stroke(2.2f, "M16 35 L16 10"), tier.Shaft, Form.Edge);
        // Butt caps stop the prongs at y 3 and -1, and the points start one pixel lower, at 4 and
        // 0, so that they overlap. With joins everything into one shape before Part draws it, so
        // the fork is treated as a single piece.
        s.Part(Stroke(2.6f, "M9.4 3 L9.4 7 C9.4 12 22.6 12 22.6 7 L22.6 3 M16 -1 L16 12", SkiaSharp.SKStrokeCap.Butt)
            .With(Poly(7, 4, 9.4f, -0.4f, 11.8f, 4)).With(Poly(20.2f, 4, 22.6f, -0.4f, 25, 4))
            .With(Poly(13.4f, 0, 16, -4.6f, 18.6f, 0)), tier.Head, Form.Edge);
        s.Part(Stroke(2.4f, "M14.6 14 L17.4 14"), tier.Wrap, Form.Edge);
    }

    static void Staff(Sketch s, Tier tier)
    {
        // Wood and bone staffs have a pole of the same material as the head, metal ones a pole of
        // the shaft's.
        s.Part(Stroke(2.4f, "M16 35 L16 11"), tier.IsMetal ? tier.Shaft : tier.Head, Form.Edge);
        s.Part(Stroke(2.8f, "M16 13 C9 11 8.4 3 13 -0.4 M16 13 C23 11 23.6 3 19 -0.4"), tier.Head, Form.Edge);
        // Not limited to precious tiers: every tier has a Jewel, such as Leaf for wood and Stone
        // for bone.
        s.Part(Disc(16, 5.2f, 3.7f), tier.Jewel, new Form(3.4f, 0.1f));
        s.Stain(Box(13, 15, 6, 3), tier.Wrap);
    }

    static void WarHammer(Sketch s, Tier tier)
    {
        ToolIcons.Handle(s, tier, -1);
        // The side spike starts at x 19, while the head drawn later reaches x 20 and covers its
        // base.
        s.Part(Poly(19, 4, 26.6f, 7.6f, 19, 10), tier.Head, Form.Edge);
        s.Part(Poly(14, 0, 16, -4.6f, 18, 0), tier.Head, Form.Edge);
        s.Part(Path("M20 2.4 L20 11.4 L11 11.4 L7 13.4 L5.6 8 L8.6 2 L11 2.4 Z"), tier.Head, new Form(2.2f));
        s.Glaze(Box(13.6f, 1, 4.6f, 12), -1);
        if (tier.IsPrecious) s.Mark(Disc(16, 7, 1.5f), tier.Jewel, Tone.Light);
    }

    static void WarAxe(Sketch s, Tier tier)
    {
        ToolIcons.Handle(s, tier, -3);
        var blade = Path("M16 4 L11 2.6 C9 1.8 7.4 3 6.2 5.4 C5.4 9 6.2 13 8.8 15.6 C10.4 12.6 12.4 11.4 16 10.6 Z");
        s.Part(blade, tier.Head, new Form(2.2f));
        s.Part(blade.Mirrored(), tier.Head, new Form(2.2f));
        // Drawn last, from x 14 to 18, to hide the inner edges of the blades at x 16.
        s.Part(Box(14, 2.6f, 4, 9.6f, 1), tier.IsPrecious ? tier.Jewel : tier.Shaft, Form.Edge);
    }
}
