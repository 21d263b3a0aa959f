namespace Tamberlyn.Game;

/// <summary>The vehicle that the player owns.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>Replaces the local player's vehicle with a new one.</summary>
    public void SpawnVehicle(VehicleProductData data, Vector3 position) => VehicleEntity.SpawnVehicleLPC(data, position);

    public void RemoveVehicle()
    {
        if (Entity.HaveSelfVehicle() && Entity.SpawnedTransport!.HasStateAuthority)
            Entity.SpawnedTransport.DespawnSelf();
    }
}
