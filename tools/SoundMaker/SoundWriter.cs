namespace Tamberlyn.SoundMaker;

/// <summary>Renders sound recipes and writes them below one folder.</summary>
sealed class SoundWriter(string folder)
{
    public static string FindFolder()
    {
        for (DirectoryInfo? at = new(Environment.CurrentDirectory); at != null; at = at.Parent)
        {
            if (File.Exists(Path.Combine(at.FullName, "Tamberlyn.slnx")))
                return Path.Combine(at.FullName, "assets", "Sounds");
        }
        throw new DirectoryNotFoundException("Run this inside the repository, or name a folder with --out.");
    }

    /// <summary>Writes all variants of a sound and returns their figures.</summary>
    public IEnumerable<(string Name, Measure Measure)> Make(Recipe recipe) => recipe.Names.Select(name =>
    {
        Signal[] sound = Mastering.Finish(recipe.Make(new SeededRandom(name)), recipe);
        string file = Path.Combine(folder, name + recipe.Ending);
        if (recipe.Packed)
            OggFile.Write(file, sound, recipe.Loops, Quality(recipe, sound));
        else
            WavFile.Write(file, sound, recipe.Loops);
        return (name, Measure.Of(sound, recipe));
    }).ToArray();

    /// <summary>Packing quality. A short loop meets its seam often, so that must be cleaner.</summary>
    static double Quality(Recipe recipe, Signal[] sound) => recipe.Loops && sound[0].Seconds < 20 ? 7 : 3;
}
