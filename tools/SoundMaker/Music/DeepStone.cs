/*
 * Composes the cave music as one score of 29 bars with four beats each. The chords are laid first,
 * as the held, low and broken parts name no notes of their own; written melodies follow, and the
 * score is then finished into signals.
 */
using static Tamberlyn.SoundMaker.Instruments;

namespace Tamberlyn.SoundMaker;

/// <summary>For caves: a kalimba circles over long low chords. Dark, yet not unkind.</summary>
static class DeepStone
{
    const string Ground = "Dm9 | Dm9 | Bbmaj7 | Bbmaj7 | Gm7 | Gm7 | Am7 | Am7";
    const string Light = "Fmaj7 | C6 | Dm7 | Dm7 | Bbmaj7 | C6 | Dm9 | Dm9";

    /// <summary>
    /// A length holds until the next one is given: "A4:2 D5:1 E5" is 2 + 1 + 1 = 4 beats. Each bar
    /// has to fill four.
    /// </summary>
    const string Calls = "A4:2 D5:1 E5 | F5:3 -:1 | D5:2 A4:1 C5 | Bb4:3 -:1 | G4:2 Bb4:1 D5 | F5:2 D5 | E5:3 C5:1 | A4:3 -:1";
    const string Echoes = "A5:2 G5:1 F5 | E5:3 -:1 | F5:2 E5:1 D5 | A4:3 -:1 | D5:2 F5:1 A5 | G5:2 E5 | F5:1 E5 D5:2 | -:4";

    public static Signal[] Play(SeededRandom random)
    {
        var score = new Score(random, tempo: 62, beats: 4, bars: 29);
        // 8 + 8 + 8 + 5 chords fill the 29 bars.
        score.Chords(0, Ground).Chords(8, Light).Chords(16, Ground).Chords(24, "Bbmaj7 | C6 | Dm9 | Dm9 | Dm9");

        score.Held(0, 28, Strings, 0.24);
        score.Low(0, 27, Bass, [4], 0.85);
        score.Broken(0, 8, Kalimba, "..3.45..", 0.75, -0.35)
            .Broken(8, 16, Kalimba, "..3.4.5.", 0.65, -0.35)
            .Broken(16, 24, Kalimba, "..354.3.", 0.7, -0.35)
            .Broken(24, 27, Kalimba, "..3.4...", 0.45, -0.35);

        // Tunes are written for the chords beneath them: Echoes for Light at bar 8, Calls for
        // Ground at bar 16.
        score.Melody(2, Kalimba, "-:4 | -:2 F5:1 D5 | -:4 | -:2 D5:1 Bb4 | -:4 | -:2 E5:1 C5", 0.5, 0.4)
            .Melody(8, Flute, Echoes, 0.42, 0.2, lift: -12)
            .Melody(16, Piano, Calls, 0.85, 0.1)
            .Melody(16, Flute, "-:4 | -:4 | F4:4 | D4:3 -:1 | -:4 | -:4 | C4:4 | E4:3 -:1", 0.3, -0.3)
            .Melody(24, Piano, "D5:2 F5 | E5:2 C5 | D5:1 A4 F4:2", 0.7, 0.1)
            .Roll(27, Kalimba, "D4 A4 E5", 8, 0.5, -0.2);
        return score.Finish(hall: 0.7, seconds: 4.2, top: 3000);
    }
}
