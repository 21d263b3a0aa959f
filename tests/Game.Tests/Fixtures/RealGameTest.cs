namespace Tamberlyn.Game.Tests;

/// <summary>
/// Runs the real game headless, from <see cref="GameStart"/>, on a virtual clock. A test calls <see cref="EnterWorld"/> or
/// <see cref="StartInLobby"/>, then plays with <see cref="Drive"/> or calls the game's code directly between <see cref="GameTest.RunFrames"/>.
/// </summary>
public abstract class RealGameTest : GameTest, IDisposable
{
    /// <summary>Level ground with nothing on or in it; the fastest world to load.</summary>
    public const string FlatWorld = "seed=1 size=small biome=MixedForest type=Flat bare=true";

    /// <summary>In chunks. A test that needs more sets <see cref="SettingsManager.ViewDistance"/> before it enters a world.</summary>
    public const int ViewDistance = 2;

    protected RealGameTest()
    {
        PlayerPrefs.SetBool("TERM_OF_USE_KEY", true);
        // The settings are static; this discards what an earlier test changed.
        SettingsManager.Initialize();
        SettingsManager.ViewDistance = ViewDistance;
        // A test that ended while it left a world may have left this set. The lobby would then skip its initialization, such as signing in.
        LobbyScene.ExitWorldScene = false;
    }

    protected bool IsStarted { get; private set; }

    protected static PlayerEntity Player => DriveArguments.Player;

    protected static LocalPlayer Local => DriveArguments.Local;

    /// <summary>The cell of the player's feet; the ground is one below.</summary>
    protected static Vector3Int PlayerCell => DriveArguments.PlayerCell;

    public virtual void Dispose()
    {
        UseMainContext();
        App.Stop();
        GC.SuppressFinalize(this);
        LogGuard.Verify();
    }

    protected void StartInLobby()
    {
        Start(null);
        WaitForLobby();
    }

    /// <summary>Creates a world with the options of --world, starting the game if needed. Returns when all chunks in view are generated.</summary>
    protected void EnterWorld(string options = FlatWorld) => EnterWorld(WorldOptions.Parse(options));

    protected void EnterWorld(WorldOptions world)
    {
        UseMainContext();
        if (IsStarted)
            world.Open();
        else
            Start(world);
        Drive("wait-for world = ready");
        RunUntil(static () => WorldGeneration.CurrentRadiusDrawn >= WorldConstants.RadiusDrawChunk && !CoroutineQueue.QueueInWork);
    }

    /// <summary>Leaves as the pause menu does, and returns in the lobby.</summary>
    protected static void LeaveWorld()
    {
        Drive("leave");
        WaitForLobby();
    }

    /// <summary>Runs drive lines (see tools/drives/README.md) and the frames they take. Returns what the last "print" gave.</summary>
    protected static string Drive(string lines)
    {
        var output = "";
        var run = new DriveRun(DriveFile.Parse("line", lines), (_, text) => output = text);
        UseMainContext();
        var host = new SceneObject(nameof(Drive)).Add<RoutineHost>();
        Scenes.MakePersistent(host.SceneObject);
        var routine = host.StartRoutine(run.Execute());
        RunUntil(() => routine.IsDone, () => run.DescribeTimeout(TimeoutSeconds));
        EngineObject.DestroyNow(host.SceneObject);
        if (run.Error is { } error)
            throw new DriveException(error);
        return output;
    }

    /// <summary>A drive value, such as "health" or "block ~ ~-1 ~".</summary>
    protected static string Read(string value) => Drive($"print {value}");

    protected static void WaitForLobby()
    {
        Drive($"wait-for scene {SceneUtil.LobbyScene}");
        RunUntil(static () => LoadingMenu.Existing is not { SceneObject.ActiveInHierarchy: true });
    }

    void Start(WorldOptions? world)
    {
        IsStarted = true;
        UseMainContext();
        GameStart.Begin(world is null ? null : world.Open);
    }

    sealed class RoutineHost : Component;
}
