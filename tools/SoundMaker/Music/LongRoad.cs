/*
 * Sets a folk tune of 47 bars, about 125 seconds at tempo 90. Harmony goes in first, then guitar,
 * bass, strings and taps read it or keep time beside it, and last come the tunes, each eight bars
 * long to match the chord line beneath. Taps and bass wait until bar 12, and the taps rest during
 * the bridge.
 */
using static Tamberlyn.SoundMaker.Instruments;

namespace Tamberlyn.SoundMaker;

/// <summary>For travelling: a folk tune at walking pace.</summary>
static class LongRoad
{
    const string Verse = "D | Bm7 | Gmaj7 | A6 | D/F# | Gmaj7 | Em7 | A7sus";
    /// <summary>
    /// Em7 and A7 share the seventh bar, two beats each.
    /// </summary>
    const string Close = "D | Bm7 | Gmaj7 | A6 | D/F# | Gmaj7 | Em7 A7 | D";
    const string Bridge = "Gmaj7 | D/F# | Em7 | D | Gmaj7 | A6 | Bm7 | A7sus";

    const string Walks = """
        D5:1 F#5:.5 A5 A5:1 F#5 | B5:1.5 A5:.5 F#5:2 | D5:1 B5:.5 A5 F#5:1 D5 | E5:3 -:1 |
        A5:1 F#5:.5 A5 D6:1 A5 | B5:1.5 A5:.5 F#5:1 D5 | E5:1 G5:.5 F#5 E5:1 G5 | D5:2 E5:1 -
        """;

    const string Arrives = """
        D5:1 F#5:.5 A5 A5:1 F#5 | B5:1.5 D6:.5 A5:2 | B5:1 A5:.5 F#5 D5:1 F#5 | E5:3 -:1 |
        A5:1 F#5:.5 A5 D6:1 E6 | D6:1.5 B5:.5 A5:1 F#5 | E5:1 G5 E5:.5 F#5 C#5:1 | D5:3 -:1
        """;

    const string Looks = """
        D6:2 B5:1 A5 | A5:3 F#5:1 | G5:1.5 F#5:.5 E5:2 | F#5:3 -:1 |
        B5:1 D6 B5 A5 | C#6:2 A5:1 E5 | D6:1.5 B5:.5 F#5:2 | E5:3 -:1
        """;

    public static Signal[] Play(SeededRandom random)
    {
        // Half-beats come 0.04 beat late, about 27 milliseconds.
        var score = new Score(random, tempo: 90, beats: 4, bars: 47) { Swing = 0.08 };
        score.Chords(0, "D | Gmaj7 | D | A7sus").Chords(4, Verse).Chords(12, Close).Chords(20, Bridge).Chords(28, Verse)
            .Chords(36, Close).Chords(44, "D | D | D");

        score.Broken(0, 4, Guitar, "0.2.342.", 0.8, -0.25)
            .Broken(4, 20, Guitar, "0.23.232", 0.72, -0.25)
            .Broken(20, 28, Guitar, "0.2.342.", 0.68, -0.25)
            .Broken(28, 44, Guitar, "0.23.243", 0.7, -0.25)
            .Roll(44, Guitar, "D3 A3 D4 F#4 A4 D5", 10, 0.6, -0.2);
        // The second note, at beat 2.5, falls in the second half of the bar, so in Em7 A7 the bass
        // plays both roots.
        score.Low(12, 44, Bass, [2.5, 1.5], 0.7);
        // The D that ends Close in bar 43 is joined with bars 44 and 45 into one chord of 12
        // beats, under the guitar's roll.
        score.Held(12, 46, Strings, 0.17);
        score.Beat(12, 20, Tap, "6...4...", 60, 1.6, 0.1)
            .Beat(28, 44, Tap, "6..34.3.", 60, 1.5, 0.1);

        // The flute line with a lift of 12 sounds an octave above what is written: F#4 becomes
        // F#5.
        score.Melody(4, Flute, Walks, 0.6, 0.2)
            .Melody(12, Flute, Arrives, 0.6, 0.2)
            .Melody(12, Kalimba, "-:4 | -:4 | -:4 | -:1 A5:.5 C#6 E6:2 | -:4 | -:4 | -:4 | -:1 A5:.5 D6 F#6:2", 0.4, -0.4)
            .Melody(20, Piano, Looks, 1, 0.05)
            .Melody(28, Kalimba, Walks, 0.75, 0.25)
            .Melody(28, Flute, "F#4:4 | F#4:4 | D4:4 | E4:3 -:1 | F#4:4 | D4:4 | G4:4 | E4:3 -:1", 0.35, -0.35, lift: 12)
            .Melody(36, Flute, Arrives, 0.6, 0.2)
            .Melody(36, Piano, "F#4:4 | D5:4 | D5:2 B4 | C#5:3 -:1 | D5:4 | D5:2 B4 | B4:2 G4 | F#4:3 -:1", 0.6, -0.1);
        return score.Finish(hall: 0.35, seconds: 2.2);
    }
}
