namespace Tamberlyn.SoundMaker;

/// <summary>One named sound in a number of variants, with the loudness that it is brought to.</summary>
/// <param name="Path">Folder and name below the sounds folder, without number and ending.</param>
/// <param name="Variants">With one variant the file carries no number.</param>
/// <param name="Loudness">Of the loudest moment, in decibels below full scale as the ear weighs them.</param>
/// <param name="Make">Gives one channel, or two for what surrounds the player.</param>
sealed record Recipe(string Path, int Variants, double Loudness, Func<SeededRandom, Signal[]> Make)
{
    public Recipe(string path, int variants, double loudness, Func<SeededRandom, Signal> make)
        : this(path, variants, loudness, random => [make(random)]) { }

    /// <summary>The end runs into the start, so neither is faded.</summary>
    public bool Loops { get; init; }

    /// <summary>Stored as OGG: everything that is more than a moment long.</summary>
    public bool Packed { get; init; }

    public string Ending => Packed ? ".ogg" : ".wav";

    public IEnumerable<string> Names => Variants == 1 ? [Path] : Enumerable.Range(1, Variants).Select(i => $"{Path}_{i}");

    /// <summary>A sound that goes on for ever.</summary>
    public static Recipe Loop(string path, double loudness, Func<SeededRandom, Signal> make) =>
        LoopAround(path, loudness, random => [make(random)]);

    /// <summary>The same, around the player.</summary>
    public static Recipe LoopAround(string path, double loudness, Func<SeededRandom, Signal[]> make) =>
        Piece(path, loudness, random => Seam.Settle(make(random)));

    /// <summary>Music: it can go round too, but it has a beginning.</summary>
    public static Recipe Piece(string path, double loudness, Func<SeededRandom, Signal[]> make) =>
        new(path, 1, loudness, make) { Loops = true, Packed = true };
}
