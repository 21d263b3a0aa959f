namespace Tamberlyn.Game;

/// <summary>The player builder's camera. The keys always fly it, and the right or middle mouse button turns it in every mode.</summary>
public sealed class PlayerBuilderCamera : BuilderCamera
{
    protected override bool IsMouseTurning => Input.GetMouse(1) || Input.GetMouse(2);

    protected override Vector3 KeyMovement => new(GetAxis(Key.D, Key.A), GetAxis(Key.Space, Key.LeftShift), GetAxis(Key.W, Key.S));
}
