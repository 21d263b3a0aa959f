/*
 * Fills a new catalog with small textures, each drawn by a function that receives its sketch. Most
 * are stacks of flat marks from the largest to the smallest. A later mark replaces the material
 * and tone of the pixels below instead of blending with them, so the order of the calls decides
 * what is seen, and a pixel's opacity is that of the last tone laid on it. Soft edges therefore
 * come from palettes whose outer tones are more transparent.
 */
using SkiaSharp;
using Tamberlyn.Tools.IconPainter.Drawing;
using Tamberlyn.Tools.IconPainter.Interface;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Effects;

/// <summary>The sky's lights, weather and particles.</summary>
static class EffectTextures
{
    /// <summary>
    /// Eight digits put the opacity first. Here it climbs from 0x14 (20 of 255) at the outline tone
    /// to 0xb0 (176) at the highlight, which Puff relies on for its soft rim.
    /// </summary>
    static readonly Ramp Smoke = Ramp.Exact("#14505058 #30545460 #58606068 #806c6c74 #a07c7c84 #b08c8c94");
    static readonly Ramp Vapor = Ramp.Exact("#14d4d4d4 #30d8d8d8 #58e0e0e0 #80ececec #a0f6f6f6 #b0ffffff");
    static readonly Ramp Sun = Ramp.Exact("#30ffd060 #60ffda70 #ffffc94a #ffffe27a #fffff0a8 #fffffbe0");
    static readonly Ramp Moon = Ramp.Exact("#20b8c8f0 #40b8c8f0 #ffaab4d0 #ffcfd8ea #ffe8eef8 #ffffffff");
    static readonly Ramp Drop = Ramp.Exact("#30509ad8 #6060a8e4 #9078b8ec #b094ccf4 #d0b8e0fa #f0eaf8ff");
    static readonly Ramp Flame = Ramp.Exact("#a0a32a1e #ffd94f1e #fff47f24 #fffcae38 #ffffd95e #fffff6c0");
    static readonly Ramp White = Ramp.Exact("#40ffffff #80ffffff #b0ffffff #ffffffff #ffffffff #ffffffff");

    public static SpriteCatalog All()
    {
        var catalog = new SpriteCatalog();
        catalog.Add("sun", 64, 64, s => s.Mark(Box(6, 6, 52, 52, 0), Sun, Tone.Line).Mark(Box(10, 10, 44, 44), Sun, Tone.Dark).Mark(Box(16, 16, 32, 32), Sun, Tone.Shade).Mark(Box(18, 18, 28, 28), Sun, Tone.Base).Mark(Box(18, 18, 22, 22), Sun, Tone.Light).Mark(Box(20, 20, 12, 12), Sun, Tone.Shine));
        catalog.Add("moon", 64, 64, DrawMoon);
        catalog.Add("star", 8, 8, s => s.Mark(Box(3, 1, 2, 6), White, Tone.Dark).Mark(Box(1, 3, 6, 2), White, Tone.Dark).Mark(Box(3, 3, 2, 2), White, Tone.Shine));
        // The three boxes overlap by two rows and the later one wins there, so the streak grows
        // denser downwards: opacity 0x60, then 0xb0, then 0xf0.
        catalog.Add("rain", 4, 32, s => s.Mark(Box(1, 0, 1, 12), Drop, Tone.Dark).Mark(Box(1, 10, 2, 14), Drop, Tone.Base).Mark(Box(1, 22, 2, 8), Drop, Tone.Shine));
        catalog.Add("splash", 16, 16, s => s.Mark(Stroke(1.4f, "M4 12 L2.6 7 M8 11 L8 4 M12 12 L13.4 7"), Drop, Tone.Light).Mark(Oval(8, 13, 5, 1.6f), Drop, Tone.Base));
        catalog.Add("snow", 16, 16, s => s.Mark(Stroke(1.2f, "M8 1.6 L8 14.4 M2.4 4.8 L13.6 11.2 M13.6 4.8 L2.4 11.2"), White, Tone.Shade).Mark(Box(6, 6, 4, 4), White, Tone.Shine));
        catalog.Add("smoke", 32, 32, s => Puff(s, Smoke));
        catalog.Add("puff", 32, 32, s => Puff(s, Vapor));
        // The bright union ends at row 22 and the one below it at row 28, which leaves a fainter
        // band as the cloud's underside.
        catalog.Add("cloud", 64, 32, s => s.Mark(Box(4, 14, 56, 14).With(Box(12, 8, 38, 20)).With(Box(20, 4, 20, 24)), White, Tone.Shade).Mark(Box(6, 14, 52, 8).With(Box(14, 8, 34, 14)).With(Box(22, 4, 16, 18)), White, Tone.Shine));
        catalog.Add("dust", 16, 16, s => s.Mark(Box(3, 5, 10, 7), White, Tone.Dark).Mark(Box(5, 3, 7, 10), White, Tone.Shade).Mark(Box(5, 5, 4, 4), White, Tone.Base));
        catalog.Add("flame", 16, 16, s => s.Mark(Path("M8 0.6 C12 5 14 7.6 13.4 11 C13 14 11 15.6 8 15.6 C5 15.6 3 14 2.6 11 C2.4 8.6 4 7.6 5 5 C6 6 7 4 8 0.6 Z"), Flame, Tone.Shade).Mark(Path("M8 5.6 C10.6 8.6 11.4 10 11 12 C10.4 14.4 5.6 14.4 5 12 C4.8 10 7 9 8 5.6 Z"), Flame, Tone.Light).Mark(Oval(8, 12.4f, 1.6f, 2), Flame, Tone.Shine));
        catalog.Add("spark", 16, 16, s => s.Mark(Signs.Star(8, 8, 7.6f, 2, 4), Flame, Tone.Light).Mark(Signs.Star(8, 8, 4, 1.6f, 4), Flame, Tone.Shine));
        catalog.Add("magic", 16, 16, s => s.Mark(Signs.Star(8, 8, 7.6f, 2, 4), White, Tone.Dark).Mark(Signs.Star(8, 8, 5, 1.8f, 4), White, Tone.Shine));
        // The inner disc replaces the bright one instead of covering it, so the bubble gets a
        // dense rim 1.2 pixels wide around a thin middle.
        catalog.Add("bubble", 16, 16, s => s.Mark(Disc(8, 8, 6.6f), Drop, Tone.Shine).Mark(Disc(8, 8, 5.4f), Drop, Tone.Dark).Mark(Box(5, 4, 2, 2), Drop, Tone.Shine));
        catalog.Add("heart", 16, 16, s => s.Part(Path("M8 14.4 C2 10 1.4 7.4 1.6 5.4 C2 2 6 1.6 8 4.4 C10 1.6 14 2 14.4 5.4 C14.6 7.4 14 10 8 14.4 Z"), Items.Materials.Ruby, new Form(3)));
        // The stem and both heads are joined before Part, so they are lit as one surface; separate
        // parts would each get their own light.
        catalog.Add("note", 16, 16, s => s.Part(Stroke(1.8f, "M6 12 L6 3 L12.4 2 L12.4 10").With(Oval(4.8f, 12.2f, 2.2f, 1.8f)).With(Oval(11.2f, 10.2f, 2.2f, 1.8f)), Items.Materials.Turquoise, Form.Flat));
        catalog.Add("anger", 16, 16, s => s.Mark(Stroke(2, "M6 2 L6 6 L2 6 M10 2 L10 6 L14 6 M2 10 L6 10 L6 14 M14 10 L10 10 L10 14"), Items.Materials.Red, Tone.Base));
        // Draws nothing, so each pixel stays transparent.
        catalog.Add("clear", 8, 8, _ => { });
        catalog.Add("shadow", 32, 32, s => Shadow(s));
        return catalog;
    }

    static void DrawMoon(Sketch s)
    {
        s.Mark(Box(10, 10, 44, 44), Moon, Tone.Line).Mark(Box(14, 14, 36, 36), Moon, Tone.Dark).Mark(Box(18, 18, 28, 28), Moon, Tone.Base).Mark(Box(18, 18, 26, 26), Moon, Tone.Light);
        // Each crater is a darker square with a lighter one on top, shifted by one pixel and one
        // smaller. For 22, 22, 6 the inner square covers 23 to 28, so the darker tone remains only
        // along the top and left edges, as in a hollow lit from the upper left.
        foreach (var (x, y, size) in new[] { (22, 22, 6), (33, 29, 8), (24, 36, 5), (39, 20, 4), (36, 41, 3) })
            s.Mark(Box(x, y, size, size), Moon, Tone.Shade).Mark(Box(x + 1, y + 1, size - 1, size - 1), Moon, Tone.Base);
    }

    /// <summary>Dense in the middle and thin at the rim, where a rotated puff would otherwise look like a saw blade.</summary>
    static void Puff(Sketch s, Ramp ramp)
    {
        // The ring number is also the tone, so six rings use up the whole palette, from the
        // outline to the highlight.
        for (int ring = 0; ring < 6; ring++)
        {
            float lift = ring * 0.5f;
            // The smallest lump shrinks from 8 to 0.75 at ring 5, so a larger step or another ring
            // would make its radius negative. The lift moves the dense core up by 2.5 pixels in
            // the end.
            SKPath Lump(float x, float y, float radius) => Disc(x, y - lift, radius - ring * 1.45f);
            s.Mark(Lump(16, 17, 12).With(Lump(9, 19, 8)).With(Lump(23, 18.5f, 8.4f)).With(Lump(14, 10.5f, 9)).With(Lump(18, 23, 8)), ramp, (Tone)ring);
        }
    }

    static void Shadow(Sketch s)
    {
        var ramp = Ramp.Exact("#20000000 #40000000 #60000000 #80000000 #90000000 #a0000000");
        // Radii go from 15 down to 4.6 while the opacity rises from 0x20 to 0x90, which darkens
        // the shadow towards its middle.
        for (int ring = 0; ring < 5; ring++) s.Mark(Disc(16, 16, 15 - ring * 2.6f), ramp, (Tone)ring);
    }
}
