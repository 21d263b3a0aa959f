using System.Text;

namespace Tamberlyn.SoundMaker;

/// <summary>Turns recipes into files below one folder.</summary>
sealed class Workshop(string folder)
{
    const double Quality = 3;

    public static string FindFolder()
    {
        for (DirectoryInfo? at = new(Environment.CurrentDirectory); at != null; at = at.Parent)
        {
            if (File.Exists(Path.Combine(at.FullName, "Tamberlyn.slnx")))
                return Path.Combine(at.FullName, "assets", "Sounds");
        }
        throw new DirectoryNotFoundException("Run this inside the repository, or name a folder with --out.");
    }

    /// <summary>Writes all variants of a sound and returns a line of figures for each.</summary>
    public IEnumerable<string> Make(Recipe recipe) => recipe.Names.Select(name =>
    {
        Signal[] sound = Mastering.Finish(recipe.Make(new Dice(name)), recipe);
        string file = Path.Combine(folder, name + recipe.Ending);
        if (recipe.Packed)
            OggFile.Write(file, sound, recipe.HalfRate, Quality);
        else
            WavFile.Write(file, sound, recipe.HalfRate);
        return Measure.Of(sound, recipe).Line(name);
    }).ToArray();

    /// <summary>The list by which definitions find the variants of a sound.</summary>
    public void WriteIndex(IEnumerable<Recipe> recipes)
    {
        var text = new StringBuilder("# Written by tools/SoundMaker: every sound with its variants, below this folder.\n");
        foreach (Recipe recipe in recipes)
            text.Append($"{recipe.Path}: [{string.Join(", ", recipe.Names.Select(name => name + recipe.Ending))}]\n");
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, "sounds.yaml"), text.ToString());
    }
}
