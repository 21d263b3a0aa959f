namespace Tamberlyn.Game;

/// <summary>The controls that a vehicle offers its driver.</summary>
[Flags]
public enum EVehicleControl
{
    LeftRight = 1,
    ForwardBackward = 2,
    UpDown = 4,
    Horn = 8,
    Alarm = 16,
    Signal = 32,
    Light = 64,
}
