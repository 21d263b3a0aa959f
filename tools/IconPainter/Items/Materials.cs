/*
 * Holds the colour ramps that the icon painters have in common, created once when the class is
 * first used and never reassigned. A ramp comes either from a single colour through Ramp.Of or
 * from six listed colours through Ramp.Exact, which run from dark to light. Painters pass a ramp
 * along with a Tone or a Form, so a change here shows in each icon that uses it.
 */
using Tamberlyn.Tools.IconPainter.Drawing;

namespace Tamberlyn.Tools.IconPainter.Items;

/// <summary>The palettes that several icons share; the block images use the same hues.</summary>
static class Materials
{
    public static readonly Ramp Wood = Ramp.Of("#a9733f");
    public static readonly Ramp DarkWood = Ramp.Of("#7c5133");
    public static readonly Ramp Bone = Ramp.Of("#e2d5b0");
    public static readonly Ramp Leather = Ramp.Of("#a8623a");
    /// <summary>
    /// The rock under the ores in MineralIcons has this grey, so an ore's ramp must stand out
    /// against #8f9197.
    /// </summary>
    public static readonly Ramp Stone = Ramp.Of("#8f9197");

    /// <summary>
    /// Keep the six colours in order from darkest to lightest when editing, as the other Exact
    /// ramps do.
    /// </summary>
    public static readonly Ramp Copper = Ramp.Exact("#542722 #8c3f2b #bd5f36 #da7d46 #f0a266 #ffcf9c");
    public static readonly Ramp Iron = Ramp.Of("#b3aca6");
    /// <summary>
    /// Used for oreIron, while ingotIron takes Iron, whose grey is much closer to that of Stone.
    /// </summary>
    public static readonly Ramp RawIron = Ramp.Exact("#4d3a3c #86655a #b68f78 #d4b197 #e9cdb5 #fceadb");
    public static readonly Ramp Silver = Ramp.Exact("#3c4a6e #6d81a6 #a3b6d2 #c8d7e8 #e4eef7 #ffffff");
    public static readonly Ramp Gold = Ramp.Exact("#6b3a17 #a8691d #dc9b26 #f7c235 #ffde62 #fff6b8");
    public static readonly Ramp Palladium = Ramp.Exact("#4a2350 #7f3d7c #b360a0 #d685bd #eeacd4 #ffdff0");
    public static readonly Ramp Platinum = Ramp.Exact("#2f5551 #568a80 #8abcae #b2dbcd #d3efe4 #f5fffa");
    public static readonly Ramp Titanium = Ramp.Exact("#1f2a4c #364a7c #5872a8 #7c98c8 #a6c0e4 #dbebff");

    /// <summary>
    /// Ends in the middling grey #8b8991, where Silver and Diamond end in white, so even the
    /// brightest spots on coal stay dull.
    /// </summary>
    public static readonly Ramp Coal = Ramp.Exact("#14121c #22202c #33313e #474552 #63616c #8b8991");
    public static readonly Ramp LapisLazuli = Ramp.Exact("#151d5c #1f3295 #2b4cc4 #4470de #719bee #cfe0ff");
    public static readonly Ramp Amethyst = Ramp.Exact("#35155f #5a2a94 #8244c2 #a76be0 #cd9ff2 #f6e2ff");
    public static readonly Ramp Emerald = Ramp.Exact("#0d4630 #14743f #1fa04f #3bc766 #7fe68d #dcffd2");
    public static readonly Ramp Topaz = Ramp.Exact("#7a3510 #b85a12 #e6851c #fba834 #ffcb6b #fff0c2");
    public static readonly Ramp Garnet = Ramp.Exact("#38101e #601626 #8a2030 #ad3340 #cd5f5c #f2a595");
    public static readonly Ramp Ruby = Ramp.Exact("#650d35 #a11345 #d82253 #f44c6c #ff8c96 #ffe0dc");
    public static readonly Ramp Sapphire = Ramp.Exact("#0f2766 #17469e #2069cc #3f92ea #80c1fa #dff4ff");
    public static readonly Ramp Obsidian = Ramp.Exact("#0b0816 #191128 #2a1d42 #40305f #6c5a92 #b9a8e0");
    public static readonly Ramp Diamond = Ramp.Exact("#1a5a7a #2b90ad #4cc3d4 #83e4e8 #bff8f4 #ffffff");

    public static readonly Ramp White = Ramp.Of("#eef0f2");
    public static readonly Ramp Gray = Ramp.Of("#8a8f98");
    /// <summary>
    /// A dark grey, not pure black, which leaves room for tones below it.
    /// </summary>
    public static readonly Ramp Black = Ramp.Of("#3a3a45");
    public static readonly Ramp Red = Ramp.Of("#d9403a");
    public static readonly Ramp Orange = Ramp.Of("#ef8a2c");
    public static readonly Ramp Yellow = Ramp.Of("#f6d246");
    public static readonly Ramp Green = Ramp.Of("#5fb043");
    public static readonly Ramp Turquoise = Ramp.Of("#35c4bd");
    public static readonly Ramp Blue = Ramp.Of("#3f78dd");
    public static readonly Ramp Purple = Ramp.Of("#8d52c9");
    public static readonly Ramp Pink = Ramp.Of("#f08cb8");

    public static readonly Ramp Leaf = Ramp.Of("#63a83c");
    public static readonly Ramp Water = Ramp.Of("#4aa6ea");
    public static readonly Ramp Lava = Ramp.Of("#f7762a");
    public static readonly Ramp Glass = Ramp.Of("#cfe6ee");
    public static readonly Ramp Cream = Ramp.Of("#f3e3c2");
    /// <summary>
    /// Within this class the simple name String means this ramp and hides System.String.
    /// </summary>
    public static readonly Ramp String = Ramp.Of("#dcd6c8");
}
