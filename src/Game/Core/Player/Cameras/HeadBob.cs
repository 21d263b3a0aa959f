namespace Tamberlyn.Game;

/// <summary>The first-person camera's sway while walking and its dip after a fall. Offsets are in blocks, relative to the head.</summary>
sealed class HeadBob
{
    /// <summary>Radians per second of walking.</summary>
    const float bobFrequency = 5;
    const float bobHorizontalAmplitude = 0.1f;
    const float bobVerticalAmplitude = 0.1f;
    const float bobVerticalOffset = -0.2f;
    const float bobJumpAmplitude = 0.25f;

    /// <summary>Fraction of the distance to its target that the camera covers in 1/60 s.</summary>
    const float headBobSmoothing = 0.1f;

    float walkingTime;
    bool isFalling;
    float fallingCurveTime;
    float inAirTime;
    float lastPositionY;

    /// <summary>Moves the eyes smoothly towards the head, with the bob. Called once per frame.</summary>
    public void MoveEyes(Transform eyes, Vector3 head, LocalPlayer player, bool isWalking)
    {
        var (state, controller) = (player.Entity.stateData, player.controller);
        var rise = player.Entity.Transform.Position.Y - lastPositionY;
        lastPositionY = player.Entity.Transform.Position.Y;
        var offset = CalcHeadBobOffset(isWalking, state.isAccelerated, Time.Delta) + CalcHeadBobJumpOffset(state.isGrounded, controller.Velocity.Y < 0, Time.Delta);
        var target = controller.playerMoveState == PlayerMoveState.Fly ? head : head + offset;
        var position = eyes.LocalPosition;
        // A grounded player only rises by stepping up. Cancel that rise for the camera and let it catch up smoothly.
        if (state.isGrounded && rise is > 0 and < 1)
            position.Y = Math.Max(position.Y - rise, player.Entity.cameraLocalPositionCrounch.Y / 2);
        position = Vector3.Lerp(position, target, 1 - MathF.Pow(1 - headBobSmoothing, Time.Delta * 60));
        eyes.LocalPosition = Vector3.Distance(position, target) < 0.001f ? target : position;
    }

    public Vector3 CalcHeadBobOffset(bool isWalking, bool isSprinting, float seconds)
    {
        walkingTime = isWalking ? walkingTime + seconds * (isSprinting ? 2 : 1) : 0;
        var angle = bobFrequency * walkingTime;
        return angle == 0 ? default : new(bobHorizontalAmplitude * MathF.Cos(angle), bobVerticalOffset + bobVerticalAmplitude * MathF.Sin(2 * angle), 0);
    }

    public Vector3 CalcHeadBobJumpOffset(bool isGrounded, bool isDescending, float seconds)
    {
        if (!isGrounded)
        {
            inAirTime = !isFalling ? 0 : isDescending ? inAirTime + seconds : inAirTime;
            (isFalling, fallingCurveTime) = (true, 0);
            return default;
        }
        if (!isFalling)
            return default;
        fallingCurveTime += seconds;
        var angle = Math.Min(4 * bobFrequency * fallingCurveTime, MathF.PI);
        isFalling = angle < MathF.PI;
        return new(0, -bobJumpAmplitude * MathF.Sin(angle) * Math.Clamp(inAirTime - 0.5f, 0, 1), 0);
    }
}
