using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// The networked scene object of a vehicle. The master spawns it and records its owner; the owner's peer then takes state authority and
/// simulates it. While the owner is away, the master does.
/// </summary>
public sealed partial class VehicleEntity : NetworkBehaviour
{
    public const int MaxIdLength = 32;

    public struct VehicleState
    {
        /// <summary>0 until it has been set.</summary>
        public float durability;

        /// <summary>In blocks per second; negative while reversing.</summary>
        public float accumulatedVelocity;

        /// <summary>Positive to the right.</summary>
        public float accumulatedSteering;

        /// <summary>The vertical speed, in blocks per second.</summary>
        public float accumulatedHeight;
        public bool isGrounded;

        /// <summary>The current tick's displacement from driving.</summary>
        public Vector3 inputDirection;

        /// <summary>The current tick's displacement from gravity.</summary>
        public Vector3 externalForce;

        /// <summary>Whether this peer saw the vehicle move in the last frame.</summary>
        public bool isMovingCache;
        public bool bLight, bSignal, bAlarm;

        public readonly Vector3 direction => inputDirection + externalForce;
    }

    VehicleState state;
    Transform container = null!;

    /// <summary>On the master: the address of the player who got it (<see cref="Session.Runner.GetAddressId"/>). Null if that is unknown.</summary>
    internal long? source;

    VehicleSettings settings = null!;

    /// <summary>Null until the visual is built.</summary>
    VehicleData? data;

    /// <summary>The owner is driving it.</summary>
    [Networked(MasterOnly = true)] public partial bool IsActiveVehicle { get; set; }

    /// <summary>The product id.</summary>
    [Networked(Capacity = MaxIdLength, MasterOnly = true)] public partial string vehicleID { get; set; }

    [Networked(Capacity = 32, MasterOnly = true)] public partial string OwnerName { get; set; }

    /// <summary>The owner's user id. Older saves lack it, so it is empty for their vehicles until the owner is in the world.</summary>
    [Networked(Capacity = 32, MasterOnly = true)] public partial string OwnerId { get; set; }

    /// <summary>Null if <see cref="vehicleID"/> is unknown; such a vehicle does nothing.</summary>
    public VehicleVisual? visual { get; private set; }

    public VehicleState State => state;

    /// <summary>The transform that a player inside follows.</summary>
    public Transform Seat => visual?.snapPoint ?? Transform;

    /// <summary>The rider's animation state; empty if the rider is hidden.</summary>
    public string GetAnimation() => data?.attachment is { Length: > 0 } stem ? stem + (state.isMovingCache ? "Drive" : "Stand") : "";

    public bool IsOwnedBy(PlayerEntity player) => player.Is(OwnerId, OwnerName);

    /// <summary>Makes the player the owner. Master only.</summary>
    public void SetOwner(PlayerEntity owner)
    {
        (OwnerName, OwnerId) = (owner.Nickname, owner.Guid);
        owner.SpawnedTransport = this;
        Object!.AssignInputAuthority(owner.GetPlayer());
    }

    /// <summary>Takes both authorities, if the local player is the owner.</summary>
    public void HandleAuthority()
    {
        if (PlayerEntity.Instance.OrNull() is not { } player || !IsOwnedBy(player))
            return;
        if (Runner!.IsMaster)
            SetOwner(player);
        Object!.RequestStateAuthority();
        Object.AssignInputAuthority(Runner.LocalPlayer);
    }

    /// <summary>Called on every peer when a player enters or leaves. Passengers change nothing.</summary>
    public void SetActiveBy(PlayerEntity player, bool isActive)
    {
        if (Runner is { IsMaster: true } && IsOwnedBy(player))
            IsActiveVehicle = isActive;
    }

    public WorldEntity.VehicleSaveData? GetSaveData() => visual is null ? null : new WorldEntity.VehicleSaveData
    {
        ownerName = OwnerName,
        ownerId = OwnerId,
        id = visual.data.id,
        pos = Transform.Position,
        eulerRot = Transform.Euler,
        durability = state.durability,
        addressId = source ?? 0,
    };

    protected override bool AllowsClaimBy(PlayerRef player) => PlayerEntity.GetPlayerByRef(player) is { } claimant && IsOwnedBy(claimant);

    protected override void Spawned()
    {
        WorldEntity.activeVehicles.Add(this);
        if (Get<NetworkTransform>() is { } pose)
            pose.Correct = CorrectPosition;
        settings = VehicleDatabase.Settings;
        HandleAuthority();
        if (VehicleDatabase.Get(vehicleID) is { } product)
            SpawnContent(product);
    }

    protected override void Despawned()
    {
        WorldEntity.activeVehicles.Remove(this);
        if (Runner!.HasEnded && GetSaveData() is { } record)
            WorldEntity.Instance?.KeepVehicleForSave(record);
        foreach (var player in PlayerEntity.All)
            if (player.vehicleInteraction.Vehicle == this)
                player.LeaveVehicle();
    }

    void SpawnContent(VehicleProductData product)
    {
        (Name, data) = (product.id, product.data);
        visual = VehicleVisual.Build(product, container);
        visual.Init(this);
        SetUpSounds(data);
        SetDurability(float.IsFinite(NetworkDurability) && NetworkDurability != 0 ? NetworkDurability : data.durability);
    }

    /// <summary>Lets the helicopter of a driver who has disconnected come down, and ends the noise that only its owner could switch off.</summary>
    void DeactivateIfAbandoned()
    {
        if (!(IsActiveVehicle || state.bAlarm || state.bSignal) || FindOwner() is not null)
            return;
        ShowAlarm(false);
        ShowSignal(false);
        if (Runner!.IsMaster && HasStateAuthority)
            IsActiveVehicle = false;
    }

    PlayerEntity? FindOwner()
    {
        for (var i = 0; i < PlayerEntity.All.Count; i++)
            if (IsOwnedBy(PlayerEntity.All[i]))
                return PlayerEntity.All[i];
        return null;
    }
}
