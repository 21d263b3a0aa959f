using static Tamberlyn.Game.PlayerEntity;

namespace Tamberlyn.Game;

/// <summary>What drives the player's own animators.</summary>
public sealed partial class LocalPlayer
{
    /// <summary>Sets a lasting pose, such as sleeping or sitting, on every peer.</summary>
    public void SetModelBoolNetworked(ModelBool name, bool value)
    {
        var bit = 1 << (int)name;
        Entity.NetworkPoses = value ? Entity.NetworkPoses | bit : Entity.NetworkPoses & ~bit;
        Entity.animator.UpdateModelBool(name, value);
    }

    /// <summary>Plays an emote or the wave on every peer. Does nothing in a vehicle.</summary>
    public void PlayPlayerAnimationActionLPC(string animationName, bool showAnimationCamera)
    {
        if (!Entity.IsInVehicle)
            Entity.RPC_PlayPlayerAnimationAction(animationName, showAnimationCamera);
    }

    void SetPlayerAnimationTriggerLPC(string value) => Entity.RPC_SetPlayerAnimationTrigger(value);

    /// <summary>Swings the arm, in first person and on every peer's model.</summary>
    public void AnimateHit()
    {
        // A standing player may have orbited the camera away from where the body faces.
        if (viewState == PlayerViewState.ThirdBack)
            ForceRotate(_rotationX, _rotationY);
        if (viewState == PlayerViewState.First)
            Entity.animator.SetHandsTrigger(HandsTrigger.Attack);
        SetPlayerAnimationTriggerLPC(PlayerEntity.HitTrigger);
    }

    /// <summary>Updates the animator parameters from the local player's movement.</summary>
    void AnimateMove()
    {
        var speed = Entity.isNetDied ? 0 : controller.horizontalSpeed;
        Entity.animator.SetHandsFloat(HandsFloat.HorizontalSpeed, Entity.stateData.isCrouched ? speed / 2 : speed);
        Entity.animator.UpdateModelBool(ModelBool.IsEating, Actions.IsEating());
        Entity.animator.UpdateModelFloat(ModelFloat.Speed, speed);
        Entity.animator.UpdateModelBool(ModelBool.IsWalking, controller.playerMoveState == PlayerMoveState.Walk);
        Entity.animator.UpdateModelBool(ModelBool.IsRunning, Entity.stateData.isAccelerated);
        Entity.animator.UpdateModelBool(ModelBool.IsFlying, controller.playerMoveState == PlayerMoveState.Fly);
        Entity.animator.UpdateModelBool(ModelBool.IsJump, Entity.stateData.isJumping);
        Entity.animator.UpdateModelBool(ModelBool.IsGrounded, Entity.stateData.isGrounded);
        Entity.animator.UpdateModelBool(ModelBool.IsCrouched, Entity.stateData.isCrouched);
        Entity.animator.UpdateModelBool(ModelBool.IsSwimming, Entity.stateData.isSwim);
        Entity.animator.UpdateModelBool(ModelBool.IsMounted, controller.playerMoveState == PlayerMoveState.Mounted);
    }
}
