using System.Globalization;
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>The named values that a drive can print, expect and wait for.</summary>
public static class DriveValues
{
    static readonly Dictionary<string, Func<DriveLine, Func<object?>>> readers = new()
    {
        ["scene"] = static _ => static () => Scene.Active.Name,
        ["errors"] = static _ => static () => Log.ErrorCount,
    };

    /// <summary>Adds a value. The getter returns null, shown as "none", while the value doesn't exist, so that a drive can wait for it.</summary>
    public static void Register(string name, Func<object?> getValue) => readers.Add(name, _ => getValue);

    /// <summary>Adds a value that takes arguments, which start at word 1 of the line.</summary>
    public static void Register(string name, Func<DriveLine, Func<object?>> read) => readers.Add(name, read);

    internal static Func<string> Read(DriveLine line)
    {
        if (!readers.TryGetValue(line.Word(0), out var read))
            throw line.Error($"there is no value '{line.Word(0)}'; there are {string.Join(", ", readers.Keys)}");
        var getValue = read(line);
        return () => Format(getValue());
    }

    static string Format(object? value) => value switch
    {
        null => "none",
        bool flag => flag ? "true" : "false",
        float or double => ((IFormattable)value).ToString("0.####", CultureInfo.InvariantCulture),
        Vector3 vector => $"{Format(vector.X)} {Format(vector.Y)} {Format(vector.Z)}",
        Vector3Int cell => $"{Format(cell.X)} {Format(cell.Y)} {Format(cell.Z)}",
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    };
}
