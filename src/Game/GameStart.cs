namespace Tamberlyn.Game;

/// <summary>From the command line to the first scene.</summary>
static class GameStart
{
    public static int Run(CommandLine options)
    {
        if (options.Check)
        {
            RegisterContent();
            return ContentCheck.Run(Console.Out);
        }
        // Read first: a mistake in the file should not cost a start of the game.
        var drive = options.Drive is { } file ? DriveFile.Load(file) : null;
        var world = options.World is { } text ? WorldOptions.Parse(text) : null;
        return App.Run(new EngineOptions
        {
            Name = "Tamberlyn",
            Width = options.Width,
            Height = options.Height,
            Headless = options.Headless,
        }, () =>
        {
            RegisterContent();
            ContentReader.Begin();
            RegisterScenes();
            LoadFirst(options.Scene);
            LoadingScene.World = world;
            if (drive is not null)
                Driver.Start(drive);
        });
    }

    static void LoadFirst(string? name)
    {
        if (name is not null && !Scenes.Names.Contains(name))
            throw new StartException($"There is no scene '{name}'; there are {string.Join(", ", Scenes.Names)}");
        Scenes.Load(name ?? Scenes.Names.First());
    }

    internal static void RegisterContent()
    {
        BlockAssets.Register();
        InventoryAssets.Register();
        DatabaseAssets.Register();
        WorldAssets.Register();
        ChunkAssets.Register();
        PlayerTemplate.Register();
        BurstTemplates.Register();
        CustomPropertiesNetwork.Register();
        ContentReader.Begin();
    }

    /// <summary>In the order of their indexes, which the game also loads them by.</summary>
    internal static void RegisterScenes()
    {
        Scenes.Register(SceneUtil.LoadingScene, LoadingScene.Build);
        Scenes.Register(SceneUtil.LobbyScene, LobbyScene.Build);
        Scenes.Register(SceneUtil.WorldScene, WorldScene.Build);
        Scenes.Register(SceneUtil.BuilderScene, static () => new SceneObject(nameof(BuilderScene)).Add<BuilderScene>());
        Scenes.Register("gallery", Gallery.Build);
        Scenes.Register("landscape", Landscape.Build);
        Scenes.Register("bench", CoolMeshDrawer.Build);
    }
}
