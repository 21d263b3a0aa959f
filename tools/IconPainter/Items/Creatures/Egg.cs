/*
 * Paints the lower half of a cracked egg with four spots, and holds the shell ramps that callers
 * choose from; callers paint the creature first.
 */
using Tamberlyn.Tools.IconPainter.Drawing;
using static Tamberlyn.Tools.IconPainter.Drawing.Shape;

namespace Tamberlyn.Tools.IconPainter.Items.Creatures;

/// <summary>The broken egg in front of every hatching creature. Its colour tells the kind of creature.</summary>
static class Egg
{
    public static readonly Ramp Land = Ramp.Of("#f0e2c4");
    public static readonly Ramp Air = Ramp.Of("#bfe0ea");
    public static readonly Ramp Sea = Ramp.Of("#5fc0c4");
    public static readonly Ramp Town = Ramp.Of("#d8b27c");
    public static readonly Ramp Ancient = Ramp.Of("#b9b48a");

    public static void Shell(Sketch s, Ramp shell, Ramp spots)
    {
        // The broken rim zigzags between y = 20 and y = 23.6, so whatever was painted before stays
        // visible in the notches down to there.
        s.Part(Path("M4.4 20.6 L8 23.4 L11.6 20 L15.6 23.6 L19.6 20 L23.6 23.4 L27.6 20.6 C28 27 23 31 16 31 C9 31 4 27 4.4 20.6 Z"),
            shell, new Form(7));
        s.Stain(Disc(9.6f, 26, 1.6f), spots).Stain(Disc(15.4f, 28, 1.3f), spots).Stain(Disc(20.4f, 25.6f, 1.9f), spots).Stain(Disc(24.6f, 25, 0.9f), spots);
    }
}
