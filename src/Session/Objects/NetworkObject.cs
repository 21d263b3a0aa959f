using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

/// <summary>
/// Makes a scene object one that all peers share, with the <see cref="NetworkBehaviour"/>s on it and below.
/// It comes to life through <see cref="Runner.Spawn(string, Vector3, Quaternion, PlayerRef, Action{NetworkObject})"/>, or by standing in the scene that a runner loads.
/// </summary>
public sealed class NetworkObject : Component
{
    NetworkBehaviour[] behaviours = [];

    /// <summary>Any peer may take the state authority, as with a vehicle. Set it on the template.</summary>
    public bool IsClaimable { get; set; }

    /// <summary>Only the master can make it, as with what describes the world. Set it on the template.</summary>
    public bool IsMasters { get; set; }

    /// <summary>The runner it is bound to, or null while it is a plain object.</summary>
    public Runner? Runner { get; private set; }

    /// <summary>The same on every peer; 0 while unbound.</summary>
    public uint Id { get; private set; }

    /// <summary>Bound, and the spawned callbacks have run.</summary>
    public bool IsSpawned { get; private set; }

    /// <summary>Who writes its state.</summary>
    public PlayerRef StateAuthority { get; private set; }

    /// <summary>Whose input drives it.</summary>
    public PlayerRef InputAuthority { get; private set; }

    public bool HasStateAuthority => Runner is not null && StateAuthority == Runner.LocalPlayer;

    public bool HasInputAuthority => Runner is not null && InputAuthority == Runner.LocalPlayer;

    public IReadOnlyList<NetworkBehaviour> Behaviours => behaviours;

    public T? Behaviour<T>() where T : class
    {
        foreach (var behaviour in behaviours)
            if (behaviour is T found)
                return found;
        return null;
    }

    /// <summary>Asks for the state authority; the answer is the behaviours' <see cref="NetworkBehaviour.StateAuthorityChanged"/>.</summary>
    public void RequestStateAuthority()
    {
        if (Runner is not null && !HasStateAuthority)
            Runner.AskForStateAuthority(this, Runner.LocalPlayer);
    }

    /// <summary>Gives the state authority away.</summary>
    public void HandOverStateAuthority(PlayerRef player)
    {
        if (HasStateAuthority && StateAuthority != player)
            Runner!.AskForStateAuthority(this, player);
    }

    /// <summary>
    /// Says whose input counts. From the state authority and from the master this reaches everybody; said by others it holds on their own peer only.
    /// Only the master can name another player.
    /// </summary>
    public void AssignInputAuthority(PlayerRef player)
    {
        if (Runner is null || InputAuthority == player || !Runner.MayPutInCharge(player))
            return;
        InputAuthority = player;
        Runner.AnnounceInputAuthority(this);
    }

    /// <summary>The behaviours once more, for loops that must not allocate.</summary>
    internal ReadOnlySpan<NetworkBehaviour> Parts => behaviours;

    /// <summary>What names it in the messages: a template's path, or the place in the scene.</summary>
    internal string Source { get; private set; } = "";

    /// <summary>Calls made before the others know of the object; they leave right behind its announcement.</summary>
    internal WireWriter? EarlyCalls { get; set; }

    internal bool IsAnnounced { get; set; }

    internal NetworkTransform? Movement { get; private set; }

    internal void Bind(Runner runner, uint id, string source, PlayerRef stateAuthority, PlayerRef inputAuthority)
    {
        Runner = runner;
        Id = id;
        Source = source;
        StateAuthority = stateAuthority;
        InputAuthority = inputAuthority;
        behaviours = [.. SceneObject.GetAllInChildren<NetworkBehaviour>(includeInactive: true).Where(IsOwn)];
        for (var i = 0; i < behaviours.Length; i++)
            behaviours[i].Bind(this, i);
        Movement = Behaviour<NetworkTransform>();
    }

    /// <summary>Networked objects can stand below others.</summary>
    bool IsOwn(NetworkBehaviour behaviour) => behaviour.SceneObject.GetInParents<NetworkObject>() == this;

    internal void Spawn()
    {
        IsSpawned = true;
        foreach (var behaviour in behaviours)
            behaviour.CallSpawned();
    }

    /// <summary>The state can still be read inside the callbacks.</summary>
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

    protected override void OnDestroy() => Runner?.Forget(this);
}
