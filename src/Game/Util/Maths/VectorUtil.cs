namespace Tamberlyn.Game;

public static class VectorUtil
{
    public static Vector3 GetVector3(float d) => new(d);

    /// <summary>True when the cells are at most so far apart.</summary>
    public static bool InsideRadius(Vector3Int a, Vector3Int b, float distance) => MathF.Sqrt((a - b).LengthSquared) <= distance;

    /// <summary>True when the cells are farther apart than the root of the given square.</summary>
    public static bool SqrDistance(Vector3Int a, Vector3Int b, float sqrDistance) => (a - b).LengthSquared > sqrDistance;

    /// <summary>Yaw and pitch of Euler angles, the part of a player's turn that travels.</summary>
    public static Vector2 GetCompressedPlayerInput(Vector3 v) => new(v.Y, v.X);
}
