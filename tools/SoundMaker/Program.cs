/*
 * Turns the command line into a choice of recipes and an output folder, then renders the choice
 * through one SoundWriter. Help and listing return before a folder is looked for or a sound made.
 * Otherwise each finished variant gives one line of figures. The code returned is 0 when no fault
 * was measured, 1 when one was, and 2 for a bad option or a name that matches nothing.
 */
using Tamberlyn.SoundMaker;

const string help = """
    Makes every sound of the game from scratch and writes it below assets/Sounds.
    The same tool writes the same files each time; a sound's chance is seeded by its name.

    dotnet run -c Release --project tools/SoundMaker [-- OPTIONS] [NAME...]

      NAME         only sounds whose path starts so, such as Blocks/Wood or Music
      --out DIR    write elsewhere
      --list       name the sounds and write nothing
      --help       this text

    Each line that it prints gives length, peak, loudness (of the loudest tenth of a second, or
    three seconds in long sounds), the middle of the spectrum, the offset from zero, and the level
    at the edges of the file (in a loop the jump at its seam: 1 or more is a click).
    A word in capitals after them names a defect, and the tool then ends with code 1.
    Short sounds become WAV files. Long ones are packed as OGG, for which oggenc must be
    installed (Debian: vorbis-tools); neither the game nor its build needs it.

    To add a sound, give it a line in the family where it belongs (Voices or Music).
    """;

var only = new List<string>();
string? folder = null;
bool list = false;
for (int i = 0; i < args.Length; i++)
{
    switch (args[i])
    {
        case "--help" or "-h":
            Console.WriteLine(help);
            return 0;
        case "--list":
            list = true;
            break;
        // As the last argument, --out fails this guard and falls to the option case below, which
        // ends with code 2.
        case "--out" when i + 1 < args.Length:
            folder = args[++i];
            break;
        case var option when option.StartsWith('-'):
            Console.Error.WriteLine($"Unknown option or missing value: {option}. Try --help.");
            return 2;
        default:
            only.Add(args[i]);
            break;
    }
}

// Names are prefixes of the recipe's path, which has no variant number: Blocks/Wood can match
// several sounds, but adding _2 to a path does not pick its second variant.
Recipe[] wanted = SoundCatalog.Sounds.Where(r => only.Count == 0 || only.Any(r.Path.StartsWith)).ToArray();
if (wanted.Length == 0)
{
    Console.Error.WriteLine($"No sound is named {string.Join(" or ", only)}. Try --list.");
    return 2;
}
if (list)
{
    foreach (Recipe recipe in wanted)
        Console.WriteLine($"{recipe.Path} ({recipe.Variants})");
    return 0;
}

var writer = new SoundWriter(folder ?? SoundWriter.FindFolder());
Console.WriteLine(Measure.Heading);
bool faulty = false;
// Recipes render side by side, yet AsOrdered hands the results back in catalogue order, so the
// report reads the same each run.
foreach ((string name, Measure measure) in wanted.AsParallel().AsOrdered().SelectMany(writer.Make))
{
    Console.WriteLine(measure.Line(name));
    // A fault is only remembered, so the remaining sounds are still made and reported.
    faulty |= measure.Fault.Length > 0;
}
return faulty ? 1 : 0;
