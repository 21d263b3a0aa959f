/*
 * Passes the player's movement to the animator of the third-person model. AnimateMove reads the
 * controller and stateData and writes through PlayerAnimations, which turns enum members into
 * parameter names. Without a model, writes are dropped and reads give false or 0, so callers need
 * no check of their own.
 */
namespace Tamberlyn.Game;

/// <summary>Animation of the player model. The enum member names are the animator's parameter names.</summary>
public sealed partial class PlayerEntity
{
    /// <summary>
    /// Renaming a member also changes the animator parameter it addresses.
    /// </summary>
    public enum ModelBool
    {
        IsDead, IsWalking, IsRunning, IsFlying, IsJump, IsGrounded, IsCrouched, IsSwimming, IsEating, IsMounted, IsSleeping,
        IsSitingInChair, IsSmithing, IsAlcheming, IsPedals, IsHeadShake, IsKickFoot, IsHello,
    }

    public enum ModelFloat { Speed }

    /// <summary>
    /// Indexed by the member's value, which works while values run from 0 without gaps: IsWalking
    /// is 1 and finds "IsWalking" at index 1.
    /// </summary>
    static readonly string[] ModelBoolAsString = Enum.GetNames<ModelBool>();
    static readonly string[] _ModelFloatArray = Enum.GetNames<ModelFloat>();

    public readonly PlayerAnimations animator = new();

    /// <summary>The third-person model.</summary>
    public SceneObject? model;

    /// <summary>The animators of a player.</summary>
    public sealed class PlayerAnimations
    {
        /// <summary>Animator of the third-person model.</summary>
        public Animator? model;

        public bool GetModelBool(ModelBool name) => model.Exists() && model.GetBool(ModelBoolAsString[(int)name]);

        public float GetModelFloat(ModelFloat name) => model.Exists() ? model.GetFloat(_ModelFloatArray[(int)name]) : 0;

        public void UpdateModelBool(ModelBool name, bool value)
        {
            if (model.Exists())
                model.SetBool(ModelBoolAsString[(int)name], value);
        }

        public void UpdateModelFloat(ModelFloat name, float value)
        {
            if (model.Exists())
                model.SetFloat(_ModelFloatArray[(int)name], value);
        }
    }

    /// <summary>Updates the animator parameters from the local player's movement.</summary>
    void AnimateMove()
    {
        // Movement is read from the controller, so without one the parameters keep their last
        // values.
        if (!controller.Exists())
            return;
        animator.UpdateModelFloat(ModelFloat.Speed, controller.horizontalSpeed);
        // Needs actual speed, so a player standing still in the Walk state gets false.
        animator.UpdateModelBool(ModelBool.IsWalking, controller.playerMoveState == PlayerMoveState.Walk && controller.horizontalSpeed > 0);
        // Follows the sprint flag alone, so it can be true at speed 0.
        animator.UpdateModelBool(ModelBool.IsRunning, stateData.isAccelerated);
        animator.UpdateModelBool(ModelBool.IsFlying, controller.playerMoveState == PlayerMoveState.Fly);
        animator.UpdateModelBool(ModelBool.IsJump, stateData.isJumping);
        animator.UpdateModelBool(ModelBool.IsGrounded, stateData.isGrounded);
        animator.UpdateModelBool(ModelBool.IsCrouched, stateData.isCrouched);
        // Taken from stateData rather than the move state, which stays Fly when a flying player
        // enters water.
        animator.UpdateModelBool(ModelBool.IsSwimming, stateData.isSwim);
        animator.UpdateModelBool(ModelBool.IsMounted, controller.playerMoveState == PlayerMoveState.Mounted);
    }
}
