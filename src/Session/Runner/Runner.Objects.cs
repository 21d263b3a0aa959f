using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    readonly Dictionary<uint, NetworkObject> objects = [];
    readonly List<NetworkObject?> order = [];
    readonly List<NetworkBehaviour> changed = [];
    readonly Dictionary<uint, NetworkObject> sceneObjects = [];
    uint lastObject;
    bool isLoadingScene;

    /// <summary>This peer's copy of a networked object, or null.</summary>
    public NetworkObject? Find(uint id) => objects.GetValueOrDefault(id);

    /// <summary>
    /// Spawns an object from a template on every peer. <paramref name="beforeSpawned"/> sets its initial state before it is replicated.
    /// Returns null if the template is missing, has no <see cref="NetworkObject"/>, or is master-only and this peer is not the master.
    /// Only the master may give input authority to another player.
    /// </summary>
    public NetworkObject? Spawn(string template, Vector3 position, Quaternion rotation, PlayerRef inputAuthority = default, Action<NetworkObject>? beforeSpawned = null)
    {
        if (!IsRunning)
            throw new InvalidOperationException($"'{template}' can't be spawned: the runner is not in a session");
        if (Make(template, position, rotation) is not { } made)
            return null;
        if (made.IsMasters && !IsMaster)
        {
            Log.Warning($"'{template}' was not spawned: only the master can spawn it");
            DestroyNow(made.SceneObject);
            return null;
        }
        if (!MayPutInCharge(inputAuthority))
            inputAuthority = default;
        made.Bind(this, NextId(), template, LocalPlayer, inputAuthority);
        Add(made);
        beforeSpawned?.Invoke(made);
        Announce(made);
        made.Spawn();
        return made;
    }

    /// <summary>Destroys an object on every peer. Allowed for its state authority, its input authority and the master.</summary>
    public void Despawn(NetworkObject? target)
    {
        if (!target.Exists() || target.Runner != this)
            return;
        if (!target.HasStateAuthority && !target.HasInputAuthority && !IsMaster)
        {
            Log.Warning($"'{target.Name}' was not despawned: this player has no authority over it");
            return;
        }
        if (Outbox is { } outbox)
        {
            var message = outbox.Begin(MessageKind.Despawn);
            outbox.Write(target.Id);
            outbox.End(message);
        }
        else if (isMoving)
            endedMeanwhile.Add(target.Id);
        Remove(target);
    }

    internal void HasChanged(NetworkBehaviour behaviour) => changed.Add(behaviour);

    internal void AskForStateAuthority(NetworkObject target, PlayerRef player)
    {
        if (!IsOnline)
        {
            target.SetStateAuthority(player);
            return;
        }
        // Changes made under the old authority must reach the server first.
        SendChanges();
        SendAuthority(MessageKind.StateAuthority, target, player);
    }

    /// <summary>Only the master may give input authority to another player. The server enforces this in Room.CanAssignInputAuthority.</summary>
    internal bool MayPutInCharge(PlayerRef driver)
    {
        if (IsMaster || driver.IsNone || driver == LocalPlayer)
            return true;
        WarnOnce($"Only the master can give input authority to {driver}");
        return false;
    }

    internal void AnnounceInputAuthority(NetworkObject target)
    {
        if (target.IsAnnounced)
            SendAuthority(MessageKind.InputAuthority, target, target.InputAuthority);
    }

    /// <summary>Unregisters an object that was destroyed locally. Other peers are not notified.</summary>
    internal void Forget(NetworkObject target)
    {
        Release(target);
        target.Unbind();
    }

    void SendAuthority(MessageKind kind, NetworkObject target, PlayerRef player)
    {
        if (Outbox is not { } outbox)
            return;
        var message = outbox.Begin(kind);
        outbox.Write(target.Id);
        outbox.Number(player.Number);
        outbox.End(message);
    }

    void Announce(NetworkObject target)
    {
        target.IsAnnounced = true;
        if (Outbox is not { } outbox)
            return;
        var message = outbox.Begin(MessageKind.Spawn);
        outbox.Write(target.Id);
        outbox.Text(target.Source);
        outbox.Byte((byte)((target.IsClaimable ? 1 : 0) | (target.Movement is null ? 0 : 2) | (target.IsMasters ? 4 : 0)));
        outbox.Number(target.StateAuthority.Number);
        outbox.Number(target.InputAuthority.Number);
        outbox.Write(target.Transform.Position);
        outbox.Write(target.Transform.Rotation);
        outbox.Number(target.Behaviours.Count);
        foreach (var behaviour in target.Behaviours)
            behaviour.WriteAll(outbox);
        outbox.End(message);
        if (target.EarlyCalls is { } calls)
            outbox.Bytes(calls.Written);
        target.EarlyCalls = null;
    }

    void SendChanges()
    {
        if (Outbox is { } outbox)
            foreach (var behaviour in changed)
                if (behaviour.Object is { IsAnnounced: true, Runner: not null })
                    behaviour.WriteChanges(outbox);
        changed.Clear();
    }

    /// <summary>The path may come from another peer, so a non-networked template is destroyed before any of its callbacks run.</summary>
    NetworkObject? Make(string path, Vector3 position, Quaternion rotation)
    {
        if (Assets.Load<Template>(path) is not { } template)
        {
            WarnOnce($"There is no template '{path}' to spawn");
            return null;
        }
        var made = template.Instantiate(position, rotation, null, static made =>
        {
            if (made.Get<NetworkObject>() is null)
                made.SetActive(false);
        });
        if (made.Get<NetworkObject>() is { } found)
            return found;
        WarnOnce($"The template '{path}' can't be spawned: it has no {nameof(NetworkObject)}");
        DestroyNow(made);
        return null;
    }

    uint NextId()
    {
        do
            lastObject++;
        while (objects.ContainsKey(lastObject << Protocol.PlayerBits | (uint)LocalPlayer.Number));
        return lastObject << Protocol.PlayerBits | (uint)LocalPlayer.Number;
    }

    void Add(NetworkObject target)
    {
        objects.Add(target.Id, target);
        order.Add(target);
    }

    void Release(NetworkObject target)
    {
        if (!objects.Remove(target.Id))
            return;
        // The list may be being iterated, so null the entry; RenderObjects compacts it.
        order[order.IndexOf(target)] = null;
    }

    void Remove(NetworkObject target)
    {
        Release(target);
        target.Unbind();
        Destroy(target.SceneObject);
    }

    void LoadScene(int scene)
    {
        Scenes.Keep(SceneObject);
        isLoadingScene = true;
        Scenes.SceneLoaded += OnSceneLoaded;
        Scenes.Load(scene);
    }

    /// <summary>Scene objects get their ids from their order in the hierarchy, which is the same on every peer.</summary>
    void OnSceneLoaded(Scene scene)
    {
        Scenes.SceneLoaded -= OnSceneLoaded;
        isLoadingScene = false;
        var place = 0u;
        foreach (var root in scene.Roots.ToArray())
            foreach (var found in root.GetAllInChildren<NetworkObject>(includeInactive: true))
                if (found.Runner is null)
                    sceneObjects.Add(++place << Protocol.PlayerBits, found);
        if (IsMaster)
            SpawnSceneObjects();
        ReceiveHeld();
    }

    /// <summary>Called on the master. Other peers bind their scene objects when its spawn messages arrive.</summary>
    void SpawnSceneObjects()
    {
        foreach (var (id, target) in sceneObjects.ToArray())
        {
            sceneObjects.Remove(id);
            if (!target.Exists())
                continue;
            target.Bind(this, id, "", LocalPlayer, default);
            Add(target);
            Announce(target);
            target.Spawn();
        }
    }
}
