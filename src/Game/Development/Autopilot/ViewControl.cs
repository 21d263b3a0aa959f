using System.Collections;

namespace Tamberlyn.Game;

/// <summary>Turns the first-person view by moving the mouse.</summary>
sealed class ViewControl
{
    const int MaxProbes = 100;

    /// <summary>Measured, since it depends on the mouse sensitivity; zero until then.</summary>
    Vector2 degreesPerPixel;

    public static Transform View => DriveArguments.Local.camera!.Transform;

    /// <summary>Yaw and pitch in degrees.</summary>
    public static Vector2 GetAngles(Vector3 direction) =>
        new Vector2(MathF.Atan2(direction.X, direction.Z), MathF.Atan2(direction.Y, float.Hypot(direction.X, direction.Z))) * Angles.ToDegrees;

    public static Vector2 GetTurnTo(Vector2 angles)
    {
        var current = GetAngles(View.Forward);
        return new(Angles.Difference(current.X, angles.X), angles.Y - current.Y);
    }

    public IEnumerator TurnTo(Vector2 angles)
    {
        for (var attempt = 0; degreesPerPixel.X == 0 || degreesPerPixel.Y == 0; attempt++)
        {
            Autopilot.FailIfDead();
            if (attempt == MaxProbes)
                throw new DriveException("the mouse does not turn the view");
            var before = GetAngles(View.Forward);
            // Towards the horizon, so that the pitch limit does not cut the movement short.
            var probe = new Vector2(10, before.Y > 0 ? -10 : 10);
            yield return MoveMouse(probe);
            degreesPerPixel = -GetTurnTo(before) / probe;
        }
        yield return MoveMouse(GetTurnTo(angles) / degreesPerPixel);
    }

    public IEnumerator LookAt(Vector3 point) => TurnTo(GetAngles(point - View.Position));

    static IEnumerator MoveMouse(Vector2 pixels)
    {
        Input.FeedMouse(Input.MousePosition, pixels);
        yield return null;
        yield return null;
    }
}
