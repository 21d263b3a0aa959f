namespace Tamberlyn.Engine;

/// <summary>Options for <see cref="App.Start"/>.</summary>
public sealed record EngineOptions
{
    /// <summary>The window title and the name of the data folder. The environment variable NAME_DATA (the name in upper case) overrides that folder.</summary>
    public string Name { get; init; } = "Engine";

    /// <summary>The asset path of the window's icon, a PNG image. Windows shows the executable's icon instead.</summary>
    public string Icon { get; init; } = "";

    public int Width { get; init; } = 1280;

    public int Height { get; init; } = 720;

    /// <summary>Runs without window, rendering or audio, for servers and tests.</summary>
    public bool Headless { get; init; }

    /// <summary>Asked just before the window opens, when stored settings can be read: samples per pixel that smooth edges, 0 for none.</summary>
    public Func<int>? GetSampleCount { get; init; }

    /// <summary>Resolves OpenGL functions by name. If set, the engine renders through them without a window; used for benchmarks.</summary>
    internal Func<string, nint>? GlLoader { get; init; }

    /// <summary>Overrides <see cref="App.PersistentPath"/>.</summary>
    public string? DataFolder { get; init; }
}
