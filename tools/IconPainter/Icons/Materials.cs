/*
 * Derives each palette once, when the class is first used, by giving one colour to Ramp.Of, which
 * keeps it as the Base tone and works out the other five. A Ramp does not change after it is
 * built, so icons painted in parallel can share these fields. A colour string that cannot be
 * parsed makes the class fail to initialize, and with it every drawing that uses any of the
 * palettes.
 */
using Tamberlyn.Tools.IconPainter.Drawing;

namespace Tamberlyn.Tools.IconPainter.Icons;

/// <summary>The palettes that several icons share; the block pictures use the same hues.</summary>
static class Materials
{
    public static readonly Ramp Wood = Ramp.Of("#a9733f");
    public static readonly Ramp DarkWood = Ramp.Of("#7c5133");
    public static readonly Ramp Bone = Ramp.Of("#e2d5b0");
    public static readonly Ramp Leather = Ramp.Of("#a8623a");
    public static readonly Ramp Stone = Ramp.Of("#8f9197");

    public static readonly Ramp Copper = Ramp.Of("#dd7d4b");
    public static readonly Ramp Iron = Ramp.Of("#b3aca6");
    public static readonly Ramp Silver = Ramp.Of("#c9d6e8");
    public static readonly Ramp Gold = Ramp.Of("#f3bd34");
    public static readonly Ramp Palladium = Ramp.Of("#bf9bd6");
    public static readonly Ramp Platinum = Ramp.Of("#8fdcd3");
    public static readonly Ramp Titanium = Ramp.Of("#6580b8");

    public static readonly Ramp Coal = Ramp.Of("#3d3f4a");
    public static readonly Ramp LapisLazuli = Ramp.Of("#3157c9");
    public static readonly Ramp Amethyst = Ramp.Of("#a35be0");
    public static readonly Ramp Emerald = Ramp.Of("#2fbf68");
    public static readonly Ramp Topaz = Ramp.Of("#f59a2e");
    public static readonly Ramp Garnet = Ramp.Of("#a5294f");
    public static readonly Ramp Ruby = Ramp.Of("#e8344a");
    public static readonly Ramp Sapphire = Ramp.Of("#2c8ff0");
    public static readonly Ramp Obsidian = Ramp.Of("#4b3a66");
    public static readonly Ramp Diamond = Ramp.Of("#8ee9f4");

    /// <summary>
    /// Pale colours have little room upwards: with l at 0.9 the Light tone lies at 0.936, while 0.4
    /// would give 0.616.
    /// </summary>
    public static readonly Ramp White = Ramp.Of("#eef0f2");
    public static readonly Ramp Gray = Ramp.Of("#8a8f98");
    /// <summary>
    /// Dark colours have a lower limit: Ramp.Of puts the outline at 0.13 + l * 0.22 and Dark at l *
    /// 0.66, so below an l of about 0.295 the outline would be lighter than Dark.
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
    public static readonly Ramp String = Ramp.Of("#dcd6c8");
}
