/*
 * Describes each pose as a full set of animator parameters and sends it to the animator. The pose
 * methods name only what departs from standing still; SetPose fills in the rest, overwrites every
 * field of the AnimationData and calls ApplyAnimationData. Nothing of the previous pose can
 * therefore linger, and the data holds the latest pose even while there is no animator.
 */
namespace Tamberlyn.Game;

/// <summary>Turns the poses of a villager or bot into the parameters of Animations/villager.yaml.</summary>
public sealed class CharacterAnimationController : Component
{
    public const string DamagedName = "Taking Damage";

    /// <summary>
    /// Random.Next leaves out its upper bound, so the greeting draws with Next(1, 21) and gets 1 to
    /// 20. Zero is kept for no gesture, which is how SetGreetingPlayer tells that none has begun.
    /// </summary>
    const int GestureCount = 20;

    public Animator? animator;

    public void SetAnimator(Animator? value) => animator = value;

    public void ApplyAnimationData(AnimationData data)
    {
        if (animator is null)
            return;
        animator.SetFloat("Speed", data.speed);
        animator.SetBool("IsGrounded", data.isGrounded);
        animator.SetBool("IsWalking", data.isWalking);
        animator.SetBool("IsRunning", data.isRunning);
        animator.SetBool("IsJump", data.isJump);
        animator.SetBool("IsFlying", data.isFlying);
        animator.SetBool("IsCrouched", data.isCrouched);
        animator.SetBool("Build", data.build);
        animator.SetBool("IsSwimming", data.isSwimming);
        animator.SetBool("IsDead", data.isDead);
        animator.SetBool("IsEating", data.isEating);
        animator.SetInt("Gesture", data.gesture);
    }

    public void SetIdle(AnimationData data) => SetPose(data);

    public void SetWalk(AnimationData data) => SetPose(data, speed: 1, isWalking: true);

    /// <summary>
    /// Running keeps the walking flag set as well, so isWalking alone does not tell the two apart.
    /// </summary>
    public void SetRun(AnimationData data) => SetPose(data, speed: 1, isWalking: true, isRunning: true);

    /// <summary>
    /// A still swimmer has speed 0 and a moving one 1; the walking flag stays off in both cases.
    /// </summary>
    public void SetSwim(AnimationData data, bool isMoving) => SetPose(data, speed: isMoving ? 1 : 0, isSwimming: true);

    public void SetDead(AnimationData data) => SetPose(data, isGrounded: false, isDead: true);

    public void SetHit(AnimationData data)
    {
        animator?.SetTrigger("Hit");
        SetPose(data, isGrounded: false);
    }

    public void SetAfterHit(AnimationData data) => SetPose(data);

    public void SetDamaged(AnimationData data)
    {
        animator?.Play(DamagedName);
        // Played on layer 1 as well, or that layer would go on with its own animation over the
        // hit.
        animator?.Play(DamagedName, layer: 1);
        SetPose(data, isGrounded: false);
    }

    public void SetCareBody(AnimationData data) => SetPose(data, isEating: true);

    public void SetEatFood(AnimationData data) => SetPose(data, isEating: true);

    /// <summary>Keeps a gesture that has begun, or else draws one.</summary>
    public void SetGreetingPlayer(AnimationData data) => SetPose(data, gesture: data.gesture != 0 ? data.gesture : Random.Shared.Next(1, GestureCount + 1));

    void SetPose(AnimationData data, float speed = 0, bool isGrounded = true, bool isWalking = false, bool isRunning = false, bool isSwimming = false,
        bool isDead = false, bool isEating = false, int gesture = 0)
    {
        (data.speed, data.isGrounded, data.isWalking, data.isRunning) = (speed, isGrounded, isWalking, isRunning);
        (data.isSwimming, data.isDead, data.isEating, data.gesture) = (isSwimming, isDead, isEating, gesture);
        // No pose here uses these four, but they are cleared in case they were set elsewhere.
        data.isJump = data.isFlying = data.isCrouched = data.build = false;
        ApplyAnimationData(data);
    }
}
