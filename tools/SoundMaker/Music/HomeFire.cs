/*
 * Writes a tune of 40 bars, exactly 100 seconds at tempo 96, into a Score and returns its
 * channels. The chords are set before the accompaniment, which looks them up bar by bar. There is
 * no closing roll: the accompaniment runs through bar 39, whose D7sus leads back to the G of bar
 * 0.
 */
using static Tamberlyn.SoundMaker.Instruments;

namespace Tamberlyn.SoundMaker;

/// <summary>For the lobby: a light tune that says welcome and goes round without an end.</summary>
static class HomeFire
{
    const string Verse = "G | D/F# | Em7 | Cmaj7 | G/B | Cmaj7 | Am7 | D7sus D";
    const string Bridge = "Cmaj7 | D6 | Bm7 | Em7 | Cmaj7 | D6 | G | D7sus";

    /// <summary>
    /// May run over two lines because Melody splits notes at any white space. Chords splits only at
    /// spaces, so chord texts must stay on one line.
    /// </summary>
    const string Greets = """
        -:.5 B4 D5 G5 A5:1 G5 | F#5:1.5 D5:.5 A4:2 | -:.5 B4 D5 G5 B5:1 A5 | G5:1.5 E5:.5 E5:2 |
        -:.5 D5 G5 A5 B5:1 D6 | B5:1.5 A5:.5 G5:2 | -:.5 E5 G5 A5 C6:1 B5 | A5:3 -:1
        """;

    const string Sings = """
        E5:1.5 G5:.5 B5:2 | A5:1.5 F#5:.5 D5:2 | D5:1.5 F#5:.5 A5:2 | G5:3 -:1 |
        E5:1.5 G5:.5 C6:2 | B5:1 A5 F#5 A5 | G5:2 B5:1 D6 | A5:3 -:1
        """;

    public static Signal[] Play(SeededRandom random)
    {
        // Swing delays a note on the half-beat by 0.08 beat, which is 0.05 seconds here.
        var score = new Score(random, tempo: 96, beats: 4, bars: 40) { Swing = 0.16 };
        score.Chords(0, Verse).Chords(8, Verse).Chords(16, Bridge).Chords(24, Verse).Chords(32, Bridge);

        // The bass starts at beats 0, 1.5 and 3. In a bar of D7sus D only the third note falls in
        // the second half and takes D.
        score.Broken(0, 40, Guitar, "0.2.342.", 0.72, -0.3)
            .Low(0, 40, Bass, [1.5, 1.5, 1], 0.62)
            .Held(8, 40, Strings, 0.17)
            .Beat(0, 40, Shaker, "36453645", gain: 0.6, side: 0.4)
            .Beat(8, 16, Tap, "7..36...", 62, 2, -0.1)
            .Beat(16, 40, Tap, "7..36.3.", 62, 2, -0.1);

        score.Melody(0, Kalimba, Greets, 0.8, 0.2)
            .Melody(8, Kalimba, Greets, 0.75, 0.2)
            .Melody(8, Piano, "-:4 | -:2 F#4:1 A4 | -:4 | -:2 G4:1 B4 | -:4 | -:2 E5:1 G5 | -:4 | -:1 A4 D5 F#5", 0.6, -0.1)
            .Melody(16, Flute, Sings, 0.5, 0.25)
            .Melody(24, Piano, Greets, 0.95, 0.1)
            .Melody(24, Flute, "-:4 | A4:4 | -:4 | G4:4 | -:4 | E5:4 | -:4 | G5:2 F#5:1 -", 0.32, 0.35)
            .Melody(32, Flute, Sings, 0.45, 0.25)
            .Melody(32, Kalimba, "-:2 B5:1 G5 | -:2 A5:1 F#5 | -:2 A5:1 F#5 | -:1 G5 B5 E6 | -:2 C6:1 G5 | -:2 B5:1 A5 | -:1 B5 D6 G6 | -:1 D5 G5 A5", 0.4, -0.35);
        return score.Finish(hall: 0.3, seconds: 1.8);
    }
}
