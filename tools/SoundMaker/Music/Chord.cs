namespace Tamberlyn.SoundMaker;

/// <summary>A chord by its usual name, such as Am7 or C/E.</summary>
sealed class Chord
{
    static readonly Dictionary<string, int[]> Kinds = new()
    {
        [""] = [0, 4, 7],
        ["m"] = [0, 3, 7],
        ["6"] = [0, 4, 7, 9],
        ["m6"] = [0, 3, 7, 9],
        ["7"] = [0, 4, 7, 10],
        ["m7"] = [0, 3, 7, 10],
        ["maj7"] = [0, 4, 7, 11],
        ["add9"] = [0, 2, 4, 7],
        ["m9"] = [0, 2, 3, 7, 10],
        ["maj9"] = [0, 2, 4, 7, 11],
        ["sus2"] = [0, 2, 7],
        ["sus"] = [0, 5, 7],
        ["7sus"] = [0, 5, 7, 10],
    };

    readonly int root, bass;
    readonly int[] steps;

    public Chord(string name)
    {
        string[] parts = name.Split('/');
        int at = Pitch.Letter(parts[0], out root);
        if (!Kinds.TryGetValue(parts[0][at..], out steps!))
            throw new FormatException($"The chord \"{name}\" is of an unknown kind.");
        bass = root;
        if (parts.Length > 1)
            Pitch.Letter(parts[1], out bass);
    }

    /// <summary>The lowest note, between E2 and D#3.</summary>
    public int Bass => Lift(bass, 40);

    /// <summary>The notes laid closely above F3. Chords that share notes keep them in place, so the voices hardly move.</summary>
    public int[] Close
    {
        get
        {
            // The bass already has the root of a large chord.
            int[] close = steps.Where(step => step > 0 || steps.Length < 5).Select(step => Lift(root + step, 53)).Order().ToArray();
            // Two notes a half-step apart rub; an octave between them makes the same colour warm.
            return close.Select((pitch, i) => i + 1 < close.Length && close[i + 1] - pitch == 1 ? pitch + 12 : pitch).Order().ToArray();
        }
    }

    /// <summary>The notes as a hand spreads them: bass and fifth below, everything above that close together.</summary>
    public int[] Spread
    {
        get
        {
            int low = Lift(bass, 43);
            int[] upper = Enumerable.Range(0, 3)
                .SelectMany(octave => steps.Where(Rings).Select(step => Lift(root + step, 55) + 12 * octave))
                .Where(pitch => pitch > low + 8)
                .Order()
                .ToArray();
            int fifth = Lift(root + 7, low + 3);
            return [low, .. fifth < upper[0] ? new[] { fifth } : [], .. upper];
        }
    }

    /// <summary>Broken chords ring into one another, so of two notes a half-step apart only one may sound.</summary>
    bool Rings(int step) => !(step == 0 && steps.Contains(11)) && !(step == 2 && steps.Contains(3));

    static int Lift(int pitch, int lowest) => lowest + ((pitch - lowest) % 12 + 12) % 12;
}
