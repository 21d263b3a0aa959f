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

    float walkingTime;
    bool isFalling;
    float fallingCurveTime;
    float inAirTime;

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
