/*
 * Composes 42 bars, exactly 126 seconds at tempo 80, with even half-beats since no swing is set.
 * Chords fill all the bars first, as the broken piano, strings and bass take their notes from
 * them. Asks lies over Verse, Answers over Close and Climbs over Bridge, so a change to one of
 * these chord lines must be checked against its tune.
 */
using static Tamberlyn.SoundMaker.Instruments;

namespace Tamberlyn.SoundMaker;

/// <summary>For the day: a felt piano walks, a flute joins it.</summary>
static class MorningMeadow
{
    /// <summary>
    /// The last bar holds two chords, G7sus for two beats and then G.
    /// </summary>
    const string Verse = "Cmaj7 | Am7 | Fmaj7 | G7sus | Em7 | Am7 | Dm7 | G7sus G";
    const string Close = "Cmaj7 | Am7 | Fmaj7 | G7sus | Em7 | Am7 | Dm7 G7 | C";
    const string Bridge = "Fmaj7 | Em7 | Dm7 | Cmaj7 | Fmaj7 | G6 | Am7 | G7sus";

    const string Asks = """
        E5:1.5 G5:.5 A5:1 G5 | E5:3 -:1 | A5:1.5 G5:.5 E5:1 C5 | D5:3 -:1 |
        E5:1.5 G5:.5 B5:1 A5 | G5:1 E5:2 -:1 | F5:1.5 E5:.5 D5:1 A4 | C5:2 B4:1 -
        """;

    const string Answers = """
        E5:1.5 G5:.5 A5:1 G5 | E5:2 C5:1 - | A5:1 C6:1 B5:.5 A5 G5 E5 | D5:3 -:1 |
        E5:1.5 G5:.5 B5:1 D6 | C6:2 A5:1 - | F5:1 A5 G5:.5 F5 D5 E5 | C5:3 -:1
        """;

    const string Climbs = """
        C6:2 B5:1 A5 | G5:3 -:1 | A5:2 G5:1 F5 | E5:3 -:1 |
        A5:1 B5 C6:2 | D6:2 B5:1 G5 | C6:1.5 B5:.5 A5:2 | G5:3 -:1
        """;

    public static Signal[] Play(SeededRandom random)
    {
        var score = new Score(random, tempo: 80, beats: 4, bars: 42);
        score.Chords(0, "Cmaj7 | Fmaj7 | Cmaj7 | G7sus").Chords(4, Verse).Chords(12, Close).Chords(20, Bridge).Chords(28, Close)
            .Chords(36, "Fmaj7 | Cmaj7 | Fmaj7 | C | C | C");

        // Eight signs fill four beats. In a bar with two chords the fifth sign is the first to use
        // the second chord. The roll starts at bar 39, where Broken ends, and its 12 beats reach
        // the end of the piece.
        score.Broken(0, 20, Piano, "0.2.3.2.", 0.75, -0.2)
            .Broken(20, 28, Piano, "0234.432", 0.62, -0.2)
            .Broken(28, 36, Piano, "0.24354.", 0.65, -0.2)
            .Broken(36, 39, Piano, "0.2.3.2.", 0.6, -0.2)
            .Roll(39, Piano, "C3 G3 E4 G4 C5", 12, 0.55, -0.1);
        // Stops before bar 41, so the C of bars 39 and 40 is held for eight beats and then dies
        // away.
        score.Held(4, 41, Strings, 0.2);
        score.Low(12, 39, Bass, [2.5, 1.5], 0.7);

        score.Melody(4, Piano, Asks, 1.05, 0.15)
            .Melody(12, Flute, Answers, 0.65, 0.3)
            .Melody(20, Piano, Climbs, 1, 0.15)
            .Melody(20, Flute, "-:4 | -:1 E5:.5 G5 B5:2 | -:4 | -:1 C5:.5 E5 G5:2 | -:4 | -:4 | E5:4 | D5:3 -:1", 0.35, 0.35)
            .Melody(28, Flute, Answers, 0.6, 0.3)
            .Melody(28, Kalimba, "-:2 E6:1 C6 | -:4 | -:2 C6:1 A5 | -:2 G5:1 D6 | -:4 | -:2 E6:1 C6 | -:4 | -:1 G5 C6 E6", 0.4, -0.45)
            .Melody(36, Kalimba, "-:1 A5 C6 E6 | -:1 G5 B5 E6 | -:1 A5 C6 A5 | G5:4", 0.35, -0.45);
        return score.Finish(hall: 0.4, seconds: 2.4);
    }
}
