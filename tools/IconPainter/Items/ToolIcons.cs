/*
 * Registers four tools once for each tier in Tier.OfTools, under names made of tool and tier.
 * AddTo stores closures and draws nothing; a shape method runs when the catalog paints the image
 * or lends it to another. Each shape lays down the handle first and the head over it, and takes
 * its materials from the tier it is given.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>Axe, pick, shovel and hammer: drawn upright, then leaned to the right.</summary>
static class ToolIcons
{
    public static void AddTo(SpriteCatalog catalog)
    {
        Add("axe", Axe);
        Add("pick", Pick);
        Add("shovel", Shovel);
        Add("hammer", Hammer);

        void Add(string stem, Action<Sketch, Tier> draw)
        {
            // "pick" and the tier Iron give "pickIron", the name by which a crate asks for it, so
            // a changed stem or tier name breaks such lookups.
            foreach (var tier in Tier.OfTools) catalog.Add(stem + tier.Name, s => s.Turned(45, _ => draw(s, tier)));
        }
    }

    /// <summary>A long wooden handle with a wrapped grip at its lower end.</summary>
    public static void Handle(Sketch s, Tier tier, float top = 0, float bottom = 34)
    {
        s.Part(Stroke(2.6f, $"M16 {bottom} L16 {top}"), tier.Shaft, Form.Edge);
        // The grip moves with the lower end: a bottom of 34 puts it at 27 to 32, the shovel's 31
        // at 24 to 29.
        s.Stain(Box(13, bottom - 7, 6, 5), tier.Wrap);
    }

    static void Axe(Sketch s, Tier tier)
    {
        Handle(s, tier, -1);
        s.Part(Path("M18.5 3 L12.5 2.5 C9.5 2.5 7 4.5 5.8 7 C5.6 10.5 7 14 9.6 16 C11 12.5 13.5 11 18.5 11 Z"),
            tier.Head, new Form(2.2f));
        s.Glaze(Path("M7.2 4 C5.6 7 6 13 9.6 16 L8 17 L3 10 Z"), 1);
        if (tier.IsPrecious) s.Mark(Disc(16, 7, 1.2f), tier.Jewel, Tone.Light);
    }

    static void Pick(Sketch s, Tier tier)
    {
        Handle(s, tier, 1);
        s.Part(Path("M2.6 13.5 C5 5.5 11 0.8 16 0.8 C21 0.8 27 5.5 29.4 13.5 C25 8.6 20.5 6.4 16 6.4 C11.5 6.4 7 8.6 2.6 13.5 Z"),
            tier.Head, new Form(2));
        s.Part(Box(13.6f, 0, 4.8f, 7.4f, 1), tier.IsPrecious ? tier.Wrap : tier.Head, Form.Edge);
    }

    static void Shovel(Sketch s, Tier tier)
    {
        // Ends at 31, so that the crossbar at 31.4 covers the end of the shaft.
        Handle(s, tier, 8, 31);
        s.Part(Stroke(2.6f, "M12.8 31.4 L19.2 31.4"), tier.Shaft, Form.Edge);
        s.Part(Path("M16 -2.6 C19.6 -0.6 21.6 3 21.6 7 L21 12.4 L17.6 14.4 L14.4 14.4 L11 12.4 L10.4 7 C10.4 3 12.4 -0.6 16 -2.6 Z"),
            tier.Head, new Form(2.6f));
        s.Glaze(Stroke(1.2f, "M16 6 L16 12"), -1);
    }

    static void Hammer(Sketch s, Tier tier)
    {
        Handle(s, tier, 0);
        s.Part(Box(8.4f, 2.6f, 15.2f, 8.2f, 1), tier.Head, new Form(2));
        s.Glaze(Box(13.4f, 2, 5.2f, 10), -1);
        if (tier.IsPrecious) s.Mark(Disc(16, 6.7f, 1.6f), tier.Jewel, Tone.Light);
    }
}
