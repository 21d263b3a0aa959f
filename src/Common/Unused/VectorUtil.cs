namespace Tamberlyn.Common;

public static class VectorUtil
{
    public static Vector3 GetVector3(float d) => new(d);

    /// <summary>True if the cells are at most <paramref name="distance"/> apart.</summary>
    public static bool InsideRadius(Vector3Int a, Vector3Int b, float distance) => MathF.Sqrt((a - b).LengthSquared) <= distance;

    /// <summary>True if the squared distance between the cells exceeds <paramref name="sqrDistance"/>.</summary>
    public static bool SqrDistance(Vector3Int a, Vector3Int b, float sqrDistance) => (a - b).LengthSquared > sqrDistance;

    /// <summary>Extracts (yaw, pitch) from Euler angles: the part of a player's rotation that is sent over the network.</summary>
    public static Vector2 GetCompressedPlayerInput(Vector3 v) => new(v.Y, v.X);
}
