using System.Numerics;
using Tamberlyn.Engine;

namespace Tamberlyn.Session;

public sealed partial class Runner
{
    readonly Dictionary<uint, NetworkObject> objects = [];
    readonly List<NetworkObject?> orderedObjects = [];
    readonly List<NetworkBehaviour> dirtyBehaviours = [];
    readonly Dictionary<uint, NetworkObject> unboundSceneObjects = [];

    /// <summary>The avatars that this peer has spawned. Nobody else gets authority over them, whatever ids and authorities others send.</summary>
    readonly HashSet<NetworkObject> ownAvatars = [];

    /// <summary>The high bits of an object's id, from 1.</summary>
    uint lastObjectSerial;
    bool isLoadingScene;

    /// <summary>This peer's copy of a networked object, or null.</summary>
    public NetworkObject? Find(uint id) => objects.GetValueOrDefault(id);

    /// <summary>
    /// Spawns an object from a template on every peer. <paramref name="beforeSpawned"/> sets its initial state before it is replicated.
    /// Returns null if the template is missing, has no <see cref="NetworkObject"/>, or doesn't allow guests to spawn it and this peer is a guest.
    /// An object beyond the spawner's limits is despawned again by the server.
    /// Only the master may give input authority to another player.
    /// </summary>
    public NetworkObject? Spawn(string template, Vector3 position, Quaternion rotation, PlayerRef inputAuthority = default, Action<NetworkObject>? beforeSpawned = null)
    {
        if (!IsRunning)
            throw new InvalidOperationException($"'{template}' can't be spawned: the runner is not in a session");
        if (InstantiateTemplate(template, position, rotation, IsMaster) is not { } instance)
            return null;
        if (!CanAssignInputAuthority(inputAuthority))
            inputAuthority = default;
        instance.Bind(this, NextObjectId(), template, LocalPlayer, inputAuthority);
        RegisterObject(instance);
        if (instance.IsAvatar)
            ownAvatars.Add(instance);
        beforeSpawned?.Invoke(instance);
        SendSpawn(instance);
        instance.Spawn();
        return instance;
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
        SendDespawn(target.Id);
        DestroyObject(target);
    }

    internal void MarkDirty(NetworkBehaviour behaviour) => dirtyBehaviours.Add(behaviour);

    internal void RequestStateAuthority(NetworkObject target, PlayerRef player)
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

    /// <summary>The last master may have given objects to players who have no right to them, and who could now destroy them.</summary>
    void ReclaimObjects()
    {
        foreach (var target in objects.Values)
        {
            if (!MayHold(target.StateAuthority))
                target.RequestStateAuthority();
            if (!MayHold(target.InputAuthority))
                target.AssignInputAuthority(default);

            bool MayHold(PlayerRef player) =>
                player == LocalPlayer || player.RawId == (int)(target.Id & Protocol.MaxPlayerId) || target.Behaviours.Any(behaviour => behaviour.AllowsClaimBy(player));
        }
    }

    /// <summary>Only the master may give input authority to another player. The server enforces this in Room.CanAssignInputAuthority.</summary>
    internal bool CanAssignInputAuthority(PlayerRef inputAuthority)
    {
        if (IsMaster || inputAuthority.IsNone || inputAuthority == LocalPlayer)
            return true;
        WarnOnce($"Only the master can give input authority to {inputAuthority}");
        return false;
    }

    internal void SendInputAuthority(NetworkObject target)
    {
        if (target.IsSpawnSent)
            SendAuthority(MessageKind.InputAuthority, target, target.InputAuthority);
    }

    /// <summary>Unregisters an object that was destroyed locally. Other peers are not notified.</summary>
    internal void OnObjectDestroyed(NetworkObject target)
    {
        UnregisterObject(target);
        target.Unbind();
    }

    /// <summary>An object whose authorities can change. An avatar stays its player's.</summary>
    NetworkObject? FindShared(uint id) => Find(id) is { IsAvatar: false } target ? target : null;

    void SendDespawn(uint id)
    {
        if (Outbox is { } outbox)
        {
            var message = outbox.BeginMessage(MessageKind.Despawn);
            outbox.Write(id);
            outbox.EndMessage(message);
        }
        else if (isMigrating)
            despawnedDuringMigration.Add(id);
    }

    void SendAuthority(MessageKind kind, NetworkObject target, PlayerRef player)
    {
        if (Outbox is not { } outbox)
            return;
        var message = outbox.BeginMessage(kind);
        outbox.Write(target.Id);
        outbox.WriteVarInt(player.RawId);
        outbox.EndMessage(message);
    }

    void SendSpawn(NetworkObject target)
    {
        target.IsSpawnSent = true;
        if (Outbox is not { } outbox)
            return;
        var message = outbox.BeginMessage(MessageKind.Spawn);
        outbox.Write(target.Id);
        outbox.WriteCompactString(target.TemplatePath);
        outbox.WriteByte((byte)((target.IsAvatar ? SpawnFlags.IsAvatar : 0) | (target.NetworkTransform is null ? 0 : SpawnFlags.HasTransform)));
        outbox.WriteVarInt(target.StateAuthority.RawId);
        outbox.WriteVarInt(target.InputAuthority.RawId);
        outbox.Write(target.Transform.Position);
        outbox.Write(target.Transform.Rotation);
        outbox.WriteVarInt(target.Behaviours.Count);
        foreach (var behaviour in target.Behaviours)
            behaviour.WriteAll(outbox);
        outbox.EndMessage(message);
        if (target.PendingCalls is { } calls)
            outbox.WriteBytes(calls.Written);
        target.PendingCalls = null;
    }

    void SendChanges()
    {
        if (Outbox is { } outbox)
            foreach (var behaviour in dirtyBehaviours)
                if (behaviour.Object is { IsSpawnSent: true, Runner: not null })
                    behaviour.WriteChanges(outbox);
        dirtyBehaviours.Clear();
    }

    /// <summary>The path may come from another peer, so a template that may not be spawned is destroyed before any of its callbacks run.</summary>
    NetworkObject? InstantiateTemplate(string path, Vector3 position, Quaternion rotation, bool isByMaster)
    {
        if (Assets.Load<Template>(path) is not { } template)
        {
            WarnOnce($"There is no template '{path}' to spawn");
            return null;
        }
        var instance = template.Instantiate(position, rotation, null, instance =>
        {
            if (!CanSpawn(instance))
                instance.SetActive(false);
        });
        if (CanSpawn(instance))
            return instance.Get<NetworkObject>();
        WarnOnce($"The template '{path}' can't be spawned: {(instance.Get<NetworkObject>() is null ? $"it has no {nameof(NetworkObject)}" : "only the master may spawn it")}");
        DestroyNow(instance);
        return null;

        bool CanSpawn(SceneObject root) => root.Get<NetworkObject>() is { } found && (isByMaster || found.AllowsGuestSpawn);
    }

    uint NextObjectId()
    {
        do
            lastObjectSerial = lastObjectSerial % (uint.MaxValue >> Protocol.PlayerIdBits) + 1;
        while (objects.ContainsKey(lastObjectSerial << Protocol.PlayerIdBits | (uint)LocalPlayer.RawId));
        return lastObjectSerial << Protocol.PlayerIdBits | (uint)LocalPlayer.RawId;
    }

    void RegisterObject(NetworkObject target)
    {
        objects.Add(target.Id, target);
        orderedObjects.Add(target);
    }

    void UnregisterObject(NetworkObject target)
    {
        ownAvatars.Remove(target);
        if (!objects.Remove(target.Id))
            return;
        // The list may be being iterated, so null the entry; RenderObjects compacts it.
        orderedObjects[orderedObjects.IndexOf(target)] = null;
    }

    /// <summary>A player without an avatar could neither play nor leave, so the session ends for it.</summary>
    void DestroyObject(NetworkObject target)
    {
        if (!hasEnded && shutdown is null && ownAvatars.Count == 1 && ownAvatars.Contains(target))
        {
            HandleDisconnect(ShutdownReason.Disconnected, RemovedMessage);
            return;
        }
        UnregisterObject(target);
        target.Unbind();
        Destroy(target.SceneObject);
    }

    void LoadScene(int scene)
    {
        Scenes.MakePersistent(SceneObject);
        isLoadingScene = true;
        Scenes.SceneLoaded += OnSceneLoaded;
        Scenes.Load(scene);
    }

    /// <summary>Scene objects get their ids from their order in the hierarchy, which is the same on every peer.</summary>
    void OnSceneLoaded(Scene scene)
    {
        Scenes.SceneLoaded -= OnSceneLoaded;
        isLoadingScene = false;
        var sceneIndex = 0u;
        foreach (var root in scene.Roots.ToArray())
            foreach (var found in root.GetAllInChildren<NetworkObject>(includeInactive: true))
                if (found.Runner is null)
                    unboundSceneObjects.Add(++sceneIndex << Protocol.PlayerIdBits, found);
        if (IsMaster)
            SpawnSceneObjects();
        ProcessInbox();
    }

    /// <summary>Called on the master. Other peers bind their scene objects when its spawn messages arrive.</summary>
    void SpawnSceneObjects()
    {
        foreach (var (id, target) in unboundSceneObjects.ToArray())
        {
            unboundSceneObjects.Remove(id);
            if (!target.Exists())
                continue;
            target.Bind(this, id, "", LocalPlayer, default);
            RegisterObject(target);
            SendSpawn(target);
            target.Spawn();
        }
    }
}
