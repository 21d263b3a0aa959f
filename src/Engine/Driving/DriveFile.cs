using System.Collections;

namespace Tamberlyn.Engine;

/// <summary>
/// A script that plays the game: one command per line, such as "key W 1.5" or "click "Play"". All lines are parsed before the first one runs.
/// </summary>
public sealed class DriveFile
{
    readonly List<(DriveLine Line, Func<IEnumerator> Run)> steps = [];

    DriveFile(string file, IEnumerable<string> lines)
    {
        var number = 0;
        foreach (var text in lines)
        {
            var line = new DriveLine(file, ++number, text);
            if (line.Count == 0)
                continue;
            if (line.Word(0) == "limit")
                TimeoutSeconds = line.Number(1);
            else
                steps.Add((line, DriveCommands.Read(line)));
        }
    }

    /// <summary>Real time after which the run fails; set by a line such as "limit 600".</summary>
    public float TimeoutSeconds { get; private set; } = 300;

    internal IReadOnlyList<(DriveLine Line, Func<IEnumerator> Run)> Steps => steps;

    public static DriveFile Load(string file) =>
        File.Exists(file) ? new DriveFile(file, File.ReadLines(file)) : throw new DriveException($"there is no drive file '{file}'");

    public static DriveFile Parse(string file, string text) => new(file, text.Split('\n'));
}
