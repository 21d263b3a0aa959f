namespace Tamberlyn.Game;

/// <summary>Rotates its object continuously, as a busy indicator.</summary>
public sealed class Spinner : Component
{
    /// <summary>Degrees per second; negative is clockwise.</summary>
    public float degreesPerSecond = -200;

    protected override void OnFrame() =>
        Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, degreesPerSecond * Angles.ToRadians * Time.UnscaledDelta);
}
