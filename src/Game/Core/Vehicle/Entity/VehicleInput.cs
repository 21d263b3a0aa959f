namespace Tamberlyn.Game;

/// <summary>The driver's input for one network tick.</summary>
public struct VehicleInput
{
    /// <summary>The accumulated speed, steering and vertical speed.</summary>
    public Vector3 input;
    public Vector3 external;
    public float durability;
}
