namespace Tamberlyn.Game;

/// <summary>The names of the bones that the game looks for in a vehicle's model.</summary>
static class VehicleBones
{
    public const string Rider = "Rider";
    public const string Beacon = "Beacon";
    public const string Rotor = "Rotor";
    public const string TailRotor = "TailRotor";

    public static readonly string[] Headlights = ["LeftHeadlight", "RightHeadlight"];
    public static readonly string[] Taillights = ["RightTaillight", "LeftTaillight"];
    public static readonly string[] FrontWheels = ["LeftFrontWheel", "RightFrontWheel"];
    public static readonly string[] BackWheels = ["LeftBackWheel", "RightBackWheel"];
    public static readonly string[] Required = [Rider, Beacon, .. Headlights, .. Taillights];
}
