using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// The hub of a world session: this peer's role, and the RPCs and data streams between the players. README.md in this folder gives an overview.
/// There is no instance outside a world.
/// </summary>
public sealed partial class NetworkManager : NetworkBehaviour, IRunnerListener
{
    /// <summary>The max player count of a session that a player hosts.</summary>
    public const int GLOBAL_MAX_PLAYERS = 10;

    public static bool isDebug;

    /// <summary>Whether this peer has authority over the world state, also before the session begins. Only the player who opened the world here can have it, whatever a host or a server sends.</summary>
    public bool isMaster => NetworkCheckServer.IsServerCreator && runner?.LocalPlayer == runner?.MasterPlayer;

    /// <summary>Unlike <see cref="NetworkBehaviour.Runner"/>, it stays set after the session has ended.</summary>
    public Runner? runner;

    readonly Dictionary<PlayerRef, PeerState> peers = [];
    Action? OnRunnerAssigned;

    public static NetworkManager? Instance { get => field.OrNull(); set; }

    public static bool IsMasterClient => Instance is { isMaster: true };

    public static bool IsClient => Instance is { isMaster: false };

    /// <inheritdoc cref="WorldChangeQueue.IsCatchingUp"/>
    public static bool IsCatchingUp => Instance is { worldChanges.IsCatchingUp: true };

    public static bool IsRunning => Instance?.Runner is { IsRunning: true };

    /// <summary>True once this object has been spawned in a session.</summary>
    public bool RunnerAssigned { get; private set; }

    public PlayerRef LocalPlayer => Runner?.LocalPlayer ?? default;

    public PlayerRef MasterClient => runner?.MasterPlayer ?? default;

    /// <summary>The first argument of every RPC. Without a runner, a call runs on this peer only.</summary>
    static Runner? CurrentRunner => Instance?.Runner;

    /// <summary>Entities check this before they send an RPC of their own.</summary>
    public static bool IsReadyForRPC(NetworkBehaviour? behaviour)
    {
        if (!behaviour.Exists())
            return false;
        if (behaviour.Runner is not null)
            return true;
        var message = $"Skip: Object's {behaviour.Name} {(behaviour.Object is null ? "network object" : "runner")} is missing";
        CrashReporter.SendException(new InvalidOperationException(message));
        Log.D(isDebug, message);
        return false;
    }

    /// <summary>Limits how many particles and sounds another player can cause on this peer. Call it once for each effect.</summary>
    public static bool AllowsEffect(CallInfo call) => call.IsLocal || Instance?.GetLimits(call.Sender).Effects.TryTake(1) == true;

    /// <summary>Runs the action once <see cref="RunnerAssigned"/> is true; immediately if it already is.</summary>
    public void SubscribeOnRunnerAssigned(Action action)
    {
        if (RunnerAssigned)
            action();
        else
            OnRunnerAssigned += action;
    }

    /// <summary>Leaves the session. The task completes when the runner has shut down.</summary>
    public Task LeaveRoom() => runner.Exists() ? runner.Shutdown() : Task.CompletedTask;

    /// <summary>Called on the master: spawns the object that replicates the world settings.</summary>
    public void TrySpawnCustomProperties()
    {
        try
        {
            Runner!.Spawn(CustomPropertiesNetwork.Path, default, Quaternion.Identity, LocalPlayer);
        }
        catch
        {
            if (Runner is null)
                CrashReportLogger.Send("WorldLoading", "NetworkManager is missing after world scene loading", generateException: true);
            CrashReportLogger.Send("WorldLoading", "Failed to spawn custom properties", generateException: true);
            throw;
        }
    }

    protected override void OnCreate()
    {
        if (Instance is not null)
        {
            Log.Info($"Destroying {Name}, caused by one singleton instance");
            Destroy(SceneObject);
            return;
        }
        Instance = this;
        App.Paused += OnApplicationPause;
    }

    protected override void OnDestroy()
    {
        App.Paused -= OnApplicationPause;
        runner?.RemoveListener(this);
        if (Instance is null || ReferenceEquals(Instance, this))
            Instance = null;
    }

    protected override void Spawned()
    {
        runner = Runner!;
        knownMaster = runner.MasterPlayer;
        runner.AddListener(this);
        DeclareStreams(runner);
        RunnerAssigned = true;
        var listeners = OnRunnerAssigned;
        OnRunnerAssigned = null;
        listeners?.Invoke();
    }

    protected override void NetworkTick()
    {
        if (!Runner!.IsFirstTick)
            return;
        RunStageCallbacks();
        ForwardVirtualChunkRequests();
    }

    protected override void OnFrame()
    {
        worldChanges.Update();
        ChestInteractEntity.CloseDistant(MaxChestDistance);
        KickAbsentPlayers();
        ShowUnresponsivePlayers();
    }

    void IRunnerListener.OnPlayerLeft(Runner runner, PlayerRef player)
    {
        var peer = GetPeer(player);
        peers.Remove(player);
        RememberLeaver(runner, player, peer);
        // Queued, so that the player's last record and chest are still stored.
        worldChanges.Add(isMaster ? runner.GetAddressId(player) : null, () =>
        {
            StopAwaitingSave(peer);
            ChestInteractEntity.Release(player);
            DropEntity.Release(player);
            foreach (var drop in peer.UnconfirmedPickUps)
                drop.Execute();
            return true;
        });
        DetectNewMaster(runner);
    }

    /// <summary>Marks the request as answered. Returns false if it has been before, or the sender has been kicked.</summary>
    static bool IsFirstRequest(CallInfo call, PeerRequests request)
    {
        if (Instance?.GetPeer(call.Sender) is not { IsKicked: false } peer || peer.AnsweredRequests.HasFlag(request))
            return false;
        peer.AnsweredRequests |= request;
        return true;
    }

    /// <summary>Whose rate limits apply to what the player sends. On a guest, all senders share one, because a server could invent players.</summary>
    PeerState GetLimits(PlayerRef sender) => GetPeer(isMaster ? sender : LocalPlayer);

    internal PeerState GetPeer(PlayerRef player)
    {
        if (peers.TryGetValue(player, out var peer))
            return peer;
        peer = new PeerState();
        // A queued call can outlive its sender.
        if (Runner?.IsActive(player) != false)
            peers[player] = peer;
        return peer;
    }
}
