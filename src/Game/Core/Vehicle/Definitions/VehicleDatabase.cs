namespace Tamberlyn.Game;

/// <summary>All vehicles, in the order of the shop, and their shared settings.</summary>
public sealed class VehicleDatabase : EngineObject
{
    public const string AssetPath = "DataBase/VehicleDatabase";

    public List<VehicleProductData> vehicles = [];
    public VehicleSettings settings = new();

    public static VehicleDatabase Instance => Assets.Load<VehicleDatabase>(AssetPath) ?? throw new InvalidOperationException($"The vehicles {AssetPath} are missing");

    public static VehicleSettings Settings => Instance.settings;

    public static VehicleDatabase? Load()
    {
        DataReader.RegisterConverter(VehicleProductData.Read);
        return DatabaseFile.Load<VehicleDatabase>(AssetPath);
    }

    public static VehicleProductData? Get(string? vid) => Instance.vehicles.Find(vehicle => vehicle.id == vid);

    /// <summary>The vehicles whose content pack the player can use in this world.</summary>
    public static List<VehicleProductData> GetInitializedVehicles() => Instance.vehicles.FindAll(static vehicle => AddonSystem.IsAvailable(vehicle.addonId));
}
