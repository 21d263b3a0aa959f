/*
 * Composes a quiet piece of 55 bars with three beats each. Chords go into the score first, then
 * piano figures and strings that follow them, then the written tunes, and finishing the score
 * gives the signals. Falls belongs to Verse, Drifts to Turn and Warms to Bridge, so a changed
 * chord needs a look at its tune.
 */
using static Tamberlyn.SoundMaker.Instruments;

namespace Tamberlyn.SoundMaker;

/// <summary>For still days: a piano and falling bells, three beats to the bar.</summary>
static class FirstSnow
{
    const string Verse = "Em7 | Cmaj7 | G | D/F# | Em7 | Cmaj7 | Am7 | Bm7";
    /// <summary>
    /// Differs from Verse only in its last chord: D7sus leads to the G that opens both the bridge
    /// and the ending.
    /// </summary>
    const string Turn = "Em7 | Cmaj7 | G | D/F# | Em7 | Cmaj7 | Am7 | D7sus";
    const string Bridge = "G | D/F# | Cmaj7 | G/B | Am7 | D7 | G | B7sus";

    /// <summary>
    /// Each bar must add up to three beats; a length carries on until the next one, so "G5:1 B5 E6"
    /// fills a bar.
    /// </summary>
    const string Falls = "E5:2 G5:1 | B5:2 -:1 | D5:2 G5:1 | A5:2 -:1 | G5:1 B5 E6 | C6:1 B5 G5 | E5:2 C5:1 | D5:2 -:1";
    const string Drifts = "E5:2 G5:1 | B5:1 G5 E5 | D5:2 G5:1 | A5:1 F#5 D5 | G5:1 B5 E6 | G6:2 E6:1 | C6:1 A5 E5 | G5:2 -:1";
    const string Warms = "B5:2 A5:1 | F#5:1 A5:2 | G5:1 E5 C5 | D5:3 | E5:1 A5 C6 | C6:1 A5 F#5 | G5:3 | E5:2 F#5:1";

    /// <summary>Flakes: high notes that come down past the tune.</summary>
    const string Flakes = "-:1 B6:.5 G6 E6:1 | -:3 | -:1 D6:.5 B5 G5:1 | -:3 | -:3 | -:1 E6:.5 C6 G5:1 | -:3 | -:1 D6:.5 B5 F#5:1";

    public static Signal[] Play(SeededRandom random)
    {
        var score = new Score(random, tempo: 84, beats: 3, bars: 55);
        // 4 + 8 + 8 + 8 + 8 + 8 + 11 chords make the 55 bars. The ending stays on G for its last
        // five.
        score.Chords(0, "Em7 | Cmaj7 | Em7 | Cmaj7").Chords(4, Verse).Chords(12, Turn).Chords(20, Bridge)
            .Chords(28, Verse).Chords(36, Turn).Chords(44, "G | D/F# | Cmaj7 | G/B | Am7 | D7 | G | G | G | G | G");

        // Each pattern has six signs for the three beats of a bar. The figures stop at bar 51,
        // where the roll takes over.
        score.Broken(0, 4, Piano, "0.2.3.", 0.65, -0.2)
            .Broken(4, 20, Piano, "0.2.3.", 0.62, -0.2)
            .Broken(20, 28, Piano, "023432", 0.52, -0.2)
            .Broken(28, 44, Piano, "0.2343", 0.55, -0.2)
            .Broken(44, 51, Piano, "0.2.3.", 0.55, -0.2)
            .Roll(51, Piano, "G2 D3 B3 D4 G4 B4", 12, 0.5, -0.15);
        score.Held(8, 54, Strings, 0.2);

        // At bar 36 flute and celesta share Drifts, the flute an octave lower. The last piano tune
        // repeats the first seven bars of Warms and rests on G before the roll.
        score.Melody(0, Celesta, "-:3 | -:1 E6:.5 B5 G5:1 | -:3 | -:1 G6:.5 E6 B5:1", 0.5, 0.4)
            .Melody(4, Piano, Falls, 1, 0.1)
            .Melody(12, Celesta, Drifts, 0.75, 0.25)
            .Melody(20, Flute, Warms, 0.5, 0.2)
            .Melody(20, Celesta, "-:3 | -:3 | -:1 E6:.5 B5 G5:1 | -:3 | -:3 | -:3 | -:1 D6:.5 B5 G5:1 | -:3", 0.4, 0.45)
            .Melody(28, Piano, Falls, 0.95, 0.1)
            .Melody(28, Celesta, Flakes, 0.42, 0.45)
            .Melody(36, Flute, Drifts, 0.45, 0.2, lift: -12)
            .Melody(36, Celesta, Drifts, 0.5, 0.35)
            .Melody(44, Piano, "B5:2 A5:1 | F#5:1 A5:2 | G5:1 E5 C5 | D5:3 | E5:1 A5 C6 | C6:1 A5 F#5 | G5:3", 0.85, 0.1);
        return score.Finish(hall: 0.48, seconds: 3, top: 3800);
    }
}
