using System.Runtime.InteropServices;
using Tamberlyn.Session;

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
        if (options.Serve)
            return Serve();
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
            Begin(world, options.Scene);
            if (drive is not null)
                Driver.Start(drive);
        });
    }

    /// <summary>Lists and relays the sessions of others until somebody stops the program.</summary>
    static int Serve()
    {
        using var stop = new CancellationTokenSource();
        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            stop.Cancel();
        }
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        try
        {
            SessionServer.Run(new ServerOptions { Port = NetworkSettings.Instance.port }, stop.Token);
            return 0;
        }
        catch (IOException error)
        {
            throw new StartException(error.Message);
        }
    }

    /// <summary>Leads to a world, to a scene, or through the loading scene to the lobby.</summary>
    internal static void Begin(WorldOptions? world, string? scene = null)
    {
        RegisterContent();
        ContentReader.Begin();
        RegisterScenes();
        LoadFirst(scene);
        LoadingScene.World = world;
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
        CustomPropertiesNetwork.Register();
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
        Scenes.Register("faces", MyDrawer.Build);
    }
}
