using System.Reflection;
using Tamberlyn.Session;

namespace Tamberlyn.Game.Tests;

/// <summary>The test's own game is a guest, so the test can call its code. The server and the other players are real processes.</summary>
public abstract class GuestTest : RealGameTest
{
    protected const string WorldName = Processes.Name;

    readonly Processes processes = new();
    readonly string configuredServer = NetworkSettings.Instance.server;

    protected GuestTest() => TimeoutSeconds = ConsoleDriver.StepTimeoutSeconds;

    /// <summary>Stops the guest's frames, and so its messages, while the test waits for another process.</summary>
    protected bool PausesWhileWaiting { get; set; }

    protected static Runner Runner => NetworkManager.Instance!.Runner!;

    public override void Dispose()
    {
        NetworkSettings.Instance.server = configuredServer;
        // What "join-shared" has added, or other tests would show it in the market.
        GameDataBase.Instance.worldsItemDataList.RemoveAll(static world => world.id.Length == 0);
        GC.SuppressFinalize(this);
        using (processes)
            base.Dispose();
    }

    protected GameProcess Host(string world = FlatWorld) => PlayBeside(processes.StartHost(world));

    protected GameProcess JoinProcess()
    {
        var guest = StartGuest();
        guest.Drive("wait-for world = ready");
        return guest;
    }

    /// <summary>Doesn't wait until the guest has joined.</summary>
    protected GameProcess StartGuest() => StartProcess(JoinArguments);

    /// <summary>Starts another player's game, without waiting.</summary>
    protected GameProcess StartProcess(params string[] arguments) => PlayBeside(processes.StartPlayer(arguments));

    /// <summary>With these, a game joins the host's world.</summary>
    protected string[] JoinArguments => ["--server", processes.Address, "--join", WorldName];

    /// <summary>Starts the test's own game if needed and joins the host. Returns when the world is ready.</summary>
    protected void Join()
    {
        BeginJoin();
        Drive("wait-for world = ready");
    }

    protected void BeginJoin()
    {
        NetworkSettings.Instance.server = processes.Address;
        if (!IsStarted)
            StartInLobby();
        Drive($"join {WorldName}");
    }

    /// <summary>The test's own game is the host of this world, and <see cref="JoinProcess"/> starts its guests.</summary>
    protected void HostHere(string world = FlatWorld)
    {
        NetworkSettings.Instance.server = processes.Address;
        EnterWorld(WorldOptions.Parse($"{world} name={WorldName}") with { IsOnline = true });
    }

    protected static Vector3Int ReadCell(GameProcess player)
    {
        var cell = Array.ConvertAll(player.Read("cell").Split(' '), int.Parse);
        return new(cell[0], cell[1], cell[2]);
    }

    /// <summary>Makes a remote call as a modified client could, without the checks of the method that usually makes it.</summary>
    protected static void Forge<T>(T target, string call, params object?[] arguments) where T : NetworkBehaviour =>
        typeof(T).GetMethod(call, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)!.Invoke(target, arguments);

    protected static void ForgeStatic<T>(string call, params object?[] arguments) =>
        typeof(T).GetMethod(call, BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic)!.Invoke(null, arguments);

    GameProcess PlayBeside(GameProcess process)
    {
        process.WhileWaiting = () =>
        {
            if (IsStarted && !PausesWhileWaiting)
                RunFrames();
        };
        return process;
    }

    sealed class Processes : MultiplayerTest
    {
        public const string Name = WorldName;

        public string Address
        {
            get
            {
                _ = Server;
                return ServerAddress;
            }
        }

        public GameProcess StartHost(string world) => Host(world);

        /// <summary>Doesn't wait, because the test's own game may be the host.</summary>
        public GameProcess StartPlayer(string[] arguments) => Start("guest", arguments);
    }
}
