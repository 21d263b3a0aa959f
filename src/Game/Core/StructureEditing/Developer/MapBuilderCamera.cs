namespace Tamberlyn.Game;

/// <summary>The developer editor's camera, which is steered while the middle mouse button or left Shift is held.</summary>
public sealed class MapBuilderCamera : BuilderCamera
{
    protected override bool IsMouseTurning => Input.GetMouse(2) || Input.GetKey(Key.LeftShift);

    protected override Vector3 KeyMovement => IsMouseTurning ? new(GetAxis(Key.D, Key.A), GetAxis(Key.E, Key.Q), GetAxis(Key.W, Key.S)) : Vector3.Zero;
}
