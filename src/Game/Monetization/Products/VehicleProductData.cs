namespace Tamberlyn.Game;

/// <summary>A vehicle, which can be spawned for free while its add-on is enabled.</summary>
public sealed partial class VehicleProductData : BaseGameProductData
{
    public string addonId = "";

    /// <summary>The space that it needs to spawn.</summary>
    public Bounds bounds;
}
