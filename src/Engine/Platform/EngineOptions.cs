namespace Tamberlyn.Engine;

/// <summary>How the program starts.</summary>
public sealed record EngineOptions
{
    /// <summary>The window's title, the name of the folder for the player's data and, in capitals, of the variable NAME_DATA that moves it.</summary>
    public string Name { get; init; } = "Engine";

    public int Width { get; init; } = 1280;

    public int Height { get; init; } = 720;

    /// <summary>No window, no drawing, no sound: servers and tests.</summary>
    public bool Headless { get; init; }

    /// <summary>Draws with these calls, and without a window; for measuring.</summary>
    internal Func<string, nint>? Driver { get; init; }

    /// <summary>Where the player's data goes instead of the usual place.</summary>
    public string? DataFolder { get; init; }
}
