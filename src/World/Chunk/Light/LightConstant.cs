namespace Tamberlyn.World;

public static class LightConstant
{
    /// <summary>The maximum light level.</summary>
    public const int LIGHT_RESOLUTION = 15;
    public const float LIGHT_RESOLUTION_F = 15;

    /// <summary>The six neighbor offsets, in propagation order.</summary>
    public static readonly Vector3Int[] Directions = [Vector3Int.Left, Vector3Int.Right, Vector3Int.Down, Vector3Int.Up, Vector3Int.Back, Vector3Int.Forward];
}
