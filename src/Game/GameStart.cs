using System.Globalization;
using System.Runtime.InteropServices;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>From the command line to the first scene.</summary>
static class GameStart
{
    const string GameName = "Tamberlyn";

    /// <summary>Scenes are numbered, and the world scene's objects created, in this order.</summary>
    public static readonly GameArea[] Areas =
    [
        new SceneArea(),
        new BlockArea(),
        new InventoryArea(),
        new CraftingArea(),
        new TradeArea(),
        new ConfigurationArea(),
        new ManagersArea(),
        new NetworkArea(),
        new WorldArea(),
        new ChunkArea(),
        new PlayerArea(),
        new HeldItemsArea(),
        new CreatureArea(),
        new CharacterArea(),
        new BotArea(),
        new VehicleArea(),
        new WeatherArea(),
        new DistantLandArea(),
        new WeatherEffectsArea(),
        new BlockSimulationArea(),
        new ChatArea(),
        new AddonArea(),
        new EconomyArea(),
        new BuildingArea(),
        new RewardsArea(),
        new UiArea(),
        new HudArea(),
        new QuestArea(),
        new LobbyArea(),
        new TutorialArea(),
        new StructureEditingArea(),
        new DevelopmentArea(),
    ];

    static bool isContentRegistered;

    static GameStart()
    {
        foreach (var area in Areas)
            area.RegisterDriveCommands();
    }

    public static int Run(CommandLine options)
    {
        // Saves, settings and messages must read the same on every machine. The UI culture stays, and selects the first language.
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (options.Check)
        {
            RegisterContent();
            return ContentCheck.Run(Console.Out);
        }
        if (options.ListScreens)
        {
            foreach (var screen in ScreenPreview.Screens)
                Console.WriteLine(screen.Name);
            return 0;
        }
        if (options.Serve)
            return Serve(options.Port ?? NetworkSettings.Instance.port);
        return Play(options);
    }

    /// <summary>Runs the game, with or without a window, until it is quit.</summary>
    static int Play(CommandLine options)
    {
        // Parsed first, so that an error in the file is reported before the window opens.
        var drive = options.Drive is { } file and not CommandLine.StandardInput ? DriveFile.Load(file) : null;
        var enterWorld = GetWorldEntry(options);
        DailyRewardDialog.OpensAutomatically = options.Drive is null;
        TutorialManager.IsEnabled = options.ShowsTutorial;
        if (options.Server is { } server)
            NetworkSettings.Instance.server = server;
        if (options is { Headless: false, Drive: null })
            WindowsConsole.CloseUnshared();
        try
        {
            // Goes on while the window opens, which takes a third of the start.
            RegisterContent();
            ContentPreloader.Begin();
            SettingFiles.LoadForDialogs();
            return App.Run(new EngineOptions
            {
                Name = GameName,
                Icon = "Textures/Interface/windowIcon",
                Width = options.Width,
                Height = options.Height,
                Headless = options.Headless,
                GetSampleCount = static () => Quality.GetSampleCount(PlayerPrefs.GetInt(SettingsManager.QualityKey, SettingsManager.DefaultQuality)),
            }, () =>
            {
                // On a worker, because the cryptography library is not precompiled.
                TaskProxy.Run(static () => _ = PlayerSaveUtil.LoadIdentity()).Forget();
                Begin(enterWorld, options.Scene, options.Screen);
                if (drive is not null)
                    Driver.Start(drive);
                else if (options.Drive is CommandLine.StandardInput)
                    ConsoleDriver.Start();
                else if (options.Scene is ServerLoadingScene.SceneName)
                    ServerConsole.Start();
            });
        }
        catch (Exception error) when (error is StartupException or DataException && options is { Headless: false, Drive: null })
        {
            // A player who clicked an icon sees no console.
            App.ShowError(GameName, error.Message);
            throw;
        }
    }

    /// <summary>The action that creates or joins the world named on the command line, if any.</summary>
    static Action? GetWorldEntry(CommandLine options)
    {
        if (options.Join is { } name)
            return () => SessionLobby.JoinGame(name);
        return options.World is { } text ? (WorldOptions.Parse(text) with { IsOnline = options.Host }).Open : null;
    }

    /// <summary>Runs a dedicated session server until SIGINT, SIGTERM or SIGHUP.</summary>
    static int Serve(int port)
    {
        using var stop = new CancellationTokenSource();
        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            stop.Cancel();
        }
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var hangup = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        try
        {
            SessionServer.Run(new ServerOptions
            {
                Port = port,
                MaxSessionsPerAddress = NetworkSettings.Instance.maxSessionsPerAddress,
                MaxPlayersPerAddress = NetworkSettings.Instance.maxPlayersPerAddress,
                // The key of the worlds that are hosted on this machine, so that guests who know its address trust both.
                Identity = Identity.LoadOrCreate(Path.Combine(App.ResolveDataFolder(new EngineOptions { Name = GameName }), PlayerSaveUtil.KeyFileName)),
            }, stop.Token);
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StartupException(error.Message);
        }
    }

    /// <summary>Loads the given screen or scene, or the loading scene, which continues to the given world or to the lobby.</summary>
    internal static void Begin(Action? enterWorld, string? scene = null, string? screen = null)
    {
        RegisterContent();
        ContentPreloader.Begin();
        RegisterScenes();
        foreach (var area in Areas)
            area.Initialize();
        if (screen is null)
            LoadFirst(scene);
        else
            ScreenPreview.Begin(screen);
        LoadingScene.EnterStartupWorld = enterWorld;
    }

    static void LoadFirst(string? name)
    {
        if (name is not null && !Scenes.Names.Contains(name))
            throw new StartupException($"There is no scene '{name}'; there are {string.Join(", ", Scenes.Names)}");
        Scenes.Load(name ?? Scenes.Names.First());
    }

    /// <summary>Runs once per process. Tests start the game many times, and registering again would evict the loaded content.</summary>
    internal static void RegisterContent()
    {
        if (isContentRegistered)
            return;
        isContentRegistered = true;
        foreach (var area in Areas)
            area.RegisterContent();
    }

    internal static void RegisterScenes()
    {
        foreach (var area in Areas)
            area.RegisterScenes();
    }
}
