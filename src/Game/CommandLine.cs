using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>What the person who starts the game may choose.</summary>
public sealed record CommandLine
{
    public const string Help = """
        ./play [options]
          --scene NAME      start in this scene, such as gallery
          --world "..."     make a new world at once and go there, such as "seed=7 size=small biome=Taiga hour=18"
          --size WxH        size of the window, such as 1600x900
          --drive FILE      let the game be played by a file; tools/drives/README.md tells how to write one
          --serve           run a session server, without a window: others find and play worlds through it
          --headless        run without a window, drawing and sound
          --virtual         draw on a screen that nobody sees (Linux)
          --check           read all content, name what is wrong with it by file and line, and end
        """;

    public string? Scene { get; init; }

    public string? World { get; init; }

    public string? Drive { get; init; }

    public bool Serve { get; init; }

    public bool Headless { get; init; }

    public bool Check { get; init; }

    public int Width { get; init; } = 1280;

    public int Height { get; init; } = 720;

    /// <summary>Reads the arguments; a mistake is a <see cref="StartException"/>.</summary>
    public static CommandLine Parse(params ReadOnlySpan<string> arguments)
    {
        var result = new CommandLine();
        for (var i = 0; i < arguments.Length; i++)
        {
            var name = arguments[i];
            result = name switch
            {
                "--scene" => result with { Scene = Value(arguments, ref i) },
                "--world" => result with { World = Value(arguments, ref i) },
                "--drive" => result with { Drive = Value(arguments, ref i) },
                "--serve" => result with { Serve = true, Headless = true },
                "--headless" => result with { Headless = true },
                "--check" => result with { Check = true, Headless = true },
                "--help" => throw new StartException(Help),
                "--size" => WithSize(result, Value(arguments, ref i)),
                _ => throw new StartException($"There is no option '{name}'\n{Help}"),
            };
        }
        return result;
    }

    static string Value(ReadOnlySpan<string> arguments, ref int i)
    {
        var name = arguments[i++];
        return i < arguments.Length ? arguments[i] : throw new StartException($"{name} needs a value");
    }

    static CommandLine WithSize(CommandLine result, string size)
    {
        var parts = size.Split('x');
        if (parts.Length == 2
            && int.TryParse(parts[0], NumberStyles.None, CultureInfo.InvariantCulture, out var width) && width is >= 320 and <= 16384
            && int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out var height) && height is >= 240 and <= 16384)
            return result with { Width = width, Height = height };
        throw new StartException($"'{size}' is no window size like 1280x720");
    }
}
