using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Hosts the RPCs between the players of a world. There is no instance outside a world or while leaving one.</summary>
public sealed partial class NetworkManager : NetworkBehaviour
{
    public static NetworkManager? Instance { get => field.OrNull(); set; }

    /// <summary>Whether this peer has authority over the world state.</summary>
    public bool isMaster = true;

    /// <summary>The master has made this player an administrator.</summary>
    public bool isAdmin;

    Action? OnRunnerAssigned;

    public static bool IsMasterClient => Instance.Exists() && Instance.isMaster;

    public static bool IsClient => Instance.Exists() && !Instance.isMaster;

    /// <summary>True once this object has been spawned in a session.</summary>
    public bool RunnerAssigned { get; private set; }

    public PlayerRef LocalPlayer => Runner?.LocalPlayer ?? default;

    public PlayerRef MasterClient => Object?.StateAuthority ?? default;

    /// <summary>Sends the master the ids of the chunks that this client has generated.</summary>
    public static void SendVirtualChunkRequest(int[] chunkIds) { }

    /// <summary>Runs the action on the next network tick on the master, and immediately on a client. Drops it if there is no instance.</summary>
    public static void AddNetworkStageCallback(Action action)
    {
        if (IsMasterClient)
            MainThreadQueue.Post(action);
        else if (IsClient)
            action();
    }

    /// <summary>Runs the action once <see cref="RunnerAssigned"/> is true; immediately if it already is.</summary>
    public void SubscribeOnRunnerAssigned(Action action)
    {
        if (RunnerAssigned)
            action();
        else
            OnRunnerAssigned += action;
    }

    /// <summary>Called on the master: spawns the object that replicates the world settings.</summary>
    public void TrySpawnCustomProperties() => Runner!.Spawn(CustomPropertiesNetwork.Path, default, Quaternion.Identity, LocalPlayer);

    protected override void OnCreate() => Instance = Instance.OrNull() ?? this;

    protected override void OnDestroy()
    {
        if (ReferenceEquals(Instance, this))
            Instance = null;
    }

    protected override void Spawned()
    {
        isMaster = HasStateAuthority;
        runner = Runner;
        RunnerAssigned = true;
        var listeners = OnRunnerAssigned;
        OnRunnerAssigned = null;
        listeners?.Invoke();
    }

    protected override void StateAuthorityChanged() => isMaster = HasStateAuthority;
}
