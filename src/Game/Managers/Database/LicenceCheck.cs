/*
 * Compares the package names in the build's dependency list with the first cells of the page's
 * table rows, and throws one DataException that names all missing packages.
 */
using System.Text.Json;
using System.Text.RegularExpressions;

namespace Tamberlyn.Game;

/// <summary>Checks that the licences page names every package that ships with the game.</summary>
static partial class LicenceCheck
{
    const string PageFile = "Pages/Licences.html";

    public static void CheckContent()
    {
        var page = File.ReadAllText(Path.Combine(Assets.Root, PageFile));
        string[] names = [.. TableRow().Matches(page).Select(static row => row.Groups[1].Value)];
        // The added dots make a row cover whole name segments, case-sensitively: "A.B" covers
        // "A.B" and "A.B.C", but not "A.BC".
        string[] missing = [.. ReadPackages().Where(package => !Array.Exists(names, name => $"{package}.".StartsWith($"{name}.", StringComparison.Ordinal)))];
        if (missing.Length > 0)
            throw new DataException($"{Path.GetFileName(Assets.Root)}/{PageFile}", 1, $"The table lacks {string.Join(", ", missing)}");
    }

    /// <summary>The build lists all dependencies, direct and transitive, beside the game's assembly.</summary>
    static IEnumerable<string> ReadPackages()
    {
        using var dependencies = JsonDocument.Parse(File.ReadAllBytes(Path.ChangeExtension(typeof(LicenceCheck).Assembly.Location, ".deps.json")));
        // Keys have the form name/version, so the cut leaves the name; other types, such as
        // project, are skipped.
        foreach (var library in dependencies.RootElement.GetProperty("libraries").EnumerateObject())
            if (library.Value.GetProperty("type").ValueEquals("package"))
                yield return library.Name[..library.Name.IndexOf('/')];
    }

    /// <summary>
    /// The lazy group ends at the first closing tag, so later cells are ignored; a row matches only
    /// without attributes or spaces between the tags.
    /// </summary>
    [GeneratedRegex("<tr><td>(.+?)</td>")]
    private static partial Regex TableRow();
}
