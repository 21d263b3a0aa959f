namespace Tamberlyn.Game;

/// <summary>The world's vehicles, and their place in the save.</summary>
public sealed partial class WorldEntity
{
    /// <summary>Bounds the networked objects that guests and downloaded saves can create. Vehicles stay when their owners leave.</summary>
    internal const int MaxVehicles = 256;

    /// <summary>From one address, while their owners are away.</summary>
    internal static int MaxAbandonedVehicles => Math.Max(16, 3 * SessionLobby.MaxPlayersPerAddress);

    /// <summary>The vehicles that are spawned on this peer. Each removes itself when it is despawned.</summary>
    public static readonly List<VehicleEntity> activeVehicles = [];

    /// <summary>The records of vehicles that have no object: before they are loaded, and after the session has ended.</summary>
    List<VehicleSaveData> savedVehicles = [];

    [ModuleInitializer]
    internal static void ResetVehiclesOnWorldEnd() => WorldLifetime.Ended += activeVehicles.Clear;

    internal void KeepVehicleForSave(VehicleSaveData record) => savedVehicles.Add(record);

    List<VehicleSaveData> GetVehiclesSaveData() => [.. savedVehicles, .. activeVehicles.Select(static vehicle => vehicle.GetSaveData()).OfType<VehicleSaveData>()];

    /// <summary>Does nothing on a guest, which has no records.</summary>
    void LoadVehicles()
    {
        var records = savedVehicles;
        savedVehicles = [];
        foreach (var record in records.Take(MaxVehicles))
            VehicleEntity.LoadVehicleLPC(record);
    }
}
