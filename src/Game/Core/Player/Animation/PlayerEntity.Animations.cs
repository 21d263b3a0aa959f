using Tamberlyn.Session;

namespace Tamberlyn.Game;

/// <summary>
/// What drives a player's animators. Movement reaches the other peers through <see cref="PlayerControllerNetwork"/>,
/// lasting poses as networked state, and emotes and hits as remote calls.
/// </summary>
public sealed partial class PlayerEntity
{
    public const string HelloState = "Hello";
    internal const string HitTrigger = "Hit";

    public readonly PlayerAnimations animator = new();

    float airTime;

    /// <summary>One bit per <see cref="ModelBool"/> that was set with <see cref="LocalPlayer.SetModelBoolNetworked"/>.</summary>
    [Networked] internal partial int NetworkPoses { get; set; }

    /// <summary>False for a player who has just left, until the object is destroyed.</summary>
    internal bool HasNetworkPose(ModelBool name) => Runner is not null && (NetworkPoses >> (int)name & 1) != 0;

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Action)]
    internal partial void RPC_PlayPlayerAnimationAction(string value, bool showAnimationCamera);

    [RemoteCall(To.All, From = From.Owner, Rate = Rate.Action)]
    internal partial void RPC_SetPlayerAnimationTrigger(string value);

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
            Local?.emotePortrait?.ShowFor(animator.GetCurrentAnimationLength());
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
