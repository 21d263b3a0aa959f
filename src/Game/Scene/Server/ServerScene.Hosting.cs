using System.Runtime.Serialization;
using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The scene that prepares the official server's world and hosts it.</summary>
public static partial class ServerScene
{
    public const string SceneName = nameof(ServerScene);

    /// <summary>The server's saves are named with this prefix and a random digit.</summary>
    public const string SavePrefix = "OfficialWorld_";
    public const int SaveCount = 10;

    const float StartDelaySeconds = 0.1f;
    const float WatchdogSeconds = 15;

    public static ServerSettings Settings { get; set; } = new();

    public static void Build() => new SceneObject(SceneName).Add<Controller>();

    /// <summary>Exits after an error that a restart would not fix.</summary>
    internal static void Abort(Exception error)
    {
        Log.Error($"The server can't start: {(error is DataException || WorldSaveUtil.IsFileError(error) ? error.Message : error)}");
        App.ExitCode = 1;
        App.Quit();
    }

    /// <summary>Fills <see cref="SessionManager"/> from the newest save, or else from a template or the settings.</summary>
    internal static void PrepareWorld(ServerSettings settings)
    {
        SessionManager.ResetValues();
        SessionManager.WorldBiome = settings.isUseCustomSettings ? (int)settings.worldBiome : 0;
        if (settings is { isUseCustomSettings: true, HasSeed: true })
            SessionManager.WorldSeed = settings.seed;
        SessionManager.WorldWeather = settings.isEnableServerWeather ? 1 : 0;
        if (TryLoadNewestSave())
            SessionManager.WorldWeather = settings.isEnableServerWeather ? 1 : 0;
        else if (settings.customWorld?.OfType<WorldSaveSO>().ToArray() is { Length: > 0 } templates)
            templates[Random.Shared.Next(templates.Length)].Load();

        Log.Info($"Autosave world is enabled:{settings.saveWorldPeriod != 0}");
        SessionManager.SaveWorldPeriod = settings.saveWorldPeriod;
        SessionManager.WorldName = settings.roomName;
        SessionManager.WorldOnline = SessionManager.OfficialServerValue = true;
        SessionManager.WorldMode = (int)settings.defaultMode;
        SessionManager.PlayerCount = SessionManager.MaxPlayerCount;
        // An online world that names a template would count as a shared one, which is never saved.
        SessionManager.BasedOnSnapshot = "";
        // Players learn the spawn position from the world's settings.
        if (settings.isSpawnAtSpecificPosition)
            SessionManager.FileSpecificPosition = Vector3Int.Truncate(settings.specificPosition);
        SetSpecificPosition(SessionManager.FileSpecificPosition, isAlways: false);
    }

    /// <summary>Skips damaged saves. Throws if all are damaged, because a new world's saves would overwrite them.</summary>
    static bool TryLoadNewestSave()
    {
        var names = Enumerable.Range(0, SaveCount).Select(static digit => SavePrefix + digit).Where(WorldSaveUtil.Exists)
            .OrderByDescending(static name => File.GetLastWriteTimeUtc(WorldSaveUtil.GetPath(name, ".dat"))).ToArray();
        foreach (var name in names)
        {
            try
            {
                var (info, save, _) = SavedWorlds.ReadFiles(name);
                SessionManager.SetValues(info, save);
                Log.Info($"Continuing the save {name}");
                return true;
            }
            catch (Exception error) when (error is SerializationException or FileNotFoundException)
            {
                Log.Warning($"Skipping the save {name}: {error.Message}");
            }
        }
        return names.Length == 0 ? false : throw new SerializationException($"all saves named {SavePrefix}* are damaged; move them away to start a new world");
    }

    /// <summary>Lives until the world scene loads, so it also serves as the watchdog for a start that fails or hangs.</summary>
    sealed class Controller : Component
    {
        double lastActionTime;
        bool hasStartedHosting;

        protected override void OnCreate()
        {
            lastActionTime = Time.RealTimeSeconds;
            // A start that hung still holds the port.
            foreach (var runner in Runner.Instances.ToArray())
                runner.Shutdown().Forget();
            IsServerUsed = true;
            IsHeadLessServer = Settings.isHeadLess;
            IsUseAdventureArea = Settings.isUseAdventureArea;
            (MinAdventureArea, MaxAdventureArea) = IsUseAdventureArea ? (Settings.minAdventureArea, Settings.maxAdventureArea) : default;
        }

        protected override void OnFrame()
        {
            if (!hasStartedHosting && Time.RealTimeSeconds > lastActionTime + StartDelaySeconds)
                Host();
            if (Time.RealTimeSeconds <= lastActionTime + WatchdogSeconds)
                return;
            Log.Info("Detected 15 seconds of inactivity, reloading scene");
            Scenes.Load(ServerLoadingScene.SceneName);
        }

        void Host()
        {
            hasStartedHosting = true;
            try
            {
                PrepareWorld(Settings);
                SessionLobby.HostGame();
            }
            catch (Exception error)
            {
                Abort(error);
            }
            lastActionTime = Time.RealTimeSeconds;
        }
    }
}
