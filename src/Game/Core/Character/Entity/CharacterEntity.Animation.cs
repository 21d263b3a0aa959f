namespace Tamberlyn.Game;

/// <summary>The choice of the animation, and the poses that a player can give a villager.</summary>
public sealed partial class CharacterEntity
{
    enum Pose { None, Idle, Walk, Run, Swim, AfterAttack, Care, Eat, Greeting }

    const string PosesPath = "Animations/poses";

    // Blocks per second: below which the legs stop, and at which the clips keep the feet on the ground.
    const float MinWalkSpeed = 0.15f, WalkClipSpeed = 2, RunClipSpeed = 4.2f;

    public Animator animator = null!;

    /// <summary>Has every clip as a state, and no rules that would end one.</summary>
    public AnimatorController poseAnimator = null!;
    public CharacterAnimationController cac = null!;
    public readonly AnimationData animationData = new();

    /// <summary>The normal controller, while <see cref="poseAnimator"/> replaces it.</summary>
    AnimatorController? runtimeAnimator;
    Pose pose;

    public bool IsPoseAnimator() => runtimeAnimator is not null;

    public IReadOnlyCollection<AnimationClip> GetClips() => poseAnimator.Clips;

    public void SetPoseAnimator()
    {
        runtimeAnimator ??= animator.Controller;
        animator.Controller = poseAnimator;
    }

    public void SetNormalAnimator()
    {
        if (runtimeAnimator is not null)
            (animator.Controller, runtimeAnimator) = (runtimeAnimator, null);
    }

    public void PauseAnimation(bool value) => animator.Speed = value ? 0 : 1;

    /// <summary>Plays a clip of <see cref="GetClips"/>, or holds it at a normalized time. An empty name returns to the normal animation.</summary>
    public void ShowPose(string? poseName, bool isPaused, float timing)
    {
        if (string.IsNullOrEmpty(poseName))
        {
            SetNormalAnimator();
            PauseAnimation(false);
            return;
        }
        SetPoseAnimator();
        for (var layer = 0; layer < 2; layer++)
            animator.Play(poseName, layer, isPaused ? timing : 0);
        PauseAnimation(isPaused);
    }

    /// <summary>Answers a player who has clicked on it, and turns to them unless it is busy. On a guest, only this peer notices.</summary>
    internal void AnswerTo(PlayerEntity player)
    {
        if (character is not { isDead: false } || character.IsDangerous())
            return;
        switch (character.visualState)
        {
            case CharacterState.Idle or CharacterState.Wander or CharacterState.Eat:
                // The greeting pose begins with a sound.
                (character.nearPlayer, character.stepAsideTime) = (player, Time.Now + Agent.StepAsideSeconds);
                character.RotateAt(player.Transform.Position - character.Position);
                if (NetworkManager.IsMasterClient)
                    character.ChangeState(CharacterSystem.greetingPlayerState);
                else
                    CharacterSystem.ApplyClientState(character, CharacterState.Greeting);
                break;
            case CharacterState.Greeting or CharacterState.Trader or CharacterState.Care:
                character.data.audio.Audio_Talk(character.Position);
                break;
        }
    }

    /// <summary>Follows what the body does, so that the legs never move on the spot. Runs on every peer.</summary>
    internal void UpdateCharacterAnimations()
    {
        if (character.isDead)
            return;
        // A pose that does not loop starts again.
        if (IsPoseAnimator() && animator.GetState().Name is null && character.customizationStats.poseName is { Length: > 0 } poseName)
            animator.Play(poseName);
        if (ChoosePose() is var next && next != pose)
            SetPose(next);
        if (pose is Pose.Walk or Pose.Run)
            animator.SetFloat("Speed", Math.Clamp(View.Speed / (pose == Pose.Run ? RunClipSpeed : WalkClipSpeed), 0.4f, 1.5f));
    }

    Pose ChoosePose() => character.visualState switch
    {
        // A swimmer bobs out of the water now and then.
        _ when character.moveState == MoveState.Swim || character.IsDrowning && !character.isGrounded => Pose.Swim,
        CharacterState.Mad when !CharacterSystem.IsAttackAvailable(character) => Pose.AfterAttack,
        CharacterState.Care => Pose.Care,
        CharacterState.Eat => Pose.Eat,
        CharacterState.Greeting => Pose.Greeting,
        _ when character.inputMove == default || View.Speed < MinWalkSpeed && character.isGrounded => Pose.Idle,
        _ => character.isAccelerated ? Pose.Run : Pose.Walk,
    };

    void SetPose(Pose next)
    {
        switch (pose = next)
        {
            case Pose.Walk: cac.SetWalk(animationData); break;
            case Pose.Run: cac.SetRun(animationData); break;
            case Pose.Swim: cac.SetSwim(animationData, isMoving: false); break;
            case Pose.AfterAttack: cac.SetAfterHit(animationData); break;
            case Pose.Care: cac.SetCareBody(animationData); break;
            case Pose.Eat: cac.SetEatFood(animationData); break;
            case Pose.Greeting:
                cac.SetGreetingPlayer(animationData);
                var audio = character.data.audio;
                audio.Audio_Idle(Random.Shared.Next(audio.idle.Length), character.Position);
                break;
            default: cac.SetIdle(animationData); break;
        }
    }

    void Animation_Attack()
    {
        pose = Pose.None;
        cac.SetHit(animationData);
    }

    void Animation_Damaged()
    {
        pose = Pose.None;
        cac.SetDamaged(animationData);
    }

    void Animation_Die()
    {
        ShowPose(null, isPaused: false, 0);
        cac.SetDead(animationData);
    }
}
