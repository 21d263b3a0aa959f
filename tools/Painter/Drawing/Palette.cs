/*
 * Holds the ramps that the brushes are given, each built once when the class is initialised. Of
 * reads shades as written, darkest first, while Around derives six from a single colour. Brushes
 * pick shades by index, so the order and number of colours in a string matter: Ramp clamps an
 * index, and a missing sixth colour would not fail but quietly make shade 5 the same as shade 4.
 */
namespace Tamberlyn.Painter;

/// <summary>The shades of everything that is painted. All blocks draw from here, which ties the set together.</summary>
public static class Palette
{
    public static readonly Ramp Soil = Ramp.Of("#3f2a2b #5a3d35 #74503c #8a6145 #a2764f #b98d60");
    /// <summary>
    /// Lower than Soil in each channel of each shade, so the two stay apart wherever they meet.
    /// </summary>
    public static readonly Ramp TilledSoil = Ramp.Of("#2f1f22 #45302c #593d32 #6f4d3a #866046 #9d7653");
    public static readonly Ramp Sand = Ramp.Of("#b08a5c #cfa96f #e2c286 #ecd199 #f3ddab #faebc4");
    public static readonly Ramp Sandstone = Ramp.Of("#96704c #b98f5f #d4ae76 #e0be87 #ebce9a #f5e0b4");
    public static readonly Ramp Stone = Ramp.Of("#474a59 #5d6170 #727785 #838895 #969ba6 #aeb2ba");
    public static readonly Ramp Limestone = Ramp.Of("#7f7a72 #a09a8c #bdb7a6 #cbc6b4 #d9d5c4 #e9e6d8");
    public static readonly Ramp Granite = Ramp.Of("#5b3d3f #7b5550 #996d63 #ab7e71 #bf9483 #d6b09d");
    public static readonly Ramp Diorite = Ramp.Of("#6d7079 #9699a0 #b9bbbf #cdced0 #dfe0e0 #f2f2ef");
    public static readonly Ramp Andesite = Ramp.Of("#3f4c50 #55656a #6b7c7f #7c8d8e #90a09f #a9b6b3");
    public static readonly Ramp Bedrock = Ramp.Of("#15141f #24232f #363541 #494853 #5f5e67 #7b7a80");
    public static readonly Ramp Clay = Ramp.Of("#7d5c55 #9c7a6f #b59488 #c4a598 #d1b6a9 #e2cdc2");
    /// <summary>Bluer than it looks: sunlight is warm and would turn white into cream.</summary>
    public static readonly Ramp Snow = Ramp.Of("#7d98c6 #9db5da #bfd1ec #d6e4f9 #e2edfc #f2f8ff");
    /// <summary>
    /// Ends in pure white, which White does not: its last shade is #fdfdfa.
    /// </summary>
    public static readonly Ramp Cloud = Ramp.Of("#8fa6cc #b4c7e2 #d0deef #e2ecf6 #f0f6fb #ffffff");
    public static readonly Ramp Ice = Ramp.Of("#5f92c4 #7db0d9 #98c8e7 #aed8ef #c8e8f6 #eefaff");
    public static readonly Ramp Water = Ramp.Of("#1f4f8f #2a67a9 #357dbd #4492cc #62add9 #9fd6ec");
    public static readonly Ramp Lava = Ramp.Of("#5e1a1c #99281c #d1451c #ef7223 #fba53a #ffe27a");
    /// <summary>
    /// No channel of any shade is lower than in Lava, so the same drawing glows brighter in this
    /// ramp.
    /// </summary>
    public static readonly Ramp Flame = Ramp.Of("#a32a1e #d94f1e #f47f24 #fcae38 #ffd95e #fff6c0");

    public static readonly Ramp Grass = Ramp.Of("#2c5b3a #3c763c #4f9141 #63a548 #7cb951 #a0cf62");
    public static readonly Ramp GrassLight = Ramp.Of("#46703a #5a883e #729f45 #88b34f #a0c55d #c2da7c");
    /// <summary>
    /// Red and green drop below Grass in each shade while blue stays within four steps of it, so
    /// this grass is cooler as well as darker. Scaling Grass evenly would not give these tones.
    /// </summary>
    public static readonly Ramp GrassDark = Ramp.Of("#1b3f38 #26563f #336c45 #41804b #549354 #74ab62");
    public static readonly Ramp GrassYellow = Ramp.Of("#755d2e #947938 #b09545 #c6ac55 #d7c06b #e9d893");
    public static readonly Ramp GrassYellowLight = Ramp.Of("#8f763e #af954c #cbb05c #dcc36f #e8d488 #f3e3ab");
    /// <summary>
    /// Green falls further than red: shade 3 loses 20 in red but 47 in green against GrassYellow,
    /// which turns it towards orange.
    /// </summary>
    public static readonly Ramp GrassYellowDark = Ramp.Of("#5f3a22 #7d4e26 #9b672c #b27d34 #c59443 #dab063");
    public static readonly Ramp GoldenLeaves = Ramp.Of("#8a6630 #a68138 #bb963f #cca94a #dabb5e #ead080");
    public static readonly Ramp Dry = Ramp.Of("#6b5138 #8b6d47 #a88a59 #bfa26d #d2b884 #e6d2a4");
    public static readonly Ramp Dead = Ramp.Of("#3e3034 #574543 #715b52 #8a7264 #a38b79 #bfaa96");
    public static readonly Ramp Moss = Ramp.Of("#33502f #46683a #5b8044 #6f954d #89aa5a #a9c273");
    /// <summary>
    /// The colour given becomes shade 3. The darkest shade lies 0.27 lower in lightness, with its
    /// hue turned up to 24.3 degrees towards 290; the lightest lies 0.13 higher, turned up to 14.3
    /// degrees towards 95.
    /// </summary>
    public static readonly Ramp Sage = Ramp.Around("#93a88a");

    /// <summary>
    /// From here on each wood is followed by its bark, which is greyer at shade 3: red and blue lie
    /// 146 apart in Acacia but 19 in AcaciaBark. Timber.Rings puts a wood and a bark side by side
    /// on one face.
    /// </summary>
    public static readonly Ramp Birch = Ramp.Of("#8d6f52 #b1926b #cfb186 #dfc399 #ead3ad #f5e4c5");
    public static readonly Ramp BirchBark = Ramp.Of("#6a6468 #a09a98 #c6c1ba #dcd8cf #e9e6de #f7f5ef");
    public static readonly Ramp Oak = Ramp.Of("#5c3d2a #825a37 #a17546 #b48854 #c59b65 #d9b680");
    public static readonly Ramp OakBark = Ramp.Of("#4a362a #634a35 #7c5f42 #927350 #a88962 #bfa37c");
    public static readonly Ramp Spruce = Ramp.Of("#3c2822 #573b2c #6f4d37 #815c41 #946d4d #ab8763");
    public static readonly Ramp SpruceBark = Ramp.Of("#42302c #573f36 #6d5142 #81634f #96775f #ac8f75");
    public static readonly Ramp Tropical = Ramp.Of("#6b3a2c #93563b #b4714b #c5835a #d4976b #e6b48a");
    public static readonly Ramp TropicalBark = Ramp.Of("#46342a #604a38 #7c6347 #937a57 #aa926a #c3ad85");
    public static readonly Ramp Acacia = Ramp.Of("#6b2c1d #924120 #b45a2a #c76c35 #d68047 #e89f68");
    public static readonly Ramp AcaciaBark = Ramp.Of("#4d4544 #635957 #7a706a #8e847b #a3998e #bab1a4");
    public static readonly Ramp DarkOak = Ramp.Of("#24171a #382420 #4c3228 #5b3d2f #6d4b39 #86624c");
    public static readonly Ramp DarkOakBark = Ramp.Of("#382c2b #4a3a35 #5c4940 #6d594c #806b5b #978270");

    public static readonly Ramp Iron = Ramp.Of("#34384a #50566a #727a8d #929aaa #b4bbc6 #dde2e6");
    public static readonly Ramp Brass = Ramp.Of("#5b3420 #8a5a24 #bb8530 #d9a840 #efc95f #fdeb9d");
    public static readonly Ramp White = Ramp.Of("#8b8796 #b3afb9 #d3d0d3 #e4e2e0 #f0efeb #fdfdfa");
    public static readonly Ramp Gray = Ramp.Around("#8d8f99");
    public static readonly Ramp Yellow = Ramp.Of("#9c6426 #c48a2e #e0ac3c #efc24e #f8d56b #fdeaa0");
    /// <summary>
    /// Blue exceeds green in the three dark shades and falls below it in the three light ones, the
    /// lean towards violet and yellow that Around produces by turning the hue.
    /// </summary>
    public static readonly Ramp Red = Ramp.Of("#58202f #822e38 #a83f40 #bf5048 #d16a57 #e49178");
    /// <summary>
    /// Straw.Side takes shades 1, 3 and 5 from here for its cords, whatever ramp it is given, so a
    /// change also shows on bales.
    /// </summary>
    public static readonly Ramp Brown = Ramp.Of("#402a28 #5e4034 #7b5641 #8f684e #a47d60 #bf9c7d");
    public static readonly Ramp Black = Ramp.Of("#12111b #1f1e2b #2e2d3c #3d3c4c #52515f #72717d");
}
