namespace Tamberlyn.Game;

/// <summary>Rotates its object continuously, as a busy indicator.</summary>
public sealed class Turning : Component
{
    /// <summary>Degrees per second; negative is clockwise.</summary>
    public float speed = -200;

    protected override void OnFrame() =>
        Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, speed * Angles.ToRadians * Time.UnscaledDelta);
}
