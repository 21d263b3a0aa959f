/*
 * Gives the numbers from which Touch builds the sound of each block material. A part that is left
 * out stays null and Touch skips it, so glass and metal have no loose pieces and spread changes
 * nothing for them. Where Body is missing, pitch moves only the low thud, and by its square root.
 * Field order matters, because static initializers run from top to bottom.
 */
namespace Tamberlyn.SoundMaker;

/// <summary>Everything that blocks are made of. The folders under Blocks carry these names.</summary>
static class Materials
{
    /// <summary>
    /// Ratios multiply the base pitch of a Body: wood at 215 Hz has its second mode near 348 Hz.
    /// These tables must stay above the materials, which would otherwise be built with null.
    /// </summary>
    static readonly double[] Plank = [1, 1.62, 2.41, 3.3, 4.8, 7.1, 10.4];
    static readonly double[] Slab = [1, 1.47, 2.09, 2.76, 3.9];
    static readonly double[] Sheet = [1, 1.51, 2.28, 2.93, 4.11, 5.43, 6.8, 8.7, 11.2];
    static readonly double[] Pane = [1, 1.74, 2.33, 3.12, 4.05];

    public static readonly Material Grass = new("Grass")
    {
        Weight = new(88, 0.09, 0.55),
        Brush = new(900, 4200, 0.085, 0.22),
        Grit = new(16, 1800, 5200, 1.2, 0.016, 0.3),
        Pieces = 3,
    };

    public static readonly Material Dirt = new("Dirt")
    {
        Weight = new(78, 0.11, 0.8),
        Brush = new(180, 1500, 0.07, 0.4),
        Grit = new(12, 500, 2200, 1.4, 0.014, 0.42),
        Pieces = 4,
    };

    public static readonly Material Sand = new("Sand")
    {
        Weight = new(70, 0.08, 0.35),
        Brush = new(1100, 5200, 0.12, 0.3),
        Grit = new(46, 2000, 6500, 0.9, 0.007, 0.2),
        Pieces = 3,
    };

    public static readonly Material Gravel = new("Gravel")
    {
        Weight = new(84, 0.08, 0.4),
        Brush = new(700, 3600, 0.05, 0.12),
        Grit = new(17, 1100, 4800, 4.5, 0.02, 1.1),
        Pieces = 5,
    };

    public static readonly Material Stone = new("Stone")
    {
        Weight = new(125, 0.07, 0.55),
        Body = new(690, Slab, 0.042, 0.3),
        Brush = new(600, 5200, 0.024, 0.5),
        Grit = new(7, 1300, 4200, 2.2, 0.012, 0.6),
        Pieces = 6,
    };

    /// <summary>
    /// Settle keeps a floor of three clicks, so a spread of 0.03 s, which works out at 1.28 pieces,
    /// still gives three.
    /// </summary>
    public static readonly Material Wood = new("Wood")
    {
        Weight = new(112, 0.09, 0.5),
        Body = new(215, Plank, 0.16, 0.4),
        Brush = new(400, 4600, 0.016, 0.5),
        Grit = new(3, 900, 3600, 2.5, 0.014, 0.45),
        Pieces = 5,
        PieceRise = 1.5,
    };

    public static readonly Material Leaves = new("Leaves")
    {
        Weight = new(120, 0.05, 0.1),
        Brush = new(1500, 5200, 0.1, 0.12),
        Grit = new(22, 1900, 5600, 1.6, 0.012, 0.4),
        Pieces = 4,
    };

    /// <summary>
    /// Top has to be above the default of 7200 Hz here, as the brush reaches 9000 Hz and the
    /// highest mode about 7700 Hz.
    /// </summary>
    public static readonly Material Glass = new("Glass")
    {
        Weight = new(150, 0.04, 0.15),
        Body = new(1900, Pane, 0.22, 0.3),
        Brush = new(3000, 9000, 0.012, 0.3),
        Pieces = 16,
        PieceRise = 2.1,
        Top = 13000,
        Level = -1,
    };

    public static readonly Material Metal = new("Metal")
    {
        Weight = new(135, 0.08, 0.35),
        Body = new(470, Sheet, 0.42, 0.22),
        Brush = new(1200, 7000, 0.014, 0.35),
        Pieces = 4,
        PieceRise = 1.4,
        Top = 11000,
    };

    public static readonly Material Cloth = new("Cloth")
    {
        Weight = new(82, 0.1, 0.5),
        Brush = new(220, 1700, 0.11, 0.4),
        Grit = new(5, 500, 1500, 0.8, 0.03, 0.2),
        Pieces = 2,
    };

    /// <summary>
    /// Regular gives each click its own slot, and a jitter of 0.3 of a slot cannot make two of them
    /// swap places.
    /// </summary>
    public static readonly Material Snow = new("Snow")
    {
        Weight = new(74, 0.09, 0.4),
        Brush = new(500, 2600, 0.1, 0.16),
        Grit = new(15, 750, 2400, 2.2, 0.013, 0.75, Regular: true),
        Pieces = 3,
    };

    public static readonly Material Ice = new("Ice")
    {
        Weight = new(130, 0.05, 0.3),
        Body = new(1150, Pane, 0.1, 0.28),
        Brush = new(1800, 7000, 0.018, 0.3),
        Grit = new(6, 2200, 5200, 5, 0.012, 0.4),
        Pieces = 10,
        PieceRise = 1.7,
        Top = 11000,
    };

    /// <summary>
    /// Touch scales bubbles by their pitch and not by strength: one at 1500 Hz gets about half the
    /// gain of one at 380 Hz, however weak the touch.
    /// </summary>
    public static readonly Material Water = new("Water")
    {
        Weight = new(95, 0.1, 0.25),
        Brush = new(500, 3200, 0.17, 0.18),
        Bubbles = new(9, 380, 1500, 0.32),
        Pieces = 4,
    };

    /// <summary>
    /// Must stay below the materials, or it would hold nulls.
    /// </summary>
    public static readonly Material[] All =
        [Grass, Dirt, Sand, Gravel, Stone, Wood, Leaves, Glass, Metal, Cloth, Snow, Ice, Water];
}
