using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// What drives a player's animators. Movement reaches the other peers through <see cref="PlayerControllerNetwork"/>,
/// lasting poses as networked state, and emotes and hits as remote calls.
/// </summary>
public sealed partial class PlayerEntity
{
    public const string HelloState = "Hello";
    const string HitTrigger = "Hit";

    public readonly PlayerAnimations animator = new();

    float airTime;

    /// <summary>One bit per <see cref="ModelBool"/> that was set with <see cref="SetModelBoolNetworked"/>.</summary>
    [Networked] private partial int NetworkPoses { get; set; }

    /// <summary>Sets a lasting pose, such as sleeping or sitting, on every peer. Owner only.</summary>
    public void SetModelBoolNetworked(ModelBool name, bool value)
    {
        var bit = 1 << (int)name;
        NetworkPoses = value ? NetworkPoses | bit : NetworkPoses & ~bit;
        animator.UpdateModelBool(name, value);
    }

    /// <summary>False for a player who has just left, until the object is destroyed.</summary>
    bool HasNetworkPose(ModelBool name) => Runner is not null && (NetworkPoses >> (int)name & 1) != 0;

    /// <summary>Plays an emote or the wave on every peer. Does nothing in a vehicle.</summary>
    public void PlayPlayerAnimationActionLPC(string animationName, bool showAnimationCamera)
    {
        if (!IsInVehicle)
            RPC_PlayPlayerAnimationAction(animationName, showAnimationCamera);
    }

    public void SetPlayerAnimationTriggerLPC(string value) => RPC_SetPlayerAnimationTrigger(value);

    /// <summary>Swings the arm, in first person and on every peer's model.</summary>
    public void AnimateHit()
    {
        // A standing player may have orbited the camera away from where the body faces.
        if (viewState == PlayerViewState.ThirdBack)
            ForceRotate(_rotationX, _rotationY);
        if (viewState == PlayerViewState.First)
            animator.SetHandsTrigger(HandsTrigger.Attack);
        SetPlayerAnimationTriggerLPC(HitTrigger);
    }

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Action)]
    private partial void RPC_PlayPlayerAnimationAction(string value, bool showAnimationCamera);

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Action)]
    private partial void RPC_SetPlayerAnimationTrigger(string value);

    void OnRPC_PlayPlayerAnimationAction(string value, bool showAnimationCamera)
    {
        if (isNetDied || value != HelloState && !PlayerSaveUtil.GetProducts(PlayerSaveUtil.CURRENT_ANIMATION).Exists(emote => emote.animation?.Name == value))
            return;
        // The wave leaves the legs walking, sitting or swimming.
        if (value == HelloState && animator.model!.GetState().Tag != "Idle")
            animator.model.CrossFade(value, 0.1f, layer: 1);
        else
            animator.Play(value);
        if (showAnimationCamera)
            emotePortrait?.ShowFor(animator.GetCurrentAnimationLength());
    }

    void OnRPC_SetPlayerAnimationTrigger(string value)
    {
        if (value == HitTrigger && !isNetDied)
            animator.SetModelTrigger(value);
    }

    void OnNetworkPosesChanged(int previous, int current)
    {
        foreach (var name in Enum.GetValues<ModelBool>())
            if (((previous ^ current) >> (int)name & 1) != 0)
                animator.UpdateModelBool(name, (current >> (int)name & 1) != 0);
    }

    /// <summary>Updates the animator parameters from the local player's movement.</summary>
    void AnimateMove()
    {
        if (!controller.Exists())
            return;
        var speed = isNetDied ? 0 : controller.horizontalSpeed;
        animator.SetHandsFloat(HandsFloat.HorizontalSpeed, stateData.isCrouched ? speed / 2 : speed);
        animator.UpdateModelBool(ModelBool.IsEating, IsEating());
        animator.UpdateModelFloat(ModelFloat.Speed, speed);
        animator.UpdateModelBool(ModelBool.IsWalking, controller.playerMoveState == PlayerMoveState.Walk);
        animator.UpdateModelBool(ModelBool.IsRunning, stateData.isAccelerated);
        animator.UpdateModelBool(ModelBool.IsFlying, controller.playerMoveState == PlayerMoveState.Fly);
        animator.UpdateModelBool(ModelBool.IsJump, stateData.isJumping);
        animator.UpdateModelBool(ModelBool.IsGrounded, stateData.isGrounded);
        animator.UpdateModelBool(ModelBool.IsCrouched, stateData.isCrouched);
        animator.UpdateModelBool(ModelBool.IsSwimming, stateData.isSwim);
        animator.UpdateModelBool(ModelBool.IsMounted, controller.playerMoveState == PlayerMoveState.Mounted);
    }

    /// <summary>Sets the parameters that every peer can work out for itself.</summary>
    void UpdateDerivedParameters()
    {
        airTime = animator.GetModelBool(ModelBool.IsWalking) && !animator.GetModelBool(ModelBool.IsGrounded) ? airTime + Time.Delta : 0;
        animator.model!.SetFloat("AirTime", airTime);
        animator.model.SetBool("IsHolding", holdGO is not null);
        UpdateSeatedOffset();
        shiftedForm?.Animator?.SetBool("IsWalk", animator.GetModelFloat(ModelFloat.Speed) > 0);
        shiftedForm?.Get<CreatureModel>()!.SetSpeed(configData.walkSpeed, isRunning: false);
    }
}
