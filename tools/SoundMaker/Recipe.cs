namespace Tamberlyn.SoundMaker;

/// <summary>One named sound in a number of variants, with the loudness that it is brought to.</summary>
/// <param name="Path">Folder and name below the sounds folder, without number and ending.</param>
/// <param name="Variants">With one variant the file carries no number.</param>
/// <param name="Loudness">Of the loudest tenth of a second, in decibels below full scale as the ear weighs them.</param>
sealed record Recipe(string Path, int Variants, double Loudness, Func<Dice, Signal> Make)
{
    /// <summary>Creature voices and other sounds without high parts need only half the rate.</summary>
    public bool HalfRate { get; init; }

    /// <summary>Runs in a circle: no fades, and packed, since it is long.</summary>
    public bool Loops { get; init; }

    public string Ending => Loops ? ".ogg" : ".wav";

    public IEnumerable<string> Names => Variants == 1 ? [Path] : Enumerable.Range(1, Variants).Select(i => $"{Path}_{i}");
}
