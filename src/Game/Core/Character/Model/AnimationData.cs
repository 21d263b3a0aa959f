namespace Tamberlyn.Game;

/// <summary>The animator parameters of one villager or bot.</summary>
public sealed class AnimationData
{
    public float speed = 1;
    public bool isGrounded = true, isWalking = true;
    public bool isRunning, isJump, isFlying, isCrouched, build, isSwimming, isDead, isEating;

    /// <summary>From 1 to 20; 0 for none.</summary>
    public int gesture;
}
