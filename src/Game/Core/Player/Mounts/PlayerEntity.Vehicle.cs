using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>Owning, entering and leaving vehicles.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>In blocks. Generous, because both may be moving.</summary>
    internal const float MaxBoardingDistance = 24;

    /// <summary>The vehicle that the player owns.</summary>
    [Networked(MasterOnly = true)] public partial VehicleEntity? SpawnedTransport { get; set; }

    /// <summary>The vehicle that the player is in.</summary>
    [Networked] public partial VehicleEntity? ActiveTransport { get; set; }

    public bool IsInVehicle => Runner is not null && ActiveTransport.Exists();

    public bool HaveSelfVehicle() => SpawnedTransport.Exists();

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Action)]
    public partial void UseVehicleRpc(VehicleEntity? vehicle);

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Action)]
    public partial void LeaveVehicleRpc();

    /// <summary>Leaves the vehicle on this peer.</summary>
    public void LeaveVehicle()
    {
        if (Runner is null)
            return;
        ActiveTransport.OrNull()?.SetActiveBy(this, false);
        var isOwnSeat = Local is { reparentTarget: not null };
        vehicleInteraction.LeaveVehicle();
        if (!isOwnSeat)
            return;
        ActiveTransport = null;
        Local?.playerInterface.HideVehicleView();
    }

    void OnUseVehicleRpc(VehicleEntity? vehicle)
    {
        if (!vehicle.Exists() || IsMounted || IsOnFurniture || !IsMine && !CanReach(vehicle.Transform.Position, MaxBoardingDistance))
            return;
        vehicle.SetActiveBy(this, true);
        vehicleInteraction.UseVehicle(vehicle);
        if (!IsMine)
            return;
        ActiveTransport = vehicle;
        Local.playerInterface.ShowVehicleView(vehicle.visual?.data.controls ?? default);
    }

    void OnLeaveVehicleRpc() => LeaveVehicle();

    /// <summary>On the master, gives a joining player the vehicle that they left in the world.</summary>
    void HandleVehicleOnNickAssign()
    {
        if (Runner is not { IsMaster: true })
            return;
        foreach (var vehicle in WorldEntity.activeVehicles)
            if (vehicle.IsOwnedBy(this))
                vehicle.SetOwner(this);
    }
}
