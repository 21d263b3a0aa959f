/*
 * Converts between Euler angles and quaternions, builds rotations from directions, and measures or
 * limits the angle between rotations. Angles enter and leave in degrees; radians occur only inside
 * the methods. ToEuler and Difference rely on Wrap for their ranges, and RotateTowards relies on
 * Between for its step.
 */
using System.Numerics;

namespace Tamberlyn.Engine;

/// <summary>Angle and rotation helpers, in degrees. Euler angles apply z, then x, then y; a yaw of 90 rotates forward (+z) to right (+x).</summary>
public static class Angles
{
    public const float ToRadians = MathF.PI / 180;
    public const float ToDegrees = 180 / MathF.PI;

    public static Quaternion FromEuler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * ToRadians, degrees.X * ToRadians, degrees.Z * ToRadians);

    public static Quaternion FromEuler(float x, float y, float z) => FromEuler(new Vector3(x, y, z));

    /// <summary>Each angle in [0, 360).</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        // Rounding can push the sine slightly past 1, for which Asin would return NaN.
        var sinPitch = Math.Clamp(2 * (q.W * q.X - q.Y * q.Z), -1f, 1f);
        float pitch = MathF.Asin(sinPitch), yaw, roll;
        // Within about 0.26 degrees of straight up or down, yaw and roll turn about the same axis,
        // so the whole turn goes into yaw and roll becomes 0.
        if (MathF.Abs(sinPitch) > 0.99999f)
        {
            yaw = MathF.Atan2(2 * (q.W * q.Y - q.X * q.Z), 1 - 2 * (q.Y * q.Y + q.Z * q.Z));
            roll = 0;
        }
        else
        {
            yaw = MathF.Atan2(2 * (q.X * q.Z + q.W * q.Y), 1 - 2 * (q.X * q.X + q.Y * q.Y));
            roll = MathF.Atan2(2 * (q.X * q.Y + q.W * q.Z), 1 - 2 * (q.X * q.X + q.Z * q.Z));
        }
        // Asin yields -90 to 90, so a pitch of -30 is returned as 330.
        return new Vector3(Wrap(pitch * ToDegrees), Wrap(yaw * ToDegrees), Wrap(roll * ToDegrees));
    }

    /// <summary>The rotation whose forward axis (+z) points in the given direction.</summary>
    public static Quaternion LookRotation(Vector3 direction, Vector3 up)
    {
        if (direction.LengthSquared() < 1e-12f)
            return Quaternion.Identity;
        var forward = Vector3.Normalize(direction);
        var right = Vector3.Cross(up, forward);
        // When up is parallel to forward their cross product vanishes, so +z replaces up: looking
        // along +y gives a right axis of -x. The tiny x term keeps the vector nonzero when forward
        // lies along z too.
        right = right.LengthSquared() < 1e-10f ? Vector3.Normalize(Vector3.Cross(Vector3.UnitZ, forward) + Vector3.UnitX * 1e-6f) : Vector3.Normalize(right);
        var newUp = Vector3.Cross(forward, right);
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0, newUp.X, newUp.Y, newUp.Z, 0, forward.X, forward.Y, forward.Z, 0, 0, 0, 0, 1)));
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float maxDegrees)
    {
        var angle = Between(from, to);
        // Returning the target itself prevents overshoot. With 90 degrees to go and a limit of 30,
        // Slerp covers a third.
        return angle <= maxDegrees || angle == 0 ? to : Quaternion.Slerp(from, to, maxDegrees / angle);
    }

    public static float Between(Quaternion a, Quaternion b)
    {
        // q and -q are the same rotation, hence the absolute value. The dot product is the cosine
        // of half the angle: 0.707 gives 45, doubled to 90. Angles below about 0.16 degrees count
        // as 0.
        var dot = Math.Min(MathF.Abs(Quaternion.Dot(a, b)), 1);
        return dot > 0.999999f ? 0 : MathF.Acos(dot) * 2 * ToDegrees;
    }

    /// <summary>Wraps an angle into [0, 360).</summary>
    public static float Wrap(float degrees)
    {
        degrees %= 360;
        if (degrees < 0)
            degrees += 360;
        // A tiny negative angle plus 360 rounds to exactly 360 in single precision, which lies
        // outside the range.
        return degrees >= 360 ? 0 : degrees;
    }

    /// <summary>The shortest signed difference between two angles, in (-180, 180].</summary>
    public static float Difference(float from, float to)
    {
        // From 350 to 10, -340 wraps to 20; from 10 to 350, 340 becomes -20.
        var delta = Wrap(to - from);
        return delta > 180 ? delta - 360 : delta;
    }
}
