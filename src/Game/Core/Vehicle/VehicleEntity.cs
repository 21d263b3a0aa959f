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

    /// <summary>Added to the driver's third-person camera.</summary>
    public Vector3 CameraOffset { get; set; }

    /// <summary>The prefix of the driver's animation states; empty if the driver is hidden inside.</summary>
    public string Attachment { get; set; } = "";

    public string GetAnimation() => Attachment.Length > 0 ? Attachment + "Stand" : "";

    /// <summary>Where the driver is put on leaving.</summary>
    public Vector3 GetExitPoint() => Seat.Position;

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
