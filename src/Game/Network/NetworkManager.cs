using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The hub of all calls between the players of a world. There is none outside a world and while one is being left.</summary>
public sealed partial class NetworkManager : NetworkBehaviour
{
    public static NetworkManager? Instance { get => field.OrNull(); set; }

    /// <summary>This peer decides what concerns the whole world.</summary>
    public bool isMaster = true;

    Action? OnRunnerAssigned;

    public static bool IsMasterClient => Instance.Exists() && Instance.isMaster;

    public static bool IsClient => Instance.Exists() && !Instance.isMaster;

    /// <summary>The hub is in a session.</summary>
    public bool RunnerAssigned { get; private set; }

    public PlayerRef LocalPlayer => Runner?.LocalPlayer ?? default;

    public PlayerRef MasterClient => Object?.StateAuthority ?? default;

    /// <summary>Tells the master which chunks this player's streaming has generated, by their ids.</summary>
    public static void SendVirtualChunkRequest(int[] chunkIds) { }

    /// <summary>Runs with the next network tick on the master, at once elsewhere, never without a hub.</summary>
    public static void AddNetworkStageCallback(Action action)
    {
        if (IsMasterClient)
            MainQueue.Post(action);
        else if (IsClient)
            action();
    }

    /// <summary>Runs the action as soon as the hub is in a session.</summary>
    public void SubscribeOnRunnerAssigned(Action action)
    {
        if (RunnerAssigned)
            action();
        else
            OnRunnerAssigned += action;
    }

    /// <summary>The master tells everybody what world it is.</summary>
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
