using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Spawning vehicles from the shop and from a save.</summary>
public sealed partial class VehicleEntity
{
    public const string TemplatePath = "Prefabs/Addons/Vehicle/VehicleEntity";

    /// <summary>From the requesting player, in blocks. Generous, because the player's position arrives late.</summary>
    const float MaxSpawnDistance = 32;

    public static void RegisterTemplate() => Template.Register(TemplatePath, static () =>
    {
        var root = new SceneObject("Vehicle");
        // Added first, so that the vehicle's frame update sees the interpolated pose.
        root.Add<NetworkTransform>();
        root.Add<VehicleEntity>().container = root.Transform;
        root.Add<NetworkObject>();
        return root;
    });

    /// <summary>Asks the master for a vehicle that replaces the local player's previous one. It faces as <see cref="GetSpawnRotation"/> says.</summary>
    public static void SpawnVehicleLPC(VehicleProductData data, Vector3 pos)
    {
        LocalPlayer.Instance?.RemoveVehicle();
        SpawnVehicleRPC(NetworkManager.Instance?.Runner, data.id, pos);
    }

    /// <summary>A new vehicle faces the way its owner looks, so that driving straight on leads away from the owner.</summary>
    public static Quaternion GetSpawnRotation(PlayerEntity owner) => Angles.FromEuler(0, owner.Transform.Euler.Y, 0);

    /// <summary>Restores a saved vehicle. Master only.</summary>
    public static void LoadVehicleLPC(WorldEntity.VehicleSaveData save)
    {
        if (VehicleDatabase.Get(save.id) is null)
            return;
        var rotation = Angles.FromEuler(0, float.IsFinite(save.eulerRot.Y) ? save.eulerRot.Y : 0, 0);
        SpawnEntity(save.id, save.pos, rotation, owner: null, vehicle =>
        {
            (vehicle.OwnerName, vehicle.OwnerId, vehicle.NetworkDurability) = (NicknameRules.Clean(save.ownerName ?? ""), save.ownerId ?? "", save.durability);
            vehicle.source = save.addressId == 0 ? null : save.addressId;
        });
    }

    /// <summary>Searches outwards from the position, at its height, for room with a margin of one block. The result is one block higher.</summary>
    public static bool TryFindPlaceToSpawn(Vector3 position, Vector3 dimensions, Quaternion rotation, out Vector3 spawnPos, int maxsteps)
    {
        var size = CalculateBroadBox(dimensions, rotation);
        Span<RayHit> hits = new RayHit[1];
        for (var i = 0; i < maxsteps; i++)
        {
            for (var j = 0; j < maxsteps; j++)
            {
                var candidate = position + new Vector3(GetOffset(i), 0, GetOffset(j));
                if (Physics.BoxCast(candidate + new Vector3(0, dimensions.Y / 2, 0), size / 2, Vector3.UnitY, hits, maxDistance: 1) > 0
                    || HasSolidBlock(candidate - (size / 2) with { Y = 0 }, size))
                    continue;
                spawnPos = candidate + Vector3.UnitY;
                return true;
            }
        }
        spawnPos = default;
        return false;

        static int GetOffset(int step) => step % 2 == 1 ? (step + 1) / 2 : -step / 2;
    }

    static Vector3 CalculateBroadBox(Vector3 bounds, Quaternion rotation) =>
        new Bounds(default, bounds / 2 + new Vector3(1, 0.5f, 1)).Transform(Matrix4x4.CreateFromQuaternion(rotation)).Size;

    /// <summary>Skips the lowest layer, which is the ground. Cells outside the world count as solid.</summary>
    static bool HasSolidBlock(Vector3 corner, Vector3 size)
    {
        var (min, max) = (Vector3Int.Truncate(Vector3.Round(corner, MidpointRounding.ToNegativeInfinity)), Vector3Int.Truncate(corner + size));
        foreach (var cell in new CellBox(min + Vector3Int.Up, max))
            if (BlockUtil.IsOutsideWorld(cell) || BlockDataBase.Get(BlockProvider.Get(cell)) is { passability: BlockPassability.NotPassable })
                return true;
        return false;
    }

    /// <summary>The vehicles whose owners are away. Those of whoever has played least come first, so that strangers who come and go take only each other's place.</summary>
    static VehicleEntity[] GetAbandoned()
    {
        var records = WorldEntity.Instance!.playerRecords;
        return [.. WorldEntity.activeVehicles.Where(static vehicle => vehicle.FindOwner() is null)
            .OrderBy(vehicle => vehicle.OwnerId is { Length: > 0 } id ? records.GetPlayedSeconds(id) : records.GetPlayedSecondsByNickname(vehicle.OwnerName))];
    }

    static VehicleEntity? SpawnEntity(string vid, Vector3 pos, Quaternion rotation, PlayerRef? owner, Action<VehicleEntity> prepare) =>
        NetworkManager.SpawnObject<VehicleEntity>(TemplatePath, pos, rotation, spawned =>
        {
            var vehicle = spawned.Get<VehicleEntity>()!;
            vehicle.vehicleID = vid;
            prepare(vehicle);
        }, owner);

    [RemoteCall(To.Master, From = From.Anyone, Rate = Rate.Action)]
    private static partial void SpawnVehicleRPC(Runner? runner, string vehicleId, Vector3 pos);

    static void OnSpawnVehicleRPC(string vehicleId, Vector3 pos, CallInfo call)
    {
        if (VehicleDatabase.Get(vehicleId) is null || PlayerEntity.GetPlayerByRef(call.Sender) is not { } owner || !owner.CanReach(pos, MaxSpawnDistance)
            || BlockUtil.IsOutsideWorld(Vector3Int.CellOf(pos)) || !NetworkManager.AllowsSpawn(call))
            return;
        if (WorldEntity.activeVehicles.Count >= WorldEntity.MaxVehicles && !owner.HaveSelfVehicle())
        {
            if (GetAbandoned() is not [var left, ..])
                return;
            left.DespawnSelf();
        }
        var source = NetworkManager.GetAddress(call);
        if (Array.FindAll(GetAbandoned(), vehicle => vehicle.source == source) is [var own, ..] all && all.Length >= WorldEntity.MaxAbandonedVehicles)
            own.DespawnSelf();
        // The sender could not remove a vehicle over which it had no authority yet.
        owner.SpawnedTransport.OrNull()?.DespawnSelf();
        SpawnEntity(vehicleId, pos, GetSpawnRotation(owner), call.Sender, vehicle => (vehicle.OwnerName, vehicle.OwnerId, vehicle.source) = (owner.Nickname, owner.Guid, source))?.SetOwner(owner);
    }
}
