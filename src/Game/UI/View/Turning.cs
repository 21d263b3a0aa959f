namespace Tamberlyn.Game;

/// <summary>Turns a sign round and round, so that waiting looks alive.</summary>
public sealed class Turning : Component
{
    /// <summary>Degrees a second; below zero is clockwise.</summary>
    public float speed = -200;

    protected override void OnFrame() =>
        Transform.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, speed * Angles.ToRadians * Time.UnscaledDelta);
}
