using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// Replicates a scene object to all peers, with the <see cref="NetworkBehaviour"/>s on it and its children.
/// It is spawned by <see cref="Runner.Spawn(string, Vector3, Quaternion, PlayerRef, Action{NetworkObject})"/>, or as part of the scene that a runner loads.
/// </summary>
public sealed class NetworkObject : Component
{
    NetworkBehaviour[] behaviours = [];

    /// <summary>Guests may spawn it, as with their own player. Otherwise only the master can. Set it on the template.</summary>
    public bool AllowsGuestSpawn { get; set; }

    /// <summary>Its position is that of its input authority, for update priorities, nearby calls and voice. Set it on the player's template.</summary>
    public bool IsAvatar { get; set; }

    /// <summary>The runner it is bound to, or null while it is a plain object.</summary>
    public Runner? Runner { get; private set; }

    /// <summary>The same on every peer; 0 while unbound.</summary>
    public uint Id { get; private set; }

    /// <summary>True from the moment the Spawned callbacks start until the object is unbound.</summary>
    public bool IsSpawned { get; private set; }

    /// <summary>The player who may write its networked properties.</summary>
    public PlayerRef StateAuthority { get; private set; }

    /// <summary>The player whose input controls it.</summary>
    public PlayerRef InputAuthority { get; private set; }

    public bool HasStateAuthority => Runner is not null && StateAuthority == Runner.LocalPlayer;

    public bool HasInputAuthority => Runner is not null && InputAuthority == Runner.LocalPlayer;

    public IReadOnlyList<NetworkBehaviour> Behaviours => behaviours;

    public T? GetBehaviour<T>() where T : class
    {
        foreach (var behaviour in behaviours)
            if (behaviour is T found)
                return found;
        return null;
    }

    /// <summary>Asks the master for state authority. If <see cref="NetworkBehaviour.AllowsClaimBy"/> grants it, <see cref="NetworkBehaviour.StateAuthorityChanged"/> is called.</summary>
    public void RequestStateAuthority()
    {
        if (Runner is not null && !HasStateAuthority)
            Runner.RequestStateAuthority(this, Runner.LocalPlayer);
    }

    /// <summary>Passes state authority to another player. Does nothing unless this peer has it. A guest can pass it only to the master.</summary>
    public void TransferStateAuthority(PlayerRef player)
    {
        if (HasStateAuthority && StateAuthority != player)
            Runner!.RequestStateAuthority(this, player);
    }

    /// <summary>
    /// Sets the input authority. The change is replicated if the caller is the state authority or the master; otherwise it is local only.
    /// Only the master may assign a player other than itself.
    /// </summary>
    public void AssignInputAuthority(PlayerRef player)
    {
        if (Runner is null || InputAuthority == player || !Runner.CanAssignInputAuthority(player))
            return;
        InputAuthority = player;
        Runner.SendInputAuthority(this);
    }

    /// <summary><see cref="Behaviours"/> as a span, for loops that must not allocate.</summary>
    internal ReadOnlySpan<NetworkBehaviour> BehaviourSpan => behaviours;

    /// <summary>The path of the template it was spawned from; empty for scene objects.</summary>
    internal string TemplatePath { get; private set; } = "";

    /// <summary>Remote calls made before the spawn message was sent; they are sent right after it.</summary>
    internal WireWriter? PendingCalls { get; set; }

    internal bool IsSpawnSent { get; set; }

    internal NetworkTransform? NetworkTransform { get; private set; }

    internal void Bind(Runner runner, uint id, string templatePath, PlayerRef stateAuthority, PlayerRef inputAuthority)
    {
        Runner = runner;
        Id = id;
        TemplatePath = templatePath;
        StateAuthority = stateAuthority;
        InputAuthority = inputAuthority;
        behaviours = [.. SceneObject.GetAllInChildren<NetworkBehaviour>(includeInactive: true).Where(OwnsBehaviour)];
        for (var i = 0; i < behaviours.Length; i++)
            behaviours[i].Bind(this, i);
        NetworkTransform = GetBehaviour<NetworkTransform>();
    }

    /// <summary>False for behaviours that belong to a nested networked object.</summary>
    bool OwnsBehaviour(NetworkBehaviour behaviour) => behaviour.SceneObject.GetInParents<NetworkObject>() == this;

    internal void Spawn()
    {
        IsSpawned = true;
        foreach (var behaviour in behaviours)
            behaviour.CallSpawned();
    }

    /// <summary>Runs the Despawned callbacks first, so that they can still read networked properties.</summary>
    internal void Unbind()
    {
        if (Runner is null)
            return;
        if (IsSpawned)
            foreach (var behaviour in behaviours)
                behaviour.CallDespawned();
        IsSpawned = false;
        Runner = null;
        Id = 0;
    }

    internal void SetStateAuthority(PlayerRef player)
    {
        if (StateAuthority == player)
            return;
        StateAuthority = player;
        foreach (var behaviour in behaviours)
            behaviour.CallStateAuthorityChanged();
    }

    internal void SetInputAuthority(PlayerRef player) => InputAuthority = player;

    protected override void OnDestroy() => Runner?.OnObjectDestroyed(this);
}
