using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>A stack that lies in the world for a while. The master spawns it.</summary>
public sealed partial class DropEntity : NetworkManager.NetworkPredicted
{
    const string Path = "Prefabs/Drop/DropPrefab";
    const float LifetimeSeconds = 60;
    const float DegreesPerSecond = 90;
    const float MaxTakeDistance = 8;

    /// <summary>Beyond this, the oldest drop makes room for a new one.</summary>
    const int MaxDrops = 256;

    static readonly List<DropEntity> spawnedDrops = [];

    /// <summary>A client does not know a drop's own delay, and waits this long instead.</summary>
    const float ClientTakeDelay = 1;

    float takeTime;
    float despawnTime;
    bool isTaken;

    /// <summary>Oldest first.</summary>
    public static IReadOnlyList<DropEntity> All => spawnedDrops;

    /// <summary>False during the delay after the spawn, and once the local player has taken it.</summary>
    public bool CanBeTaken => Time.Now >= takeTime && !isTaken;

    [Networked] public partial DropStack Stack { get; set; }

    public static void RegisterTemplate() => Template.Register(Path, static () =>
    {
        var root = new SceneObject("Drop");
        root.Add<DropEntity>();
        root.Add<NetworkObject>();
        return root;
    });

    /// <summary>Spawns the slot's contents on the ground below the position. Master only. With a negative delay it can be taken immediately.</summary>
    public static void Spawn(Slot slot, Vector3 position, float takeDelay, bool isRandom)
    {
        if (NetworkManager.IsClient)
            NetworkManager.SendPlayerDrop(slot);
        if (NetworkManager.Instance?.Runner is not { IsMaster: true } runner || BlockUtil.IsOutsideWorld(Vector3Int.CellOf(position)))
            return;
        if (spawnedDrops.Count >= MaxDrops)
            runner.Despawn(spawnedDrops[0].Object);
        while (position.Y >= 1 && BlockUtil.IsAir(BlockProvider.Get(Vector3Int.CellOf(position) + Vector3Int.Down)))
            position.Y--;
        runner.Spawn(Path, position, Quaternion.Identity, beforeSpawned: spawned =>
        {
            var drop = spawned.Get<DropEntity>()!;
            (drop.Stack, drop.Position, drop.takeTime) = (DropStack.From(slot), position, Time.Now + takeDelay);
            drop.Rotation = Angles.FromEuler(0, isRandom ? Random.Shared.NextSingle() * 360 : 0, 0);
        });
    }

    /// <summary>Removes a drop whose stack the local player has added to its containers.</summary>
    public void Take()
    {
        isTaken = true;
        NetworkManager.RequestDestroyEvent(Object!, isSendToOwner: false);
    }

    public override bool AllowsDestroyBy(PlayerEntity player) => Time.Now >= takeTime && Vector3.Distance(player.Transform.Position, Position) <= MaxTakeDistance;

    protected override void OnSpawned(PlayerRef inputAuthority)
    {
        spawnedDrops.Add(this);
        if (!HasStateAuthority)
            takeTime = Time.Now + ClientTakeDelay;
        despawnTime = Time.Now + LifetimeSeconds;
        if (NetworkManager.GetDataById(Stack.Id) is { } data)
            SlotModel.Build(data, Transform);
    }

    protected override void Despawned() => spawnedDrops.Remove(this);

    protected override void Render()
    {
        Transform.Rotation *= Angles.FromEuler(0, DegreesPerSecond * Time.Delta, 0);
        if (HasStateAuthority && Time.Now >= despawnTime)
            Runner!.Despawn(Object);
    }
}
