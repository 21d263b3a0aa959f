namespace Tamberlyn.Tools.WorldScreenshots;

/// <summary>A world to create, and what to build and capture in it.</summary>
/// <param name="Name">The path of the output file, without extension.</param>
sealed record Shot(string Name, Action OpenWorld, Action<ScreenshotSession> Run)
{
    public Shot(string name, WorldOptions world, Action<ScreenshotSession> run) : this(name, world.Open, run) { }

    public Shot(string name, WorldProductData template, Action<ScreenshotSession> run) : this(name, () => OpenTemplate(template), run) { }

    /// <summary>In chunks.</summary>
    public int ViewDistance { get; init; } = 8;

    /// <summary>The width of the saved image. The game always renders at 1920 x 1080, so scaling down antialiases it.</summary>
    public int Width { get; init; } = 1280;

    public string TexturePack { get; init; } = BlockTextureManager.DEFAULT_TEXTURE_PACK_NAME;

    /// <summary>Turns on shadows, bloom and ambient occlusion.</summary>
    public bool UsesEffects { get; init; } = true;

    public static WorldOptions In(WorldBiome biome, int seed = 7) => new() { Biome = biome, Seed = seed, Size = WorldSize.Medium };

    public static WorldOptions OnMeadow => In(WorldBiome.MixedForest) with { Type = WorldType.Flat, IsBare = true };

    static void OpenTemplate(WorldProductData template)
    {
        var menu = LobbyScene.Instance!.worldMenu!.Get<WorldMenu>()!;
        menu.Open();
        menu.ShowTemplatePreviewMenu(template);
        menu.playTemplatePreviewButton.OnClick.Invoke();
    }
}
