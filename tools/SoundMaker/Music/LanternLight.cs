/*
 * Lays out 33 slow bars, exactly 120 seconds at tempo 66. Each bar gets its chord before Held and
 * Broken look it up; the melodies are written out and only have to fit those chords by ear.
 * Strings open alone, the piano enters at bar 2 and the celesta at bar 4.
 */
using static Tamberlyn.SoundMaker.Instruments;

namespace Tamberlyn.SoundMaker;

/// <summary>For the night: few notes, much air between them.</summary>
static class LanternLight
{
    const string Verse = "Am9 | Fmaj7 | Cmaj7 | Em7 | Am9 | Fmaj7 | Dm7 | Em7";
    const string Bridge = "Fmaj7 | G6 | Cmaj7 | Am7 | Fmaj7 | G6 | Am9 | Am9";

    const string Glimmers = "E5:1 A5 B5:2 | C6:3 -:1 | B5:1 G5 E5:2 | D5:1 E5:3 | E5:1 A5 C6:2 | A5:3 -:1 | F5:1.5 E5:.5 D5:2 | B4:3 -:1";
    const string Glimmers2 = "E5:1 A5 B5:2 | C6:1 E6:2 -:1 | B5:1 G5 E5:1 G5 | D5:1 E5:3 | E5:1 A5 C6:1 B5 | A5:3 -:1 | F5:1 A5 D5:2 | E5:3 -:1";
    const string Hums = "A4:2 C5:1 E5 | D5:3 B4:1 | C5:2 G5 | E5:3 -:1 | A4:2 C5:1 E5 | G5:2 D5 | C5:1 B4 A4:2 | -:4";

    public static Signal[] Play(SeededRandom random)
    {
        var score = new Score(random, tempo: 66, beats: 4, bars: 33);
        score.Chords(0, "Am9 | Am9 | Fmaj7 | Em7").Chords(4, Verse).Chords(12, Bridge).Chords(20, Verse).Chords(28, "Fmaj7 | Em7 | Am9 | Am9 | Am9");

        // Equal chords are joined even across sections: Am9 ends the bridge in bars 18 and 19 and
        // opens the verse in bar 20, so it sounds as one chord of 12 beats.
        score.Held(0, 32, Strings, 0.23);
        // Broken stops at bar 30, where the roll takes over for 12 beats, the last three bars.
        score.Broken(2, 12, Piano, "0..2....", 0.6, -0.15)
            .Broken(12, 20, Piano, "0.23..4.", 0.55, -0.15)
            .Broken(20, 30, Piano, "0..2..3.", 0.55, -0.15)
            .Roll(30, Piano, "A2 E3 B3 C4 E4", 12, 0.5, -0.15);

        score.Melody(4, Celesta, Glimmers, 0.85, 0.3)
            .Melody(12, Piano, Hums, 0.9, 0.1)
            .Melody(12, Celesta, "-:4 | -:2 D6:1 B5 | -:4 | -:2 C6:1 E6 | -:4 | -:2 B5:1 D6 | -:4 | -:1 E5 A5 B5", 0.45, 0.45)
            .Melody(20, Celesta, Glimmers2, 0.8, 0.3)
            .Melody(20, Flute, "-:4 | A4:4 | G4:4 | B4:3 -:1 | C5:4 | A4:3 -:1 | F4:2 A4 | G4:3 -:1", 0.3, -0.3)
            .Melody(28, Celesta, "A5:1 C6 E6:2 | D6:1 B5 G5:2 | E5:1 A5 B5:2", 0.7, 0.3);
        // The top of 3600 is lower than the 4200 that Finish uses by default.
        return score.Finish(hall: 0.55, seconds: 3.4, top: 3600);
    }
}
