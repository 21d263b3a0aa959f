using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>The networked scene object of a vehicle.</summary>
public sealed partial class VehicleEntity : NetworkBehaviour
{
    static readonly List<VehicleEntity> spawnedVehicles = [];

    public static IReadOnlyList<VehicleEntity> All => spawnedVehicles;

    [Networked(Capacity = 32, MasterOnly = true)] public partial string OwnerName { get; set; }

    /// <summary>The owner's user id. Empty for a vehicle from a save, which only stores the nickname.</summary>
    [Networked(Capacity = 32, MasterOnly = true)] public partial string OwnerId { get; set; }

    /// <summary>The owner is driving it.</summary>
    [Networked(MasterOnly = true)] public partial bool IsActiveVehicle { get; set; }

    /// <summary>The transform that a player inside follows.</summary>
    public Transform Seat { get => field ?? Transform; set; }

    public bool IsOwnedBy(PlayerEntity player) => player.Is(OwnerId, OwnerName);

    /// <summary>Called on every peer when a player enters or leaves. Passengers change nothing.</summary>
    public void SetActiveBy(PlayerEntity player, bool isActive)
    {
        if (Runner is { IsMaster: true } && IsOwnedBy(player))
            IsActiveVehicle = isActive;
    }

    public void DespawnSelf() => Runner!.Despawn(Object);

    protected override void Spawned() => spawnedVehicles.Add(this);

    protected override void Despawned()
    {
        if (PlayerEntity.Instance is { } player && player.reparentTarget == Seat)
            player.LeaveVehicle();
    }

    protected override void OnDestroy() => spawnedVehicles.Remove(this);
}
