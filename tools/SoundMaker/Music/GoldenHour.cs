/*
 * Builds a waltz of 58 bars, about 113 seconds at tempo 92, by writing parts into a Score. Chords
 * come first because Broken, Held and Low read the harmony of their bars, while Melody and Roll
 * carry their own pitches. All parts draw on one random source, so moving a call changes the small
 * shifts in time and force of the notes after it.
 */
using static Tamberlyn.SoundMaker.Instruments;

namespace Tamberlyn.SoundMaker;

/// <summary>For the evening: a slow waltz for guitar and flute.</summary>
static class GoldenHour
{
    const string Verse = "Fmaj7 | C/E | Dm7 | Am7 | Bbmaj7 | F/A | Gm7 | C7sus";
    /// <summary>
    /// Goes with Verse for six bars, then takes C7 and F, so that the phrase comes to rest instead
    /// of leading on.
    /// </summary>
    const string Close = "Fmaj7 | C/E | Dm7 | Am7 | Bbmaj7 | F/A | C7 | F";
    const string Bridge = "Bbmaj7 | C6 | Am7 | Dm7 | Gm7 | C7 | Fmaj7 | F";

    const string Rises = "C5:1 F5:2 | E5:1 G5:2 | F5:1 A5 G5 | E5:3 | D5:1 F5:2 | C5:1 A5:2 | Bb4:1 D5 F5 | G5:2 -:1";
    const string Returns = "C5:1 F5:2 | E5:1 G5:2 | F5:1 A5 C6 | A5:2 G5:1 | F5:1 D5:2 | C5:1 A5:2 | G5:1 D5 E5 | F5:2 -:1";
    const string Remembers = "D6:2 C6:1 | A5:1 G5:2 | C6:2 A5:1 | F5:3 | Bb5:2 A5:1 | G5:1 E5:2 | F5:1 G5 A5 | C5:2 -:1";

    /// <summary>A second voice a sixth or a third below the first.</summary>
    const string Beside = "A4:3 | G4:1 E5:2 | D5:1 F5 E5 | C5:3 | Bb4:1 D5:2 | A4:1 F5:2 | D5:1 Bb4 C5 | A4:2 -:1";

    public static Signal[] Play(SeededRandom random)
    {
        var score = new Score(random, tempo: 92, beats: 3, bars: 58);
        score.Chords(0, "Fmaj7 | Bbmaj7 | Fmaj7 | C7sus").Chords(4, Verse).Chords(12, Close).Chords(20, Bridge)
            .Chords(28, Verse).Chords(36, Bridge).Chords(44, Close).Chords(52, "Bbmaj7 | F/A | Bbmaj7 | F | F | F");

        // Six signs fill three beats. A range stops before its second number, so 0 to 20 and 20 to
        // 28 meet without playing bar 20 twice. The roll's 9 beats are the last three bars.
        score.Broken(0, 20, Guitar, "0.2.3.", 0.8, -0.25)
            .Broken(20, 28, Guitar, "023432", 0.7, -0.25)
            .Broken(28, 36, Guitar, "0.2343", 0.72, -0.25)
            .Broken(36, 44, Guitar, "023432", 0.7, -0.25)
            .Broken(44, 55, Guitar, "0.2.3.", 0.75, -0.25)
            .Roll(55, Guitar, "F2 C3 A3 C4 F4 A4", 9, 0.65, -0.2);
        // Held joins equal neighbours: the F of bars 55 and 56 becomes one chord of six beats.
        score.Held(12, 57, Strings, 0.2);
        score.Low(20, 55, Bass, [3], 0.75);

        score.Melody(4, Guitar, Rises, 1.1, 0.15)
            .Melody(12, Flute, Returns, 0.55, 0.25)
            .Melody(20, Flute, Remembers, 0.55, 0.25)
            .Melody(28, Piano, Rises, 0.95, 0.1)
            .Melody(28, Celesta, "-:3 | -:3 | -:3 | -:1 C6 E6 | -:3 | -:3 | -:3 | -:1 G5 C6", 0.45, -0.4)
            .Melody(36, Flute, Remembers, 0.5, 0.25)
            .Melody(36, Piano, "-:3 | -:1 E5 G5 | -:3 | -:1 A4 D5 | -:3 | -:1 Bb4 C5 | -:3 | -:1 A4 F4", 0.6, 0)
            .Melody(44, Flute, Returns, 0.5, 0.3)
            .Melody(44, Guitar, Beside, 0.75, 0)
            .Melody(52, Piano, "D5:1 F5:2 | C5:1 F5:2 | D5:1 A4 Bb4 | A4:3", 0.7, 0.1);
        return score.Finish(hall: 0.42, seconds: 2.6);
    }
}
