/*
 * Parses the arguments into an immutable record. Parse starts from the defaults and replaces the
 * record with a changed copy for each option, while ReadValue moves the shared index past an
 * option's value. Combinations are checked once all options are read, and every error that the
 * parser finds is a StartupException.
 */
using System.Globalization;

namespace Tamberlyn.Game;

/// <summary>The game's command-line options.</summary>
public sealed record CommandLine
{
    /// <summary>
    /// Also appended to the error for an unknown option. As a constant it can only embed other
    /// constants, so WorldOptions.Help has to stay one.
    /// </summary>
    public const string Help = $"""
        ./play [options]
          --scene NAME      start in this scene, such as gallery
          --screen NAME     show one screen with sample data; Page Down shows the next
          --screens         list the screens and exit
          --world "..."     create a world and enter it, such as "seed=7 size=small biome=Taiga hour=18"; the options are
                            {WorldOptions.Help}
          --host            let other players join the world of --world
          --join NAME       join the world with this name
          --server ADDRESS  find and host worlds through this session server instead of the configured one
          --size WxH        window size, such as 1600x900
          --drive FILE      play the game from a script, or from standard input if FILE is -; tools/drives/README.md describes the format
          --tutorial        with --drive: show the tutorial to a new player, as a normal start does
          --serve           run a headless session server, through which players find and join worlds
          --port NUMBER     the UDP port of --serve
          --official-server run the official world for 100 players, headless; official-server.yaml in the data folder has its settings
          --headless        run without a window, rendering or audio
          --virtual         render to a virtual display (Linux)
          --check           validate all content, print errors with file and line, and exit
        """;

    /// <summary>The <see cref="Drive"/> that is read line by line from standard input.</summary>
    public const string StandardInput = "-";

    /// <summary>
    /// Also set by --official-server, so of that option and --scene the later one wins.
    /// </summary>
    public string? Scene { get; init; }

    public string? Screen { get; init; }

    public bool ListScreens { get; init; }

    public string? World { get; init; }

    public bool Host { get; init; }

    public string? Join { get; init; }

    public string? Server { get; init; }

    /// <summary>
    /// Null without --port; otherwise 1 to 65535.
    /// </summary>
    public int? Port { get; init; }

    public string? Drive { get; init; }

    public bool Tutorial { get; init; }

    public bool Serve { get; init; }

    /// <summary>
    /// Also implied by --screens, --serve, --official-server and --check.
    /// </summary>
    public bool Headless { get; init; }

    public bool Check { get; init; }

    public int Width { get; init; } = 1280;

    public int Height { get; init; } = 720;

    /// <summary>A new player gets the tutorial when the game starts in the lobby; a drive must ask for it.</summary>
    public bool ShowsTutorial => (Drive is null || Tutorial) && this is { World: null, Join: null, Scene: null, Screen: null };

    /// <summary>Throws <see cref="StartupException"/> on an invalid argument.</summary>
    public static CommandLine Parse(params ReadOnlySpan<string> arguments)
    {
        var result = new CommandLine();
        for (var i = 0; i < arguments.Length; i++)
        {
            var name = arguments[i];
            // A repeated option overwrites its earlier value. Names must match exactly, including
            // case.
            result = name switch
            {
                "--scene" => result with { Scene = ReadValue(arguments, ref i) },
                "--screen" => result with { Screen = ReadValue(arguments, ref i) },
                "--screens" => result with { ListScreens = true, Headless = true },
                "--world" => result with { World = ReadValue(arguments, ref i) },
                "--host" => result with { Host = true },
                "--join" => result with { Join = ReadValue(arguments, ref i) },
                "--server" => result with { Server = ReadValue(arguments, ref i) },
                "--port" => result with { Port = ParsePort(ReadValue(arguments, ref i)) },
                "--drive" => result with { Drive = ReadValue(arguments, ref i) },
                "--tutorial" => result with { Tutorial = true },
                "--serve" => result with { Serve = true, Headless = true },
                "--official-server" => result with { Scene = ServerLoadingScene.SceneName, Headless = true },
                "--headless" => result with { Headless = true },
                "--check" => result with { Check = true, Headless = true },
                "--size" => WithSize(result, ReadValue(arguments, ref i)),
                _ => throw new StartupException($"There is no option '{name}'\n{Help}"),
            };
        }
        // Checked after the loop, so the order of the options doesn't matter.
        if (result is { Host: true, World: null })
            throw new StartupException("--host needs --world");
        if (result is { Join: not null, World: not null })
            throw new StartupException("--join and --world exclude each other");
        return result;
    }

    /// <summary>
    /// Leaves the index on the value, and the loop's own increment then moves to the next option.
    /// For "--port 7000", i goes from 0 to 1 here and to 2 in the loop. The next argument is taken
    /// as it is, even if it starts with a dash, which lets "--drive -" work.
    /// </summary>
    static string ReadValue(ReadOnlySpan<string> arguments, ref int i)
    {
        var name = arguments[i++];
        return i < arguments.Length ? arguments[i] : throw new StartupException($"{name} needs a value");
    }

    /// <summary>
    /// NumberStyles.None admits digits only, so signs and spaces fail. The ushort rejects anything
    /// above 65535, and the comparison rejects 0.
    /// </summary>
    static int ParsePort(string text) => ushort.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var port) && port > 0
        ? port : throw new StartupException($"'{text}' is not a valid port");

    static CommandLine WithSize(CommandLine result, string size)
    {
        // Only a lower-case x separates, and there must be exactly two parts: "1600x900" passes,
        // "1600X900" and "1600x900x2" don't.
        var parts = size.Split('x');
        // Both limits are inclusive: 320 to 16384 wide and 240 to 16384 high. A size outside them
        // is an error rather than being clamped.
        if (parts.Length == 2
            && int.TryParse(parts[0], NumberStyles.None, CultureInfo.InvariantCulture, out var width) && width is >= 320 and <= 16384
            && int.TryParse(parts[1], NumberStyles.None, CultureInfo.InvariantCulture, out var height) && height is >= 240 and <= 16384)
            return result with { Width = width, Height = height };
        throw new StartupException($"'{size}' is not a valid window size, such as 1280x720");
    }
}
